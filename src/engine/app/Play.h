#pragma once

#include <filesystem>
#include <functional>
#include <mutex>
#include <sstream>
#include <string>
#include <vector>

#include "engine/core/GameObject.h"
#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/graphics/Pixels.h"

namespace Engine {

/// Plays the town from a text, as a child would: with fingers on the screen. Each line is a step.
///
///     # The sun cup and the ball change hands.
///     drag cup-sun to table/top 0.4 0 and ball to -2 1.5 in 0.8
///     expect cup-sun on table/top
///
/// | step                            | what happens                                                                 |
/// |---------------------------------|------------------------------------------------------------------------------|
/// | `wait 1.5`                      | seconds pass                                                                 |
/// | `wait for lamp`                 | until there is one and it can be touched: a room takes a moment to open      |
/// | `tap lamp`                      | a short touch                                                                |
/// | `press cup`                     | a finger comes down on the cup and stays                                     |
/// | `move cup to PLACE in 0.5`      | the finger on the cup brings it there, in half a second if nothing is said   |
/// | `lift cup`                      | that finger leaves                                                           |
/// | `drag cup to PLACE in 0.5`      | the three in one                                                             |
/// | `lose focus`, `regain focus`    | the app is put aside, and used again                                         |
/// | `kill`                          | the process ends as if the battery had died                                  |
/// | `picture NAME`                  | keeps a picture of the screen                                                |
/// | `film NAME of PLACE 2x3 for 1`  | goes on, and keeps the frames of the next second side by side, 2 by 3 units  |
/// | `expect cup on table`           | the cup stands somewhere below the table, or on what the table carries       |
/// | `expect cup at PLACE`           | it is there, to a tenth of a unit                                            |
/// | `expect log WORDS`              | a line with these words was written; errors that nobody expects are mistakes |
///
/// A PLACE is `1 2.5`, a thing, or a thing and the way from there: `table 0 1.4`. Things go by their name, or by one
/// and the way down to a part: `table/top`. Several fingers act at once where `and` joins what they do. A finger that
/// nothing in the scene would feel is a mistake.
class Play {
public:
    /// Whether things in the scene feel fingers: at this moment, in a moment, or never.
    enum class Touch { Felt, NotYet, Never };

    /// `frame` moves the world on by a frame.
    explicit Play(std::function<void()> frame);
    ~Play();

    std::filesystem::path pictureFolder = "pictures";
    std::function<Touch()> getTouch = [] { return Touch::Felt; };

    /// Answers what did not go as the text says, a line each: "carry.txt:3: ...".
    std::vector<std::string> Run(const std::filesystem::path& file);

private:
    /// A finger on the screen, and the thing that it came down on.
    struct Finger {
        std::string name;
        Ref<GameObject> thing;
        int64_t number;
        Vector2 place;  // in the world, or on the screen for what is a part of that
        bool isOnScreen;

        Vector2 GetPixel() const;
        /// The view may have moved below a finger that rests.
        void FollowView();
        Vector2 pixel{};  // where it is on the screen
    };
    struct Move {
        Finger* finger;
        Vector2 from, to, fingerFrom;
    };

    /// What is seen around a place, frame by frame.
    struct Film {
        std::string name;
        Vector2 middle, size;
        int framesLeft;
        std::vector<Pixels> frames;
    };

    void RunStep(const std::string& line);
    void Step();
    void BeginFilm(const std::string& what);
    void AddToFilm();
    void EndFilm();
    void Expect(const std::string& what);
    void Wait(float seconds);
    void WaitFor(const std::string& name);

    void Press(const std::string& name);
    void MoveThings(const std::string& moves);
    void Lift(const std::string& name);
    static void MoveFinger(Finger& finger, Vector2 place);

    static GameObject* FindThing(const std::string& name);
    static GameObject& Find(const std::string& name);
    Finger& FindFinger(const std::string& name);
    Vector2 ReadPlace(const std::string& text) const;
    bool TakeLog(const std::string& words);

    std::function<void()> _frame;
    std::vector<Finger> _fingers;
    Film _film{};
    int64_t _lastNumber = 1000;

    int _listener;
    std::mutex _lock;
    std::vector<LogEntry> _log;  // written since the play began
};

}  // namespace Engine
