/*
 * Checks that a curve accepts unsorted keys, follows their slopes and holds its end values outside
 * them.
 */
#include "engine/data/Curve.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(CurveTest, PassesThroughItsKeysWithTheirSlopes) {
    // Each key is time, value, incoming slope, outgoing slope. At 1.5: (2 + 4) / 2 + (0 - 2) / 8 =
    // 2.75.
    const Curve curve({{3, 0, 0, 0}, {1, 2, 0, 0}, {2, 4, 2, -8}});
    const std::pair<float, float> POINTS[] = {
        {0, 2}, {1, 2}, {1.25f, 2.21875f}, {1.5f, 2.75f}, {2, 4}, {2.5f, 1}, {3, 0}, {9, 0}};
    for (const auto& [time, value] : POINTS) EXPECT_FLOAT_EQ(curve.At(time), value) << time;
    EXPECT_EQ(Curve().At(1), 0);
}

}  // namespace
}  // namespace engine
