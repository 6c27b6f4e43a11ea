#pragma once

#include "engine/core/Component.h"
#include "engine/core/DataAsset.h"
#include "engine/math/AnimationCurve.h"
#include "engine/math/Gradient.h"
#include "engine/physics/Layers.h"

// Components that the tests of the engine put together.

namespace Tests {

/// Writes down which hook ran, on which object.
class Diary : public Behaviour {
public:
    /// All entries of the running test: "create cup", "start cup".
    static inline std::vector<std::string> entries;
    /// Runs at the end of the hook of that name, to do something unusual there.
    std::function<void(const std::string& hook)> during;

    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start"); }
    void OnUpdate() override { Write("update"); }
    void OnLateUpdate() override { Write("late"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }

private:
    void Write(const std::string& hook) {
        entries.push_back(hook + " " + GetName());
        if (during) during(hook);
    }
};

/// Runs before all others, wherever it stands.
class EarlyDiary : public Diary {
public:
    int GetHookOrder() const override { return -100; }
};

class INoisy {
public:
    virtual ~INoisy() = default;
    virtual std::string GetNoise() const = 0;
};

enum class Heat { Cold, Warm = 5, Hot = 10 };

struct RECORD Recipe {
    std::string dish;
    std::vector<int> minutes;
    Heat heat = Heat::Warm;
};

class ToyStove : public Behaviour, public INoisy {
public:
    float heatSeconds = 4;
    std::string label;
    Recipe recipe;
    std::vector<Recipe> book;
    Ref<GameObject> plate;
    Ref<ToyStove> neighbour;
    std::vector<Ref<GameObject>> pots;
    Heat heat = Heat::Cold;
    UNSAVED int touches = 0;
    DESIGNED Color tint = Color::white;
    Event<ToyStove*, int> OnCooked;

    std::string GetNoise() const override { return "hiss"; }

    WIRED void StartStove() { _isHot = true; }
    WIRED void SetHeat(float degrees) { _degrees = degrees; }
    WIRED int CountPots(GameObject* extra) { return static_cast<int>(pots.size()) + (extra != nullptr); }
    bool IsHot() const { return _isHot; }
    float GetDegrees() const { return _degrees; }

    Routine Cook();
    void Overcook() { ++burnt; }
    UNSAVED int burnt = 0;

private:
    WIRED void Burn() { ++burnt; }
    SAVED bool _isHot = false;
    SAVED float _degrees = 0;
};

class PriceList : public DataAsset {
public:
    std::vector<int> amounts;
    Ref<PriceList> next;
    UNSAVED int born = 0, total = 0;

    void OnCreate() override { ++born; }
    void OnAfterDeserialize() override {
        total = 0;
        for (int amount : amounts) total += amount;
    }
};

class Shop : public Component {
public:
    AnimationCurve rush;
    Gradient dusk;
    LayerMask shelves;
    Ref<PriceList> prices;
    std::vector<Ref<INoisy>> bells;
};

}  // namespace Tests
