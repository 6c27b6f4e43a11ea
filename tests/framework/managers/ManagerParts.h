#pragma once

#include <string>

#include "framework/managers/ManagerRunner.h"
#include "framework/managers/SaveManagerBase.h"

/// Writes down which hooks are called, as "a1 b1 a2 ...".
class NotingManager : public Framework::Core::ManagerBase {
public:
    std::string letter;
    int32_t order = 0;
    bool locks = false;  // sets the hub app's lock in its update
    int32_t updates = 0, rings = 0;
    static inline std::string notes;

    int32_t GetOrder() const override { return order; }
    void HandleAwake(Framework::Core::ManagerRunner& runner) override;
    void HandleStart(Framework::Core::ManagerRunner&) override { Note("start"); }
    void HandleUpdate(Framework::Core::ManagerRunner&) override;
    void HandleLateUpdate(Framework::Core::ManagerRunner&) override { Note("late"); }
    void HandleReloadGame() override { Note("reload"); }
    WIRED void Ring() { ++rings; }

private:
    void Note(const char* hook) const { notes += letter + " " + hook + ", "; }
};
class OtherNotingManager : public NotingManager {};

/// A room between two ends, with a camera that shows ten units.
class TestRooms : public Framework::Core::RoomManagerBase {
public:
    bool isMainMenu = false, isSlideDisabled = false, isCameraHeld = false;
    float farthest = 100;

    bool IsInMainMenu() const override { return isMainMenu; }
    bool IsSlideDisabled() const override { return isSlideDisabled; }
    bool IsVerticalSlideEnabled() const override { return false; }
    bool IsCameraHeld() const override { return isCameraHeld; }
    void MoveCamera(float worldXTarget, float worldYTarget) override;
};

/// Keeps the counters in memory, and what a file would hold.
class TestSaves : public Framework::Core::SaveManagerBase {
public:
    int32_t hearts = 0, stars = 0, fuel = 0, diamonds = 0;
    std::string file;

    int32_t GetHeartCurrency() const override { return hearts; }
    void SetHeartCurrency(int32_t count) override { hearts = count; }
    int32_t GetStarCurrency() const override { return stars; }
    void SetStarCurrency(int32_t count) override { stars = count; }
    int32_t GetFuelCurrency() const override { return fuel; }
    void SetFuelCurrency(int32_t count) override { fuel = count; }
    int32_t GetDiamondCurrency() const override { return diamonds; }
    void SetDiamondCurrency(int32_t count) override { diamonds = count; }
    void SaveFreemiumFeatureJson() override;
};

/// A runner with these managers, shared ones.
Framework::Core::ManagerRunner& SpawnRunner(std::vector<Ref<Framework::Core::ManagerBase>> managers,
                                            std::vector<Ref<Framework::Core::ManagerBase>> copied = {});
