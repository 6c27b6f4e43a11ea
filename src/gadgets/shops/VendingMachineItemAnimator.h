#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/holders/DataHolderInt.h"

namespace Framework::Custom {

/// For machines whose products only seem to fall: each plays its own `ActionTransformCurves`, vanishes, and shows up in
/// its place again once the first module of its `EventDelayer` is due, whose events show it.
class VendingMachineItemAnimator final : public Behaviour, public IComeToRest {
public:
    struct RECORD ItemGroup {
        std::vector<Ref<Transform>> items;
    };
    std::vector<ItemGroup> itemGroups;
    /// From the fall's beginning until the product vanishes.
    float itemRevertPositionDelay = 0;

    /// Drops the first product of the group that is there.
    WIRED void StartItemDrop(int32_t groupId);
    /// The same with the holder's next number.
    WIRED void StartItemDrop(Actions::DataHolderInt* groupId);
    Transform* GetActiveItemFromGroup(int groupIndex) const;

    /// All products are back.
    void ComeToRest() override;

private:
    void RevertItemInitialState(Ref<Transform> item);
    void ShowItemDelayed(Ref<Transform> item);
    void ShowItem(Ref<Transform> item);

    std::vector<Ref<Transform>> _fallen;  // and not back yet
};

}  // namespace Framework::Custom
