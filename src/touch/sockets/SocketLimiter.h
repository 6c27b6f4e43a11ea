#pragma once

#include "engine/reflection/Flag.h"
#include "touch/sockets/ItemTraits.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

/// Lets the socket beside it take only certain things, or all but those: a bed for babies, a box for what is red.
class SocketLimiter final : public Behaviour {
public:
    enum class LimitingType { ByDataHolder, ByName, ByCharacterAge };
    enum class FilteringType {
        Disabled,
        Include,  // takes what matches
        Exclude   // takes what doesn't
    };
    enum class DataHolderType { KeyTag, String, Bool, Int, Color };

    /// What the thing is judged by.
    LimitingType limitingType = LimitingType::ByDataHolder;
    /// For names and ages.
    FilteringType filteringType = FilteringType::Disabled;
    /// For the values that the thing keeps.
    FilteringType dhFiltering = FilteringType::Disabled;
    DataHolderType dataHolderType = DataHolderType::KeyTag;

    std::vector<std::string> nameList;
    /// For each name whether it must be the whole one, letter by letter. Otherwise it may be any part.
    std::vector<Flag> nameStrict;
    std::vector<Ref<KeyTag>> keyTagList;
    std::vector<std::string> stringList;
    std::vector<Flag> boolList;
    std::vector<int32_t> intList;
    std::vector<Color> colorList;
    std::vector<CharacterAge> ageList;

    /// Whether the socket may take the thing.
    bool Filter(SocketHandlerBase* handler, const ZoneEventData* zoneData, const DraggableEventData* draggableData);
    /// Whether a list of this length can keep anything out.
    static bool NeedsCheck(FilteringType mode, size_t count) {
        return mode != FilteringType::Disabled && !(mode == FilteringType::Exclude && count == 0);
    }

    void OnCreate() override;

private:
    bool GenericFiltering(size_t count, const std::function<bool(size_t)>& matches) const;
    template <class T>
    bool DataHolderFiltering(const GameObject& item, const std::vector<T>& values) const;

    Ref<Socket> socket;
};

}  // namespace Framework::Core::Sockets
