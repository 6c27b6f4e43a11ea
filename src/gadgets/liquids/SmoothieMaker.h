#pragma once

#include "framework/sound/AudioController.h"
#include "gadgets/liquids/LiquidItem.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/holders/DataHolderColor.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A blender: the fruit in its jug becomes a drink of their colours.
///
/// The jug is a carried thing with a `LiquidItem`, a socket for fruit below it, an `ActionSpriteAnimator` for the swirl,
/// an `ActionTransform`, and a `DataHolderBool` that says whether it stands here. Fruit tells its colour by a
/// `DataHolderColor`.
class SmoothieMaker : public Behaviour {
public:
    /// Where the jug stands.
    Ref<Socket> socket;
    Ref<Clickable> clickable;
    /// Shines while it blends.
    Ref<GameObject> redButton;
    Ref<AudioClip> buttonClick, blenderLoop, blenderStop;
    bool isOn = false;

    void OnStart() override;

private:
    void JugReceived(SocketBase*, SocketHandlerBase*);
    void JugRemoved(SocketBase*, SocketHandlerBase*);
    void JugMoved(bool isHere);
    void Tapped(UpInputData);
    void AnimationEnd();
    void PopulateVariables();
    Color CombineColors();
    SpriteRenderer* GetSwirl() const;

    Ref<AudioController> _blenderLoopAC;
    Ref<Draggable> _bigCup;
    std::vector<Ref<Actions::DataHolderColor>> _fruitColors;
    std::vector<Color> _colors;  // of all that is in the present blend
    Ref<Actions::ActionSpriteAnimator> _animator;
    Ref<Socket> _cupSocket;
    Ref<LiquidItem> _liquid;
};

}  // namespace Framework::Custom
