#pragma once

#include "engine/core/Event.h"
#include "framework/managers/SaveManagerBase.h"

namespace Framework::Core::Managers {

/// Counts what a child earns in play: hearts, stars, fuel and diamonds. Nothing of it costs money. Each addition is
/// saved at once; a negative one takes away.
class CurrencyManager : public ManagerBase {
public:
    enum class CurrenyType { Heart = 0, Star = 1, Fuel = 2, Diamond = 3 };

    /// The new number can be read already.
    Event<> OnHeartCurrencyChanged;
    /// The number from before can still be read.
    Event<> OnStarCurrencyChanged;

    WIRED void AddHearts(int32_t value);
    WIRED void AddStars(int32_t value, bool eventCall = true);
    WIRED void AddFuel(int32_t value);
    WIRED void AddDiamonds(int32_t value);
    WIRED void AddCurrency(CurrenyType currenyType, int32_t value);

    // 0 where the runner has no save manager.
    WIRED int32_t GetHearts() const { return saveManager ? saveManager->GetHeartCurrency() : 0; }
    WIRED int32_t GetStars() const { return saveManager ? saveManager->GetStarCurrency() : 0; }
    WIRED int32_t GetFuel() const { return saveManager ? saveManager->GetFuelCurrency() : 0; }
    WIRED int32_t GetDiamonds() const { return saveManager ? saveManager->GetDiamondCurrency() : 0; }
    WIRED int32_t GetCurrency(CurrenyType currenyType) const;

    int32_t GetOrder() const override { return ManagerOrder::CURRENCY_MANAGER; }
    void HandleAwake(ManagerRunner& runner) override;

private:
    Ref<SaveManagerBase> saveManager;
};

}  // namespace Framework::Core::Managers
