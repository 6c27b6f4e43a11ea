#pragma once

#include "engine/core/Component.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/RefCounter.h"

namespace Framework::Custom {

/// Hides its object for as long as anyone wants it hidden: a menu that is open, the main menu, a hat over the hair.
/// Whoever has a reason takes a handle and gives it back, and nobody else switches the object on or off.
class RefCountedHideBehaviour : public Behaviour, public IComeToRest {
public:
    RefCountedHideBehaviour();

    [[nodiscard]] RefCounter::Handle GetHideHandle() { return _counter.GetHandle(); }
    /// For holders with one vote, which they keep as `std::optional<RefCounter::Handle>`: asked twice, it still counts
    /// once.
    void SetActive(std::optional<RefCounter::Handle>& handle, bool active);

    /// A room is saved with the object shown: an object that is loaded hidden could never show itself.
    void ComeToRest() override;

private:
    void Apply();

    RefCounter _counter;
};

}  // namespace Framework::Custom
