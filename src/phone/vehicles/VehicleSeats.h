#pragma once

#include "framework/core/Tags.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class CharacterController;

/// What the seats of all vehicles do. Places without a socket are passed over.
namespace VehicleSeats {

using Seats = std::vector<Ref<Sockets::Socket>>;

/// From now on, whoever gets in puts the baby down first.
void ListenForBabies(const Component& vehicle, const Seats& seats);
/// Whether people can be put in.
void SetOpen(const Seats& seats, bool isOpen);
/// The same, and whether fingers reach those who sit there.
void SetInReach(const Seats& seats, bool isInReach);
/// Everybody gets out. Seats that held somebody are open afterwards.
void Empty(const Seats& seats);
/// Everything leaves the seat. Where the vehicle is outside of the room, they find themselves at its end.
void LetOut(Sockets::Socket& seat);

/// Somebody by the tag: from the room, from the people's drawer, or from where the child has left them. None where
/// nobody knows them yet.
CharacterController* FindCharacter(const CharacterTag* tag);
/// Whether the first one in the seat is the one with the tag.
bool IsHolding(Sockets::Socket& seat, const CharacterTag* tag);
/// Takes somebody from wherever they are into the seat.
bool Put(CharacterController& character, Sockets::Socket& seat);
/// Calls somebody into a vehicle. False (logged) where there is nobody, or somebody else sits there.
bool Seat(const Component& vehicle, Sockets::Socket* seat, const CharacterTag* tag);

}  // namespace VehicleSeats
}  // namespace Framework::Custom
