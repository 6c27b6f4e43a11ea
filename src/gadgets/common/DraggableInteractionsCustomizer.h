#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/physics/Layers.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"
#include "parts/modules/ModuleDraggableSnap.h"
#include "rules/conditions/RawConditions.h"
#include "touch/InputData.h"
#include "touch/ZoneEventData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// A tool that does something to what it touches: a sponge that foams on a dirty plate, a brush that sticks to the
/// wall. While a finger holds the tool, whatever lies within a small circle around it is asked whether it suits. If it
/// does, the tool's picture goes there and turns, with particles and a sound, until the tool moves on or is let go.
class DraggableInteractionsCustomizer : public Behaviour, public IComeToRest {
public:
    // What it touches -------------------------------------------------------------------------------------------------

    Vector3 raycastOffset;
    float raycastSize = 0.3f;
    LayerMask layerMask;
    /// Nothing begins while it also touches a `DraggableInteractionsCustomizerDisabler` that is on.
    bool searchForDisabler = false;
    /// Asked with the tool as the source and what it touches as the target.
    Actions::RawConditions::Block rawConditions;

    // What it does then -----------------------------------------------------------------------------------------------

    bool useSnapModule = true;
    ModuleDraggableSnap snapModule;
    /// The picture turns to this angle.
    bool useTransformModule = true;
    float rotation = 0;
    Ref<ParticleSystemEntity> particleSystemEntity;
    Ref<AudioClip> sound;
    bool soundIs3D = true, soundLoop = false;
    float rotationModuleDuration = 0.2f, rotationModuleDelay = 0.1f;
    float particleAndSoundDelay = 0.2f;
    /// It ends by itself after so many seconds; never with -1. The next one begins once the tool has left its place.
    float executeDurationLimit = -1;

    // They tell what was touched.
    FrameworkEventTransform ended, started, rotationEnded;
    Event<Transform*> OnEnd, OnBegin, OnRotationEnd;

    /// What it works on, or has worked on last.
    Transform* GetTarget() const { return _currentHitTarget.Get(); }
    /// Ends what it does.
    WIRED void RevertModules();

    void OnCreate() override;
    void OnDestroy() override;
    void ComeToRest() override;

private:
    void HandleHold(HoldInputData);
    void HandleUp(UpInputData);
    void HandleZoneExit(ZoneEventData&, DraggableEventData&);
    void ExecuteModules();
    void StartParticlesAndSound();
    void EndRotation();

    Ref<Draggable> _draggable;
    Ref<Transform> _spritesChild;
    Ref<Transform> _currentHitTarget;
    Ref<AudioController> _audioController;
    Tween _rotation;
    /// Something has begun and the tool has not left since; and it is still going on.
    bool _started = false, _isRunning = false;
};

}  // namespace Framework::Custom
