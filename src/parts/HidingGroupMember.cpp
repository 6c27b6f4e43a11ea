/*
 * Listens to the socket handler beside it. When a socket receives the thing, it picks targets
 * around that socket, filters their children, and registers its own transform in a hiding group on
 * each child that passes. The groups are remembered, and on removal or destruction the transform
 * is taken out of them again, so that they can show their objects.
 */
#include "parts/HidingGroupMember.h"

#include "engine/core/Text.h"

namespace Framework::Custom {

HidingGroupMember& HidingGroupMember::Apply(GameObject& object, SelectParent parent, std::vector<const Type*> hideTypes,
                                            std::vector<std::string> hideNames) {
    auto& member = object.AddComponent<HidingGroupMember>();
    member.parent = parent;
    member.hideTypes = std::move(hideTypes);
    member.hideNames = std::move(hideNames);
    return member;
}

void HidingGroupMember::OnCreate() {
    auto* handler = GetComponent<SocketHandlerBase>();
    if (!handler) return;
    handler->onReceivedBySocket.Add(this, &HidingGroupMember::HandleReceived);
    handler->onRemovedFromSocket.Add(this, &HidingGroupMember::HandleRemoved);
}

// The result holds the objects whose children are looked at, not those to hide. It is empty where
// the ancestor does not exist.
std::vector<Transform*> HidingGroupMember::GetTarget(Transform& origin) const {
    if (parent == SelectParent::Self) return {&origin};
    // `nth` is at least 1 here, so the default 0 means the same as 1, while 3 stays 3.
    Transform* ancestor = origin.GetAncestor(parent == SelectParent::NthParent ? std::max(nth, 1) : 1);
    if (!ancestor) return {};
    if (parent == SelectParent::CurrentParent) return {ancestor};
    std::vector<Transform*> found;
    for (Transform* child : ancestor->GetChildren()) {
        const std::string& name = child->GetName();
        const bool isFound = sensitiveSearch ? name == byName || ToLower(name).find(byName) != std::string::npos
                                             : ContainsIgnoringCase(name, byName);
        if (isFound) found.push_back(child);
    }
    return found;
}

bool HidingGroupMember::ShouldHide(const Transform& child) const {
    const auto hasComponent = [&](const Type* type) { return type && child.GetGameObject().FindComponent(*type); };
    const auto hasName = [&](const std::string& name) { return ContainsIgnoringCase(child.GetName(), name); };
    // An empty list sets no condition. Where both are filled, a child must have one of the types
    // and one of the names.
    return (hideTypes.empty() || std::any_of(hideTypes.begin(), hideTypes.end(), hasComponent)) &&
           (hideNames.empty() || std::any_of(hideNames.begin(), hideNames.end(), hasName));
}

void HidingGroupMember::HandleReceived(Socket* socket) {
    if (!socket) return;
    for (Transform* target : GetTarget(socket->GetTransform()))
        for (Transform* child : std::vector(target->GetChildren()))
            if (ShouldHide(*child))
                hidingGroups.push_back(
                    &HidingGroup::AddTransformToHidingGroup(child->GetGameObject(), &GetTransform()));
}

void HidingGroupMember::HandleRemoved(Socket*) {
    // The list is emptied first, so a second call, as from `OnDestroy` after a removal, does
    // nothing. A group may destroy itself within `Remove`.
    for (const Ref<HidingGroup>& group : Live(std::exchange(hidingGroups, {}))) group->Remove(&GetTransform());
}

}  // namespace Framework::Custom
