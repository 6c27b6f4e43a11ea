#include <gtest/gtest.h>

#include "engine/content/TestContent.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetStage.h"

TEST(WidgetScene, ScenesDescribeWidgets) {
    WidgetStage stage;
    Tests::TestContent content;
    content.Write("scenes/menu.json", R"([
        {"name": "lamp"},
        {"name": "menu", "Canvas": {"mode": "Overlay", "referenceSize": [640, 480]}, "children": [
            {"name": "close", "at": [-30, -30], "Image": {"sprite": "apple"},
             "RectTransform": {"anchorMin": [1, 1], "anchorMax": [1, 1], "sizeDelta": [40, 40]},
             "Button": {"clickCalls": {"call": "lamp.SetActive", "with": false}},
             "children": [{"name": "label", "Text": {"text": "Bye", "font": "Comfortaa-Bold", "fontSize": 12,
                                                     "alignment": "MiddleCenter"}}]},
            {"name": "list", "RectTransform": {"anchorMin": [0, 0], "anchorMax": [0.5, 1], "sizeDelta": [-20, -20]},
             "ColumnLayout": {"spacing": 4, "padding": {"top": 6}},
             "children": [{"name": "first", "Image": {}}, {"name": "second", "Image": {}}]}
        ]}
    ])");
    stage.scenes.LoadAdditive("menu");
    stage.StepFrames(2);

    const auto& close = *stage.scenes.FindObject("close")->GetComponent<Image>();
    EXPECT_EQ(close.GetRectTransform().GetWorldCorners()[2], Vector3(320 - 5, 240 - 5));
    EXPECT_EQ(close.sprite->GetName(), "apple");
    const auto& label = *stage.scenes.FindObject("label")->GetComponent<Text>();
    ASSERT_TRUE(label.font);
    EXPECT_EQ(label.font->GetName(), "Comfortaa-Bold");
    const auto& second = *stage.scenes.FindObject("second")->GetComponent<Image>();
    EXPECT_EQ(second.GetRectTransform().GetWorldCorners()[1], Vector3(5, 240 - 5 - 3 - 52));

    stage.Tap({320 - 10, 240 - 10});
    EXPECT_EQ(stage.scenes.FindObject("lamp"), nullptr);  // switched off
}
