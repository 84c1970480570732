/*
 * Checks how NotificationManager collects changes, passes them to the device and sends the
 * device's token to the server. The fixture serves as the manager's storage, and a fake device
 * records what it is told. Wait moves the clock in small steps and runs the engine and the
 * services, since delayed work happens only there. Tests compare the device's list and its
 * counters before and after such waits.
 */
#include "framework/services/notifications/NotificationManager.h"

#include "framework/core/CoroutineRunner.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/localdata/LocalDataGroup.h"
#include "framework/services/notifications/GameNotifications.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

constexpr const char* TOKEN = "dev1ce-t0ken";

struct Device final : INotificationManager {
    void AskForToken() override {}
    std::string DeviceNotificationToken() const override { return token; }
    void SetAppBadgeIcon(std::int32_t) override {}
    void SendNotification(const NotificationData& data) override { scheduled.push_back(data); }
    // The manager cancels everything before it sends a new list, so counting these calls counts
    // the updates, including those with an empty list.
    void CancelAll() override {
        ++updates;
        scheduled.clear();
    }
    void CancelAllDeliveredNotifications() override { ++clearings; }
    std::string GetAppStartedNotificationId() override { return "Come back!"; }

    /// Lists the scheduled notifications, such as "rest:1 hunt:2", with the number on the app's icon.
    std::string Shown() const {
        std::string text;
        for (const NotificationData& one : scheduled)
            text += (text.empty() ? "" : " ") + one.type + ":" + std::to_string(one.badgeNumber);
        return text;
    }

    std::string token;
    std::vector<NotificationData> scheduled;
    int updates = 0;
    int clearings = 0;
};

struct Reminder final : LocalNotification {
    Reminder(INotificationScheduler& scheduler, std::string name, bool isOn)
        : LocalNotification(scheduler), type(std::move(name)), isEnabled(isOn) {}
    std::string Type() const override { return type; }
    bool InitiallyEnabled() const override { return isEnabled; }
    bool BadgeNumberIncrease() const override { return true; }
    // Reschedule ends up here, so a notification rescheduled by its type is due 60 seconds later
    // whatever was set before.
    void Refresh() override { Schedule(60); }

    const std::string type;
    const bool isEnabled;
};

class NotificationManagerTest : public ServicesFixture, public INotificationStorage {
protected:
    NotificationManagerTest() {
        locator->AddService<ICoroutineRunner>(&engine.GetScene().Create("runner").Add<CoroutineRunner>());
        // Without this consent nothing would reach the device, as the last case of the
        // RescheduleAll test shows.
        asked.Set(true);
        Start();
    }
    // Ends the manager while the settings and services it refers to still exist.
    ~NotificationManagerTest() override { manager.reset(); }

    void Start() {
        auto made = std::make_unique<Device>();
        // The manager takes ownership of the device in the next statement. This pointer stays
        // valid only as long as that manager lives.
        device = made.get();
        manager.emplace(
            *locator, std::move(made), this,
            [this](const std::string& token, TokenHandler::ResultCallback onFinish) {
                sent.push_back(token);
                // Kept instead of called, so the server stays silent until a test replies. Each
                // send replaces the callback, so a reply belongs to the latest token sent.
                answer = std::move(onFinish);
            },
            [this] { return isLoggedIn; });
        // The reminders need the manager as their scheduler, so they can only be made once it
        // exists. "rain" is the one type that is off from the start.
        GameNotifications::Definitions types;
        for (const auto& [name, isOn] : {std::pair("rest", true), {"hunt", true}, {"rain", false}})
            types.push_back(std::make_unique<Reminder>(*manager, name, isOn));
        manager->Initialize(std::make_unique<GameNotifications>(
            std::move(types), [](const std::string& tag) { return "<" + tag + ">"; }));
    }
    void Wait(double seconds) {
        // Ten additions of 0.1 give slightly less than 1, so Wait(1) runs eleven steps.
        // Expectations need a margin of at least one step around a deadline.
        for (double passed = 0; passed < seconds; passed += 0.1) {
            time.Advance(0.1);
            engine.Step();
            locator->Tick();
        }
    }

    std::chrono::sys_seconds Now() const { return std::chrono::floor<std::chrono::seconds>(time.WallNow()); }

    LocalDataSetting<bool>& AskedForNotifications() override { return asked; }
    LocalDataSetting<Notifications>& ScheduledNotifications() override { return scheduled; }
    LocalDataSetting<bool>& UseLocalNotifications() override { return isUsed; }
    LocalDataSetting<Types>& EnabledNotificationTypes() override { return enabled; }

    // The order matters from here on: members are initialised as declared, and the file needs the
    // services, the group needs the file, and the settings need the group.
    ServiceLocator& services = Create();
    JsonFileLocalDataStorage file{services, "QX", "storage.dat"};
    LocalDataGroup group{services.Logger(), "PLAYER", file};
    LocalDataSetting<bool>& asked = group.Create<bool>("asked");
    LocalDataSetting<Notifications>& scheduled = group.Create<Notifications>("scheduled");
    LocalDataSetting<bool>& isUsed = group.Create<bool>("used", true);
    LocalDataSetting<Types>& enabled = group.Create<Types>("enabled");

    std::vector<std::string> sent;
    TokenHandler::ResultCallback answer;
    bool isLoggedIn = false;

    Device* device = nullptr;
    std::optional<NotificationManager> manager;
};

TEST_F(NotificationManagerTest, ChangesReachDeviceTogetherOneSecondAfterTheLast) {
    manager->Schedule("rest", 500);
    Wait(0.5);
    manager->Schedule("hunt", 1);
    manager->Schedule("hunt", 300);
    manager->Reschedule("rest");
    // More than a second has passed since the first change, but only 0.8 since the last one. Each
    // change starts the delay again, so nothing has been sent.
    Wait(0.8);
    EXPECT_EQ(device->updates, 0);
    const std::chrono::sys_seconds changed = Now();
    Wait(0.4);
    EXPECT_EQ(device->updates, 1);
    ASSERT_EQ(device->Shown(), "rest:0 hunt:0");
    EXPECT_EQ(device->scheduled[0].title, "<T_NOTIFICATION_TITLE_REST>");
    EXPECT_EQ(device->scheduled[0].message, "<T_NOTIFICATION_MESSAGE_REST>");
    // Refresh replaced the 500 seconds with 60, and the delay before sending adds about one more.
    // The tolerance covers the rounding to whole seconds.
    EXPECT_NEAR((device->scheduled[0].fireDate - changed).count(), 61, 1);
    Wait(5);
    EXPECT_EQ(device->updates, 1);

    manager->CancelScheduledNotification("rest");
    // A delay of 0 removes the notification instead of firing it now. With "rest" cancelled too,
    // the device gets one update with an empty list.
    manager->Schedule("hunt", 0);
    Wait(1.2);
    EXPECT_EQ(device->updates, 2);
    EXPECT_EQ(device->Shown(), "");
    EXPECT_FALSE(manager->HasScheduledNotification("hunt"));
}

TEST_F(NotificationManagerTest, FireDatesAreCorrectWhenClocksGoBack) {
    using namespace std::chrono;
    // In ten minutes the clocks go back to two o'clock.
    time.SetWall(sys_days(2026y / October / 25) + 50min);
    const sys_seconds start = Now();
    // This one is due before the clocks change and the next one after it. A calculation in local
    // time would put only the second an hour off.
    manager->Schedule("rest", 300);
    manager->Schedule("hunt", 1800);
    Wait(1.2);
    ASSERT_EQ(device->Shown(), "rest:0 hunt:0");
    EXPECT_EQ(device->scheduled[0].fireDate, start + 301s);
    EXPECT_EQ(device->scheduled[1].fireDate, start + 1801s);
}

TEST_F(NotificationManagerTest, LosingFocusSendsPendingChangesAtOnce) {
    IApplicationController& app = services.ApplicationController();
    manager->Schedule("rest", 60);
    app.NotifyApplicationFocused(true);
    EXPECT_EQ(device->updates, 0);
    // No time passes before the check, so the update must happen within this call. Once the app is
    // in the background, the delay might never run out. The wait below shows that the same change
    // isn't sent again.
    app.NotifyApplicationFocused(false);
    EXPECT_EQ(device->Shown(), "rest:0");
    app.NotifyApplicationPaused(true);
    Wait(2);
    EXPECT_EQ(device->updates, 1);
    // Counted since the device was made, which includes the start in the fixture's constructor.
    EXPECT_EQ(device->clearings, 3);
}

TEST_F(NotificationManagerTest, RescheduleAllSendsEnabledNotificationsByFireDate) {
    const auto in = [&](std::int64_t seconds, std::string type, bool hasBadge) {
        return NotificationData{.fireDate = Now() + std::chrono::seconds(seconds),
                                .increaseBadge = hasBadge,
                                .type = std::move(type)}
            .Write();
    };
    struct Case {
        std::function<void()> prepare;
        std::string_view shown;
    };
    // The cases run on the same settings, so each inherits the changes of those before it; the
    // last one therefore switches local notifications on again. In the second case a stored true
    // turns "rain" on, while a stored false doesn't keep out "rest", which is on from the start.
    const Case cases[] = {
        {[] {}, "rest:1 hunt:1 rest:2"},
        {[&] {
             enabled.Set(Types({{"rain", true}, {"rest", false}}));
         },
         "rest:1 hunt:1 rest:2 rain:2"},
        {[&] { isUsed.Set(false); }, ""},
        {[&] { isUsed.Set(true), asked.Set(false); }, ""},
    };
    for (const Case& one : cases) {
        one.prepare();
        // Sorted by date, "rest" at 60 raises the badge to 1, "hunt" at 70 leaves it there and
        // "rest" at 80 raises it to 2. The entries at 3 and -9 seconds and the unreadable one are
        // dropped. Four remain stored, even when nothing is shown.
        scheduled.Set(std::vector{in(90, "rain", false), in(80, "rest", true), in(70, "hunt", false),
                                  in(60, "rest", true), in(3, "hunt", true), in(-9, "hunt", true),
                                  NotificationData::Record{{"Type", 7}, {"FireDate", "soon"}}});
        manager->RescheduleAll();
        Wait(1.2);
        EXPECT_EQ(device->Shown(), one.shown);
        EXPECT_EQ(scheduled.Get()->size(), 4u);
    }
}

TEST_F(NotificationManagerTest, TokenIsSentAgainUntilServerReplies) {
    Wait(3);
    device->token = TOKEN;
    // There is a token now, but nobody is logged in, so it must wait.
    Wait(3);
    EXPECT_EQ(sent, Lines());
    isLoggedIn = true;
    Wait(0.2);
    EXPECT_EQ(sent, Lines{TOKEN});
    Wait(5);
    EXPECT_EQ(sent.size(), 1u);

    // The server's reply is lost together with the connection.
    Wait(40);
    EXPECT_EQ(sent.size(), 2u);
    // Confirms the second attempt, which ends the repetition: another 40 seconds bring no third
    // one.
    answer(true);
    Wait(40);
    EXPECT_EQ(sent.size(), 2u);
    // Nothing tells the manager about the new token; it has to notice the change by itself.
    device->token = "new";
    Wait(2);
    EXPECT_EQ(sent.back(), "new");

    // The server refuses the token. The player sees each refusal, so the token isn't sent again before the
    // next login.
    answer(false);
    Wait(40);
    EXPECT_EQ(sent.size(), 3u);
    // Plays the part of the next login, which lifts the block caused by the refusal.
    manager->TokenHandler().ResendNotificationToken();
    Wait(2);
    EXPECT_EQ(sent.size(), 4u);
    EXPECT_EQ(ReadLog().find(TOKEN), std::string::npos);
}

}  // namespace
}  // namespace framework
