#pragma once

#include "touch/DraggableEventSubscriber.h"
#include "touch/RoomsOfDraggables.h"

namespace Framework::Core {

/// A room that is always the same.
class TestRooms : public RoomsOfDraggables {
public:
    std::string name;

    bool IsInMainMenu() const override { return false; }
    bool IsSlideDisabled() const override { return isSlideDisabled; }
    bool IsVerticalSlideEnabled() const { return false; }
    bool IsCameraHeld() const override { return false; }
    void MoveCamera(float x, float) override { cameraX = x; }
    FastSerializer::RuntimeAssetDatabase* GetAssetDatabase() const override { return nullptr; }
    std::string GetCurrentRoomName() const override { return name; }
    bool IsInDestroyList(const GameObject&) const override { return false; }
    void AddToDestroyList(int32_t, GameObject&) override {}

    Rect GetRoomArea() const override { return area; }
    Vector2 GetViewOffset() const override { return viewOffset; }

    bool isSlideDisabled = false;
    float cameraX = 0;
    Rect area;
    Vector2 viewOffset;
};

/// Writes down what happens to its thing.
class NotingSubscriber : public DraggableEventSubscriber {
public:
    std::string notes;

protected:
    void OnPointerDown(DownInputData) override { notes += "down "; }
    void OnPointerUp(UpInputData) override { notes += "up "; }
    void OnPointerTap(UpInputData) override { notes += "tap "; }
    void OnPointerMoved(DragInputData) override { notes += "moved "; }
    void OnZoneEnter(ZoneEventData&, DraggableEventData&) override { notes += "enter "; }
    void OnGroundDropped(const Collision2D&) override { notes += "landed "; }
    void OnGroundPlaced(PlacementCollider*) override { notes += "placed "; }
    void OnDroppedInAir() override { notes += "dropped "; }
    void OnBegunFall() override { notes += "fall "; }
};

}  // namespace Framework::Core
