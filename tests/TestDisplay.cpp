#include "TestDisplay.h"

#include "engine/graphics/Screen.h"

using namespace Engine;

Display& TestDisplay() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    // Lives as long as the process: opening takes far longer than a test.
    static Display& display = *Display::Open({"Tests", {320, 240}}).release();
    if (!(display.GetSize() == Vector2Int{320, 240})) display.Resize({320, 240});
    Screen::Get().SetSize({320, 240});
    return display;
}

Pixels TakeTestPicture() {
    static int number = 0;
    const Pixels picture = TestDisplay().TakePicture();
    if (const char* folder = std::getenv("SAVE_PICTURES")) {
        const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
        picture.SavePng(std::string(folder) + "/" + test.test_suite_name() + "." + test.name() + "." +
                        std::to_string(++number) + ".png");
    }
    return picture;
}

testing::AssertionResult LooksLike(Color32 pixel, Color32 expected, int tolerance) {
    const int distance = std::max({std::abs(pixel.r - expected.r), std::abs(pixel.g - expected.g),
                                   std::abs(pixel.b - expected.b), std::abs(pixel.a - expected.a)});
    if (distance <= tolerance) return testing::AssertionSuccess();
    auto text = [](Color32 c) {
        return "(" + std::to_string(c.r) + ", " + std::to_string(c.g) + ", " + std::to_string(c.b) + ", " +
               std::to_string(c.a) + ")";
    };
    return testing::AssertionFailure() << text(pixel) << " does not look like " << text(expected);
}
