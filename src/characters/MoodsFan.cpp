#include "characters/MoodsFan.h"

namespace Framework::Custom {

void MoodsFan::OnStart() {
    auto* fan = GetComponent<ContextMenu>();
    if (!fan) return;
    fan->OnMenuOpen.Add(this, &MoodsFan::MarkMood);
    for (const ContextMenuModule& module : fan->modules)
        if (module.interactionBase) module.interactionBase->OnTap.Add(this, &MoodsFan::MarkMood);
}

void MoodsFan::MarkMood() {
    const auto& buttons = GetComponent<ContextMenu>()->modules;
    const size_t mood = face ? static_cast<size_t>(face->currentEmotion) : buttons.size();
    if (!ring || mood >= buttons.size() || !buttons[mood].interactionBase) return;
    ring->SetParent(&buttons[mood].interactionBase->GetTransform(), Keep::LocalPlacement);
    ring->GetGameObject().SetActive(true);
}

}  // namespace Framework::Custom
