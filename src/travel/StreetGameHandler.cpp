/*
 * Switches two lists of objects in opposite ways by one flag, so Revert turns round what Execute
 * did.
 */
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
    for (const Ref<GameObject>& object : Live(karrow3Activate)) object->SetActive(isForThird);
    // Runs last, so Execute hides an object that is in both lists.
    for (const Ref<GameObject>& object : Live(karrow3Deactivate)) object->SetActive(!isForThird);
}

}  // namespace Framework::Custom
