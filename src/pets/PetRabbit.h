#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "pets/DefaultPet.h"

namespace Framework::Custom {

/// Can look angry; then it doesn't blink.
class PetRabbit : public DefaultPet {
public:
    Ref<SpriteRenderer> eyesRenderer, eyeborwsRenderer;
    Ref<Sprite> defaultEyesSprite, angryEyesSprite;
    Ref<Sprite> defaultMouthSprite, angryMouthSprite;
    Ref<Sprite> defaultEyebrowSprite, angryEyebrowSprite;

    WIRED void SetToAngryVisualState();
    WIRED void SetToDefaultVisualState();
    bool IsAngry() const;

protected:
    std::unique_ptr<IPetBlinkBehaviour> GetBlinkBehaviour() override;

private:
    void ShowFace(const Ref<Sprite>& eyes, const Ref<Sprite>& eyebrows, const Ref<Sprite>& mouthSprite);
};

}  // namespace Framework::Custom
