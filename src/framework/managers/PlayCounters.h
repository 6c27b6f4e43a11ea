#pragma once

#include "framework/managers/SaveManagerBase.h"

namespace Framework::Core::Managers {

/// Keeps the things earned in play among the small values that the app remembers.
class PlayCounters : public SaveManagerBase {
public:
    int32_t GetHeartCurrency() const override { return _hearts; }
    void SetHeartCurrency(int32_t count) override { _hearts = count; }
    int32_t GetStarCurrency() const override { return _stars; }
    void SetStarCurrency(int32_t count) override { _stars = count; }
    int32_t GetFuelCurrency() const override { return _fuel; }
    void SetFuelCurrency(int32_t count) override { _fuel = count; }
    int32_t GetDiamondCurrency() const override { return _diamonds; }
    void SetDiamondCurrency(int32_t count) override { _diamonds = count; }

    void SaveFreemiumFeatureJson() override;
    void HandleAwake(ManagerRunner& runner) override;

private:
    int32_t _hearts = 0, _stars = 0, _fuel = 0, _diamonds = 0;
};

}  // namespace Framework::Core::Managers
