#pragma once

#include "engine/core/Component.h"
#include "engine/core/DataAsset.h"
#include "engine/math/AnimationCurve.h"
#include "engine/math/Color.h"

namespace Tests {

class Flavour : public DataAsset {
public:
    int sweetness = 0;
};

struct RECORD Layer {
    std::string filling;
    float height = 0.5f;
    Ref<GameObject> decoration;
    std::vector<Layer> inner;
};

/// Has a field of every kind that can be saved.
class Cake : public Behaviour {
public:
    enum class Shape { Round = 0, Square = 4 };

    bool isCut = false;
    uint8_t candles = 0;
    int64_t price = 0;
    std::string wish;
    Vector3 place;
    Color icing = Color::white;
    Shape shape = Shape::Round;
    Layer bottom;
    std::vector<Layer> layers;
    std::vector<std::string> guests;
    std::vector<Shape> cutters;
    AnimationCurve rise;
    Ref<Cake> twin;
    Ref<Flavour> flavour;
    std::vector<Ref<GameObject>> plates;
    UNSAVED int bites = 0;

    void SetSecret(int secret) { _secret = secret; }
    int GetSecret() const { return _secret; }
    void OnCreate() override { bites = candles; }

private:
    SAVED int _secret = 0;
};

}  // namespace Tests
