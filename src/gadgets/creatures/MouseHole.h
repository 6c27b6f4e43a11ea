#pragma once

#include "engine/animation/Animator.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// A hole with a toy mouse in it, which dances when either of them is tapped. The mouse can be taken out and put back.
class MouseHole final : public Behaviour {
public:
    Ref<Socket> mouseSocket;
    /// Plays what the mouse does. A mouse that brings its own is moved by that.
    Ref<Animator> animator;
    Ref<Clickable> clickable;
    Ref<AudioClip> jumpingAudioClip;
    std::string defaultAnimationName = "Default", danceAnimationName = "Dance", goBackAnimationName = "GoBack";

    // For what scenes wire, and for the marks of the animations.
    WIRED void PlayJumpSound();
    WIRED void ExectuteMouseAnimator() { UpdateSocketSortingOrder(); }
    WIRED void RevertMouseAnimator() { UpdateSocketSortingOrder(); }
    WIRED void SetMouseXScaleToNegative() { SetMouseXScale(-1); }
    WIRED void SetMouseXScaleToPositive() { SetMouseXScale(1); }

    void OnStart() override;

private:
    void Clickable_onPointerTap() { Play(danceAnimationName); }
    void MouseSocket_onReceivedHandlerBase(SocketBase* socket, SocketHandlerBase* mouse);
    void MouseSocket_onRemovedHandlerBase(SocketBase* socket, SocketHandlerBase* mouse);
    void UpdateSocketSortingOrder();
    void SetMouseXScale(float scale);
    void Play(const std::string& animation);
    /// A finger that finds the mouse doesn't reach the hole behind it.
    void ListenTo(SocketHandlerBase& mouse);

    Ref<AudioController> _jumpingAudioController;
};

}  // namespace Framework::Custom
