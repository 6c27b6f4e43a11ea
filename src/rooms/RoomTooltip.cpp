#include "rooms/RoomTooltip.h"

#include "engine/content/Resources.h"
#include "framework/core/Debug.h"

namespace Framework::Core::Rooms {

void RoomTooltip::LoadSprites() {
    for (const std::string& path : spriteResources) {
        std::string_view name = path;
        const size_t folder = name.find(TOOLTIP_FOLDER_NAME_IN_RESOURCES);
        if (folder != name.npos) name.remove_prefix(folder);
        if (name.ends_with(TOOLTIP_EXTENSION)) name.remove_suffix(TOOLTIP_EXTENSION.size());
        if (auto* sprite = Resources::Get().Load<Sprite>(name))
            _allSprites.push_back(sprite);
        else
            Debug::LogWarningCat("There is no picture for the tip ", path);
    }
    for (const Ref<Sprite>& sprite : Live(_temporarySprites)) _allSprites.push_back(sprite);
}

int32_t RoomTooltip::Draw(int32_t count) {
    if (_notYetShown.empty())
        for (int32_t i = 0; i < count; ++i) _notYetShown.push_back(i);
    const auto place = _notYetShown.begin() + World::Get().random.Integer(0, static_cast<int>(_notYetShown.size()));
    const int32_t index = *place;
    _notYetShown.erase(place);
    return index;
}

Sprite* RoomTooltip::GetNextTooltip() {
    if (_allSprites.empty()) LoadSprites();
    const auto count = static_cast<int32_t>(_allSprites.size());
    if (!count) return nullptr;
    if (showRandomTooltips) return _allSprites[std::min(Draw(count), count - 1)].Get();
    if (currentIndex < 0 || currentIndex >= count) currentIndex = 0;
    Sprite* sprite = _allSprites[currentIndex].Get();
    currentIndex = (currentIndex + 1) % count;
    return sprite;
}

void RoomTooltip::AddTemporaryTooltip(Sprite* tooltip) {
    if (tooltip && std::find(_temporarySprites.begin(), _temporarySprites.end(), tooltip) == _temporarySprites.end())
        _temporarySprites.push_back(tooltip);
}

void RoomTooltip::UnloadAllSprites() { _allSprites.clear(); }

}  // namespace Framework::Core::Rooms
