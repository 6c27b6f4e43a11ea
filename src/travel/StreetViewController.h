#pragma once

#include "engine/content/Guid.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// For those who build a street that several apps share: shows it as one of them has it. The game itself never does.
class StreetViewController : public Behaviour {
public:
    struct RECORD StreetVersions {
        std::string versionName;
        /// Where the camera's way ends on the left and on the right.
        Vector2 roomLimits;
        /// From 0 at the left to 1 at the right limit.
        float initialCameraPosition = 0.5f;
        /// What this version lacks of the scenery.
        std::vector<Ref<GameObject>> deactivateFromOwnScene;
    };

    std::vector<StreetVersions> streetVersions;
    Ref<Room> streetViewRoom;
    /// They mark the ends of the room.
    Ref<Transform> leftEffector, rightEffector;
    /// Has a `DataHolderTransform`, in the scene of what children can move. Its entries are what the versions lack
    /// there, in the same order.
    GuidReference otherSceneTransformHolder;
    /// The one to be shown, and its place in the list.
    StreetVersions currentVersion;
    int32_t currentIndex = 0;

    WIRED void UpdateStreet();
    /// Shows again what the other versions lack.
    WIRED void ResetGameObjects();

private:
    /// In the other scene, or none.
    const std::vector<Ref<Transform>>* FindOtherObjects() const;
};

}  // namespace Framework::Custom
