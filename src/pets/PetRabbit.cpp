#include "pets/PetRabbit.h"

#include "pets/PetBlinkBehaviour.h"

namespace Framework::Custom {

namespace {
/// An angry rabbit stares, whatever else it does.
class PetRabbitBlinkBehaviour final : public PetBlinkBehaviour {
public:
    explicit PetRabbitBlinkBehaviour(PetRabbit& rabbit) : PetBlinkBehaviour(rabbit), _rabbit(rabbit) {}
    void StartBlinking() override {
        PetBlinkBehaviour::StartBlinking();
        if (_rabbit.IsAngry()) StopBlinking();
    }

private:
    PetRabbit& _rabbit;
};
}  // namespace

std::unique_ptr<IPetBlinkBehaviour> PetRabbit::GetBlinkBehaviour() {
    return std::make_unique<PetRabbitBlinkBehaviour>(*this);
}

bool PetRabbit::IsAngry() const { return eyesRenderer && eyesRenderer->GetSprite() == angryEyesSprite; }

void PetRabbit::ShowFace(const Ref<Sprite>& eyes, const Ref<Sprite>& eyebrows, const Ref<Sprite>& mouthSprite) {
    if (eyesRenderer) eyesRenderer->SetSprite(eyes);
    if (eyeborwsRenderer) eyeborwsRenderer->SetSprite(eyebrows);
    if (auto* renderer = mouth ? mouth->GetComponentInChildren<SpriteRenderer>() : nullptr)
        renderer->SetSprite(mouthSprite);
    if (petBlinkBehaviour && currentState != StateType::Sleeping) petBlinkBehaviour->StartBlinking();
}

void PetRabbit::SetToAngryVisualState() { ShowFace(angryEyesSprite, angryEyebrowSprite, angryMouthSprite); }
void PetRabbit::SetToDefaultVisualState() { ShowFace(defaultEyesSprite, defaultEyebrowSprite, defaultMouthSprite); }

}  // namespace Framework::Custom
