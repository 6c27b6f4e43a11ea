#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/core/ComeToRest.h"
#include "touch/InputData.h"

namespace Framework::Custom {

/// A bush that grows a flower wherever it is tapped, unless there is one already.
class Karrow1FlowerBush final : public Behaviour, public IComeToRest {
public:
    /// A template with a circle, in which no other one grows.
    Ref<GameObject> flowerToGenerate;
    Ref<AudioClip> sound;

    void OnStart() override;
    /// All flowers have grown up.
    void ComeToRest() override;

private:
    void Clickable_onPointerDown(DownInputData data) { _pos = data.worldPosition; }
    void PointerTap() { InstantiateGo(); }
    void InstantiateGo();
    bool VerifyPos() const;

    std::vector<Ref<Transform>> _flowersPos;
    Vector2 _pos;  // where the last finger came down
};

}  // namespace Framework::Custom
