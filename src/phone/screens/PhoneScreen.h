#pragma once

#include "engine/core/Component.h"
#include "rooms/saving/SaveRecords.h"

namespace Framework::Custom {

class PhoneSystemManager;
class PhoneUI;

/// One of the phone's screens. This class alone is enough for one whose buttons stand in content.
class PhoneScreen : public Behaviour {
public:
    ScreenType screenType = ScreenType::None;
    /// The one that the phone opens with.
    bool isDefaultScreen = false;

    Event<> OnShow, OnHide;

    /// Once, when the phone is made.
    virtual void Init(PhoneUI* phone, PhoneSystemManager* manager);
    /// For the task that the phone is about; it may be empty.
    virtual void Show(const std::string& taskId);
    virtual void Hide();
    /// Puts a dot on the buttons of those tasks that nobody has called yet.
    virtual void ShowNotifications(const std::vector<std::string>& /*notificationsIds*/) {}
    virtual void EnableButtons() {}
    virtual void EnableButton(const std::string& /*taskId*/) {}

protected:
    Ref<PhoneUI> phoneUI;
    Ref<PhoneSystemManager> phoneSystemManager;
};

}  // namespace Framework::Custom
