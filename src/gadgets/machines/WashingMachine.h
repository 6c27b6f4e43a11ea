#pragma once

#include "engine/core/Routine.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/TextMesh.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/events/DynamicGetReference.h"
#include "rules/holders/DataHolderBool.h"
#include "touch/Clickable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Washes clothes and towels. They vanish into the drum, and rags in their colours tumble behind the glass; a button
/// hands them back, the last one first. A wash ends with the visit.
///
/// What moves is scenery: the component stands in the room with the drum's socket, and finds the parts by their numbers
/// among the children of the machine. The first child of the drum holds the rags, and the soap's tray a flag that says
/// whether the next wash makes bubbles.
class WashingMachine : public Behaviour, public IKeepThings {
public:
    Ref<Actions::DynamicGetReference> staticGO;
    int32_t rotatingThingyIndex = 0, buttonIndex = 0, trayIndex = 0, timerIndex = 0, getClothesOutIndex = 0,
            onOffLightIndex = 0;
    Ref<Socket> socket;
    /// Of what is in the drum, in its order.
    std::vector<Color> colorsClothesFromMachine;
    /// What the display begins with, in tens of minutes. Each takes a second.
    int32_t timerStartsX0Minutes = 6;
    Ref<Actions::ActionAudioControl> dingSound, workingSound;
    Ref<Sprite> onSprite, offSprite;
    /// Runs during a wash with something in the drum. Optional.
    Ref<Actions::ActionBaseAnimator> washingClothesAnimation;

    bool IsWashing() const { return _isWashing; }
    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

private:
    void FindParts(GameObject& machine);
    void Listen();

    // The drum
    bool SocketShouldReceive(SocketHandlerBase* item, const ZoneEventData*, const DraggableEventData*);
    void OnDraggableEnter(SocketBase*, SocketHandlerBase* item, const ZoneEventData*, const DraggableEventData*);
    void OnDraggableExit(SocketBase*, SocketHandlerBase* item, const ZoneEventData*, const DraggableEventData*);
    void SocketReceive(SocketBase*, SocketHandlerBase* item);
    void SocketRemove(SocketBase*, SocketHandlerBase* item);
    void GetClothesOutClicked(DownInputData);
    static Color GetColorOf(const SocketHandlerBase& item);
    void ShowClothSpritesFromMachine();

    // The door
    void DoorExecute(Actions::ActionBaseAnimator*, int, int);
    void DoorRevert(Actions::ActionBaseAnimator*, int, int);
    void LetClothesIn(bool isOpen);

    // A wash
    void ButtonClicked(DownInputData);
    Routine WashSoon();
    void Wash();
    void DecrementTimer();
    void StopWashing();
    void StopWashingClothesAnimation();
    /// The door and the soap's tray.
    void SetTouchable(bool isTouchable);
    Flag* GetSoap() const;

    Ref<Actions::ActionTransform> _shakeMachine, _drum;
    std::vector<Ref<SpriteRenderer>> _clothSprites;
    Ref<Actions::ActionSpriteAnimator> _door;
    Ref<Clickable> _button, _getClothesOut, _tray;
    Ref<TextMesh> _timer;
    Ref<Actions::DataHolderBool> _shouldBubble;
    Ref<ParticleSystem> _water;
    Ref<GameObject> _bubbles;
    Ref<SpriteRenderer> _onOffLight;
    int _timerTime = 0;
    bool _isWashing = false;
};

}  // namespace Framework::Custom
