#pragma once

namespace Engine {

/// While one lives, game time stands still: nobody starts, moves or feels a finger. Tasks and sounds go on, and the
/// picture stays. For what covers the game, such as an advertisement. Main thread only.
class GamePauser {
public:
    GamePauser() { ++_count; }
    ~GamePauser() { --_count; }
    GamePauser(const GamePauser&) = delete;

    static bool IsPaused() { return _count > 0; }

private:
    static inline int _count = 0;
};

}  // namespace Engine
