/*
 * Checks that notifications outlive the service that scheduled them, and that the next run learns
 * which one was tapped. Service and host are destroyed and created again over the same folder, as
 * in a restart of the app.
 */
#include "framework/services/notifications/AndroidNotificationService.h"
#include "platform/notifications/HostNotifications.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/TestVariable.h"

namespace framework {
namespace {

// A zone with summer time. A date calculated through local time could be an hour off after a clock
// change.
const tests::TestVariable ZONE("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");

class AndroidNotificationsTest : public ServicesFixture {
protected:
    NotificationData In(std::int64_t seconds, std::string title) {
        const auto now = std::chrono::floor<std::chrono::seconds>(time.WallNow());
        return {.fireDate = now + std::chrono::seconds(seconds), .title = std::move(title)};
    }
};

TEST_F(AndroidNotificationsTest, NotificationsSurviveRestartAndReportTheTappedOne) {
    constexpr std::int64_t HALF_A_YEAR = 182 * 86400;
    Create();
    {
        platform::HostNotifications host(engine, folder.path);
        AndroidNotificationService service(nullptr, &host, {});
        service.SendNotification(In(60, "Soon"));
        service.SendNotification(In(70, "Too"));
        service.SendNotification(In(HALF_A_YEAR, "In summer"));
    }
    // Passes the notifications at 60 and 70 seconds, but not the one in half a year.
    time.Advance(100);
    platform::HostNotifications host(engine, folder.path);
    EXPECT_EQ(host.Shown().size(), 2u);
    ASSERT_EQ(host.Scheduled().size(), 1u);
    EXPECT_EQ(host.Scheduled()[0].time - host.Shown()[0].time, std::chrono::seconds(HALF_A_YEAR - 60));

    // The tap comes before the service is created, because it stands for the tap that starts the
    // app.
    host.Tap("Soon");
    AndroidNotificationService service(nullptr, &host, {});
    EXPECT_EQ(service.GetAppStartedNotificationId(), "Soon");
    // The id is handed out once, so one tap isn't reported twice.
    EXPECT_EQ(service.GetAppStartedNotificationId(), "");
    service.CancelAllDeliveredNotifications();
    EXPECT_TRUE(host.Shown().empty());
    EXPECT_EQ(host.Scheduled().size(), 1u);
    service.CancelAll();
    EXPECT_TRUE(host.Scheduled().empty());
}

}  // namespace
}  // namespace framework
