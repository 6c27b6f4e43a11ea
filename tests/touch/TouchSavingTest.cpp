#include "engine/physics/BoxCollider2D.h"
#include "serializer/SaveFixture.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/DraggableEvents.h"
#include "touch/PlacementCollider.h"
#include "touch/Zone.h"

namespace Framework::Core {
namespace {

class TouchSavingTest : public SaveFixture {
protected:
    /// The room is left and entered again.
    GameObject& Reload(GameObject& object) {
        const auto bytes = Save({&object});
        Leave({&object});
        return *Load(bytes).at(0);
    }
};

TEST_F(TouchSavingTest, AThingIsAsItWas) {
    auto& table = world.Spawn<PlacementCollider>("table");
    GameObject& object = world.Spawn("cup", {1, 2}, &table.GetTransform());
    auto& cup = object.AddComponent<Draggable>();
    cup.draggableCollider = &object.AddComponent<BoxCollider2D>();
    cup.supportCollider = &object.AddComponent<BoxCollider2D>();
    cup.draggableRigidbody2D = &object.AddComponent<Rigidbody2D>();
    cup.sortingGroup = &object.AddComponent<SortingGroup>();
    cup.keyTag = &DataAsset::Make<KeyTag>("cup");
    cup.xOffsetInHand = 0.25f;
    cup.yOffsetInHand = 0.5f;
    cup.dropSound = SoundManager::DefaultDropSounds::Glass;
    cup.dropSoundPitch = 1.5f;
    cup.respawnInterval = 12;
    cup.inputCoolDown = 0.75f;
    cup.ignoreGravity = cup.destroyForever = cup.destroyOnlyIfActive = cup.isRespawning = true;
    cup.kinematicWhenDown = cup.resetScaleAndRotationOnDrag = false;
    cup.resetScaleAndRotationDuration = 0.3f;
    cup.gravityScale = 3;
    cup.originalRoom = "kitchen";
    cup.alternateParentsIdentifiers.push_back(RComponent(&table));
    cup.pointerTap.listeners.push_back({&object, "SetActive", {Value(false)}});

    GameObject& reloaded = Reload(table.GetGameObject());
    auto& loaded = *reloaded.GetComponentInChildren<Draggable>();
    std::vector<BoxCollider2D*> boxes;
    loaded.GetGameObject().GetComponents(boxes);
    ASSERT_EQ(boxes.size(), 2u);
    EXPECT_EQ(loaded.draggableCollider, boxes[0]);
    EXPECT_EQ(loaded.supportCollider, boxes[1]);
    EXPECT_EQ(loaded.draggableRigidbody2D, loaded.GetComponent<Rigidbody2D>());
    EXPECT_EQ(loaded.sortingGroup, loaded.GetComponent<SortingGroup>());
    EXPECT_EQ(loaded.xOffsetInHand, 0.25f);
    EXPECT_EQ(loaded.yOffsetInHand, 0.5f);
    EXPECT_EQ(loaded.dropSound, SoundManager::DefaultDropSounds::Glass);
    EXPECT_EQ(loaded.dropSoundPitch, 1.5f);
    EXPECT_EQ(loaded.respawnInterval, 12);
    EXPECT_EQ(loaded.inputCoolDown, 0.75f);
    EXPECT_TRUE(loaded.ignoreGravity && loaded.destroyForever && loaded.destroyOnlyIfActive && loaded.isRespawning);
    EXPECT_FALSE(loaded.kinematicWhenDown || loaded.resetScaleAndRotationOnDrag);
    EXPECT_EQ(loaded.resetScaleAndRotationDuration, 0.3f);
    EXPECT_EQ(loaded.gravityScale, 3);
    EXPECT_EQ(loaded.originalRoom, "kitchen");
    // Where it belongs was found when it was made, and is remembered.
    auto* surface = reloaded.GetComponent<PlacementCollider>();
    EXPECT_EQ(loaded.FindHolder(loaded.originalParent), surface);
    EXPECT_EQ(loaded.initialLocalPosition, Vector3(1, 2));
    ASSERT_EQ(loaded.alternateParentsIdentifiers.size(), 1u);
    EXPECT_EQ(loaded.FindHolder(loaded.alternateParentsIdentifiers[0]), surface);
    loaded.pointerTap.Invoke();
    EXPECT_FALSE(loaded.GetGameObject().IsActiveSelf());
}

TEST_F(TouchSavingTest, ButtonsAndZonesAreAsTheyWere) {
    GameObject& object = world.Spawn("bell");
    auto& bell = object.AddComponent<Clickable>();
    bell.clickableCollider = &object.AddComponent<BoxCollider2D>();
    bell.shouldIgnoreBackground = false;
    bell.inputCoolDown = 2;
    bell.playSoundOnlyOnTap = bell.lockAudioController = true;
    auto& zone = object.AddComponent<Zone>();
    zone.zoneCollider = bell.clickableCollider;
    zone.isBlocker = true;
    zone.draggableDrop.listeners.push_back({&object, "SetActive", {Value(false)}});
    object.AddComponent<DraggableEvents>().SetEnabled(false);

    GameObject& loaded = Reload(object);
    const auto& loadedBell = *loaded.GetComponent<Clickable>();
    EXPECT_EQ(loadedBell.clickableCollider, loaded.GetComponent<BoxCollider2D>());
    EXPECT_FALSE(loadedBell.shouldIgnoreBackground);
    EXPECT_EQ(loadedBell.inputCoolDown, 2);
    EXPECT_TRUE(loadedBell.playSoundOnlyOnTap && loadedBell.lockAudioController);
    const auto& loadedZone = *loaded.GetComponent<Zone>();
    EXPECT_TRUE(loadedZone.isBlocker);
    EXPECT_EQ(loadedZone.zoneCollider, loadedBell.clickableCollider);
    EXPECT_FALSE(loaded.GetComponent<DraggableEvents>()->IsEnabled());
    loadedZone.draggableDrop.Invoke();
    EXPECT_FALSE(loaded.IsActiveSelf());
}

}  // namespace
}  // namespace Framework::Core
