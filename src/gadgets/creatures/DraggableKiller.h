#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Tags.h"
#include "framework/sound/AudioController.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Sucks in the things on the floor that its trigger area touches. They shrink on their way to its mouth, and come back
/// to where they belong after a while. A finger that takes one in time gets it back.
class DraggableKiller : public Behaviour, public IComeToRest {
public:
    /// Seconds from one thing to the next.
    float cooldownTime = 0.1f;
    /// Wide things sound higher. Without a sound it takes nothing.
    Ref<AudioClip> sound;
    /// What could go into a socket is only taken if it fits into this kind.
    Ref<SocketTag> ignoreDraggableWithTag;
    /// A thing is gone after half a second divided by this.
    float suckeSpeed = 0.1f;

    WIRED void StartKilling();
    WIRED void StopKilling();
    /// People, animals and clothes are safe, and so is what stands on furniture or sits in something.
    bool CheckIfDraggableCanBeDestroyed(const Draggable& draggable) const;

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;
    /// What is on its way in has arrived.
    void ComeToRest() override;

private:
    void StartCooldown();
    void StopCooldown() { _isCooldown = false; }
    Routine DestroyObjects(Ref<Draggable> draggable);
    void SetSuckPitch(const Draggable& draggable);
    void PlaySound();
    void DestroyDraggable(Draggable& draggable);
    /// The thing goes back to the finger that holds it, if one does.
    static bool GiveBack(Draggable& draggable);

    Ref<Collider2D> _detectionCollider;
    Ref<AudioController> _suction;
    bool _isCooldown = false;
    std::vector<Ref<Draggable>> _onTheirWay;
};

}  // namespace Framework::Custom
