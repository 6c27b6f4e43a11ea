#include "phone/PhoneTaskPublisher.h"

#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/Debug.h"
#include "online/games/AppManager.h"
#include "phone/PhoneRecords.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/Shareable.h"
#include "serializer/files/FileInterfaceSandbox.h"

namespace Framework::Custom {

void PhoneTaskPublisher::Publish(const PhoneSystemManagerData* data) {
    if (!data) return Debug::LogWarning("No data assigned to Phone system manager!");
    std::vector<const PhoneTaskInfo*> missing;
    for (const PhoneTaskInfo& task : data->tasks)
        if (IsMissing(task)) missing.push_back(&task);
    if (missing.empty()) return;
    // No room with a vehicle in it may have been loaded yet.
    if (auto* container = Resources::Get().Load<ResourcesContainer>(data->container))
        GetManager<RoomManager>().GetAssetDatabase()->LoadContainerDatas(*container);
    FileInterfaceSandbox::Run([&] {
        for (const PhoneTaskInfo* task : missing) Publish(*task);
    });
}

bool PhoneTaskPublisher::IsMissing(const PhoneTaskInfo& task) {
    const auto* apps = FindManager<AppManager>();
    const bool isOurs = task.targetGameId == 0 || (apps && apps->IsActiveGame(task.targetGameId));
    return isOurs && task.Prefab && task.Icon && task.Prefab->GetComponent<Shareable>() &&
           !PhoneRecords(GetManager<SaveManager>()).PhoneTaskExistsOnDisk(task.taskId);
}

void PhoneTaskPublisher::Publish(const PhoneTaskInfo& task) {
    GameObject& object = Copy(*task.Prefab);
    object.SetName(task.taskId);
    _room.GetRoomSaver().SaveShareableToDisk(object);
    Object::DestroyNow(&object);
    WriteIcon(task);
    const auto* apps = FindManager<AppManager>();
    PhoneRecords(GetManager<SaveManager>())
        .SavePhoneTask(task.taskId, apps ? apps->GetIdentifierFromGameId(task.targetGameId) : "", task.screenType,
                       task.showIntermediaryScreen, task.limitToTargetGame);
}

/// Pictures share large pages, so the icon gets a texture of its own.
void PhoneTaskPublisher::WriteIcon(const PhoneTaskInfo& task) {
    const auto* page = Cast<Texture2D>(task.Icon->GetTexture());
    const Rect part = task.Icon->GetRectangle();
    const RectInt area{static_cast<int>(part.x), static_cast<int>(part.y), static_cast<int>(part.width),
                       static_cast<int>(part.height)};
    Texture2D* icon = page ? Texture2D::Create({area.width, area.height}, page->GetFormat()) : nullptr;
    if (!icon) return;
    page->GetRawData();  // unpacked once for all icons
    icon->SetRawData(page->CutOut(area));
    icon->SetName(task.taskId);
    _room.GetRoomSaver().SaveTextureToDisk(*icon);
    Object::DestroyNow(icon);
}

}  // namespace Framework::Custom
