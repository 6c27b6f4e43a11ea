#include "characters/OutfitBase.h"

#include "characters/CharacterMannequin.h"
#include "engine/core/Text.h"
#include "framework/core/SocketTagValues.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void OutfitBase::OnCreate() {
    DraggableEventSubscriber::OnCreate();
    if (const Draggable* owner = GetOwner()) yOffsetInHand = owner->yOffsetInHand;
    if (auto* handler = GetHandler()) handler->shouldBeReceivedBySocket.Add(this, &OutfitBase::ShouldBeReceived);
}

void OutfitBase::OnDestroy() { DraggableEventSubscriber::OnDestroy(); }

const CharacterBase* OutfitBase::FindWearer(const Socket* socket) {
    const auto* wearer = socket ? socket->GetComponentInParent<CharacterBase>(Include::Inactive) : nullptr;
    return wearer && socket->HasTag(SocketTagValues::CHARACTER_OUTFIT()) ? wearer : nullptr;
}

bool OutfitBase::ShouldBeReceived(Socket* socket, const ZoneEventData*, const DraggableEventData*) {
    const CharacterBase* wearer = FindWearer(socket);
    return !wearer || wearer->GetAge() != CharacterAge::Baby;
}

void OutfitBase::OnSocketReceived(Socket* socket) {
    isPreview = ContainsIgnoringCase(GetName(), "preview");
    auto* wearer = socket ? socket->GetComponentInParent<CharacterBase>(Include::Inactive) : nullptr;
    Equip(wearer, socket);
    if (!isPreview && !Cast<CharacterMannequin>(wearer)) OnReported(GetReportName(GetName()));
}

std::string OutfitBase::GetReportName(std::string objectName) {
    constexpr size_t longest = 40;
    std::string name = ToLower(objectName);
    const auto remove = [&](std::string_view part) {
        for (size_t at; (at = name.find(part)) != std::string::npos;) name.erase(at, part.size());
    };
    remove("outfit");
    remove("'");
    const size_t open = name.find('('), close = name.find(')', open);
    if (open != std::string::npos && close != std::string::npos) name.erase(open, close - open + 1);
    std::replace(name.begin(), name.end(), ' ', '_');
    const size_t first = name.find_first_not_of('_');
    if (first == std::string::npos) return {};
    return name.substr(first, name.find_last_not_of('_') - first + 1).substr(0, longest);
}

}  // namespace Framework::Custom
