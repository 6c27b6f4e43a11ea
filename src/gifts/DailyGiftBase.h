#pragma once

#include "engine/content/GuidComponent.h"
#include "framework/events/FrameworkEvent.h"
#include "online/games/AppStatusController.h"

namespace Framework::Custom {

/// A gift that waits in a room until its day has come. The gift manager finds it by its `guid`.
class DailyGiftBase : public GuidComponent {
public:
    /// Stands for the app that the gift belongs to: the others of the group share the room.
    Ref<App::AppStatusController> appStatusController;
    FrameworkEventTransform GiftReceived;
    Event<DailyGiftBase*> OnGiftReceived;
    bool notReceivedYet = true;

    /// The child stands before it, and gets it.
    virtual void GiveGift();
    bool IsGiftFromCurrentGame() const;

protected:
    /// Whether this app has given it, now or in a room that was made anew since.
    bool WasReceived();
};

}  // namespace Framework::Custom
