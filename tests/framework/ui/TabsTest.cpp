/*
 * Checks that tabs, pages and title change together, whether a tab is tapped or selected by code,
 * and that an unknown index changes nothing.
 */
#include "framework/ui/TabsViewConstantNoScroll.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

using TabsTest = UiFixture;

TEST_F(TabsTest, TabsAreSelectedByIndexInAnyOrder) {
    engine::Node& canvas = Open("tabs");
    auto& tabs = *canvas.Get<TabsViewConstantNoScroll>();
    // Joins the visible page, the selected tab and the title into one string. A second page left
    // visible would add its letter, so it can't go unnoticed.
    const auto shown = [&] {
        std::string names;
        for (const char* const name : {"A", "B", "C"})
            if (canvas.Find("Pages")->Find(name)->Find("Page")->IsActive()) names += name;
        for (const char* const name : {"One", "Two", "Three"})
            if (canvas.Find("Tabs")->Find(name)->Find("On")->IsActive()) names += name;
        return names + driver.Text("Title");
    };
    driver.Step(2);
    EXPECT_EQ(shown(), "CThreeFirst");
    driver.Tap("Two");
    EXPECT_EQ(shown(), "BTwoThird");
    EXPECT_TRUE(tabs.SwitchToTab(1, true));
    EXPECT_EQ(shown(), "AOneSecond");
    EXPECT_EQ(Problems(), "");

    EXPECT_FALSE(tabs.SwitchToTab(7, true));
    EXPECT_EQ(shown(), "AOneSecond");
    EXPECT_NE(Problems().find("Could not snap to tab: could not find tab with given index"),
              std::string::npos);
    // The argument here is a position in the list, whereas SwitchToTab expects a tab's own index:
    // position 0 holds the tab with index 3.
    EXPECT_EQ(tabs.GetTabByIndex(0)->Index(), 3);
    EXPECT_EQ(tabs.GetTabByIndex(9), nullptr);
}

}  // namespace
}  // namespace framework
