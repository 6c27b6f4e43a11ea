#pragma once

#include <array>
#include <fstream>
#include <memory>
#include <string>

#include "TestFolder.h"
#include "TestWorld.h"
#include "content/RoomInspector.h"
#include "engine/device/DesktopDevice.h"

/// Several small children at one tablet, without a plan: they carry things onto each other and throw them, tap, hold on
/// and forget, walk through doors, put the tablet aside and run its battery flat. Now and then all let go, and nothing
/// may be lost, stuck or in the air. The same seed plays the same again.
class RandomPlayer {
public:
    /// Begins in a town that nobody has played in.
    RandomPlayer(std::string room, uint64_t seed);
    /// Begins where others have played on this tablet, who may have been killed. What they knew is noted there.
    RandomPlayer(std::string room, uint64_t seed, const std::string& tablet);

    /// Plays, and fails the test for each fault, with what was done before it. False at the first ones.
    bool Play();

    /// Looks into all rooms. False, with a failure for each fault, where something is missing, doubled or broken.
    bool FindEverything();
    /// Plays all over the town for ever. Says "saving" whenever a room is about to be saved.
    void PlayUntilKilled();

protected:
    void GoTo(const std::string& room);
    void KillTown();
    bool Inspect();
    bool CountThings();
    void Note(const std::string& what);
    /// Where that is in the room, and who a finger would touch there.
    static std::string Describe(Vector2 onScreen);
    void Fail(const std::string& what);
    /// Notes what is destroyed for good in the room that is shown now.
    void WatchThings();

private:
    struct Finger {
        bool isDown = false;
        Vector2 place, from, to;        // on the screen
        float passed = 0, seconds = 0;  // of the way that it makes
        float rest = 0;                 // at its end
        int ways = 0;                   // that it makes afterwards
    };

    void Open();
    void WaitForRoom();

    void PlayFor(float seconds);
    void Step();
    void Move(int number);
    void PutDown(int number);
    void BeginWay(Finger& finger);
    void LiftAll();
    void PutAside();
    /// To another room, with what is in their hands.
    void MoveOn();
    void CallVehicle();
    /// A truck brings it to the street.
    void Buy();

    Vector2 FindGoal();
    Vector2 Anywhere();
    /// Somewhere on one of those that can be seen.
    template <class T>
    bool FindOn(Vector2& place);

    /// A line for each thing that is missing or there too often.
    std::vector<std::string> FindLosses();
    void NoteDestroyed(const std::string& name);

    std::string _room;
    uint64_t _seed;
    Random _chance;
    std::unique_ptr<TestFolder> _folder;  // none on somebody else's tablet
    std::string _tablet;
    std::ofstream _notes;                   // for those who play on after a kill
    std::map<std::string, int> _destroyed;  // for good, eaten or thrown away: these may be missing
    int _frames = 0;
    Scene _watched;
    std::unique_ptr<DesktopDevice> _device;
    std::array<Finger, 4> _fingers;
    std::vector<std::string> _story;
    std::map<std::string, int> _things;  // in the whole town at first

protected:
    std::unique_ptr<TestWorld> _world;
    RoomInspector _inspector;
};
