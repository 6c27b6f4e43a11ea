#pragma once

#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// What the menus ask of the manager that owns the toy phone. Without one there is no phone button.
class PhoneSystemManagerBase : public ManagerBase {
public:
    int32_t GetOrder() const override { return ManagerOrder::PHONE_SYSTEM_MANAGER; }

    virtual bool IsPhoneVisible() const = 0;
    virtual void ShowPhoneUI() = 0;
    virtual void HidePhoneUI() = 0;
    /// The tasks that a dot on the phone button makes children curious about, until each was called once.
    virtual const std::vector<std::string>& GetNotificationTaskIds() const = 0;
};

}  // namespace Framework::Core::Managers
