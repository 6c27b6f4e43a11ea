#pragma once

#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// What the framework asks of the manager that keeps the game's records: the things earned in play. Setting one does
/// not write it.
class SaveManagerBase : public ManagerBase {
public:
    int32_t GetOrder() const override { return ManagerOrder::SAVE_MANAGER; }

    virtual int32_t GetHeartCurrency() const = 0;
    virtual void SetHeartCurrency(int32_t count) = 0;
    virtual int32_t GetStarCurrency() const = 0;
    virtual void SetStarCurrency(int32_t count) = 0;
    virtual int32_t GetFuelCurrency() const = 0;
    virtual void SetFuelCurrency(int32_t count) = 0;
    virtual int32_t GetDiamondCurrency() const = 0;
    virtual void SetDiamondCurrency(int32_t count) = 0;

    /// Writes the record that holds them.
    virtual void SaveFreemiumFeatureJson() = 0;
};

}  // namespace Framework::Core::Managers
