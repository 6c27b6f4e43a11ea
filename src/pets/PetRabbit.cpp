#include "pets/PetRabbit.h"

namespace Framework::Custom {

void PetRabbit::ShowFace(const Ref<Sprite>& eyes, const Ref<Sprite>& eyebrows, const Ref<Sprite>& mouthSprite) {
    if (eyesRenderer) eyesRenderer->SetSprite(eyes);
    if (eyeborwsRenderer) eyeborwsRenderer->SetSprite(eyebrows);
    if (auto* renderer = mouth ? mouth->GetComponentInChildren<SpriteRenderer>() : nullptr)
        renderer->SetSprite(mouthSprite);
}

void PetRabbit::SetToAngryVisualState() {
    if (petBlinkBehaviour) petBlinkBehaviour->StopBlinking();
    OpenEyes();
    ShowFace(angryEyesSprite, angryEyebrowSprite, angryMouthSprite);
}

void PetRabbit::SetToDefaultVisualState() {
    ShowFace(defaultEyesSprite, defaultEyebrowSprite, defaultMouthSprite);
    if (petBlinkBehaviour) petBlinkBehaviour->StartBlinking();
}

}  // namespace Framework::Custom
