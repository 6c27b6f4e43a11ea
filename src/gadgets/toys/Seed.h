#pragma once

#include "gadgets/toys/SeedBase.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Put into the earth of a `SeedPlant`, it begins to grow there. When the plant is gone, the seed is back where it came
/// from.
class Seed : public SeedBase {
public:
    /// A finger can take it out again.
    bool canTakeOut = false;
    bool hideOnReceive = true;
    Event<> OnPlanted, OnPlantDestroyed;
    FrameworkEvent Planted, PlantDestroyed;

    /// Its plant is gone.
    virtual void SeedPlant_OnDestroyed();
    /// What becomes of the plant is no longer its business.
    void LeavePlant();

    void OnStart() override;

protected:
    virtual void SocketHandler_onReceivedBySocket(Socket* socket);
};

}  // namespace Framework::Custom
