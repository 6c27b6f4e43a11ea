/*
 * Checks at which moment a discarder empties the bath: before a save, or when it is destroyed
 * itself. Fill puts the bubble in without tweens, so no world time has to pass, and the tests
 * trigger a save by calling OnBeforeSave on the rooms.
 */
#include "touch/sockets/SocketAutoDiscarder.h"

#include "framework/managers/ManagerParts.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Core::Sockets {
namespace {

struct SocketAutoDiscarderTest : testing::Test {
    TestWorld world;
    ::TestRooms& rooms = DataAsset::Make<::TestRooms>();
    Socket* bath = nullptr;
    DraggableSocketHandler* bubble = nullptr;

    SocketAutoDiscarderTest() {
        SpawnRunner({&rooms});
        bath = &Awake(MakeSocket("bath"));
        bubble = &MakeThing("bubble");
    }
    void Fill() {
        const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
        ASSERT_TRUE(bath->TryToReceive(bubble, nullptr, nullptr, &atOnce));
    }
    bool IsFull() { return bath->IsHoldingMe(&bubble->GetGameObject()); }
    SocketAutoDiscarder& Make(SocketAutoDiscarder::DiscardOptions options) {
        GameObject& object = GameObject::Create("discarder");
        object.SetActive(false);
        auto& discarder = object.AddComponent<SocketAutoDiscarder>();
        discarder.discardOptions = options;
        // The empty entry has to be skipped without keeping the bath from being emptied.
        discarder.sockets = {nullptr, bath};
        discarder.ShouldDiscard(false);
        object.SetActive(true);  // switches it on again
        return discarder;
    }
};

TEST_F(SocketAutoDiscarderTest, EmptiesSocketsBeforeEachSave) {
    SocketAutoDiscarder& discarder = Make(SocketAutoDiscarder::DiscardOptions::BeforeSave);
    for (int i = 0; i < 2; ++i) {
        Fill();
        rooms.OnBeforeSave();
        EXPECT_FALSE(IsFull());
    }
    Fill();
    // The bath must stay full through a save while the discarder is switched off, through
    // switching it on again, through its destruction and through one more save after that.
    discarder.ShouldDiscard(false);
    rooms.OnBeforeSave();
    discarder.ShouldDiscard(true);
    Object::DestroyNow(&discarder.GetGameObject());
    rooms.OnBeforeSave();
    EXPECT_TRUE(IsFull());
}

TEST_F(SocketAutoDiscarderTest, OrWhenItGoes) {
    SocketAutoDiscarder& discarder = Make(SocketAutoDiscarder::DiscardOptions::OnDestroyed);
    Fill();
    rooms.OnBeforeSave();
    EXPECT_TRUE(IsFull());
    Object::DestroyNow(&discarder.GetGameObject());
    EXPECT_FALSE(IsFull());
}

}  // namespace
}  // namespace Framework::Core::Sockets
