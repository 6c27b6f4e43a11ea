#include "framework/input/InputParts.h"

Touchable& SpawnTouchable(Vector2 position, Vector2 size, int order) {
    GameObject& object = GameObject::Create("touchable");
    object.GetTransform().SetPosition({position.x, position.y, 0});
    auto& collider = object.AddComponent<BoxCollider2D>();
    collider.SetSize(size);
    collider.SetTrigger(true);
    object.AddComponent<SortingGroup>().SetSortingOrder(order);
    return object.AddComponent<Touchable>();
}
