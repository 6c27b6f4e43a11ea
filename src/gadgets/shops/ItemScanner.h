#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Tags.h"
#include "framework/sound/SoundManager.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Looks into luggage. What lies on the tray rides in, is looked at, and rides out on the other side, unless something
/// forbidden is in it, however well it is packed: then there is an alarm, and it can only go back.
///
/// The first child of a side button is its colour, and is only seen while the button does something.
class ItemScanner final : public Behaviour, public IComeToRest {
public:
    /// Where the tray is: before the scanner, in it, or behind it. The numbers are stored.
    enum class SocketPosition { Initial = 0, ToScan = 1, Scaned = 2 };
    /// A kind of thing that is forbidden, and what the screen shows then.
    struct RECORD IconAndKeytag {
        Ref<KeyTag> keyTag;
        Ref<Sprite> sprite;
    };

    /// Its parent is the tray.
    Ref<Sockets::Socket> bagSocket;
    /// Has an animator whose first state is dark.
    Ref<GameObject> alarmLights;
    Ref<AudioClip> alarmSound;
    SocketPosition socketPosition = SocketPosition::Initial;
    Ref<Clickable> leftButton, scanButton, rightButton;
    std::vector<IconAndKeytag> prohibitedKeytags;
    /// What sounds like this is forbidden too: metal.
    std::vector<SoundManager::DefaultDropSounds> prohibitedDropSounds;
    Ref<SpriteRenderer> screenSpriteRenderer;
    Ref<Sprite> defaultScreenSprite, prohibitedScreenSprite, approvedScreenSprite;
    float initialPositionX = 0;
    /// Kept for content; without effect. The tray is looked at in the middle, at 0.
    float scanPositionX = 0;
    float scanedPositionX = 0;

    // Each is told in code first and then to designers.
    Event<> OnLeftButtonPressed, OnRightButtonPressed, OnCheckButtonPressed, OnItemAddedToSocket,
        OnItemRemovedFromSocket, OnResetProperties;
    FrameworkEvent LeftButtonPressed, RightButtonPressed, CheckButtonPressed, ItemAddedToSocket, ItemRemovedFromSocket,
        ResetProperties;

    WIRED void SetScreenSprite(Sprite* sprite);

    void OnStart() override;
    /// Starts after the tray, which has taken in its things by then.
    int GetHookOrder() const override { return 100; }
    void OnDestroy() override;
    /// The tray has arrived, and the alarm is over.
    void ComeToRest() override;

private:
    void RightButtonTapped(UpInputData);
    void LeftButtonTapped(UpInputData);
    void ScanButtonTapped(UpInputData);
    void ItemReceived();
    void ItemRemoved();
    void ResetAll();

    Transform* GetTray() const;
    void MoveTray(SocketPosition position);
    std::vector<Draggable*> GetThingsOnTray() const;
    void SetThingsEnabled(bool isEnabled);

    void Scan();
    bool IsAnythingForbidden();
    void StartAlarm();
    void StopAlarm();

    Ref<AudioController> _alarm;
    /// What was found since the last reset.
    Ref<Sprite> _foundIcon;
    Tween _slide;
};

}  // namespace Framework::Custom
