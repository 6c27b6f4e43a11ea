#include "characters/CharacterHolder.h"

#include "rooms/ShareableParts.h"
#include "rooms/TestTown.h"
#include "rooms/sharing/CharacterClone.h"

using namespace Framework::Core;
using namespace Framework::Custom;

TEST(CharacterHolder, BringsSomebodyFromElsewhereOnce) {
    TestFolder folder;
    TestTown town{folder.path, {.shares = true}};
    GameObject& mia = *town.Find("Street 2");
    mia.GetComponent<Shareable>()->ShareOptions = ShareableFlags::Character;
    mia.AddComponent<Tests::Person>();
    mia.AddComponent<CharacterClone>();
    town.Enter(*town.kitchen);

    const auto placeHolder = [&](float x) {
        auto& holder = town.world.Spawn<CharacterHolder>("holder", {x, 1});
        town.world.scenes.MoveToScene(holder.GetGameObject(), town.kitchen->GetSaveScene());
        holder.characterTag = &DataAsset::Make<CharacterTag>("Street 2");
        GameObject& object = holder.GetGameObject();
        holder.OnRoomLoaded(town.kitchen);
        EXPECT_FALSE(object.GetComponent<CharacterHolder>());
        return object.GetTransform().GetChildCount();
    };
    EXPECT_EQ(placeHolder(3), 1);
    EXPECT_EQ(town.Find("Street 2")->GetTransform().GetPosition().x, 3);
    EXPECT_EQ(placeHolder(5), 0);
}
