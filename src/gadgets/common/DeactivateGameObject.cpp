#include "gadgets/common/DeactivateGameObject.h"

namespace Framework::Custom {

void DeactivateGameObject::OnStart() {
    for (const Ref<GameObject>& object : objectToSetActiveFalse)
        if (object) object->SetActive(false);
}

}  // namespace Framework::Custom
