/*
 * Checks the small nodes that steer the client: server time, maintenance, the static data version,
 * line points, client texts and the list of graphic files. Each test merges JSON into one tree and
 * reads the node back, and those about time move the fixture's clock in between. Merges add up, so
 * the tests can also show what a second update or a Clear changes.
 */
#include "framework/databinding/Root.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game::model {
namespace {

class ControlNodesTest : public framework::ServicesFixture {
protected:
    // The services must exist before a test reads or advances the time.
    ControlNodesTest() { Create(); }

    void Merge(std::string_view json) { data.Update(*framework::ReadTree<Root>(json)); }

    Root data;
};

// The current time is the last "ts" plus the time that has passed since it arrived: 1000 + 10 =
// 1010. A new "ts" starts the count again. Without one, the local time is used.
TEST_F(ControlNodesTest, ServerTimeAdvancesBetweenUpdates) {
    const std::int64_t start = ServerTimestamp::GetLocalTimestamp();
    EXPECT_EQ(ServerTimestamp().GetCurrentTimestamp(), start);
    Merge(R"({"ts": 1000})");
    time.Advance(10);
    EXPECT_EQ(data.serverTimestamp->GetCurrentTimestamp(), 1010);
    Merge(R"({"ts": 2000})");
    time.Advance(5);
    EXPECT_EQ(data.serverTimestamp->GetCurrentTimestamp(), 2005);
    // Changing the device's date by three days must not move the server time, so the elapsed time
    // cannot come from the wall clock.
    time.SetWall(time.WallNow() + std::chrono::days(3));
    EXPECT_EQ(data.serverTimestamp->GetCurrentTimestamp(), 2005);
    data.Clear();
    EXPECT_EQ(data.serverTimestamp->GetCurrentTimestamp(), ServerTimestamp::GetLocalTimestamp());
}

// The value is a number of seconds from its arrival, not a point in time. The end therefore stays
// at start + 900 a minute later, and the second message gives start + 60 + 30.
TEST_F(ControlNodesTest, MaintenanceUpdateMeansThatTheServerIsUp) {
    const std::int64_t start = ServerTimestamp::GetLocalTimestamp();
    Merge(R"({"maintenance_on": 900})");
    data.maintenanceOn->isServerDown = true;
    time.Advance(60);
    EXPECT_EQ(data.maintenanceOn->EndTimestamp(), start + 900);
    Merge(R"({"maintenance_on": 30})");
    EXPECT_EQ(data.maintenanceOn->EndTimestamp(), start + 90);
    // The flag was set by hand above. A new message shows that the server answers, so the update
    // resets it.
    EXPECT_FALSE(data.maintenanceOn->isServerDown);
}

// A download is needed until the current version is marked as downloaded. Clear also forgets the
// mark, so the same "v2" has to be loaded again.
TEST_F(ControlNodesTest, StaticDataIsRequiredForANewVersionAndAfterClear) {
    Merge(R"({"staticdata_ts": "v1"})");
    StaticDataTimestamp& version = *data.staticDataTimestamp;
    EXPECT_TRUE(version.IsUpdateRequired());
    version.MarkDownloaded();
    EXPECT_FALSE(version.IsUpdateRequired());
    Merge(R"({"staticdata_ts": "v2"})");
    EXPECT_TRUE(version.IsUpdateRequired());
    version.MarkDownloaded();
    data.Clear();
    Merge(R"({"staticdata_ts": "v2"})");
    EXPECT_TRUE(version.IsUpdateRequired());
}

TEST_F(ControlNodesTest, UnlistedLinesAreWorthOnePoint) {
    Merge(R"({"setup": {"linepoints": [3, 2]}})");
    const std::int32_t expected[] = {1, 3, 2, 1};
    // Starts at -1 to cover an index below the list as well, so the expected values are shifted by
    // one. Lines -1 and 2 are outside [3, 2] and give 1.
    for (std::int32_t line = -1; line < 3; ++line)
        EXPECT_EQ(data.setup->GetLinePoints(line), expected[line + 1]) << line;
}

TEST_F(ControlNodesTest, UnknownTextsAreMissing) {
    Merge(R"({"static_clientstrings": {"T_HI": {"en": "Hello"}}})");
    const StaticClientStrings& strings = *data.staticClientStrings;
    EXPECT_EQ(strings.Get("en", "T_HI"), "Hello");
    // An unknown language has no fallback to another one that does have the text.
    EXPECT_EQ(strings.Get("fr", "T_HI"), std::nullopt);
    EXPECT_EQ(strings.Get("en", "T_BYE"), std::nullopt);
}

TEST_F(ControlNodesTest, ReadsTheListOfFiles) {
    // Each file is an array without field names, so the values are told apart by position alone.
    Merge(R"({"files_list": [[42, 2, "owl_0a.png", "owl"]]})");
    ASSERT_EQ(data.graphicFiles->Value().size(), 1u);
    const GraphicFile& file = *data.graphicFiles->Value()[0];
    EXPECT_EQ(file.id, 42u);
    EXPECT_EQ(file.quality, 2);
    EXPECT_EQ(file.name, "owl_0a.png");
    EXPECT_EQ(file.shortName, "owl");
}

}  // namespace
}  // namespace game::model
