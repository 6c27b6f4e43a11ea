#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "framework/sound/SoundManager.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A product that was sold and is to stand in its place again.
struct RECORD VendingMachineInstantiatedItems {
    int32_t machineIndex = 0;
    Vector2 defaultPosition;
};

/// Sells one product for one coin. A coin in its slot wakes it; then a button pushes the front product of its shelf
/// forward, and it falls into the tray. Some seconds later a new one stands there.
class VendingMachine final : public Behaviour, public IComeToRest, public IKeepThings {
public:
    /// A shelf with one kind of product.
    struct RECORD MachineItems {
        /// For designers only.
        std::string itemName;
        Ref<Clickable> buttonClickable;
        /// The first one is sold next.
        std::vector<Ref<Transform>> items;
        Ref<GameObject> itemPrefab;
        /// Holds them out of reach.
        Ref<Socket> socket;
        Ref<AudioClip> dropSound;
    };

    std::vector<MachineItems> machineItems;
    /// The tray.
    Ref<Socket> endSocket;
    Ref<Socket> coinSocket;
    /// Seen while it is paid.
    std::vector<Ref<GameObject>> gameObjectsToEnableWhenOn;
    /// In the world: products are pushed to this x and then fall to this y.
    Vector2 itemFallEndPosition;
    /// Of each of the two ways.
    float itemsAnimationDuration = 0;
    /// In the world.
    Vector2 coinEndPosition;
    float coinAnimationDuration = 0;
    /// A product moves; a button finds its shelf empty.
    Ref<Actions::ActionAudioControl> pushItemAudioControl, deniedAudioControl;

    // The present sale, or the last one.
    bool canInsertCoin = true;
    int32_t machineItemIndex = 0;
    Ref<Transform> boughtItem;
    Vector2 itemDefaultPosition;
    Ref<Transform> coinTransform;
    bool isAnimating = false;

    /// What was sold and isn't back yet, the oldest first.
    std::vector<VendingMachineInstantiatedItems> itemsToInstantiate;

    void OnStart() override;
    /// Starts after its sockets, which have taken in their things by then.
    int GetHookOrder() const override { return 100; }
    /// The coin is swallowed, what is being sold lies in the tray, and what is due stands in its place.
    void ComeToRest() override;
    /// What stands behind the glass until somebody buys it.
    bool IsKeeping(const Draggable& thing) const override { return IsOutOfReachBelow(GetTransform(), thing); }

private:
    /// Waits for a coin.
    void RevertMachine();
    void CoinSocketReceive(SocketBase* socket, SocketHandlerBase* coin);
    void CoinTweenCompleted();
    void SetupMachine();

    void HandleItemButtonTapped(UpInputData data);
    void StartMovingAnimation();
    void MoveXAnimationCompleted();
    void MoveYAnimationCompleted();
    void InstantiateBoughtItem();

    void SetButtonsOn(bool isOn);
    void ShowLights(bool isOn);
    MachineItems* GetCurrentSlot();

    Tween _coinTween, _itemTween;
    Ref<AudioController> _audioController;
};

}  // namespace Framework::Custom
