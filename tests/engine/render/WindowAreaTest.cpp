/*
 * Checks that a window of 576 by 1024 is centred in the free desktop area and keeps its
 * proportions, rounded down to whole pixels.
 */
#include "engine/render/WindowArea.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(WindowAreaTest, WindowFitsIntoTheFreeDesktopArea) {
    // For the laptop, 768 - 2 * 40 = 688 is the height, 688 * 576 / 1024 = 387 the width and (1366
    // - 387) / 2 = 489 the left edge.
    struct {
        const char* desktop;
        PixelRect free;
        PixelRect window;
    } const cases[] = {
        {"laptop", {0, 0, 1366, 768}, {489, 40, 387, 688}},
        {"bars at the upper and left edge", {60, 30, 1860, 1050}, {717, 70, 545, 970}},
        {"large desktop", {0, 0, 2560, 1440}, {992, 208, 576, 1024}},
        {"high resolution", {0, 0, 3840, 2160}, {1481, 300, 877, 1560}},
        {"narrow desktop", {0, 0, 500, 1920}, {0, 516, 500, 888}},
    };
    for (const auto& [desktop, free, window] : cases)
        EXPECT_EQ(WindowArea(576, 1024, free), window) << desktop;
}

}  // namespace
}  // namespace engine
