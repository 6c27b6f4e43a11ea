#pragma once

#include <string>

#include "engine/graphics/SortingGroup.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/input/IBlocker.h"
#include "framework/input/IInput.h"
#include "framework/managers/ManagerRunner.h"

/// Writes down what fingers do to it.
class Touchable : public Behaviour, public Framework::Core::IInput, public Framework::Core::IBlocker {
public:
    std::string notes;
    bool holdsFinger = true;  // or lets its moves through to the background
    bool blocks = true, canBeBlocked = true;
    bool fails = false;  // when a finger leaves it

    void PointerDown(Vector2, int32_t pointerID, int32_t) override {
        notes += "down" + std::to_string(pointerID) + " ";
    }
    void PointerUp(Vector2 position, int32_t, int32_t, bool discarded) override {
        if (fails) throw std::runtime_error("broken");
        notes += discarded ? position == Vector2() ? "taken " : "taken elsewhere " : "up ";
    }
    void PointerHold(Vector2, int32_t, int32_t) override { notes += "hold "; }
    bool ShouldIgnoreBackground(Vector2, int32_t, int32_t) override { return holdsFinger; }

    SortingGroup* GetSortingGroup() override { return GetComponent<SortingGroup>(); }
    Collider2D* GetCollider() override { return GetComponent<Collider2D>(); }
    bool CanBlock(Framework::Core::IBlocker*) override { return blocks; }
    bool CanBeBlockedBy(const std::vector<Framework::Core::IBlocker*>&) override { return canBeBlocked; }
    bool IsValidBlocker() override { return IsEnabled(); }
};

/// A touchable box that is drawn at that order.
Touchable& SpawnTouchable(Vector2 position, Vector2 size, int order = 0);
