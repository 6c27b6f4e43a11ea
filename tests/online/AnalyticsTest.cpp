#include <gtest/gtest.h>

#include "online/RecordingServices.h"
#include "online/analytics/AnalyticsEventPipe.h"

using namespace Services;

TEST(Analytics, EventsReachTheServicesOnceTheyAreUp) {
    TestWorld world;
    RecordingServices services;
    AnalyticsEventPipe pipe;
    pipe.InvokeCustomEvent("Menu", "Too Early");
    RecordingServices::Start(world);
    pipe.InvokeCustomEvent("Menu", "My Button");
    pipe.InvokeCustomEvent("Reset");
    pipe.InvokeCustomEvent("empty", std::vector<AnalyticsParameter>{});
    pipe.InvokeCustomEvent("a b", {{"x y", "1 2"}, {"count", 3}, {"big", true}});
    pipe.InvokeCustomEvent("a b", "x y", "1 2");
    pipe.InvokeScreenChangeEvent("Main Menu");
    pipe.Dispose();
    pipe.InvokeCustomEvent("Menu", "Too Late");
    EXPECT_EQ(services.events, (std::vector<std::string>{"Menu_My_Button", "a_b x y=1 2 count=3 big=True",
                                                         "a_b x_y=1_2", "screen_view room_name=Main_Menu"}));
}
