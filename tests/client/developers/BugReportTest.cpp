/*
 * Tests the form with which players report bugs, from the button to the request that reaches the
 * server. Open shows the form, Fill enters a text, and Reports reads back the forms that the
 * server has received, so the tests compare what was typed with what arrived. Unzip unpacks the
 * attached logs for that comparison. Other tests cover the order in which the back key closes
 * things and a response that comes after the form has been reopened.
 */
#include <zlib.h>

#include "client/core/PanelsManager.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "engine/core/Files.h"
#include "framework/core/GameVersion.h"
#include "framework/core/ServiceLocator.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

/// Returns the contents of the only file in an archive.
std::string Unzip(const std::string& archive) {
    // Reads a little-endian number by starting at its last byte: the bytes 34 12 (hexadecimal)
    // give 0x12, then 0x12 << 8 | 0x34 = 0x1234. The cast keeps bytes above 127 from being
    // extended with their sign, and at() throws if the archive is too short.
    const auto number = [&](std::size_t at, std::size_t bytes) {
        std::size_t value = 0;
        while (bytes-- > 0) value = value << 8 | static_cast<unsigned char>(archive.at(at + bytes));
        return value;
    };
    // The sizes are taken from the central directory, because a local header may contain zeros
    // instead when an archive is written as a stream. The data starts after the local header at
    // the beginning of the archive: 30 fixed bytes, the name and the extra field, so a name of 8
    // bytes without an extra field gives 38.
    const std::size_t directory = archive.find("PK\x01\x02");
    const std::size_t begin = 30 + number(26, 2) + number(28, 2);
    std::string text(number(directory + 24, 4), ' ');
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(archive.data())) + begin;
    stream.avail_in = static_cast<uInt>(number(directory + 20, 4));
    stream.next_out = reinterpret_cast<Bytef*>(text.data());
    stream.avail_out = static_cast<uInt>(text.size());
    // Negative window bits mean raw deflate data, as archives contain it; with a positive value
    // inflate would look for a zlib header and fail.
    inflateInit2(&stream, -MAX_WBITS);
    EXPECT_EQ(inflate(&stream, Z_FINISH), Z_STREAM_END);
    inflateEnd(&stream);
    return text;
}

class BugReportTest : public GameOnDevice {
protected:
    void Open() {
        driver->Tap("BugReporter/Open");
        Until([this] { return driver->Sees("Send report"); });
        driver->Wait(0.5f);
    }
    void Fill(std::string_view field, std::string_view text) {
        driver->Tap(field);
        driver->Type(text);
    }
    std::vector<server::Json> Reports() const {
        std::vector<server::Json> reports;
        for (const server::Json& request : SentRequests(server, "POST /unity/createjira/"))
            reports.push_back(server::At(request, {"form"}));
        return reports;
    }
    void CheckLayout(const std::string& name, std::string_view part = "BugReporter/Screen") {
        // English comes last, so that the game is left in the language whose texts the tests look
        // for.
        for (const char* const language : {"de", "pl", "en"}) {
            GameServices::LocalData()->preferredLanguage.Set(language);
            driver->Wait(0.1f);
            const auto flaws = engine::FindFlaws(driver->Find(part));
            EXPECT_TRUE(flaws.empty()) << name << " in " << language << testing::PrintToString(flaws);
            driver->SavePicture(testing::TempDir() + name + "-" + std::to_string(screen.y) + "-" + language +
                                ".png");
        }
    }
};

TEST_F(BugReportTest, ContainsTheLogsAndAScreenshot) {
    Start();
    Until([this] { return driver->Sees("PlayerName"); });
    framework::Services::Log()->Info("the run before");
    // Log files are named after the second in which they are created.
    driver->Wait(2);
    Start();
    EnterHome();
    framework::Services::Log()->Info("just before the report");
    // Taken before the form opens, because the screenshot in the report has to show the game and
    // not the form.
    const engine::Pixels home = driver->Picture();

    Open();
    // Sending an incomplete form points out one problem at a time, the name before the title.
    driver->Tap("Send report");
    EXPECT_TRUE(driver->Sees("Name/Problem"));
    EXPECT_FALSE(driver->Sees("Title/Problem"));
    Fill("Name/Value/Field", "Ann");
    EXPECT_FALSE(driver->Sees("Name/Problem"));
    driver->Tap("Send report");
    EXPECT_TRUE(driver->Sees("Title/Problem"));
    CheckLayout("bug_report_problem");
    Fill("Title/Value/Field", "The button is gone");
    Fill("Description/Value/Field", "I tapped it.\nNow it is gone.");
    driver->Tap("Component/Value/Dropdown");
    driver->Wait(0.2f);
    CheckLayout("bug_report_components", "Dropdown/List/Options");
    driver->Tap("Game design");
    driver->Tap("Priority/Value/Dropdown");
    driver->Wait(0.2f);
    driver->Tap("Lowest");
    CheckLayout("bug_report");
    driver->Tap("Send report");
    Until([this] { return !driver->Sees("Send report"); });

    ASSERT_EQ(Reports().size(), 1U);
    const server::Json report = Reports()[0];
    const auto text = [&](std::string_view field) { return server::Text(server::At(report, {field})); };
    EXPECT_EQ(text("reporter"), "Ann");
    EXPECT_EQ(text("title"), "The button is gone");
    const framework::DeviceInfo& device = framework::Services::Core()->DeviceInfo();
    EXPECT_EQ(text("description"),
              "user name: Ann\nversion: " + framework::GameVersion::VersionString() +
                  "\ndevice: " + device.Model() +
                  "\nos: android\nplayer_id: 1001\ncomponent: Game design\npriority: Lowest\n"
                  "description:\nI tapped it.\nNow it is gone.\n");

    const std::string logs = Unzip(text("log_data.zip"));
    const std::size_t former = logs.find("the run before");
    const std::size_t current = logs.find("just before the report");
    EXPECT_NE(current, std::string::npos);
    // This also fails if the former run's log is missing, since npos is greater than any position
    // found.
    EXPECT_LT(former, current);

    const std::string file = text("screenshot.png");
    const auto picture = engine::DecodePicture(std::as_bytes(std::span(file)));
    ASSERT_TRUE(picture);
    ASSERT_EQ(picture->data.size(), home.data.size());
    std::size_t same = 0;
    for (std::size_t i = 0; i < home.data.size(); ++i) same += home.data[i] == picture->data[i];
    // The pictures aren't identical, because things move on the home screen.
    EXPECT_GT(same, home.data.size() / 2);
    if (std::getenv("TEST_TMPDIR"))
        engine::SavePng(*picture, testing::TempDir() + "bug_report_screenshot.png");

    // After a successful report the form keeps the name and forgets the title.
    Open();
    EXPECT_EQ(driver->Find<engine::InputField>("Name/Value/Field").Text(), "Ann");
    EXPECT_EQ(driver->Find<engine::InputField>("Title/Value/Field").Text(), "");
}

TEST_F(BugReportTest, BackKeyClosesTheDropdownThenTheFormThenThePanel) {
    screen = {1080, 2340};
    Start();
    EnterHome();
    driver->SavePicture(testing::TempDir() + "bug_report_button.png");
    // The settings lie under the form, to show that each press of the back key closes just the
    // topmost thing.
    PanelsManager::Show(PanelType::Settings);
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Settings); });
    driver->Wait(1);
    Open();
    CheckLayout("bug_report");
    driver->Tap("Component/Value/Dropdown");
    driver->PressBack();
    driver->Step(2);
    EXPECT_FALSE(driver->Sees("Marketing"));
    EXPECT_TRUE(driver->Sees("Send report"));
    driver->PressBack();
    driver->Step(2);
    EXPECT_FALSE(driver->Sees("Send report"));
    EXPECT_TRUE(PanelsManager::GetShowedPanel<GamePanel>(PanelType::Settings));
    driver->PressBack();
    driver->Wait(1);
    EXPECT_FALSE(PanelsManager::GetShowedPanel<GamePanel>(PanelType::Settings));
}

TEST_F(BugReportTest, LateResponseDoesNotClearTheNextReport) {
    Start();
    EnterHome();
    // Holds back the response to one report until RespondNormally is called, so the form can be
    // left and reopened in between.
    server.FailHttp("/unity/createjira/", {.isHeld = true, .times = 1});
    Open();
    Fill("Name/Value/Field", "Ann");
    Fill("Title/Value/Field", "First");
    driver->Tap("Send report");
    EXPECT_TRUE(driver->Sees("Form/Sending"));
    driver->Tap("Form/Back");
    Open();
    Fill("Title/Value/Field", "Second");
    Until([this] { return Reports().size() == 1; });
    server.RespondNormally();
    // Sleeps in real time to let the response arrive; the frames after it let the game handle it.
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    driver->Step(10);
    EXPECT_EQ(driver->Find<engine::InputField>("Title/Value/Field").Text(), "Second");
}

}  // namespace
}  // namespace client
