#pragma once

#include <string>
#include <vector>

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"

namespace Engine {

struct RECORD ContainerEntry {
    /// None where it has an identity: it is loaded when something first needs it.
    Ref<Object> Asset;
    /// The same in every build and app, and never 0. Left at 0, it follows from the asset's class and name.
    int32_t Hash = 0;
    std::string Identity;
};

/// The assets that one room's objects refer to, each with an identity that saves can keep. Whatever is missing here
/// reads as none on the second visit, so content names only the room's scenes, and the container finds the rest:
///
///     {"class": "ResourcesContainer", "scenes": ["kitchen", "kitchen things"]}
class ResourcesContainer : public DataAsset {
public:
    std::vector<ContainerEntry> Entries;
    /// Everything that their objects refer to is listed, and everything that those templates and assets refer to.
    DESIGNED std::vector<std::string> scenes;

    void OnCreate() override;

    /// What the hash is made of: "SocketTag:Food", "GameObject:cup/handle", "Draggable:cup/handle#1".
    static std::string GetIdentity(const Object& asset);
    /// The asset of that identity, loaded if need be. None where there is none.
    static Object* FindAsset(const std::string& identity);
};

}  // namespace Engine
