#include "gifts/skins/SkinsUnboxAnimationHandler.h"

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinRecords.h"
#include "gifts/skins/SkinsManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/FileInterfaceSandbox.h"

namespace Framework::Custom {

void SkinsUnboxAnimationHandler::GoToRoomAndCollectSkins(const SkinTruckBoxInfo& info) {
    _skinTruckBoxInfo = info;
    GetManager<RoomManager>().SaveUnloadAndGoToRoom(info.unboxTruckSkinRoom, -1);
}

void SkinsUnboxAnimationHandler::RoomLoaded(const std::string& roomName) {
    if (_skinTruckBoxInfo && roomName == _skinTruckBoxInfo->unboxTruckSkinRoom)
        PlayUnboxAnimation();
    else
        _skinTruckBoxInfo.reset();
}

void SkinsUnboxAnimationHandler::Cancel() {
    if (!_unboxingUI) return;
    Object::Destroy(&_unboxingUI->GetGameObject());
    _unboxingUI = nullptr;
    _skinTruckBoxInfo.reset();
}

void SkinsUnboxAnimationHandler::PlayUnboxAnimation() {
    const SkinTruckBoxInfo& info = *_skinTruckBoxInfo;
    const Ref<DailyGiftUnbox>& screen = info.isGift ? _skins.truckSkinUnbox : _skins.boughtSkinsUnbox;
    Transform* parent = _skins.GetManagerRunner()->GetUIParent();
    if (!screen)
        Debug::LogError("Please associate a DailyGiftUnbox for the truck skin unboxing animation! Check UICanvas!");
    if (!screen || !parent) return _skinTruckBoxInfo.reset();
    _unboxingUI = &Copy(*screen, *parent);
    _unboxingUI->GetTransform().SetLocalPosition({});
    if (_unboxingUI->box) _unboxingUI->box->sprite = info.unboxTruckSkinIcon;
    const std::vector<Ref<Sprite>>& looks = info.unboxTruckSkinIcons;
    _unboxingUI->bought = static_cast<int32_t>(looks.size());
    for (size_t i = 0; i < _unboxingUI->icons.size(); ++i) {
        Image& place = *_unboxingUI->icons[i];
        place.GetGameObject().SetActive(i < looks.size());
        if (i >= looks.size()) continue;
        place.sprite = looks[i];
        place.preservesAspect = true;  // furniture may be larger than the screen
    }
    // With one save: a truck that has brought only some of them would come again.
    _unboxingUI->OnAnimationComplete.Add(&_skins, [this] { FileInterfaceSandbox::Run([this] { SaveAllSkins(); }); });
}

void SkinsUnboxAnimationHandler::SaveAllSkins() {
    if (!_skinTruckBoxInfo) return;
    std::vector<Skin*> things;
    const Room* room = GetManager<RoomManager>().GetCurrentRoom();
    for (Skin* thing : FindComponentsIterator<Skin>(room->GetSaveScene())) things.push_back(thing);
    if (_skinTruckBoxInfo->isGift)
        SaveGiftSkins(things);
    else
        SaveBoughtSkins(things);
    _skins.SaveLastReceivedSkins();
    _skins.ActivateAndAnimateNewSkinNotification();
    _skinTruckBoxInfo.reset();
    _unboxingUI = nullptr;  // it goes by itself
}

void SkinsUnboxAnimationHandler::SaveGiftSkins(const std::vector<Skin*>& things) {
    const std::string& app = _skinTruckBoxInfo->unboxTruckSkinID;
    for (const SkinData* look : _skins.data->GetSkinDataByGameBundleID(app))
        for (Skin* thing : things)
            if (thing->HasTag(look->skinTag.Get())) {
                thing->AddSkin(look->skinTag.Get());
                _skins.AddAndSaveLastReceivedSkin(*look->skinTag);
            }
    SkinRecords(GetManager<SaveManager>()).AddBundleIdForReceivedGifts(app);
}

void SkinsUnboxAnimationHandler::SaveBoughtSkins(const std::vector<Skin*>& things) {
    // No more than the screen has shown. The others come with the next truck.
    size_t places = _unboxingUI ? _unboxingUI->icons.size() : 0;
    const std::vector<SkinBoughtInfo> bought = SkinRecords(GetManager<SaveManager>()).GetBoughtSkins();
    for (const SkinBoughtInfo& record : bought) {
        // Things here could also have the looks that are for other rooms.
        if (record.goToRoom != _skinTruckBoxInfo->unboxTruckSkinRoom) continue;
        const SkinData* look = places ? _skins.data->GetSkinByTag(record.skinTag) : nullptr;
        if (look && std::ranges::any_of(things, [&](Skin* thing) { return thing->AddSkin(look->skinTag.Get()); }))
            --places;
    }
}

}  // namespace Framework::Custom
