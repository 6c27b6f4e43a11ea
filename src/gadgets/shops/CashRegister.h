#pragma once

#include "engine/content/Guid.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Tags.h"
#include "gadgets/common/SimpleSpawner.h"
#include "lighting/FlatLightReceiver.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace Framework::Custom {

/// The till of a shop. Goods that are carried over its scanner are paid from then on: it beeps, shows a picture of them
/// and a price, opens its drawer and prints a receipt. The larger the goods, the dearer.
class CashRegister final : public Behaviour, public IComeToRest {
public:
    /// Holds two screens: the idle one, and the one with the picture.
    Ref<Transform> screens;
    /// The scanner.
    Ref<Zone> zone;
    /// What goods of this shop carry in their `DataHolderKeyTag`.
    Ref<KeyTag> keyTag;
    /// Where the picture stands, and how large it may be.
    Ref<Transform> transformParent;
    float width = 0.45f, height = 0.37f;
    /// The text that shows the price. It is always there, and empty while there is none.
    GuidReference priceTextGUID;
    Ref<SimpleSpawner> spawner;
    Ref<GameObject> keyboardLightGo, drawerGo;
    Ref<Actions::ActionAudioControl> beepSound, drawerSound;
    Ref<FlatLightReceiver> lightReceiver;
    Ref<ParticleSystemEntity> psEntity;
    /// The picture of what was scanned last.
    Ref<GameObject> newGo;

    void OnStart() override;
    /// The screen is idle at every visit.
    void ComeToRest() override;

private:
    void DraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData);
    bool CheckIfShopProduct() const;
    void ScaleGoToFit(GameObject& product);
    GameObject& CloneThis(GameObject& look);
    void SetPrice(const std::string& price);
    void CheckDataHolderBoolAndSpawn();
    void CanCheckAgain();
    bool IsShowingProduct() const;
    void ToggleScreen(bool isShowingProduct);
    void ReturnToNormal();

    Ref<Draggable> _draggable;     // came into the scanner last
    Ref<Draggable> _oldDraggable;  // was scanned last, and isn't again so soon
};

}  // namespace Framework::Custom
