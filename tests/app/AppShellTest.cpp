#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "app/LoadGame.h"
#include "app/LoadingScreenHandler.h"
#include "app/LoadingScreenPrefabLoader.h"
#include "app/services/Handles.h"
#include "app/services/ServiceFamily.h"
#include "app/services/ServicesManager.h"
#include "app/ui/UICloseButton.h"
#include "app/ui/UIScreenManager.h"
#include "app/ui/UITextureSetter.h"
#include "app/ui/UIVersion.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Texture2D.h"
#include "engine/input/Input.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/IFileInterface.h"

using namespace Framework;
using namespace Framework::Core::App;
using namespace Framework::UI;
using namespace Services;

class AppShellTest : public testing::Test {
protected:
    TestWorld world;
    TestFolder folder;
    DesktopDevice device{folder / "device"};

    /// With the popups that it needs.
    UIScreenManager& SpawnScreens() {
        GameObject& screens = world.Spawn("screens");
        world.Spawn<UIBigPopupCoreApp>("big", {}, &screens.GetTransform());
        world.Spawn<UISmallPopupCoreApp>("small", {}, &screens.GetTransform());
        return screens.AddComponent<UIScreenManager>();
    }
};

TEST_F(AppShellTest, ElementsTellWhenTheyComeAndGo) {
    auto& element = world.Spawn<UIObject>("element");
    element.GetTransform().SetLocalScale({0.8f, 0.8f, 0.8f});
    std::string told;
    element.ShowEvent.Add(&element, [&] { told += "show "; });
    element.HideEvent.Add(&element, [&] { told += "hide "; });
    element.Show();
    element.Hide();
    element.Hide();
    EXPECT_TRUE(element.IsHidden());
    element.Show();
    EXPECT_EQ(element.GetTransform().GetLocalScale(), Vector3(1, 1, 1));
    EXPECT_EQ(told, "hide show ");
}

TEST_F(AppShellTest, OnlyTheSecondOfTwoQuickTapsCounts) {
    auto& popup = world.Spawn<UIPopup>("popup");
    auto& button = world.Spawn<UICloseButton>("close");
    button.Target = &popup;
    int closed = 0;
    popup.HideEvent.Add(&popup, [&] { ++closed; });
    button.OnPointerClick({});
    world.StepFrames();
    EXPECT_FALSE(popup.IsHidden()) << "the button jumps first";
    button.OnPointerClick({});
    world.Run(0.3f);
    EXPECT_TRUE(popup.IsHidden());
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(button.GetTransform().GetLocalScale(), Vector3(1, 1, 1));
}

TEST_F(AppShellTest, ASecondScreenManagerRemovesItself) {
    auto& first = SpawnScreens();
    GameObject& second = world.Spawn("screens again");
    second.AddComponent<UIScreenManager>();
    const Ref<GameObject> later = &second;
    world.StepFrames();
    EXPECT_FALSE(later);
    EXPECT_EQ(UIScreenManager::GetInstance(), &first);
    EXPECT_EQ(first.GetScene(), world.scenes.GetPersistent());
}

TEST_F(AppShellTest, PopupsWithoutPicturesGetThoseOfTheEdition) {
    auto* build = GameInformations::GetInstance();
    build->UITextures = &DataAsset::Make<UITextureSelector>();
    auto& pictures = build->UITextures->PopupTextures;
    Texture2D* page = Texture2D::Create({60, 10});
    Ref<Sprite>* const wanted[] = {&pictures.Background.Sprite, &pictures.ButtonOk.Sprite,
                                   &pictures.ButtonCancel.Sprite};
    for (int i = 0; i < 3; ++i) *wanted[i] = Sprite::Create(page, Rect(20.f * i, 0, 20, 10));
    Sprite* own = Sprite::Create(page, Rect(0, 0, 10, 10));

    auto& popup = world.Spawn<UIPopup>("popup");
    popup.GetGameObject().AddComponent<Image>();
    std::vector<Image*> images;
    for (int i = 0; i < 3; ++i) images.push_back(&world.Spawn<Image>("part", {}, &popup.GetTransform()));
    images[1]->sprite = own;
    for (int start = 0; start < 2; ++start) {
        world.Spawn<UITextureSetter>().Popups = {&popup};
        world.StepFrames();
        EXPECT_FALSE(popup.GetComponent<Image>()->sprite);
        EXPECT_EQ(images[0]->sprite, *wanted[0]);
        EXPECT_EQ(images[1]->sprite, own);
        EXPECT_EQ(images[2]->sprite, *wanted[1]);
        EXPECT_FALSE(build->UITextures) << "once in a run";
    }
}

TEST_F(AppShellTest, ThePopupAboutTheHubAppIsReadBeforeItIsClosed) {
    UIScreenManager& screens = SpawnScreens();
    UIBigPopupCoreApp& popup = *screens.BigPopupCoreApp;
    EXPECT_TRUE(popup.IsHidden());
    popup.exitButton = &world.Spawn<Button>("exit", {}, &popup.GetTransform());
    popup.goToStoreButton = &world.Spawn<Button>("store", {}, &popup.GetTransform());
    std::string told;
    screens.ShowBigCoreAppPopup(
        true, "words", [&] { told += "closed "; }, [&] { told += "store "; });
    world.Run(1.4f);
    EXPECT_FALSE(popup.exitButton->GetGameObject().IsActiveSelf());
    world.Run(0.7f);
    EXPECT_TRUE(popup.exitButton->GetGameObject().IsActiveSelf());
    popup.goToStoreButton->Click();
    EXPECT_FALSE(popup.IsHidden());
    popup.exitButton->Click();
    EXPECT_TRUE(popup.IsHidden());
    EXPECT_EQ(told, "store closed ");

    screens.ShowBigCoreAppPopup(false, "words", {}, {});
    EXPECT_FALSE(popup.goToStoreButton->GetGameObject().IsActiveSelf());
    Input::Get().SetBackKey(true);
    world.StepFrames();
    EXPECT_TRUE(popup.IsHidden());
}

TEST_F(AppShellTest, TheGameStartsOnlyWhereItCanBeSaved) {
    struct Source : SceneSource {
        std::vector<std::string> names{"boot", "game"}, read;
        const std::vector<std::string>& GetBuildScenes() const override { return names; }
        bool Read(const std::string& name, std::vector<GameObject*>&) override {
            read.push_back(name);
            return true;
        }
    };
    auto* source = new Source();
    world.scenes.SetSource(std::unique_ptr<SceneSource>(source));
    auto& screens = SpawnScreens();
    screens.PopupNoSpace = &world.Spawn<UIPopupNoSpace>("no space", {}, &screens.GetTransform());
    screens.PopupNoSpace->Hide();
    device.freeStorageMegabytes = 99;
    world.Spawn<LoadGame>("loader");
    EXPECT_EQ(AppFileInterface::GetFileInterface()->RootPath(), device.GetFilesFolder());
    world.StepFrames(2);
    EXPECT_TRUE(world.TakeLog("doesn't have enough space"));
    EXPECT_FALSE(screens.PopupNoSpace->IsHidden());
    EXPECT_TRUE(source->read.empty());
    // The message only goes when there is space.
    screens.PopupNoSpace->Hide();
    world.StepFrames(2);
    EXPECT_TRUE(world.TakeLog("doesn't have enough space"));
    EXPECT_FALSE(screens.PopupNoSpace->IsHidden());
    device.SendFocus(false);
    device.freeStorageMegabytes = 100;
    device.SendFocus(true);
    world.StepFrames(3);
    EXPECT_TRUE(screens.PopupNoSpace->IsHidden());
    EXPECT_EQ(source->read, std::vector<std::string>{"game"});
    AppFileInterface::SetFileInterface(nullptr);
}

TEST_F(AppShellTest, ServicesThatFailLetTheRoomsCome) {
    struct Broken : ServiceFamily {
        DependencyStatus CheckAndFixDependencies() override { throw std::runtime_error("no services here"); }
    } broken;
    ServiceFamily::Set(&broken);
    auto& services = world.Spawn<ServicesManager>("services");
    for (int i = 0; i < 30000 && services.GetServicesLoadState() == ServicesManager::State::Initializing; ++i)
        usleep(1000);
    EXPECT_EQ(services.GetServicesLoadState(), ServicesManager::State::InitializationError);
    EXPECT_TRUE(world.TakeLog("no services here"));
    EXPECT_FALSE(RoomManager::shouldWaitWithRooms.AnyTrue());
    ServiceFamily::Set(nullptr);
}

TEST_F(AppShellTest, HandlesEndTogetherOrByTheirValue) {
    auto& asset = DataAsset::Make<ScriptableHandle>("hidden");
    ValueHandleList<std::string> list;
    for (const char* value : {"a", "b", "a", "a"}) list.Add(asset.GetHandle(), value);
    list.Dispose("a");
    EXPECT_EQ(asset.GetCounter().GetRefCount(), 1u);
    list.DisposeHandles();
    EXPECT_EQ(asset.GetCounter().GetRefCount(), 0u);
}

TEST_F(AppShellTest, TheFirstMenuNeedsNoLoadingScreen) {
    auto& screen = world.Spawn<LoadingScreenHandler>("loading");
    auto& cover = screen.GetGameObject().AddComponent<Image>();
    auto& tip = world.Spawn<Image>("tip", {}, &screen.GetTransform());
    screen.tooltipsGameObject = &tip.GetGameObject();
    screen.GetGameObject().SetActive(false);
    auto& menu = DataAsset::Make<Room>("menu");
    menu.RoomType = Room::RoomTypes::MainMenu;
    screen.ShowLoadingScreen(menu);
    EXPECT_FALSE(screen.IsVisible());
    screen.ShowLoadingScreen(menu);
    EXPECT_TRUE(screen.IsVisible());
    EXPECT_EQ(cover.color.a, 1);
    screen.ShowTooltips({});
    EXPECT_FALSE(tip.GetGameObject().IsActiveSelf()) << "there are no tips";
    screen.HideLoadingScreenAndTooltip();
    EXPECT_FALSE(screen.IsVisible());
    EXPECT_EQ(cover.color.a, 0);
}

TEST_F(AppShellTest, ALoadingScreenWithoutTipsStillCoversTheRoom) {
    auto& loader = world.Spawn<LoadingScreenPrefabLoader>("loader");
    GameObject& original = GameObject::CreateTemplate("loading");
    original.AddComponent<LoadingScreenHandler>();
    original.SetActive(false);
    loader.KarrowLoading = &original;
    loader.TrySetInstance();
    auto* screen = loader.GetComponentInChildren<LoadingScreenHandler>(Include::Inactive);
    ASSERT_TRUE(screen);
    EXPECT_EQ(screen->GetTransform().GetLocalScale(), Vector3());
    screen->ShowLoadingScreen(DataAsset::Make<Room>("kitchen"));
    EXPECT_TRUE(world.TakeLog("no tooltips game object defined!"));
    EXPECT_TRUE(screen->IsVisible());
    EXPECT_EQ(screen->GetTransform().GetLocalScale(), Vector3(1, 1, 1));
}

TEST_F(AppShellTest, OneLabelTellsTheVersionInTheMenuHoweverOftenTheGameStarts) {
    OpenTown(world, "MainMenu");
    for (int start = 0; start < 2; ++start) {
        world.Run(1);
        const auto labels = Object::FindEverywhere<UIVersion>();
        ASSERT_EQ(labels.size(), 1u);
        const Text& text = *labels[0]->Text;
        const auto* saves = ManagerRunner::FindManagerRunner()->GetManager<SaveManager>();
        EXPECT_EQ(text.text, "v" + GameInformations::GetInstance()->Version + "-s1-" + saves->GetBuildVersion() + "-a");
        EXPECT_TRUE(text.IsEnabled());
        ManagerRunner::FindManagerRunner()->GetManager<RoomManager>()->SaveUnloadAndGoToEntrance();
        world.StepFrames(3);
        WaitForRoom(world);
        EXPECT_FALSE(text.IsEnabled());
        ManagerRunner::FindManagerRunner()->ReloadGame();
    }
    world.Run(1);
    const Scene kept = world.scenes.GetPersistent();
    EXPECT_EQ(SceneManager::FindAllIn<UIScreenManager>(kept, Include::Inactive).size(), 1u);
    EXPECT_EQ(SceneManager::FindAllIn<LoadingScreenHandler>(kept, Include::Inactive).size(), 1u);
}
