/*
 * Draws offsets, picks one of several weighted values for a device, and lists a holder's
 * properties for lookup by key. The same offset, number and weights lead to the same entry.
 */
#include "online/games/DynamicProperties.h"

#include <random>

namespace Services {

double ABPropertyBase::DrawOffset() {
    // Workers read records too.
    thread_local std::mt19937_64 chance(std::random_device{}());
    return std::uniform_real_distribution<double>(0, 1)(chance);
}

std::pair<const ABTextureAssetDynamicProperty::Entry*, int> ABTextureAssetDynamicProperty::GetEntry(
    double percent) const {
    double share = Offset + percent;
    // Wraps around: offset 0.7 and number 0.5 give 1.2, so 0.2. With weights 1 and 3 that is
    // ceil(0.2 * 4) = 1, the first entry; a share of 0.5 gives 2, the second.
    if (share > 1) share -= 1;
    int32_t total = 0;
    for (const Entry& entry : Values) total += entry.Weight;
    const auto wanted = static_cast<float>(std::ceil(share * total));
    int32_t sum = 0;
    for (size_t i = 0; i < Values.size(); ++i) {
        sum += Values[i].Weight;
        if (static_cast<float>(sum) >= wanted) return {&Values[i], static_cast<int>(i)};
    }
    return {Values.empty() ? nullptr : &Values.back(), static_cast<int>(Values.size()) - 1};
}

std::vector<const DynamicProperty*> HaveDynamicProperties::GetOptions() const {
    std::vector<const DynamicProperty*> options;
    const auto add = [&](const auto& list) {
        // The reference matters: the addresses must be those of the holder's own elements, not of
        // copies.
        for (const auto& property : list) options.push_back(&property);
    };
    add(StringOptions);
    add(BooleanOptions);
    add(AssetOptions);
    add(ABStringOptions);
    add(ABBooleanOptions);
    add(ABAssetOptions);
    return options;
}

bool IsSwitchedOn(const IDynamicProperties& properties, std::string_view key) {
    const auto* found = TryGetProperty<BooleanDynamicProperty>(properties, key);
    return found && found->Value;
}

}  // namespace Services
