#pragma once

#include "ambience/music/DanceMove.h"
#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/physics/BoxCollider2D.h"
#include "rooms/Room.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

/// A dance floor. Whoever is put there dances one move after another, as the music says, and smiles about it now and
/// then. In the hand nobody dances.
///
/// Rooms are saved with the dancers beside the floor's socket, on the ground where they dance; they join in again when
/// the play goes on.
class CharacterDanceMoves final : public Behaviour, public IComeToRest {
public:
    Ref<Socket> characterSocket;
    std::vector<DanceMove> danceMovesArray;
    /// How far from the middle side steps may lead.
    float maxDistanceToDanceOnX = 1.024f;
    /// Moves that are asked for sooner after the last one are left out.
    float moveCoolDown = 0.5f;
    /// Otherwise each dancer does another move than the one before.
    bool animateInSynchrony = false;
    /// Where the dancers' feet stay.
    Ref<BoxCollider2D> limiterCollider;
    bool dancingIsOn = false;
    /// In the order of their arrival.
    UNSAVED std::vector<Ref<CharacterController>> characters;

    WIRED void StartDancing();
    WIRED void StopDancing();
    WIRED void PlayMoveByIndex(int moveIndex);
    void SetRandomHappyReaction();
    void SetupCharacterForDance(CharacterController& character) { character.FreezeLimbs(); }
    void StopDanceForCharacter(CharacterController& character);
    void SetCharacterPositionAndSorting(Draggable& draggable);

    void OnCreate() override;
    void OnStart() override;
    void ComeToRest() override;

private:
    /// Whoever is put onto a seat that stands here sits down.
    bool IsNotSeated(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                     const DraggableEventData* draggableData);
    void SocketReceived(SocketBase*, SocketHandlerBase* handler);
    void SocketRemoved(SocketBase*, SocketHandlerBase* handler);
    /// The socket sorts what it holds among itself. Dancers stand among everybody else.
    void SortDancers(SocketBase*, SocketHandlerBase*);
    static void Sort(const Draggable& draggable);
    void PointerDown(DownInputData data);
    void PointerUp(UpInputData data);
    void Join(Draggable& draggable);
    bool IsListed(const Component& dancer) const;
    void BeforeSave(Room*);
    /// Those who danced when the room was saved.
    void TakeBack();
    /// Whoever is let go in the air above falls past the socket, onto the ground.
    void TakeThoseWhoFell();
    void Take(Draggable& draggable);

    Ref<RoomManager> _roomManager;
    float lastMoveTime = 0;
    SAVED std::vector<Ref<CharacterController>> _resting;
    std::vector<Tween> _loweredArms;
};

}  // namespace Framework::Custom
