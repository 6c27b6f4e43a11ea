#pragma once

#include "app/gate/ParentalViewLoader.h"
#include "app/gate/ParentalViewSystem.h"

namespace Framework::Custom {

/// Where the whole app finds the gate.
class CrossPromoHolder : public Behaviour {
public:
    Ref<ParentalViewLoader> _parentalViewLoader;

    /// The last one that was made, or none.
    static CrossPromoHolder* GetInstance() { return _instance.Get(); }
    /// None where scenes lack the loader.
    std::shared_ptr<ParentalViewSystem> GetParentalViewSystem() const {
        return _parentalViewLoader ? _parentalViewLoader->GetSystem() : nullptr;
    }

    void OnCreate() override { _instance = this; }

private:
    static inline Ref<CrossPromoHolder> _instance;
};

}  // namespace Framework::Custom
