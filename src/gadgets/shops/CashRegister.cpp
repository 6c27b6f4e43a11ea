/*
 * Scans goods that are dragged into a zone. DraggableEnter checks the tag, then replaces the
 * picture, sets the price, marks the goods as paid, switches the screens and calls the spawner.
 * After three seconds, or at once in ComeToRest, ReturnToNormal shows the idle screen again.
 * `_draggable` is what entered last and `_oldDraggable` what was scanned last; together they keep
 * the same thing from being scanned twice in a row.
 */
#include "gadgets/shops/CashRegister.h"

#include "engine/core/Component.h"
#include "engine/core/Copy.h"
#include "engine/core/Text.h"
#include "engine/core/Transform.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/text/TextMesh.h"
#include "lighting/FlatLightStatic.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderKeyTag.h"

namespace Framework::Custom {

constexpr float kSecondsShown = 3, kSecondsUntilNextCheck = 1.5f;
constexpr float kDollarsPerHalfUnit = 5;

void CashRegister::OnStart() {
    if (zone) zone->onDraggableEnter.Add(this, &CashRegister::DraggableEnter);
}

void CashRegister::ComeToRest() {
    if (!IsShowingProduct()) return;
    // The pending call would otherwise still come after the reset.
    CancelCalls(&CashRegister::ReturnToNormal);
    ReturnToNormal();
}

bool CashRegister::CheckIfShopProduct() const {
    const auto* tags = _draggable ? _draggable->GetComponent<Actions::DataHolderKeyTag>() : nullptr;
    return tags && std::find(tags->values.begin(), tags->values.end(), keyTag) != tags->values.end();
}

void CashRegister::DraggableEnter(ZoneEventData&, DraggableEventData& draggableData) {
    // Set even for things that aren't goods, and CanCheckAgain relies on that.
    _draggable = draggableData.draggable;
    if (!CheckIfShopProduct()) return;
    // Goods that come back aren't scanned, but 1.5 seconds later they are forgotten, and their
    // next entry counts again.
    if (_draggable == _oldDraggable) return CallLater(&CashRegister::CanCheckAgain, kSecondsUntilNextCheck);

    if (newGo) Object::Destroy(newGo.Get());
    // Drops the ReturnToNormal of the previous scan, which would cut the three seconds of this one
    // short.
    CancelCalls();
    if (beepSound) beepSound->Execute();
    if (psEntity) {
        psEntity->Stop();
        psEntity->Play();
    }
    ScaleGoToFit(_draggable->GetGameObject());
    const Collider2D* area = _draggable->draggableCollider.Get();
    // The extent is half the height: goods 1.2 units high have 0.6 and cost 3 dollars.
    SetPrice(ToDollars(area ? area->GetBounds().extents.y * kDollarsPerHalfUnit : 0));
    CheckDataHolderBoolAndSpawn();
    CallLater(&CashRegister::ReturnToNormal, kSecondsShown);
    _oldDraggable = _draggable;
}

void CashRegister::CanCheckAgain() {
    // If something else has entered meanwhile, the scanned goods stay remembered.
    if (_draggable == _oldDraggable) _oldDraggable = nullptr;
}

// The picture --------------------------------------------------------------------------------------------------------

/// Only what can be seen of it: nothing of the copy moves, sounds or can be touched.
GameObject& CashRegister::CloneThis(GameObject& look) {
    GameObject& copy = Copy(look, *transformParent);
    std::vector<Color> colors;
    // The colours come from the original, by daylight, and are matched to the copy by index. Both
    // searches include inactive pictures, or the indices would drift apart.
    for (const SpriteRenderer* picture : look.GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        colors.push_back(FlatLight::GetDayColor(*picture));
    const auto pictures = copy.GetComponentsInChildren<SpriteRenderer>(Include::Inactive);
    for (Component* component : copy.GetComponentsInChildren<Component>(Include::Inactive))
        if (!Cast<SpriteRenderer>(component) && !Cast<Transform>(component)) Object::DestroyNow(component);
    for (size_t i = 0; i < std::min(pictures.size(), colors.size()); ++i) {
        pictures[i]->SetColor(colors[i]);
        if (lightReceiver) lightReceiver->AddTarget(pictures[i], colors[i]);
    }
    if (lightReceiver) lightReceiver->Refresh();
    return copy;
}

void CashRegister::ScaleGoToFit(GameObject& product) {
    Transform* look = product.GetTransform().GetChild(0);
    if (!look || !transformParent) return;
    newGo = &CloneThis(look->GetGameObject());
    const auto* box = Cast<BoxCollider2D>(_draggable->draggableCollider.Get());
    const Vector2 size = box ? box->GetSize() : Vector2();
    const float longest = std::max(size.x, size.y);
    // Without a box collider the size is zero, and the picture keeps its own scale and place. Past
    // this line `box` is never null.
    if (longest <= 0) return;
    Transform& picture = newGo->GetTransform();
    picture.SetLocalAngle(0);
    // The longer side decides. Goods of 0.9 by 0.5 are scaled by 0.45 / 0.9 = 0.5, goods of 0.5 by
    // 0.74 by 0.37 / 0.74 = 0.5.
    picture.SetLocalScale(picture.GetLocalScale() * ((size.x > size.y ? width : height) / longest));
    picture.SetLocalPosition({-box->GetOffset().x, -box->GetOffset().y * picture.GetLocalScale().y, 0});
}

// The till -----------------------------------------------------------------------------------------------------------

void CashRegister::SetPrice(const std::string& price) {
    const GameObject* display = priceTextGUID.GetGameObject();
    if (auto* text = display ? display->GetComponent<TextMesh>() : nullptr) text->SetText(price);
}

void CashRegister::CheckDataHolderBoolAndSpawn() {
    auto* paid = _draggable->GetComponent<Actions::DataHolderBool>();
    if (paid && !paid->values.empty() && !paid->values[0]) paid->SetValue(true, 0, false);
    // Has to be asked before ToggleScreen, after which the product screen is on. Goods scanned
    // while the drawer is open don't sound it again.
    if (!IsShowingProduct() && drawerSound) drawerSound->Execute();
    ToggleScreen(true);
    if (spawner) spawner->SpawnItem();
}

// Reads the state from the second screen itself, so there is no separate flag to keep in step.
bool CashRegister::IsShowingProduct() const {
    const Transform* product = screens ? screens->GetChild(1) : nullptr;
    return product && product->GetGameObject().IsActiveSelf();
}

void CashRegister::ToggleScreen(bool isShowingProduct) {
    for (int i = 0; i < 2; ++i)
        if (Transform* screen = screens ? screens->GetChild(i) : nullptr)
            screen->GetGameObject().SetActive(isShowingProduct == (i == 1));
    if (drawerGo) drawerGo->SetActive(isShowingProduct);
    if (keyboardLightGo) keyboardLightGo->SetActive(isShowingProduct);
}

void CashRegister::ReturnToNormal() {
    // The picture in `newGo` isn't destroyed here; the next scan does that.
    ToggleScreen(false);
    SetPrice("");
}

}  // namespace Framework::Custom
