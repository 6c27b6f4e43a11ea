#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "rooms/saving/SaveRecords.h"

namespace Framework::Core::Managers {

class SaveManager;

/// What the shared saves keep for a single area of the town. Each area derives its own in its folder, and makes one
/// where it needs it: `SkinRecords(*saves).BuySkin(skin)`. Operations that say so write their file at once; the others
/// go with the next write.
class TownRecords {
public:
    explicit TownRecords(SaveManager& saves) : _saves(saves) {}

protected:
    CommonData& Common() const;

    /// The first entry whose member has the value; none where there is none.
    template <class List, class Member, class Value>
    static auto* FindEntry(List& list, Member member, const Value& value) {
        const auto found = std::find_if(list.begin(), list.end(), [&](const auto& e) { return e.*member == value; });
        return found == list.end() ? nullptr : &*found;
    }
    template <class List, class Member, class Value>
    static void RemoveEntries(List& list, Member member, const Value& value) {
        std::erase_if(list, [&](const auto& e) { return e.*member == value; });
    }
    static bool Contains(const std::vector<std::string>& list, const std::string& value) {
        return std::find(list.begin(), list.end(), value) != list.end();
    }
    static void AddOnce(std::vector<std::string>& list, const std::string& value) {
        if (!Contains(list, value)) list.push_back(value);
    }

    SaveManager& _saves;
};

}  // namespace Framework::Core::Managers
