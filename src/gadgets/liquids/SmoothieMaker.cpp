#include "gadgets/liquids/SmoothieMaker.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/liquids/MixColors.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"
#include "rules/actions/ActionTransform.h"
#include "rules/holders/DataHolderBool.h"
#include "touch/Draggable.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

constexpr float kBlendSeconds = 5.4f;
constexpr float kFullJug = 1;

void SmoothieMaker::OnStart() {
    if (socket) {
        socket->onReceivedHandlerBase.Add(this, &SmoothieMaker::JugReceived);
        socket->onRemovedHandlerBase.Add(this, &SmoothieMaker::JugRemoved);
    }
    if (clickable) clickable->onPointerTap.Add(this, &SmoothieMaker::Tapped);
    _blenderLoopAC = ReserveSoundAt(*this, blenderLoop, true);
    PopulateVariables();
    // The room was left in the middle of it.
    if (isOn) AnimationEnd();
}

// The jug -------------------------------------------------------------------------------------------------------------

void SmoothieMaker::PopulateVariables() {
    _bigCup = socket ? socket->GetComponentInChildren<Draggable>(Include::Inactive) : nullptr;
    if (!_bigCup) return;
    _cupSocket = _bigCup->GetComponentInChildren<Socket>(Include::Inactive);
    _animator = _bigCup->GetComponent<Actions::ActionSpriteAnimator>();
    _liquid = _bigCup->GetComponent<LiquidItem>();
}

void SmoothieMaker::JugReceived(SocketBase*, SocketHandlerBase*) {
    PopulateVariables();
    JugMoved(true);
}

void SmoothieMaker::JugRemoved(SocketBase*, SocketHandlerBase*) { JugMoved(false); }

void SmoothieMaker::JugMoved(bool isHere) {
    if (clickable && clickable->clickableCollider) clickable->clickableCollider->SetEnabled(isHere);
    auto* opening = _cupSocket ? _cupSocket->GetComponent<BoxCollider2D>() : nullptr;
    if (opening) opening->SetEnabled(isHere);
    auto* isOnBase = _bigCup ? _bigCup->GetComponent<Actions::DataHolderBool>() : nullptr;
    if (isOnBase) isOnBase->SetValue(isHere, 0, true);
}

SpriteRenderer* SmoothieMaker::GetSwirl() const {
    return _animator && _animator->target ? _animator->target->GetComponent<SpriteRenderer>() : nullptr;
}

// Blending ------------------------------------------------------------------------------------------------------------

void SmoothieMaker::Tapped(UpInputData) {
    if (!_bigCup || !socket->HasElement(_bigCup->GetComponent<SocketHandlerBase>())) return;
    const auto found = _bigCup->GetGameObject().GetComponentsInChildren<Actions::DataHolderColor>();
    if (found.empty() || !_liquid || _liquid->GetAmount() >= kFullJug) return;
    isOn = true;
    _fruitColors.assign(found.begin(), found.end());
    if (redButton) redButton->SetActive(true);
    PlayEverywhere(buttonClick);
    if (_blenderLoopAC) _blenderLoopAC->Play();

    if (auto* lid = _bigCup->GetComponent<Actions::ActionTransform>()) lid->Revert();
    if (_bigCup->draggableCollider) _bigCup->draggableCollider->SetEnabled(false);
    const Color color = CombineColors();
    if (SpriteRenderer* swirl = GetSwirl()) {
        swirl->SetEnabled(true);
        FlatLight::SetDayColor(*swirl, color);
    }
    if (_animator) _animator->Execute();
    _liquid->currentColor = color;
    _liquid->StartAutoFill();

    for (const auto& fruit : std::exchange(_fruitColors, {}))
        if (auto* thing = fruit ? fruit->GetComponent<Draggable>() : nullptr) thing->DestroyMe(false, false, true);
    CallLater(&SmoothieMaker::AnimationEnd, kBlendSeconds);
}

Color SmoothieMaker::CombineColors() {
    if (!_bigCup || !_bigCup->GetComponent<FlatLight::FlatLightReceiver>()) return Color::white;
    // The last smoothie is still in there.
    const SpriteRenderer* swirl = GetSwirl();
    if (swirl && !(FlatLight::GetDayColor(*swirl) == Color::white)) _colors.push_back(FlatLight::GetDayColor(*swirl));
    for (const auto& fruit : _fruitColors) _colors.push_back(fruit->GetValue());
    return MixColors(_colors);
}

void SmoothieMaker::AnimationEnd() {
    if (_blenderLoopAC) _blenderLoopAC->Stop();
    PlayEverywhere(blenderStop);
    if (_animator) {
        _animator->Pause();
        _animator->ResetAnimation(true);
        // One that comes from a save has yet to start, and would go on for ever.
        _animator->lastCommand = Actions::ActionBaseAnimator::LastCommand::None;
    }
    if (SpriteRenderer* swirl = GetSwirl()) swirl->SetEnabled(false);
    if (redButton) redButton->SetActive(false);
    _colors.clear();
    if (_bigCup && _bigCup->draggableCollider) _bigCup->draggableCollider->SetEnabled(true);
    isOn = false;
}

}  // namespace Framework::Custom
