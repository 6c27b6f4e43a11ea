#include "gadgets/common/DeactivateGameObject.h"

namespace Framework::Custom {

void DeactivateGameObject::OnStart() {
    for (const Ref<GameObject>& object : Live(objectToSetActiveFalse)) object->SetActive(false);
}

}  // namespace Framework::Custom
