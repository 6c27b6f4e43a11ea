#include "travel/StreetGameHandler.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void StreetGameHandler::Execute() {
    Debug::LogInfo("Changed to Game3", this);
    Dress(true);
}

void StreetGameHandler::Revert() {
    Debug::LogInfo("Changed to Game2", this);
    Dress(false);
}

void StreetGameHandler::Dress(bool isForThird) {
    for (const Ref<GameObject>& object : karrow3Activate)
        if (object) object->SetActive(isForThird);
    for (const Ref<GameObject>& object : karrow3Deactivate)
        if (object) object->SetActive(!isForThird);
}

}  // namespace Framework::Custom
