/*
 * Shows texts on a label for given numbers of frames and counts what the detector reports. In
 * these cases 3 frames are brief and 20 are not.
 */
#include "tests/driver/Glimpses.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "tests/driver/Driver.h"

namespace engine {
namespace {

struct Shown {
    const char* text;
    int frames;
};

/// Shows these texts one after another on a label. Returns how often `Glimpses` finds something that is
/// visible, or missing, only for a moment.
std::size_t CountGlimpses(std::initializer_list<Shown> texts) {
    Driver driver;
    Glimpses glimpses(driver.GetEngine(), {"..."});
    Node& canvas = driver.GetScene().Create("Canvas");
    canvas.Add<Canvas>();
    Node& node = canvas.AddChild("Label");
    node.SetSizeDelta({100, 100});
    auto& label = node.Add<Label>();
    for (const Shown& shown : texts) {
        label.SetText(shown.text);
        driver.Step(shown.frames);
    }
    return glimpses.List().size();
}

TEST(GlimpsesTest, BriefAppearancesAndGapsAreGlimpses) {
    EXPECT_EQ(CountGlimpses({{"", 20}, {"a", 3}, {"", 20}}), 1u);
    EXPECT_EQ(CountGlimpses({{"a", 20}, {"", 3}, {"a", 20}}), 1u);
    // Counts because "a" returns; in a, b, c below, nothing comes back.
    EXPECT_EQ(CountGlimpses({{"a", 20}, {"b", 3}, {"a", 20}}), 1u);
    EXPECT_EQ(CountGlimpses({{"", 20}, {"wrong", 3}, {"right", 20}}), 1u);
}

TEST(GlimpsesTest, OrdinaryChangesAreNotGlimpses) {
    EXPECT_EQ(CountGlimpses({{"", 20}, {"a", 20}, {"", 20}, {"a", 20}}), 0u);
    EXPECT_EQ(CountGlimpses({{"a", 20}, {"b", 3}, {"c", 20}}), 0u);
    // Unlike "wrong" and "right" above, a countdown may change its first text quickly.
    EXPECT_EQ(CountGlimpses({{"", 20}, {"59 s", 3}, {"58 s", 20}}), 0u);
    EXPECT_EQ(CountGlimpses({{"", 20}, {"...", 3}, {"loaded", 20}}), 0u);
}

}  // namespace
}  // namespace engine
