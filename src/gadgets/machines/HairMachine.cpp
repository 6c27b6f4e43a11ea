#include "gadgets/machines/HairMachine.h"

#include "engine/core/Copy.h"
#include "engine/tween/TransformTweens.h"
#include "gadgets/toys/ShampooReceiver.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {
namespace {

using FlatLight::FlatLightReceiver;
using Renderers = std::vector<SpriteRenderer*>;

constexpr float kSecondsOfHood = 0.5f;
constexpr float kPaleButton = 0.5f;

Renderers GetPictures(const CharacterHair& hair) {
    return hair.GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive);
}

/// The colours of the original by day: a copy only shows those of the hour.
std::vector<Color> GetDayColors(const CharacterHair& hair) {
    std::vector<Color> colors;
    for (const SpriteRenderer* picture : GetPictures(hair)) colors.push_back(GetDayColor(*picture));
    return colors;
}

void ShowBeard(const CharacterHair& hair, bool isShown) {
    for (const Ref<SpriteRenderer>& piece : Live(hair.facialHair, hair.facialShine))
        piece->GetGameObject().SetActive(isShown);
}

bool IsFull(const Ref<Socket>& socket) { return socket && socket->GetCount() > 0; }

}  // namespace

void HairMachine::OnCreate() {
    if (hairChanger && hairChangerYPos == 0) hairChangerYPos = hairChanger->GetPosition().y;
}

void HairMachine::OnStart() {
    if (idleAnimator) idleAnimator->Execute();
    if (sittingSocket) {
        sittingSocket->onReceivedHandlerBase.Add(this, &HairMachine::CharacterSat);
        sittingSocket->onRemovedHandlerBase.Add(this, &HairMachine::CharacterLeft);
    }
    if (okClickable) okClickable->onPointerTap.Add(this, &HairMachine::OkTapped);
    // It may have been left at work, or with its hood on the way.
    const CharacterController* sitting = GetSitting();
    ShowStrip(sitting);
    SetTouchable(sitting != nullptr);
    ComeToRest();
}

void HairMachine::ComeToRest() {
    _hood.Kill();
    if (hairChanger) hairChanger->SetY(GetHoodHeight());
}

// The chair -----------------------------------------------------------------------------------------------------------

CharacterController* HairMachine::GetSitting() const {
    return sittingSocket ? sittingSocket->GetComponentInChildren<CharacterController>() : nullptr;
}

CharacterHair* HairMachine::GetSittingHair() const {
    const CharacterController* character = GetSitting();
    auto* hair = character ? character->GetComponentInChildren<CharacterHair>(Include::Inactive) : nullptr;
    return hair && !hair->isHeadscarf ? hair : nullptr;
}

float HairMachine::GetHoodHeight() const {
    const CharacterController* character = GetSitting();
    const Socket* face = character ? character->socketData.face.Get() : nullptr;
    return face ? face->GetTransform().GetPosition().y + offsetFromFace : hairChangerYPos;
}

void HairMachine::CharacterSat(SocketBase*, SocketHandlerBase*) {
    const CharacterController* character = GetSitting();
    if (!character) return;
    SetTouchable(!_isWorking);
    ShowStrip(character);
    if (const CharacterHair* hair = GetSittingHair(); hair && IsNew(*hair)) AddHair(*hair);
    _hood.Kill();
    if (hairChanger) _hood = TweenY(*hairChanger, GetHoodHeight(), kSecondsOfHood);
}

void HairMachine::CharacterLeft(SocketBase*, SocketHandlerBase*) {
    SetTouchable(false);
    ShowStrip(nullptr);
    _hood.Kill();
    if (hairChanger) _hood = TweenY(*hairChanger, hairChangerYPos, kSecondsOfHood);
}

void HairMachine::SetTouchable(bool isTouchable) {
    for (const Ref<CircleCollider2D>& area : Live(colliders)) {
        area->SetEnabled(isTouchable);
        if (auto* picture = area->GetComponent<SpriteRenderer>()) SetDayAlpha(*picture, isTouchable ? 1 : kPaleButton);
    }
}

void HairMachine::ShowStrip(const CharacterController* character) {
    babyScrollableIsOn = character && character->GetAge() == CharacterAge::Baby;
    const auto sort = [&](const Ref<Scrollable>& strip, bool isShown) {
        if (auto* group = strip ? strip->GetComponent<SortingGroup>() : nullptr)
            group->SetSortingOrder(isShown ? showingSortingOrder : defaultSortingOrder);
    };
    sort(adultScrollable, character && !babyScrollableIsOn);
    sort(babyScrollable, character && babyScrollableIsOn);
    if (logo) logo->SetActive(!character);
}

// New hairstyles ------------------------------------------------------------------------------------------------------

bool HairMachine::IsNew(const CharacterHair& hair) {
    return std::ranges::none_of(GetActiveHairs(), [&](const HairItem& item) {
        return item.characterHair && item.characterHair->normalSprite == hair.normalSprite;
    });
}

void HairMachine::AddHair(const CharacterHair& hair) {
    const Ref<Scrollable>& strip = babyScrollableIsOn ? babyScrollable : adultScrollable;
    const Ref<GameObject>& head = babyScrollableIsOn ? babyHead : adultHead;
    if (!strip || !head) return;
    Transform& newHead = Copy(*head, strip->GetTransform()).GetTransform();
    auto& copy = Copy(hair, newHead);
    copy.GetGameObject().SetActive(true);  // it may come from under a wig
    copy.GetGameObject().AddComponent<FlatLightReceiver>();
    const std::vector<Color> colors = GetDayColors(hair);
    const Renderers pictures = GetPictures(copy);
    for (size_t i = 0; i < pictures.size(); ++i) SetDayColor(*pictures[i], colors[i]);
    copy.SetSafeHair(false);
    ShowBeard(copy, false);
    GetActiveHairs().push_back({&copy, Vector2(hair.GetTransform().GetLocalPosition())});
    for (const Ref<Scrollable>& each : Live(adultScrollable, babyScrollable)) each->Init();
}

// At work -------------------------------------------------------------------------------------------------------------

void HairMachine::OkTapped(UpInputData) {
    if (std::exchange(_isWorking, true)) return;
    SetTouchable(false);
    if (idleAnimator) idleAnimator->Pause();
    if (!workingAnimator) return WorkEnded(nullptr, 0, 0);
    workingAnimator->OnAnimationExecuteEnd.Add(this, &HairMachine::WorkEnded);
    workingAnimator->Execute();
}

void HairMachine::WorkEnded(Actions::ActionBaseAnimator*, int, int) {
    if (workingAnimator) workingAnimator->OnAnimationExecuteEnd.Remove(this, &HairMachine::WorkEnded);
    _isWorking = false;
    SetTouchable(GetSitting() != nullptr);
    CharacterHair* hair = GetSittingHair();
    const HairItem* chosen = GetChosen();
    if (hair && chosen) ChangeHair(*hair, *chosen);
    if (idleAnimator) idleAnimator->Execute();
}

/// The one in the middle of the window.
const HairMachine::HairItem* HairMachine::GetChosen() {
    const Ref<Scrollable>& strip = babyScrollableIsOn ? babyScrollable : adultScrollable;
    const std::vector<HairItem>& items = GetActiveHairs();
    if (!strip || items.empty()) return nullptr;
    const HairItem& item = items[(strip->current + strip->items / 2) % items.size()];
    return item.characterHair ? &item : nullptr;
}

/// Everybody who knows the person's hair keeps it: only what lies below it is replaced.
void HairMachine::ChangeHair(CharacterHair& hair, const HairItem& chosen) {
    Transform& place = hair.GetTransform();
    const Color colorBefore = hair.GetColor();
    const auto isBeard = [&](const Transform& piece) {
        return (hair.facialHair && &piece == &hair.facialHair->GetTransform()) ||
               (hair.facialShine && &piece == &hair.facialShine->GetTransform());
    };
    for (Transform* piece : std::vector(place.GetChildren()))
        if (!isBeard(*piece)) DestroyNow(&piece->GetGameObject());

    auto& style = Copy(*chosen.characterHair, place);
    const std::vector<Color> colors = GetDayColors(*chosen.characterHair);
    const Renderers found = GetPictures(style);
    const std::vector<Ref<SpriteRenderer>> pictures(found.begin(), found.end());
    hair.TakeOver(style);
    for (const Ref<SpriteRenderer>& piece : Live(style.facialHair, style.facialShine))
        DestroyNow(&piece->GetGameObject());
    for (Transform* piece : std::vector(style.GetTransform().GetChildren()))
        piece->SetParent(&place, Keep::LocalPlacement);
    DestroyNow(&style.GetGameObject());
    place.SetLocalPosition(chosen.hairLocalPos);

    auto* light = Cast<FlatLightReceiver>(FlatLight::FlatLightBase::GetReceiver(place));
    for (size_t i = 0; i < pictures.size(); ++i)
        if (light && pictures[i]) light->AddTarget(pictures[i].Get(), colors[i]);
    if (light) light->Refresh();
    if (keepCharacterHairColor) hair.SetColor(colorBefore, 0);
    hair.SetSafeHair(IsFull(GetSitting()->socketData.hat));
    auto* washed =
        place.GetParent() ? place.GetParent()->GetComponentInChildren<ShampooReceiver>(Include::Inactive) : nullptr;
    if (washed) washed->spriteRenderer = hair.front;
}

}  // namespace Framework::Custom
