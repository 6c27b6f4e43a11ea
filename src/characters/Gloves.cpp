#include "characters/Gloves.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

bool Gloves::IsSocketFromParentCharacter(const Socket& foundSocket, const CharacterBase& parentCharacter) {
    return foundSocket.GetComponentInParent<CharacterBase>(Include::Inactive) == &parentCharacter;
}

void Gloves::FindSocketAndInstantiate(Socket* socket) {
    const Transform* root = socket->GetTransform().GetAncestor(std::max(nthSocketParent, 1));
    if (!root) return Debug::LogError(GetName() + " socket has no parent", this);
    DestroyClones(true);
    const auto* wearer = GetComponentInParent<CharacterBase>(Include::Inactive);
    if (!wearer)
        return Debug::LogWarning("You should use the Gloves script only on gloves which are used on characters",
                                 &GetGameObject());
    for (Socket* other : root->GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive))
        if (other != socket && other->HasTag(cloneSockets) && IsSocketFromParentCharacter(*other, *wearer) &&
            !InstantiateTwinInSocket(other))
            Debug::LogWarning(ToText() + " unable to add clone to " + socket->GetName(), this);
}

}  // namespace Framework::Custom
