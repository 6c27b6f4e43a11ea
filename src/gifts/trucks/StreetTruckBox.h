#pragma once

#include "framework/events/FrameworkEvent.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// A parcel that a truck has brought. It lies in the street for a moment, shakes, and opens by itself. Until then it can
/// be carried about; it stays behind when the child leaves.
class StreetTruckBox : public Behaviour {
public:
    /// It opens.
    Event<> OnOpen;
    FrameworkEvent Opened;
    /// Shakes before it opens: its picture.
    Ref<Transform> tBody;
    // The force that throws it off the truck lies between these.
    Vector2 throwVelocityMin, throwVelocityMax;

    void DropBoxFromTruck();

    void OnStart() override;

protected:
    virtual void Open();

    Ref<Draggable> draggable;

private:
    void Shake();
    void OpenByItself();
};

}  // namespace Framework::Custom
