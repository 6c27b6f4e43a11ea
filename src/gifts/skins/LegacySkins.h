#pragma once

#include <string>
#include <vector>

#include "engine/Marks.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Managers {
class SaveManager;
}

namespace Framework::Custom {

class SkinsManagerData;

/// What a thing had got, by the numbers of the looks in the catalogue.
struct RECORD SkinSaveData {
    std::string key;
    std::vector<int32_t> indexes;
};
struct RECORD SkinSaveDataSet {
    int32_t version = 1;
    std::vector<SkinSaveData> data;
};

/// Looks that older versions of the app kept in its preferences. They move to the common save once.
class LegacySkins {
public:
    static constexpr const char* KEY_SKIN_RECEIVED = "skinreceived";
    static constexpr const char* KEY_SKINTRUCK_COLLECTED = "skintruckcollected";

    LegacySkins(SaveManager& saves, const SkinsManagerData& data) : _saves(saves), _data(data) {}
    void TakeOver();

private:
    void TakeOverLooks(const std::string& text);
    void TakeOverApps(const std::string& list);

    SaveManager& _saves;
    const SkinsManagerData& _data;
};

}  // namespace Framework::Custom
