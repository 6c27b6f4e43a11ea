#include "gifts/skins/DailyGiftSkinUnboxAnimationHandler.h"

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/ManagerRunner.h"
#include "gifts/DailyGiftSkin.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinsManager.h"
#include "serializer/files/FileInterfaceSandbox.h"

namespace Framework::Custom {

void DailyGiftSkinUnboxAnimationHandler::CreateAndPlayUIAnimation(DailyGiftSkin& gift) {
    const ManagerRunner* runner = _skins.GetManagerRunner();
    Transform* parent = runner ? runner->GetUIParent() : nullptr;
    if (!_skins.dailyGiftUnbox)
        Debug::LogError("Please associate a DailyGiftUnbox for the daily gift unboxing animation! Check UICanvas!");
    if (!_skins.dailyGiftUnbox || !parent) return _gifts.CancelCollection();
    _currentSkin = &gift;
    _dailyGiftUnboxInstance = &Copy(*_skins.dailyGiftUnbox, *parent);
    _dailyGiftUnboxInstance->GetTransform().SetLocalPosition({});
    if (_dailyGiftUnboxInstance->icon) _dailyGiftUnboxInstance->icon->sprite = _skins.data->GetIcon(gift.skinTag.Get());
    _dailyGiftUnboxInstance->OnAnimationComplete.Add(&_skins, [this] { UnboxingAnimationEnd(); });
}

void DailyGiftSkinUnboxAnimationHandler::UnboxingAnimationEnd() {
    if (!_currentSkin || !_currentSkin->skinTag) return Cancel();
    // Before the look is given: while gifts are off nobody takes note of it.
    _gifts.enableDailyGifts = true;
    const Ref<DailyGiftSkin> gift = std::exchange(_currentSkin, nullptr);
    // With one save: who has the look has collected it.
    FileInterfaceSandbox::Run([&] {
        _skins.AddAndSaveLastReceivedSkin(*gift->skinTag);
        for (Skin* thing : FindComponentsIterator<Skin>(gift->GetScene())) thing->AddSkin(gift->skinTag.Get());
        _skins.ActivateAndAnimateNewSkinNotification();
        _gifts.Collect(true);
    });
}

void DailyGiftSkinUnboxAnimationHandler::Cancel() {
    if (_currentSkin.IsEmpty()) return;
    _currentSkin = nullptr;
    if (_dailyGiftUnboxInstance) Object::Destroy(&_dailyGiftUnboxInstance->GetGameObject());
    _gifts.CancelCollection();
}

}  // namespace Framework::Custom
