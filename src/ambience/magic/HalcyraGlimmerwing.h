#pragma once

#include "characters/drawer/MenuCharacter.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// A small fairy. One that is free hovers wherever it is let go, also behind a door. The other kind keeps one person
/// company: it flies beside that person's head, is carried about and comes back; and when a child has played with it,
/// the person comes out of the drawer to where it is.
///
/// It stands, sits or sleeps in a dress of any colour; scenes wire what they want of that.
class HalcyraGlimmerwing : public Behaviour, public IComeToRest {
public:
    /// It is held over a door: behind that it stays where it arrives.
    bool overRoomNavigator = false;
    /// Kept for saves; has no effect.
    LayerMask roomNavigatorLayer;
    /// It hovers, and where it began to.
    bool wasFlying = false;
    Vector3 flyingPosition;
    Ref<SpriteRenderer> standingDress, sittingDress;
    /// That of the dress, once somebody has chosen it.
    Color defaultColor;
    /// Only one of them is seen.
    Ref<Transform> sitState, standingState, sleepState;
    /// It keeps somebody company: the person whose object has this name.
    bool isGlimmerwing = false;
    std::string attachedCharacter = "testing something";
    /// A child has played with it.
    bool wasTouched = false;

    /// Where it is free to, it begins to hover.
    WIRED void Fly();
    WIRED void ChangeToStand() { ShowPose(standingState); }
    WIRED void ChangeToSit() { ShowPose(sitState); }
    WIRED void ChangeToSleep() { ShowPose(sleepState); }
    WIRED void ChangeDress(Sprite* sitting, Sprite* standing);
    WIRED void ChangeColor(Color newColor);
    WIRED void ChangeSitColor();

    /// Wherever in the town's loaded scenes, also in the drawer.
    static CharacterController* GetCharacter(const std::string& characterName);

    void OnStart() override;
    void OnUpdate() override;
    /// A companion is always saved standing beside its person.
    void ComeToRest() override;

private:
    void ListenToDrawer();
    void ListenToDoors();

    void PointerDown(DownInputData data);
    void PointerUp(UpInputData data);
    void RoomLoaded(Room* room);
    void DrawerOpened(int32_t category);
    void CharactersLoaded(const std::vector<Ref<CharacterController>>& characters);
    void CharacterAdded(CharacterController* character);
    void CharacterRemoved(CharacterController* character);

    void ShowPose(const Ref<Transform>& pose);
    static void Tint(const Ref<SpriteRenderer>& dress, Color color);
    bool IsFree() const;
    void StopFlying();
    void LeaveSocket();
    /// Beside the person's head.
    void AttachTo(CharacterController& character);
    void CallOut(CharacterController& character, Vector3 place);
    static bool IsFairyVisible(const Component* component);
    Routine FlyingAnimation();

    Ref<Draggable> _draggable;
    Ref<DraggableSocketHandler> _handler;
    RoutineHandle _flying;
};

}  // namespace Framework::Custom
