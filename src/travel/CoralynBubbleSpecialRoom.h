#pragma once

#include "rooms/Room.h"

namespace Framework::Custom {

/// A room in a bubble, behind the bubble door of its own app.
class CoralynBubbleSpecialRoom : public Room {
public:
    /// The door leads to the first one that has a picture book.
    bool hasSpecialBook = true;
};

}  // namespace Framework::Custom
