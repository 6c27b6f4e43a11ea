#pragma once

#include "parts/HidingGroup.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

/// Hides what stands around the socket that holds its thing: a hat hides the hair, a cover the dishes under it.
class HidingGroupMember : public Behaviour {
public:
    /// Among whose children it looks, seen from the socket.
    enum class SelectParent { CurrentParent = 0, NthParent = 1, Self = 2 };

    std::vector<Ref<HidingGroup>> hidingGroups;
    SelectParent parent = SelectParent::CurrentParent;
    // With `NthParent`: how far up, and the names of those below it that count. None counts all.
    int32_t nth = 0;
    std::string byName;
    /// Large and small letters differ.
    bool sensitiveSearch = false;
    /// Only objects with any of these components are hidden.
    UNSAVED std::vector<const Type*> hideTypes;
    /// Only objects whose names contain any of these.
    std::vector<std::string> hideNames;

    static HidingGroupMember& Apply(GameObject& object, SelectParent parent, std::vector<const Type*> hideTypes,
                                    std::vector<std::string> hideNames);
    std::vector<Transform*> GetTarget(Transform& origin) const;

    void OnCreate() override;
    void OnDestroy() override { HandleRemoved(nullptr); }

private:
    void HandleReceived(Socket* socket);
    void HandleRemoved(Socket*);
    bool ShouldHide(const Transform& child) const;
};

}  // namespace Framework::Custom
