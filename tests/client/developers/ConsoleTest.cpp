/*
 * Tests the developers' console by typing lines into it while the whole game runs against a test
 * server. Open starts the game and shows the console, Run enters a line and returns what it
 * printed, and Output and Log give what has been shown and logged so far. Some commands are judged
 * by their printed answer, others by a later effect on the game, the server or the simulated
 * device, for which the tests wait. The last test looks for secrets in the output, the log and the
 * history.
 */
#include "client/core/PanelsManager.h"
#include "client/developers/ShopCommands.h"
#include "client/heroes/HeroRenderer.h"
#include "client/home/HomeMessages.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollRect.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/KnownSecrets.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/notifications/INotificationTokenHandler.h"
#include "game/actions/Game.h"
#include "game/model/Chat.h"
#include "game/model/Player.h"
#include "game/network/RequestType.h"
#include "server/Happenings.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"
#include "tests/driver/Flaws.h"
#include "tests/program/ExpectedExceptions.h"

namespace client {
namespace {

using engine::Key;

class ConsoleTest : public GameOnDevice {
protected:
    ConsoleTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    // Presses the key and also types its character, as a keyboard does, so that a test can notice
    // a character that slips into the input. Waiting for the server's commands matters for Run:
    // their message arrives late and would otherwise be mixed into the output of the first line.
    void Open() {
        Start();
        EnterHome();
        driver->PressKey(Key::Backquote);
        driver->Type("`");
        driver->Step(3);
        Until([this] { return Output().find("server commands added") != std::string::npos; });
        driver->Step(3);
    }
    engine::InputField& Input() { return driver->Find<engine::InputField>("Window/Input"); }

    // Each label gets a line break of its own, so a text that already ends with one has two at its
    // end.
    std::string Output() {
        std::string text;
        for (const engine::Node* const line : driver->FindAll("Page/Line"))
            text += line->Get<engine::Label>()->Text() + "\n";
        return text;
    }
    /// Runs a line, and returns what it has added to the output except for the line itself.
    std::string Run(const std::string& line) {
        // Relies on the output only growing: the new part begins where the old one ended. The
        // first line of that part repeats the input and is cut off. If there is no line break,
        // find returns npos, npos + 1 wraps to 0, and the whole part is returned. What a command
        // prints more than three frames later is missing from the result.
        const std::size_t before = Output().size();
        driver->Type(line);
        driver->PressKey(Key::Return);
        driver->Step(3);
        const std::string added = Output().substr(before);
        return added.substr(added.find('\n') + 1);
    }
    // Commands about read messages need messages, so this returns once the chat has arrived with
    // at least one.
    void LoadChat() {
        Run("m.guild_get_chat");
        Until([] {
            const auto* const chat = GameServices::Data(&game::model::Root::chat);
            return chat && !chat->GetAll(0, std::nullopt).empty();
        });
    }
    std::string Log() {
        // Without the flush, the newest lines might not be in the file yet. A log that can't be
        // read counts as empty.
        framework::Services::Core()->Logger().Files().Flush(std::chrono::seconds(10));
        return framework::Services::Core()->LogReader().ReadCurrent().value_or("");
    }
    void CheckLayout(const std::string& name) {
        // Ends with English, in which the picture is saved and the tests compare texts.
        for (const char* const language : {"de", "pl", "en"}) {
            GameServices::LocalData()->preferredLanguage.Set(language);
            driver->Wait(0.1f);
            const auto flaws = engine::FindFlaws(driver->Find("Console/Window"));
            EXPECT_TRUE(flaws.empty()) << language << testing::PrintToString(flaws);
        }
        driver->SavePicture(testing::TempDir() + name + "-" + std::to_string(screen.y) + ".png");
    }
};

TEST_F(ConsoleTest, OpensOverTheGame) {
    Open();
    // The key that opened the console must not type anything into it.
    EXPECT_EQ(Input().Text(), "");
    EXPECT_TRUE(Input().IsEditing());
    CheckLayout("console_start");
    EXPECT_EQ(Run("devinfo now"), "wrong number of arguments, expected 0, current 1\n");
    CheckLayout("console_error");

    // Long output is added gradually, and the console stays scrolled to its end.
    Run("game.data_root.print");
    // The dump's last label ends with a closing brace and a line break, to which Output adds
    // another.
    Until([this] { return Output().ends_with("}\n\n"); });
    driver->Step(2);
    EXPECT_NEAR(driver->Find<engine::ScrollRect>("Window/Lines").NormalizedPosition(1), 0, 0.001f);
    CheckLayout("console_dump");

    // Completing a word that fits one command also adds a space, ready for arguments.
    driver->Type("he");
    driver->PressKey(Key::Tab);
    EXPECT_EQ(Input().Text(), "help ");
    // The history holds the lines that were entered, not the completed help: one step up is the
    // dump, two are the line with devinfo.
    driver->PressKey(Key::Up);
    driver->PressKey(Key::Up);
    EXPECT_EQ(Input().Text(), "devinfo now");
    driver->Tap("Buttons/Next");
    EXPECT_EQ(Input().Text(), "game.data_root.print");
    driver->PressKey(Key::Escape);
    EXPECT_FALSE(driver->Sees("Window/Input"));
    driver->SavePicture(testing::TempDir() + "console_button.png");

    driver->Tap("Console/Open");
    driver->Step(3);
    driver->Tap("Buttons/Close");
    driver->Step(2);
    EXPECT_FALSE(driver->Sees("Window/Input"));
    driver->PressBack();
    driver->Step(2);
}

TEST_F(ConsoleTest, FitsTallScreens) {
    // Must be set before Open, which starts the game on this screen.
    screen = {1080, 2340};
    Open();
    Run("help");
    driver->Wait(1);
    CheckLayout("console_help");
}

TEST_F(ConsoleTest, SendsEveryRequestWithAnUnambiguousName) {
    Open();
    const auto commands = Run("! auto");
    const auto requests = game::RequestType::All();
    EXPECT_NE(commands.find("number of commands: " + std::to_string(requests.size()) + "\n"),
              std::string::npos)
        << commands;

    // What to type for a parameter, by its type. A type that isn't listed gets 1.
    const std::map<std::string_view, std::string> words{
        {"string", "word"}, {"list", "1,2"}, {"name", "1"}, {"bool", "true"}};
    for (const game::RequestType* const request : requests) {
        // Derives the command's name from the request's: words are joined by underscores, each
        // _message is cut out, which is eight characters, and m. goes in front. So a_message_b
        // becomes m.a_b.
        std::string name = framework::StringExtensions::ToUnderscore(request->Name());
        for (std::size_t at; (at = name.find("_message")) != std::string::npos;) name.erase(at, 8);
        name = "m." + name;
        std::string line = name;
        std::vector<framework::Json> values;
        for (const game::RequestParameter& parameter : request->Parameters()) {
            // A parameter without a converter can't be typed, so it takes no place in the line.
            if (!parameter.convert) continue;
            const auto word = words.find(parameter.type);
            values.emplace_back(word == words.end() ? "1" : word->second);
            line += " " + *values.back().AsText();
        }
        // If other names begin like this one, the console only lists them.
        const std::size_t position = commands.find("\n" + name);
        // The line break anchors the search to the beginning of a name. Beside m.a_b, a command
        // m.a would be found twice and isn't unique, while m.a_b is.
        const bool isUnique = commands.find("\n" + name, position + 1) == std::string::npos;
        SCOPED_TRACE(line);
        // Search the output instead of comparing it, because it may also contain the response to the previous
        // line.
        EXPECT_EQ(("\n" + Run(line)).find("\nTrue\n") != std::string::npos, isUnique);
        if (!isUnique) continue;
        // Creates the same message from the same values to learn under which name the server
        // receives it.
        const std::string task = request->TryCreate(values)->GetFullMessageName();
        Until([&] { return Sent(task) > 0; });
    }
}

TEST_F(ConsoleTest, RunsTheServersCommands) {
    Open();
    const std::vector<server::Happening> all = server::AllHappenings();
    const std::size_t count = all.size();
    // If other names began like this one, the console would only list them.
    for (const server::Happening& one : all)
        EXPECT_EQ(
            std::ranges::count_if(
                all, [&](const auto& other) { return std::string_view(other.name).starts_with(one.name); }),
            1)
            << one.name;
    EXPECT_NE(Output().find(std::to_string(count) + " server commands added\n"), std::string::npos);
    const auto gems = [] {
        return GameServices::Data(&game::model::Root::player, &game::model::Player::gems);
    };
    Run(".setgems 77");
    Until([&] { return gems() == 77 && Output().ends_with("done\n"); });
    EXPECT_EQ(Run(".setgems"), "wrong number of arguments, expected 1, current 0\n");
    Run(".promote 7");
    driver->Wait(0.1f);

    // The callback may come later, so the purchase is complete when it has reported success and
    // the balance is right: 77 + 23 = 100.
    bool isBought = false;
    ShopCommands::FakeBuyGems(23, [&](bool success) { isBought = success; });
    Until([&] { return isBought && gems() == 100; });
    const auto energy = [] {
        return GameServices::Data(&game::model::Root::player, &game::model::Player::energy);
    };
    const auto before = energy();
    // Reset, or the success of the gems would count for the energy. Five energy cost 40 gems,
    // which leaves 100 - 40 = 60.
    isBought = false;
    ShopCommands::FakeBuyEnergy(5, 40, [&](bool success) { isBought = success; });
    Until([&] { return isBought && gems() == 60 && energy() == before + 5; });
    // 61 gems are one more than the player has. isBought is still true from the purchase before,
    // so the check without waiting proves that the refusal is reported during the call.
    ShopCommands::FakeBuyEnergy(5, 61, [&](bool success) { isBought = success; });
    EXPECT_FALSE(isBought);
}

TEST_F(ConsoleTest, CommandsPrintTheirResults) {
    Open();
    LoadChat();
    const std::string token = *GameServices::LocalData()->token.Get();
    // Masking leaves the last four characters readable: a token of ten characters becomes six
    // asterisks and its end. The token must have at least four characters, or the subtraction
    // would wrap around.
    const std::string masked = std::string(token.size() - 4, '*') + token.substr(token.size() - 4);
    // Each answer has to occur somewhere in the output of its line. The order matters in places:
    // the delay goes back to 0 before the other commands run, and audio.info reports what the two
    // lines before it have set.
    const std::pair<const char*, std::string> cases[] = {
        {"game.local_data.token", masked},
        {"token", masked},
        {"game.ws.delay 5", "current delay: 5 [ms]"},
        {"game.ws.delay 0", "current delay: 0 [ms]"},
        {"localization.device", "en"},
        {"localization.server_match \"a {{T_CONSOLE}}\"", "a Console"},
        {"panel main", "panel not found: main"},
        {"panel None", "panel not found: None"},
        {"panel Settings", "showing panel: Settings"},
        {"chat.set-read-msg 0", "True"},
        {"chat.set-read-msg 1", "True"},
        {"chat.set-read-msg 10000", "False"},
        {"error.send false", "False"},
        {"error.send true", "True"},
        {"apptracking", "Authorized"},
        {"devinfo",
         std::string("platform: androidprod: ") + (framework::DeviceInfo::IsProdBuild ? "True" : "False")},
        {"camera.clear-color #1D2555", "1D2555FF"},
        {"camera.clear-color blue", "not a color such as #1D2555: blue"},
        {"remote-inspector.start", "this game has no remote inspector"},
        {"deep-links", "Deep links:\nAppsFlyer deferred: \nAppsFlyer direct: "},
        {"audio.music false", "False"},
        {"audio.sound true", "True"},
        {"audio.info", "music: False\nsound: True"},
        {"skins.get 153", "153: group:"},
        {"skins.get 1", "null"},
        {"skins.player male armor", "Gender: male Group: armor\n"},
        {"skins.all", ": male="},
        {"skins.male", ": asset="},
        {"skins.female", ": asset="},
        {"game.inventory", " : "},
        {"services", "client::HomeMessages"},
        {"social.platform", "string: "},
        {"store.store-product nothing", "<null>"},
        {"fb.share_info", "title: "},
        {"notif.token", "***"},
        {"m.player_set_skin -1", "wrong argument skins_csv: -1\n"},
    };
    for (const auto& [line, answer] : cases) {
        const std::string output = Run(line);
        EXPECT_NE(output.find(answer), std::string::npos) << line << "\n  " << output;
    }
}

TEST_F(ConsoleTest, CommandsChangeTheGame) {
    Open();
    Run("test.msg.tutorial \"Hello there\"");
    Run("fps.target 30");
    Run("localization.test true");
    EXPECT_EQ(driver->Text("Window/Title"), "###");
    Run("localization.test false");
    driver->Step(3);
    Run("localization.lang de");
    driver->Step(3);
    EXPECT_EQ(driver->Text("Window/Title"), "Konsole");
    Run("localization.lang en");

    LoadChat();
    const auto read = [] { return GameServices::LocalData()->chatLastReadMessages.Get(); };
    Run("chat.set-read-msg 1");
    // An assertion, because the next line dereferences the entry. Clearing sets the entry to 0 and
    // doesn't remove it, so it can be dereferenced once more below.
    ASSERT_TRUE(read().Find(0));
    EXPECT_GT(*read().Find(0), 0U);
    Run("chat.clear-read-msg");
    EXPECT_EQ(*read().Find(0), 0U);

    // Announced before the commands run, because one of them throws on purpose.
    tests::ExpectExceptions("missing or destroyed");
    for (const char* const line :
         {"test.error \"all is lost\"", "test.exception", "store.buy-offer 999", "assets.armor 1"})
        Run(line);
    const std::string log = Log();
    for (const char* const line : {"all is lost", "cannot get offer id: 999", "missing or destroyed"})
        EXPECT_NE(log.find(line), std::string::npos) << line;

    Run("game.reconnect");
    // Forgets the requests of the login, whose init would otherwise end the second wait at once.
    server.ForgetRequests();
    Run("m.player_net_test");
    Until([this] { return Sent("logged/player/nettest") > 0; });
    Run("force_init");
    Until([this] { return Sent("logged/player/init") > 0; });
    Run("game.local_data.clear-player");
    Run("game.local_data.clear-all");
    EXPECT_FALSE(GameServices::LocalData()->HasToken());
}

TEST_F(ConsoleTest, RenderTestShowsHeroesInFrontOfTheCamerasColour) {
    for (const Screen& size : {Screen{720, 1280}, Screen{1080, 2340}}) {
        screen = size;
        Open();
        // The command is entered twice, and six heroes is the count after both.
        Run("render-test");
        Run("render-test");
        Run("camera.clear-color #336699");
        driver->Tap("Buttons/Close");
        const auto heroes = driver->Find("HeroesRenderTest").GetAllInChildren<HeroRenderer>();
        EXPECT_EQ(heroes.size(), 6u);
        Until([&] { return std::ranges::none_of(heroes, &HeroRenderer::IsLoading); });
        driver->Wait(0.5f);
        for (const HeroRenderer* const hero : heroes) EXPECT_TRUE(hero->ElementsLoadedSuccessfully());
        EXPECT_FALSE(driver->Sees("TopBar"));
        // A pixel near the edge, where no hero stands, has the colour from the command: #336699
        // with full opacity.
        EXPECT_EQ(driver->Picture().At(2, 2), engine::Color32(0x33, 0x66, 0x99, 0xFF));
        driver->SavePicture(testing::TempDir() + "render_test-" + std::to_string(size.y) + ".png");
    }
}

TEST_F(ConsoleTest, ExtraSceneIsLoadedOnlyInBuildsForDevelopers) {
    // Both scenes are written before the start. The loader only names the other scene, so a node
    // called Extra has to come from the DevSceneLoader.
    Write("scenes/loader.json", R"({"children": [{"DevSceneLoader": {"_sceneName": "extra"}}]})");
    Write("scenes/extra.json", R"({"children": [{"name": "Extra"}]})");
    Start();
    ASSERT_TRUE(engine::AddScene("loader"));
    driver->Step(3);
    EXPECT_EQ(driver->FindAll("Extra").size(), framework::DeviceInfo::IsProdBuild ? 0u : 1u);
}

TEST_F(ConsoleTest, CommandsReachTheServices) {
    Open();
    // The accounts outside the game are prepared first, because the commands below log in with
    // them.
    outside->socialNetwork.SetAccount(
        platform::SocialProfile{.userId = "otto",
                                .name = "Otto",
                                .email = "",
                                .pictureAddress = server.HttpUrl() + "avatars/1005.png",
                                .friendIds = {"anna", "ben"}});
    outside->gamesSignIn.SetUser("mira");
    // Returns a condition for Until with a side effect: if another message is on show, it is
    // removed, and the next call looks at the one after it. The captured views refer to literals
    // in the table, which outlive the conditions.
    const auto isOnHome = [](std::string_view key) {
        return [key] {
            auto& messages = *GameServices::GetService<HomeMessages>();
            if (messages.CurrentKey() == key) return true;
            // The message waits until earlier ones have been removed.
            messages.RemoveKey(std::string(messages.CurrentKey()));
            return false;
        };
    };
    const auto isLogged = [this](std::string_view line) {
        return [this, line] { return Log().find(line) != std::string::npos; };
    };
    const auto isSent = [this](std::string_view task, std::string_view key, std::string_view value) {
        return [=, this] {
            return std::ranges::any_of(SentRequests(server, task), [&](const server::Json& request) {
                return server::Text(server::At(request, {key})) == value;
            });
        };
    };
    const auto gems = [] {
        return GameServices::Data(&game::model::Root::player, &game::model::Player::gems);
    };
    const auto before = gems();
    // Pairs a line with the condition that it brings about, sooner or later. The lines build on
    // each other: friends, query and picture come after the login they need, and fb.clear has to
    // precede the purchase, whose sum includes its gems.
    const std::pair<const char*, std::function<bool()>> cases[] = {
        {"test.msg.tutorial \"Hello there\"", isOnHome("tutorial")},
        {"test.msg.skirmish", isOnHome("skirmish_energy")},
        {"assets.get-by-id 2562", isLogged("a_armor_quilted_jacket_f__f")},
        {"assets.get-by-name armor_kelp_armour_m__m", isLogged("a_armor_kelp_armour_m__m")},
        {"assets.armor 351", isLogged("spriteLibrary: True\nasset: True")},
        {"fb.create", isLogged("service already added, skipping: framework::FacebookService")},
        {"fb.login email", [&] { return outside->socialNetwork.IsLoggedIn(); }},
        {"fb.friends", isLogged("FRIENDS IDS\nanna\nben")},
        {"fb.query /me", isLogged("query: /me")},
        {"fb.picture", [&] { return !driver->FindAll("Window/Facebook Profile Picture").empty(); }},
        {"fb.logout", [&] { return !outside->socialNetwork.IsLoggedIn(); }},
        {"fb.clear", isSent("logged/player/setplatformid", "facebook_id", "NULL")},
        {"social.login", [&] { return outside->gamesSignIn.IsAuthenticated(); }},
        {"social.clear", isSent("logged/player/setplatformid", "apple_id", "NULL")},
        {"store.init",
         [&] { return Run("store.store-product gems_100").find("Pouch") != std::string::npos; }},
        // The server has taken `fb.clear` for the first link with the social network, which brings 50 gems.
        {"store.buy-offer 1", [&] { return gems() == before + 50 + 100; }},
        {"notif.ask", isLogged("Asking for push notification token")},
        {"panel Shop", [] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Shop) != nullptr; }},
    };
    // Until may call a condition many times; the one for store.init enters a further line each
    // time, until the store knows the product.
    for (const auto& [line, hasHappened] : cases) {
        SCOPED_TRACE(line);
        Run(line);
        Until(hasHappened);
    }
    EXPECT_EQ(Run("social.id"), "mira\n\n");
    const std::size_t count = outside->notifications.Scheduled().size();
    Run("notif.test 60");
    // Changes are passed on to the device a second later, all at once.
    driver->Wait(1.1f);
    // The negated flag counts as 1 or 0: one more notification is expected, but none in production
    // builds.
    EXPECT_EQ(outside->notifications.Scheduled().size(), count + !framework::DeviceInfo::IsProdBuild);
}

TEST_F(ConsoleTest, MasksTypedTokensInTheOutputLogAndHistory) {
    Open();
    const std::string token = *GameServices::LocalData()->token.Get();
    // The game masks this token as soon as it has received it, whatever it looks like.
    const auto& push = *GameServices::GetService<framework::INotificationTokenHandler>();
    Until([&] { return !push.GetDeviceNotificationToken().empty(); });
    EXPECT_EQ(framework::KnownSecrets::Mask(push.GetDeviceNotificationToken()), "***");
    // Unlike the player's token, this one is unknown to the game until it is typed.
    const std::string other = "0a1b2c3d4e5f60718293a4b5c6d7e8f9";
    // Each token is typed as an argument of a proper command, of a misspelt one, alone, and as an
    // argument of requests and server commands. The first line of each round also makes it the
    // player's token, so after both rounds the stored one is the second.
    for (const std::string& secret : {token, other}) {
        for (const char* const line :
             {"token ", "tokne ", "", "panel ", "test.error ", "localization.server_match ",
              "m.guild_add_chat ", "m.player_send_notification_token ", "m.player_set_info ", ".setgems ",
              "m.player_console .login "})
            Run(line + secret);
    }
    Run("game.data_root.print");
    Run("notif.token");
    driver->Wait(1);
    EXPECT_EQ(*GameServices::LocalData()->token.Get(), other);
    // Joins the three places in which typed lines leave traces, so one search covers them.
    const std::string seen =
        Output() + Log() + framework::Services::Core()->FileStorage().LoadFile("vorlith/console/history");
    EXPECT_EQ(seen.find(token), std::string::npos);
    EXPECT_EQ(seen.find(other), std::string::npos);
}

}  // namespace
}  // namespace client
