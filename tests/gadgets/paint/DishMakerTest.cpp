#include "TestDisplay.h"
#include "engine/core/Copy.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "gadgets/paint/DishMaker.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// A plate for two things that makes soup of red and blue ones. All pictures share a texture and are equally large.
class DishMakerTest : public TouchFixture {
protected:
    void SetUp() override {
        TouchFixture::SetUp();
        TestDisplay();
        for (int x = 0; x < 60; ++x)
            for (int y = 0; y < 10; ++y)
                page.SetPixel(x, y, x < 20 ? Color(1, 0, 0) : x < 40 ? Color(0, 0, 1) : Color(0, 1, 0));
        page.Apply();
        socket.zone = &plate;
        socket.tags = {&food};
        socket.maxAcceptedItems = 2;
        plate.GetGameObject().AddComponent<SpriteCompare>();
        maker.foodSocket = &socket;
        maker.recipes.resize(1);
        maker.recipes[0].ingredients = {red, blue};
        maker.recipes[0].dish = &MakeDish("soup");
        maker.recipes[0].tryToGetASprite = true;
        maker.badFoods = {&MakeDish("slime")};
        plate.GetGameObject().SetActive(true);
        world.StepFrames();
    }
    Draggable& MakeFood(const std::string& name, Sprite* sprite) {
        Draggable& thing = SpawnThing(name, {-3, 1}, nullptr, &food);
        thing.GetTransform().GetChild(0)->GetGameObject().AddComponent<SpriteRenderer>().SetSprite(sprite);
        return thing;
    }
    GameObject& MakeDish(const std::string& name) {
        GameObject& thing = MakeFood(name, green).GetGameObject();
        GameObject& dish = CopyAsTemplate(thing);
        dish.SetName(name);
        Object::DestroyNow(&thing);
        return dish;
    }
    /// Until all is in its place.
    static Zone& PutToSleep(Zone& zone) {
        zone.GetGameObject().SetActive(false);
        return zone;
    }
    void Serve(Sprite* first, Sprite* second) {
        for (Sprite* sprite : {first, second}) {
            CarryAndDrop(MakeFood("food", sprite), PlaceOf(plate));
            world.Run(0.3f);
        }
    }
    /// What lies on the plate.
    std::string See() const {
        std::string names;
        for (const auto& element : socket.GetElements()) names += element->GetName() + " ";
        return names;
    }
    void TakeDish() {
        EXPECT_TRUE(socket.TryToRemove(SocketBase::RemoveItemOptions::First, true, false, false));
        world.Run(1);
    }

    SocketTag& food = DataAsset::Make<SocketTag>("food");
    Texture2D& page = *Texture2D::Create({60, 10});
    Sprite* red = Sprite::Create(&page, Rect(0, 0, 20, 10));
    Sprite* blue = Sprite::Create(&page, Rect(20, 0, 20, 10));
    Sprite* green = Sprite::Create(&page, Rect(40, 0, 20, 10));
    Zone& plate = PutToSleep(SpawnZone("plate", {3, 3}, {2, 2}));
    Socket& socket = plate.GetGameObject().AddComponent<Socket>();
    DishMaker& maker = plate.GetGameObject().AddComponent<DishMaker>();
};

TEST_F(DishMakerTest, CooksOneDishAfterAnother) {
    Serve(blue, red);
    EXPECT_TRUE(maker.IsReadyToMakeDish());
    maker.MakeDish();
    maker.MakeDish();
    world.Run(0.4f);
    EXPECT_EQ(See(), "");
    world.Run(0.2f);
    EXPECT_EQ(See(), "soup(Clone) ");
    EXPECT_EQ(maker.ingredientCounter, 0);
    TakeDish();

    Serve(red, green);
    maker.MakeDish();
    world.Run(0.6f);
    EXPECT_EQ(See(), "slime(Clone) ");
}

TEST_F(DishMakerTest, AFullPlateCooksAfterABreakToo) {
    Serve(red, blue);
    auto& again = plate.GetGameObject().AddComponent<DishMaker>();
    again.foodSocket = &socket;
    again.recipes = maker.recipes;
    again.foodIngredients = maker.foodIngredients;
    Object::DestroyNow(&maker);
    world.StepFrames();
    EXPECT_TRUE(again.IsReadyToMakeDish());
    again.MakeDish();
    BringToRest(plate.GetGameObject());
    EXPECT_EQ(See(), "soup(Clone) ") << "no dish is lost between the pots and the plate";
}

TEST_F(DishMakerTest, PicturesAreComparedInsideTheirOwnRectangles) {
    auto& compare = *plate.GetComponent<SpriteCompare>();
    Sprite* redAgain = Sprite::Create(&page, Rect(0, 0, 20, 10));
    Sprite* high = Sprite::Create(&page, Rect(0, 0, 10, 10));
    using enum SpriteCompare::Corner;
    for (const auto corner : {TopLeft, TopRight, BottomLeft, BottomRight, Centerish}) {
        compare.spriteSamplingCorner = corner;
        EXPECT_TRUE(compare.CompareDimensions(red, blue));
        EXPECT_FALSE(compare.CompareColors(red, blue));
        EXPECT_TRUE(compare.CompareColors(red, redAgain));
    }
    EXPECT_FALSE(compare.CompareDimensions(red, high));
}
