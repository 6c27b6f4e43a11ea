#include "phone/PhoneFixture.h"
#include "travel/StreetPopUpHandler.h"

using namespace Framework::Custom;
using Framework::Core::Clickable;

/// The signpost in the street, which tells of towns that are still to come.
class StreetPopUpTest : public PhoneFixture {
protected:
    StreetPopUpTest() : handler(*Find<StreetPopUpHandler>()) { handler.PopupAnimation = {}; }

    StreetPopUp* Touch(Vector2 place) {
        Clickable& sign = *handler.clickables.back();
        sign.onPointerTap({place, 0, true, false, &sign});
        return GetWindow();
    }
    StreetPopUp* GetWindow() { return Find<StreetPopUp>(); }
    std::string GetWords() { return GetWindow()->GameName->Text->text; }

    StreetPopUpHandler& handler;
};

TEST_F(StreetPopUpTest, TellsOfItsTownForAWhile) {
    StreetPopUp* window = Touch({0, 3});
    ASSERT_TRUE(window);
    EXPECT_EQ(Vector2(window->GetTransform().GetPosition()), Vector2(0, 4));
    EXPECT_EQ(window->GetTransform().GetLocalScale().x, 0);
    EXPECT_EQ(window->Icon->sprite->GetName() + " " + GetWords(), "town-farm Soon");
    EXPECT_TRUE(window->Tail->IsActiveSelf());
    EXPECT_EQ(Touch({1, 3}), window) << "one at a time";
    world->Run(1.5f);
    EXPECT_NEAR(window->GetTransform().GetLocalScale().y, 0.05f, 1e-4f);
    world->Run(1.4f);
    EXPECT_TRUE(GetWindow());
    world->Run(0.2f);
    EXPECT_FALSE(GetWindow());
    EXPECT_TRUE(Touch({1, 3}));
}

TEST_F(StreetPopUpTest, StaysInTheView) {
    const Camera& camera = *Camera::GetMain();
    const Vector2 middle = camera.GetTransform().GetPosition();
    const Vector2 corner = middle + Vector2(camera.orthographicSize * camera.GetAspect(), camera.orthographicSize);
    const StreetPopUp* window = Touch(corner);
    EXPECT_NEAR(window->GetTransform().GetPosition().x, corner.x - 2.5f, 1e-3f);
    EXPECT_NEAR(window->GetTransform().GetPosition().y, corner.y - 1.25f, 1e-3f);
    EXPECT_FALSE(window->Tail->IsActiveSelf()) << "it would point at nothing";
    handler.DestroyEveryPopUp();
    world->StepFrames();
    EXPECT_FALSE(GetWindow());
    handler.GenerateNewWindow(corner.x, corner.y, handler.clickables.back()->GetTransform());
    EXPECT_NEAR(GetWindow()->GetTransform().GetPosition().x, corner.x, 1e-3f) << "others know where it fits";
}

TEST_F(StreetPopUpTest, TheTickClosesIt) {
    StreetPopUp* window = Touch({0, 3});
    window->OkButton->Click();
    EXPECT_FALSE(window->OkButton->interactable);
    world->Run(0.9f);
    EXPECT_TRUE(GetWindow());
    world->Run(0.2f);
    EXPECT_FALSE(GetWindow());
    EXPECT_TRUE(Touch({0, 3}));
}

TEST_F(StreetPopUpTest, ATownThatIsThereIsNotToCome) {
    StreetPopUp* window = Touch({0, 3});
    const auto* sign = window->KarrowSign.GameObject->GetComponent<RectTransform>();
    EXPECT_EQ(sign->GetAnchoredPosition(), Vector2(0, 0));
    window->Setup(nullptr, {}, true, {});
    EXPECT_EQ(sign->GetAnchoredPosition(), Vector2(0, -4));
    EXPECT_FALSE(window->GameName->GetGameObject().IsActiveSelf());
    EXPECT_EQ(window->Icon->sprite->GetName(), "town-farm") << "no icon is no reason to forget the one that it has";
}
