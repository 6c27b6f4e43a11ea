/*
 * Sets a street up as one version has it: the room's limits, the camera's start, the markers at
 * both ends and the objects to hide. Objects in the street's own scene come from the version's
 * list, those in the other scene from a holder found through a reference. currentVersion and
 * currentIndex must mean the same version, since the first gives the one set and the second the
 * other.
 */
#include "travel/StreetViewController.h"

#include "framework/core/Debug.h"
#include "rules/holders/DataHolderTransform.h"

namespace Framework::Custom {

static void SetAllActive(const std::vector<Ref<GameObject>>& objects, bool active) {
    for (const Ref<GameObject>& object : Live(objects)) object->SetActive(active);
}

void StreetViewController::UpdateStreet() {
    // Has to come first: an object that this version and another both lack would be shown again if
    // the reset ran after the hiding.
    ResetGameObjects();
    const Vector2 limits = currentVersion.roomLimits;
    if (streetViewRoom) {
        streetViewRoom->LeftLimit = limits.x;
        streetViewRoom->RightLimit = limits.y;
        streetViewRoom->CameraPositionInRoom = currentVersion.initialCameraPosition;
    }
    if (leftEffector) leftEffector->SetPosition({limits.x, leftEffector->GetPosition().y});
    if (rightEffector) rightEffector->SetPosition({limits.y, rightEffector->GetPosition().y});
    SetAllActive(currentVersion.deactivateFromOwnScene, false);
    const auto* others = FindOtherObjects();
    // A negative index turns into a huge one here and fails the bounds check below.
    const size_t index = size_t(currentIndex);
    if (others && index < others->size() && (*others)[index]) (*others)[index]->GetGameObject().SetActive(false);
}

void StreetViewController::ResetGameObjects() {
    const auto* others = FindOtherObjects();
    for (size_t i = 0; i < streetVersions.size(); ++i) {
        // The present version's own objects are left as they are; UpdateStreet hides them
        // afterwards.
        if (i == size_t(currentIndex)) continue;
        SetAllActive(streetVersions[i].deactivateFromOwnScene, true);
        if (others && i < others->size() && (*others)[i]) (*others)[i]->GetGameObject().SetActive(true);
    }
    const Room* room = streetViewRoom.Get();
    if (!otherSceneTransformHolder.GetGameObject() && room && !room->IsLoaded())
        Debug::LogWarning("if your otherSceneTransformHolder is not null, please load " +
                              room->SaveHierarchy.GetSceneName() + " and then press the button again",
                          this);
}

const std::vector<Ref<Transform>>* StreetViewController::FindOtherObjects() const {
    const GameObject* object = otherSceneTransformHolder.GetGameObject();
    const auto* holder = object && streetViewRoom && streetViewRoom->IsLoaded()
                             ? object->GetComponent<Actions::DataHolderTransform>()
                             : nullptr;
    // Points into the holder itself, so it holds no longer than that component does.
    return holder ? &holder->values : nullptr;
}

}  // namespace Framework::Custom
