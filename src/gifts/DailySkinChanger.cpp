#include "gifts/DailySkinChanger.h"

#include "app/services/ServicesManager.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"
#include "gadgets/paint/CheckSignature.h"
#include "gifts/DraggableBuyHandler.h"
#include "online/games/AppManager.h"
#include "parts/CarriedThings.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Between the sets that are put away.
constexpr float kStoreyHeight = 100;

void DailySkinChanger::OnStart() {
    _draggableBuyHandler = GetComponent<DraggableBuyHandler>();
    FindCheque();
    for (const DailySkinSet& good : skins)
        if (const Clickable* button = good.buybutton.Get())
            good.buybutton->onPointerTap.Add(this, [this, button](UpInputData) { BuyItem(button->GetTransform()); });
    SetCurrentSetIndex(Device::Get().GetTime());
    SetUpItems(IsAppInstalled());
    DisplayTodaySkins();
}

bool DailySkinChanger::IsAppInstalled() const {
    const auto* apps = FindManager<AppManager>();
    return (apps && apps->IsActiveGame(androidBundle)) || Services::ApplicationHandler::IsAppInstalled(androidBundle);
}

// The set of the day --------------------------------------------------------------------------------------------------

void DailySkinChanger::SetCurrentSetIndex(const DateTime& today) {
    currentSetIndex = sets.empty() ? 0 : today.GetDayOfYear() % static_cast<int32_t>(sets.size());
}

bool DailySkinChanger::IsOwn(const Component& thing) const {
    auto* mark = thing.GetComponent<Actions::DataHolderKeyTag>();
    return nodropKeytag && mark && mark->ValueExists(nodropKeytag.Get());
}

void DailySkinChanger::Empty(Sockets::Socket& socket) const {
    const auto held = socket.GetElements();
    for (const Ref<SocketHandlerBase>& thing : Live(held))
        if (!IsOwn(*thing)) socket.TryToRemove(thing.Get(), true, false);
}

void DailySkinChanger::DisplayTodaySkins() {
    if (sets.empty()) return;
    int32_t shown = currentSetIndex;
    if (overideSet >= 0) shown = overideSet = std::min(overideSet, static_cast<int32_t>(sets.size()) - 1);

    const auto isPartOfThing = [](const Component& part) {
        return part.GetComponentInParent<Draggable>(Include::Inactive) != nullptr;
    };
    for (Socket* socket : sets[0]->GetParent()->GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive))
        if (!isPartOfThing(*socket)) Empty(*socket);
    for (int32_t i = 0; i < static_cast<int32_t>(sets.size()); ++i) {
        for (auto* surface : sets[i]->GetGameObject().GetComponentsInChildren<PlacementCollider>(Include::Inactive)) {
            if (isPartOfThing(*surface)) continue;
            if (Collider2D* area = surface->GetEventCollider()) area->SetEnabled(i == shown);
            if (i == shown) continue;
            for (Draggable* thing : surface->GetChildDraggables())
                if (!IsOwn(*thing)) LetFall(*thing);
        }
        sets[i]->SetLocalPosition({0, i == shown ? 0 : kStoreyHeight * static_cast<float>(i + 2)});
    }
}

bool DailySkinChanger::IsKeeping(const Draggable& thing) const { return IsOutOfReachBelow(GetTransform(), thing); }

// Signs ---------------------------------------------------------------------------------------------------------------

Transform* DailySkinChanger::GetPriceTagTransform(const Component& item, const std::string& name) {
    for (const Clickable* sign : item.GetGameObject().GetComponentsInChildren<Clickable>(Include::Inactive))
        if (sign->GetName().find(name) != std::string::npos) return &sign->GetTransform();
    return nullptr;
}

void DailySkinChanger::SetUpItems(bool isGameInstalled) {
    for (int32_t i = 0; i < static_cast<int32_t>(skins.size()); ++i) SetUpItem(i, isGameInstalled);
}

void DailySkinChanger::SetUpItem(int32_t index, bool isGameInstalled) {
    DailySkinSet& good = skins[index];
    if (good.isDraggable) {
        auto* isLeftOut = good.item ? good.item->GetComponent<Actions::DataHolderBool>() : nullptr;
        if (!good.item || (isLeftOut && isLeftOut->CheckAnyTrue())) return;
    }
    if (!good.buybutton)
        return Debug::LogWarning(GetType().name + "Item " + TypeOf<DailySkinSet>().name + "] has no buy button set!");
    if (good.isDraggable) {
        good.isBought = good.keyTag && _draggableBuyHandler->IsItemUnlocked(*good.keyTag);
        good.isDelivered = good.keyTag && _draggableBuyHandler->IsItemDelivered(*good.keyTag);
    } else {
        good.isBought = good.skintag && IsItemUnlocked(*good.skintag);
        good.isDelivered = good.skintag && IsItemDelivered(*good.skintag);
    }
    const Transform* priceTag = GetPriceTagTransform(*good.buybutton, PRICE_TAG_TRANFORM_NAME);
    if (!priceTag || !priceTag->GetParent()) return;
    enum Sign { ToHave, OnItsWay, AtHome };
    const Sign shown = good.isDelivered || !isGameInstalled ? AtHome : good.isBought ? OnItsWay : ToHave;
    const Transform& board = *priceTag->GetParent();
    for (int sign = ToHave; sign <= AtHome && sign < board.GetChildCount(); ++sign)
        board.GetChild(sign)->GetGameObject().SetActive(sign == shown);
}

// The cheque ----------------------------------------------------------------------------------------------------------

void DailySkinChanger::FindCheque() {
    const GameObject* cheque = chequeObject.GetGameObject();
    auto* canvas = cheque ? cheque->GetComponentInChildren<Canvas>(Include::Inactive) : nullptr;
    if (!canvas) return;
    _checkCanvas = &canvas->GetGameObject();
    _checkCanvas->SetActive(false);
    for (Image* image : _checkCanvas->GetComponentsInChildren<Image>(Include::Inactive))
        if (!_iconImage && image->GetName().find(IMAGES_ICON_NAME) != std::string::npos) _iconImage = image;
    _priceText = _checkCanvas->GetComponentInChildren<Text>(Include::Inactive);
    _signature = _checkCanvas->GetComponentInChildren<CheckSignature>(Include::Inactive);
    if (_signature) _signature->OnFinished.Add(this, &DailySkinChanger::SignatureDrawer_OnFinished);
}

void DailySkinChanger::BuyItem(const Transform& button) {
    const auto good = std::ranges::find_if(
        skins, [&](const DailySkinSet& one) { return one.buybutton && &one.buybutton->GetTransform() == &button; });
    if (good == skins.end() || !good->item || good->isBought || good->isDelivered) return;
    if (!_checkCanvas) return Debug::LogInfo(GetType().name + " No canvas for ");
    _buyingItem = static_cast<int32_t>(good - skins.begin());
    _checkCanvas->SetActive(true);
    if (_signature) _signature->CleanBoard(true);
    if (_priceText) _priceText->text = std::to_string(good->price);
    if (_iconImage) _iconImage->sprite = good->icon;
}

void DailySkinChanger::SignatureDrawer_OnFinished() {
    _checkCanvas->SetActive(false);
    if (_buyingItem >= 0) BuyItem(std::exchange(_buyingItem, -1));
}

void DailySkinChanger::BuyItem(int32_t index) {
    DailySkinSet& good = skins[index];
    if (good.isDraggable) {
        const auto* toy = good.item->GetComponent<Draggable>();
        if (!good.keyTag || !toy || !toy->keyTag)
            return Debug::LogInfo(GetType().name + " Error when buying draggable skin, missing skintag or roomname " +
                                  good.item->GetName());
        _draggableBuyHandler->UnlockItem(*toy->keyTag);
    } else {
        if (!good.skintag || good.roomname.empty())
            return Debug::LogInfo(GetType().name + " Error when buying normal skin, missing skintag or roomname " +
                                  good.item->GetName());
        UnlockItem(*good.skintag, good.roomname, true);
    }
    Device::Get().GetPreferences().SetInt(PREFERENCES_SKIN_BOUGHT_KEY + std::to_string(index), 1);
    SetUpItem(index, true);
}

}  // namespace Framework::Custom
