/*
 * Changes and reads the four currencies, whose amounts live in the save manager and not here. Each
 * Add method reads the amount, sets the sum and saves right away; AddCurrency and GetCurrency pick
 * the matching method by type.
 */
#include "framework/managers/CurrencyManager.h"

#include "framework/managers/ManagerRunner.h"

namespace Framework::Core::Managers {

void CurrencyManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    // Has to run before any amount is changed, because the Add methods use saveManager without
    // checking it.
    runner.FillManager(saveManager);
}

void CurrencyManager::AddHearts(int32_t value) {
    // A negative value takes away: with 5 hearts, -2 sets 3.
    saveManager->SetHeartCurrency(saveManager->GetHeartCurrency() + value);
    saveManager->SaveFreemiumFeatureJson();
    // Raised after setting and saving, so listeners are told once the change is done.
    OnHeartCurrencyChanged();
}

void CurrencyManager::AddStars(int32_t value, bool eventCall) {
    if (eventCall) OnStarCurrencyChanged();
    saveManager->SetStarCurrency(saveManager->GetStarCurrency() + value);
    saveManager->SaveFreemiumFeatureJson();
}

void CurrencyManager::AddFuel(int32_t value) {
    saveManager->SetFuelCurrency(saveManager->GetFuelCurrency() + value);
    saveManager->SaveFreemiumFeatureJson();
}

void CurrencyManager::AddDiamonds(int32_t value) {
    saveManager->SetDiamondCurrency(saveManager->GetDiamondCurrency() + value);
    saveManager->SaveFreemiumFeatureJson();
}

void CurrencyManager::AddCurrency(CurrenyType currenyType, int32_t value) {
    switch (currenyType) {
        case CurrenyType::Heart:
            return AddHearts(value);
        case CurrenyType::Star:
            return AddStars(value);
        case CurrenyType::Fuel:
            return AddFuel(value);
        case CurrenyType::Diamond:
            return AddDiamonds(value);
    }
}

int32_t CurrencyManager::GetCurrency(CurrenyType currenyType) const {
    switch (currenyType) {
        case CurrenyType::Heart:
            return GetHearts();
        case CurrenyType::Star:
            return GetStars();
        case CurrenyType::Fuel:
            return GetFuel();
        case CurrenyType::Diamond:
            return GetDiamonds();
    }
    // Reached only by a value outside the four types, for which AddCurrency does nothing.
    return 0;
}

}  // namespace Framework::Core::Managers
