/*
 * Decides whether a socket accepts an item by comparing the item's character age, name or held
 * value with a configured list. OnCreate hooks Filter into the socket, and Filter picks the list
 * by limitingType. Ages and names go through GenericFiltering under filteringType, held values
 * through DataHolderFiltering under dhFiltering, so the two modes are set independently.
 */
#include "touch/sockets/SocketLimiter.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"

namespace Framework::Core::Sockets {

void SocketLimiter::OnCreate() {
    socket = GetComponent<Socket>();
    if (socket)
        socket->shouldReceiveSocketHandler.Add(this, &SocketLimiter::Filter);
    else
        Debug::LogError("Socket not found for SocketLimiter on <b>" + GetTransform().ToText() + "</b>.", this);
}

bool SocketLimiter::Filter(SocketHandlerBase* handler, const ZoneEventData*, const DraggableEventData*) {
    const GameObject& item = handler->GetGameObject();
    switch (limitingType) {
        case LimitingType::ByCharacterAge: {
            const auto* character = item.GetComponent<ICharacterAge>();
            // An item without an ICharacterAge component matches no age, so Include turns it away
            // and Exclude lets it in.
            return GenericFiltering(ageList.size(),
                                    [&](size_t i) { return character && character->GetAge() == ageList[i]; });
        }
        case LimitingType::ByName:
            return GenericFiltering(nameList.size(), [&](size_t i) {
                // nameStrict may be shorter than nameList; a name without an entry there is
                // matched loosely.
                const bool isStrict = i < nameStrict.size() && nameStrict[i];
                return isStrict ? item.GetName() == nameList[i] : ContainsIgnoringCase(item.GetName(), nameList[i]);
            });
        case LimitingType::ByDataHolder:
            if (dhFiltering == FilteringType::Disabled) return true;
            switch (dataHolderType) {
                case DataHolderType::KeyTag:
                    return DataHolderFiltering(item, keyTagList);
                case DataHolderType::String:
                    return DataHolderFiltering(item, stringList);
                case DataHolderType::Bool:
                    return DataHolderFiltering(item, boolList);
                case DataHolderType::Int:
                    return DataHolderFiltering(item, intList);
                case DataHolderType::Color:
                    return DataHolderFiltering(item, colorList);
            }
            // Reached only if dataHolderType is none of the cases above. It then counts as no
            // match.
            return dhFiltering == FilteringType::Exclude;
    }
    return true;
}

bool SocketLimiter::GenericFiltering(size_t count, const std::function<bool(size_t)>& matches) const {
    if (!NeedsCheck(filteringType, count)) return true;
    // The first match settles it. If the second of three names matches, Include answers true and
    // Exclude false, and the third isn't looked at. An empty list under Include turns everything
    // away.
    for (size_t i = 0; i < count; ++i)
        if (matches(i)) return filteringType == FilteringType::Include;
    return filteringType == FilteringType::Exclude;
}

namespace {
// References are unwrapped, so that a list of Ref<KeyTag> looks for a holder of KeyTag.
template <class T>
const Type& HeldType(const std::vector<Ref<T>>&) {
    return TypeOf<T>();
}
const Type& HeldType(const std::vector<Flag>&) { return TypeOf<bool>(); }
template <class T>
const Type& HeldType(const std::vector<T>&) {
    return TypeOf<T>();
}
template <class T>
Value ToValue(const T& value) {
    if constexpr (std::is_same_v<T, Flag>)
        return Value(value.value);
    else
        return Value(value);
}
}  // namespace

template <class T>
bool SocketLimiter::DataHolderFiltering(const GameObject& item, const std::vector<T>& values) const {
    const Type& type = HeldType(values);
    // Types are compared by address, so an item with several holders is judged by one whose value
    // type is that of the list.
    const auto* holder = GetComponentWhere<IValueHolder>(
        item, [&](const IValueHolder& found) { return &found.GetValueType() == &type; });
    const bool isHeld = holder && std::any_of(values.begin(), values.end(),
                                              [&](const T& value) { return holder->HoldsValue(ToValue(value)); });
    // Held and Include, or not held and Exclude, give true. Disabled would act like Exclude here,
    // so Filter has to deal with it beforehand.
    return isHeld == (dhFiltering == FilteringType::Include);
}

}  // namespace Framework::Core::Sockets
