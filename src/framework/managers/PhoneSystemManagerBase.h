#pragma once

#include "engine/core/Event.h"
#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// What the menus ask of the manager that owns the toy phone. Without one there is no phone button.
class PhoneSystemManagerBase : public ManagerBase {
public:
    /// A vehicle that was called stands beside the street now and will come in. The view goes down to the street.
    Event<> OnVehicleMovedToInitialPosition;

    int32_t GetOrder() const override { return ManagerOrder::PHONE_SYSTEM_MANAGER; }

    virtual bool IsPhoneVisible() const = 0;
    virtual void ShowPhoneUI() = 0;
    virtual void HidePhoneUI() = 0;
    /// The tasks that a dot on the phone button makes children curious about, until each was called once.
    virtual const std::vector<std::string>& GetNotificationTaskIds() const = 0;
    /// Something that was called, here or in another app, is on its way to the street.
    virtual bool HasScheduledTask() const = 0;
};

}  // namespace Framework::Core::Managers
