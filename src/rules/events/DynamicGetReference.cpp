/*
 * Looks for the stored type on the referenced object itself; an unresolved object or type gives
 * null.
 */
#include "rules/events/DynamicGetReference.h"

namespace Framework::Actions {

Object* DynamicGetReference::GetObject() {
    const GameObject* object = crossSceneReference.GetGameObject();
    const Type* type = serializableType.GetSerializedType();
    return object && type ? object->FindComponent(*type) : nullptr;
}

}  // namespace Framework::Actions
