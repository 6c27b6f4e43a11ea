#include "gadgets/common/DraggableInteractionsCustomizer.h"

#include "engine/physics/PhysicsQueries.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerBase.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/common/DraggableInteractionsCustomizerDisabler.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void DraggableInteractionsCustomizer::OnCreate() {
    _draggable = GetComponent<Draggable>();
    _spritesChild = GetTransform().GetChild(0);
    if (!_draggable || !_spritesChild) {
        Debug::LogWarning(
            GetType().fullName + (_draggable ? " draggable has no Sprites transform child! <b>" + GetName() + "</b>"
                                             : " no draggable component detected on <b>" + GetName() +
                                                   "</b>. No actions will be applied!"),
            this);
        return;
    }
    if (sound)
        if (auto* sounds = FindManager<SoundManager>()) {
            _audioController = sounds->Allocate(sound.Get(), true, soundIs3D, &GetTransform());
            if (_audioController) _audioController->SetLoop(soundLoop);
        }
    _draggable->onPointerHold.Add(this, &DraggableInteractionsCustomizer::HandleHold);
    _draggable->onPointerUp.Add(this, &DraggableInteractionsCustomizer::HandleUp);
    _draggable->onZoneExit.Add(this, &DraggableInteractionsCustomizer::HandleZoneExit);
}

void DraggableInteractionsCustomizer::OnDestroy() {
    if (_audioController) Destroy(&_audioController->GetGameObject());
}

void DraggableInteractionsCustomizer::HandleHold(HoldInputData) {
    if (!IsEnabled()) return;
    const Vector3 center = GetTransform().GetPosition() + raycastOffset;
    const PhysicsHits touched = Physics::FindInCircle(center, raycastSize, layerMask);
    if (touched.empty()) {
        _started = false;
        return RevertModules();
    }
    if (!_started) {
        const bool isDisabled = searchForDisabler && std::any_of(touched.begin(), touched.end(), [](const auto& hit) {
                                    const auto* disabler =
                                        hit.collider->template GetComponent<DraggableInteractionsCustomizerDisabler>();
                                    return disabler && disabler->IsEnabled();
                                });
        for (const PhysicsHit& hit : touched) {
            if (isDisabled || hit.collider->GetTransform().IsBelow(GetTransform())) continue;
            if (!rawConditions.Check(&GetGameObject(), &hit.collider->GetGameObject())) continue;
            _currentHitTarget = &hit.collider->GetTransform();
            _started = true;
            ExecuteModules();
            break;
        }
    }
    if (useSnapModule && _isRunning) snapModule.Update();
}

void DraggableInteractionsCustomizer::HandleUp(UpInputData) {
    if (IsEnabled() && std::exchange(_started, false)) RevertModules();
}

void DraggableInteractionsCustomizer::HandleZoneExit(ZoneEventData&, DraggableEventData&) {
    _started = false;
    RevertModules();
}

void DraggableInteractionsCustomizer::ExecuteModules() {
    _isRunning = true;
    if (useSnapModule) snapModule.Lock(*_spritesChild, *_currentHitTarget);
    if (useTransformModule) {
        _rotation.Kill();
        _rotation = TweenLocalRotation(*_spritesChild, {0, 0, rotation}, rotationModuleDuration)
                        .SetDelay(rotationModuleDelay)
                        .OnComplete(this, &DraggableInteractionsCustomizer::EndRotation);
    }
    CallLater(&DraggableInteractionsCustomizer::StartParticlesAndSound, particleAndSoundDelay);
    started.Invoke(_currentHitTarget.Get());
    OnBegin(_currentHitTarget.Get());
    if (executeDurationLimit != -1) CallLater(&DraggableInteractionsCustomizer::RevertModules, executeDurationLimit);
}

void DraggableInteractionsCustomizer::StartParticlesAndSound() {
    if (particleSystemEntity) particleSystemEntity->Play();
    if (_audioController && !_audioController->IsPlaying()) _audioController->Play();
}

void DraggableInteractionsCustomizer::EndRotation() {
    rotationEnded.Invoke(_currentHitTarget.Get());
    OnRotationEnd(_currentHitTarget.Get());
}

void DraggableInteractionsCustomizer::RevertModules() {
    if (!std::exchange(_isRunning, false)) return;
    CancelCalls(&DraggableInteractionsCustomizer::RevertModules);
    CancelCalls(&DraggableInteractionsCustomizer::StartParticlesAndSound);
    if (useSnapModule) snapModule.Unlock();
    if (useTransformModule && _spritesChild) {
        _rotation.Kill();
        _rotation = TweenLocalRotation(*_spritesChild, {}, rotationModuleDuration);
    }
    if (particleSystemEntity) particleSystemEntity->Stop();
    if (_audioController && _audioController->IsPlaying()) _audioController->Stop();
    ended.Invoke(_currentHitTarget.Get());
    OnEnd(_currentHitTarget.Get());
}

void DraggableInteractionsCustomizer::ComeToRest() {
    RevertModules();
    snapModule.PutBack();
    _rotation.Kill(KillMode::Complete);
}

}  // namespace Framework::Custom
