/*
 * Checks that without developer tools the bug reporter stays closed: its button isn't shown, and
 * even a direct call of Open doesn't make its screen active.
 */
#include "framework/services/reports/BugReporterScreen.h"

#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using WithoutDeveloperToolsTest = GameOnDevice;

TEST_F(WithoutDeveloperToolsTest, BugReporterDoesNotOpen) {
    Start();
    Until([this] { return driver->Sees("PlayerName"); });
    EXPECT_FALSE(driver->Sees("BugReporter/Open"));
    auto& screen = *driver->Find("BugReporter").GetInChildren<framework::BugReporterScreen>(true);
    screen.Open();
    EXPECT_FALSE(screen.Owner().IsActive());
}

}  // namespace
}  // namespace client
