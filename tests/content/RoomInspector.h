#pragma once

#include <map>
#include <string>
#include <vector>

#include "rooms/Room.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

/// Looks around as a child does who wants to go on playing, and complains about what is wrong with the things: all must
/// lie in the room, on something or held by somebody, where a finger can take them. It knows no room and no thing by
/// name, so new ones need nothing here.
class RoomInspector {
public:
    /// A line for each fault. No finger may be down. What still falls or rolls is a fault too: wait, and ask again.
    std::vector<std::string> FindFaults();

    /// Looks on while others play, so many seconds after the last time: a line for each thing that has been out of the
    /// room, and for each person who has had no place to stand, for longer than a child waits.
    std::vector<std::string> Watch(float seconds);

    /// Notes what is in the room, by name, waiting and hidden things included. Copies that gadgets make may be many.
    void Count(std::map<std::string, int>& things) const;

private:
    using Draggable = Framework::Core::Draggable;

    void Inspect(Draggable& thing);
    void InspectPlace(const Draggable& thing);
    void InspectSocket(const Draggable& thing, Framework::Core::Sockets::Socket& socket);
    void InspectLook(const Draggable& thing);
    /// Under water people have a tail, and elsewhere legs and their whole weight.
    void InspectSwimmer(const Draggable& thing);
    /// Nobody holds it, and it is out of the room or, if it is a person, stands nowhere.
    static bool IsLost(const Draggable& thing);
    void Complain(const Draggable& thing, const std::string& what);
    /// Whether there is a point where a finger would get it, once the carried things before it are gone.
    static bool IsWithinReach(const Draggable& thing);

    static Framework::Core::Room& GetRoom();

    std::vector<std::string> _faults;
    std::map<int32_t, float> _lostFor;  // seconds, by the thing's instance
};
