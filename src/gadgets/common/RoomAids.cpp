#include "gadgets/common/RoomAids.h"

#include "engine/device/Device.h"
#include "engine/graphics/LineRenderer.h"

namespace Framework::Custom {

void SceneChangeDetector::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &SceneChangeDetector::HandleRoomLoaded);
}

void SceneChangeDetector::HandleRoomLoaded(Room* room) {
    (triggerRoom && triggerRoom == room ? LoadedDesiredRoom : LoadedDifferentRoom).Invoke();
}

void RoomEffectorHandler::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &RoomEffectorHandler::HandleRoomLoaded);
}

void RoomEffectorHandler::HandleRoomLoaded(Room* room) {
    if (!room) return;
    if (leftEffector) leftEffector->SetPosition({room->LeftLimit, leftEffector->GetPosition().y, 0});
    if (rightEffector) rightEffector->SetPosition({room->RightLimit, rightEffector->GetPosition().y, 0});
}

void DeactivateGameObject::OnStart() {
    for (const Ref<GameObject>& object : objectToSetActiveFalse)
        if (object) object->SetActive(false);
}

void Karrow21PhoneSortingOrderChanger::OnStart() {
    for (LineRenderer* line : GetGameObject().GetComponentsInChildren<LineRenderer>())
        line->SetSortingOrder(sortingOrder);
}

// PreferenceSettings --------------------------------------------------------------------------------------------------

void PreferenceSettings::OnStart() {
    auto* clickable = GetComponent<Clickable>();
    if (clickable && setOnPointerDown) clickable->onPointerDown.Add(this, &PreferenceSettings::HandleDown);
}

void PreferenceSettings::HandleDown(DownInputData) {
    if (isString && !value.empty()) SetValue(std::string(value));
    if (isInt) SetValueInt(valueInt);
}

void PreferenceSettings::SetValue(const std::string& text) {
    value = text;
    if (!key.empty()) Device::Get().GetPreferences().SetText(key, value);
}
std::string PreferenceSettings::GetValue() const { return Device::Get().GetPreferences().GetText(key); }

void PreferenceSettings::SetValueInt(int number) {
    valueInt = number;
    if (!keyInt.empty()) Device::Get().GetPreferences().SetInt(keyInt, number);
}
int PreferenceSettings::GetValueInt() const { return Device::Get().GetPreferences().GetInt(keyInt, defaultValue); }

}  // namespace Framework::Custom
