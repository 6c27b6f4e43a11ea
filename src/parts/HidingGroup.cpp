/*
 * Keeps a list of members and switches the targets off while the list has any, and on again when
 * it is empty. Changes to the list end in `Refresh`, which compares, switches, and may then
 * destroy the group.
 */
#include "parts/HidingGroup.h"

namespace Framework::Custom {

void HidingGroup::OnCreate() {
    if (targets.empty()) targets = {&GetGameObject()};
}

void HidingGroup::Add(Transform* member) {
    if (member && std::find(members.begin(), members.end(), member) == members.end()) members.push_back(member);
    Refresh();
}

void HidingGroup::Remove(Transform* member) {
    const auto found = std::find(members.begin(), members.end(), member);
    if (found == members.end()) return;
    members.erase(found);
    // This may destroy the group, so nothing here may touch it afterwards.
    Refresh();
}

void HidingGroup::RemoveAll() {
    members.clear();
    targets.clear();
    Refresh();
}

void HidingGroup::Refresh() {
    // Members that were destroyed without being removed would otherwise keep the targets hidden.
    std::erase_if(members, [](const auto& member) { return !member; });
    const bool isShown = members.empty();
    // Goes through a copy, as switching an object can run code that changes the targets.
    for (const Ref<GameObject>& target : Live(std::vector(targets)))
        if (target->IsActiveSelf() != isShown) target->SetActive(isShown);
    if (!isShown || !autoDestroy) return;
    targets.clear();
    // At once: whoever hides the object again in this frame gets a new group.
    DestroyNow(this);
}

HidingGroup& HidingGroup::AddTransformToHidingGroup(GameObject& groupTarget, Transform* memberTarget) {
    auto* group = groupTarget.GetComponent<HidingGroup>();
    if (!group) {
        group = &groupTarget.AddComponent<HidingGroup>();
        group->targets = {&groupTarget};  // also on an object that is hidden already
    }
    group->Add(memberTarget);
    return *group;
}

}  // namespace Framework::Custom
