#include "phone/screens/InstalledGamesScreen.h"

#include "phone/PhoneSystemManager.h"

namespace Framework::Custom {

void InstalledGamesScreen::Init(PhoneUI* phone, PhoneSystemManager* manager) {
    PhoneScreen::Init(phone, manager);
    if (topBanner) topBanner->GetGameObject().SetActive(false);
}

void InstalledGamesScreen::Show(const std::string& taskId) {
    PhoneScreen::Show(taskId);
    if (!topBanner || !phoneSystemManager) return;
    const IShareableTask* active = phoneSystemManager->GetCurrentlyStartedTask();
    const std::string shown = taskId.empty() && active ? active->GetTaskName() : taskId;
    topBanner->GetGameObject().SetActive(false);
    for (const PhoneTaskInfo& task : phoneSystemManager->GetDataTasks()) {
        if (task.taskId != shown || !task.BannerIcon) continue;
        topBanner->sprite = task.BannerIcon;
        return topBanner->GetGameObject().SetActive(true);
    }
}

}  // namespace Framework::Custom
