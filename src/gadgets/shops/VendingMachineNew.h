#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/text/TextMesh.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A product of a `VendingMachineNew`.
struct RECORD VendingItem {
    /// Stands behind the glass; each one that is sold is a copy of it.
    Ref<GameObject> itemSample;
    Ref<Clickable> clickable;
    /// How many are left.
    int32_t amount = 5;
    int32_t cost = 10;
    /// It lands in the tray.
    Ref<AudioClip> dropSound;
    /// Sold out, and on its way back.
    bool refill = false;
    FrameworkEvent onOutOfItems, onItemRefill;
    /// Told after each change of the credit.
    FrameworkEvent onCanBuyItem, onCantBuyItem;
};

/// Takes notes and remembers what they are worth: toys of different prices can be bought for it. Now and then it sticks
/// a note out again. What is sold out is back after a while.
class VendingMachineNew final : public Behaviour, public IComeToRest, public IKeepThings {
public:
    std::vector<VendingItem> items;
    /// Units per second.
    float itemFallSpeed = 3;
    Ease dropItemEase = Ease::FlashIn;
    Ref<AudioClip> workingSound;
    /// What a note is worth.
    int32_t moneyValue = 10;
    /// The slot. It goes in with the note, to the origin of its parent.
    Ref<Socket> moneySocket;
    /// The tray.
    Ref<Socket> itemSocket;
    float socketMoveDuration = 0.5f;
    /// How a note lies in the slot, in degrees.
    float rotateSocketElement = 0;
    Ease socketTransformExecuteEase = Ease::Linear;
    Ease socketTransformRevertEase = Ease::BounceIn;
    /// Of a hundred notes, so many come out again.
    float returnCashChance = 10;
    int32_t machineCredit = 0;
    /// Shows the credit.
    Ref<TextMesh> creditText;

    WIRED void AddCredit(int32_t value);
    WIRED void RemoveCredit(int32_t value) { SetCredit(machineCredit - value); }
    WIRED void SetReturnChance(float percent) { returnCashChance = percent; }
    WIRED std::string GetMachineCredit() const { return std::to_string(machineCredit); }
    /// Sells one, if there is one left and the credit will do.
    WIRED void GiveItem(int32_t index);

    bool CheckAmount(int index) const { return items[index].amount > 0; }
    bool CheckCredit(int index) const { return machineCredit >= items[index].cost; }

    void OnStart() override;
    /// Starts after its sockets, which have taken in their things by then.
    int GetHookOrder() const override { return 100; }
    /// It has made up its mind about a note, the slot is at its place, and what is still falling lies in the tray.
    void ComeToRest() override;
    /// What stands behind the glass until somebody buys it.
    bool IsKeeping(const Draggable& thing) const override { return IsOutOfReachBelow(GetTransform(), thing); }

private:
    void MoneyReceived(SocketBase* socket, SocketHandlerBase* note);
    void MoneyRemoved(SocketBase*, SocketHandlerBase*) { _currentCash = nullptr; }
    void MoneyCheck();
    void ReturnMoney();
    void SetCredit(int credit);

    void ItemTapped(UpInputData data) { GiveItem(GetSelectedItemIndex(data)); }
    int GetSelectedItemIndex(const UpInputData& data) const;
    void SpawnItem(int index);
    void AddSpawnedItemToItemSocket(int index);
    void RemoveAmount(int index);
    void RefillItem(int index);
    void DispachItemsThatCanBeBought();
    void ToggleButtons(bool isOn);
    void PlaySound(AudioClip* clip);

    Ref<Draggable> _currentCash;  // in the slot
    Vector3 _socketInitialPosition;
    Tween _slide, _fall;
    Ref<GameObject> _spawnedItem;  // still falling
    int _spawnedIndex = 0;
};

}  // namespace Framework::Custom
