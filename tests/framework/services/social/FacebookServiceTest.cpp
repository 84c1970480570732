/*
 * Tests login, friends and profile pictures against a simulated social network and a picture
 * server that lives in the fixture. The helpers start a request, advance the simulated clock while
 * stepping the engine, and return what the callback stored, with an empty optional for a callback
 * that never came. Two tests at the end need no fixture and check how account and friends JSON is
 * read.
 */
#include "framework/services/social/FacebookService.h"

#include "engine/core/Files.h"
#include "engine/render/Pixels.h"
#include "framework/services/analytics/IAppTracking.h"
#include "framework/services/social/FacebookFactory.h"
#include "framework/services/social/GraphResponses.h"
#include "platform/http/IHttp.h"
#include "platform/social/HostSocialNetwork.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

using Friends = std::vector<std::string>;
using platform::SignInOutcome;
using platform::SocialProfile;

SocialProfile WithFriends(Friends friends) {
    return {.userId = "wren",
            .name = "Wren",
            .email = {},
            .pictureAddress = "http://pictures/wren.png",
            .friendIds = std::move(friends)};
}

/// Responds to every request with the same picture.
struct PictureServer final : platform::IHttp {
    // Calls the handler before returning, so the caller has its answer before it knows the
    // request's id. No request is ever left pending, which is why Cancel has nothing to do.
    Id Send(platform::HttpRequest request, Handler onFinish) override {
        requestedUrl = request.url;
        const auto file = engine::EncodePng(engine::Pixels(3, 2));
        platform::HttpResult result{.status = 200, .body = {}, .error = {}};
        // The size is passed along because PNG data contains zero bytes, which would otherwise end
        // the text early.
        result.body.assign(reinterpret_cast<const char*>(file.data()), file.size());
        onFinish(result);
        return 1;
    }
    void Cancel(Id) override {}

    std::string requestedUrl;
};

class FacebookServiceTest : public ServicesFixture {
protected:
    FacebookServiceTest() {
        // The picture server is provided first, so that it is in place when the services are
        // created.
        engine.Provide<platform::IHttp>(pictures);
        Create();
        FacebookFactory::Create();
        TakeLines();
    }
    /// The services must end before `network`, which they use.
    ~FacebookServiceTest() override { locator.reset(); }

    IFacebook& Service() { return *locator->GetService<IFacebook>(); }
    // Advances in steps of 0.1 s, so the default of 2 seconds makes 20 engine steps.
    void Wait(int seconds = 2) {
        for (int i = 0; i < seconds * 10; ++i) {
            time.Advance(0.1);
            engine.Step();
        }
    }
    // The callback writes to a local variable, so it has to run before Wait returns or not at all.
    std::optional<bool> LogIn() {
        std::optional<bool> result;
        Service().LoginWithFriends([&result](bool isLoggedIn) { result = isLoggedIn; });
        Wait();
        return result;
    }
    void Start() {
        Service().Initialize();
        Wait();
    }

    struct FriendsResult {
        bool operator==(const FriendsResult&) const = default;
        bool hasChanged;
        Friends friends;
    };
    // The callback shares ownership of the answer. A test can therefore have several requests
    // under way and read each answer later.
    std::shared_ptr<std::optional<FriendsResult>> RequestFriends(bool forceRefresh) {
        auto answer = std::make_shared<std::optional<FriendsResult>>();
        Service().GetFriends(forceRefresh, [answer](bool hasChanged, const Friends& friends) {
            *answer = {hasChanged, friends};
        });
        return answer;
    }
    FriendsResult GetFriends(bool forceRefresh) {
        const auto answer = RequestFriends(forceRefresh);
        Wait();
        // Throws if no answer has come, which fails the test.
        return answer->value();
    }

    PictureServer pictures;
    // Members are built before the constructor's body runs, so the network exists by the time the
    // services are created.
    platform::HostSocialNetwork network{engine, folder.path, WithFriends({"otto", "mira"})};
};

TEST_F(FacebookServiceTest, LoginReportsResultAndNeverLogsToken) {
    EXPECT_EQ(LogIn(), false) << "not initialised";
    Start();
    for (const SignInOutcome failure : {SignInOutcome::Cancelled, SignInOutcome::Fails}) {
        network.SetSignIn(failure);
        EXPECT_EQ(LogIn(), false);
    }
    network.SetSignIn(SignInOutcome::Works);
    EXPECT_EQ(LogIn(), true);
    EXPECT_EQ(Service().UserId(), "wren");
    const std::string token = Service().Token();
    ASSERT_FALSE(token.empty());
    EXPECT_EQ(LogIn(), true) << "already logged in";
    GetFriends(true);
    // The error text repeats the token as part of an address. The logger also gets the token
    // itself and must keep it out of the text it writes.
    ResponseLogger::LogBasicData(locator->Logger(),
                                 {.text = {}, .error = "not found: /me?access_token=" + token}, token);
    EXPECT_EQ(ReadLog().find(token), std::string::npos);

    Service().LogOut();
    // The joined text is empty only if both the user id and the token are.
    EXPECT_EQ(Service().UserId() + Service().Token(), "");
    network.SetAccount(std::nullopt);
    EXPECT_EQ(LogIn(), false) << "there is no account on the device";
}

TEST_F(FacebookServiceTest, InitializeRestoresLoginOfEarlierRun) {
    Start();
    LogIn();
    // A second network over the same folder stands for the next run. The services are built anew
    // as well, so they can't carry the login over in memory.
    platform::HostSocialNetwork next(engine, folder.path, WithFriends({}));
    locator.reset();
    Create();
    FacebookFactory::Create();
    // Creating the service isn't enough: the login comes back only with Initialize.
    EXPECT_FALSE(Service().IsLoggedIn());
    Start();
    EXPECT_TRUE(Service().IsLoggedIn());
    EXPECT_EQ(Service().UserId(), "wren");
    // `next` is destroyed at the end of this body, before the fixture's destructor runs, so the
    // services have to go first.
    locator.reset();
}

TEST_F(FacebookServiceTest, GetFriendsCachesListAndReportsChanges) {
    EXPECT_EQ(GetFriends(false), (FriendsResult{false, {}}));
    Start();
    LogIn();
    // Going from no friends to two counts as a change.
    EXPECT_EQ(GetFriends(false), (FriendsResult{true, {"otto", "mira"}}));
    network.SetAccount(WithFriends({"mira", "otto"}));
    EXPECT_EQ(GetFriends(false), (FriendsResult{false, {"otto", "mira"}})) << "from the cache";
    // A forced request compares the lists without regard to order but stores the new order.
    EXPECT_EQ(GetFriends(true), (FriendsResult{false, {"mira", "otto"}})) << "in another order";
    network.SetAccount(WithFriends({"mira", "finn"}));
    EXPECT_EQ(GetFriends(true), (FriendsResult{true, {"mira", "finn"}}));

    network.SetSignIn(SignInOutcome::Fails);
    EXPECT_EQ(GetFriends(true), (FriendsResult{false, {"mira", "finn"}}))
        << "a failed request keeps the old list";
    network.SetSignIn(SignInOutcome::Works);

    // A forced request empties the cache. The first one compares the answer with mira and finn and
    // finds no change, while the second starts from an empty list, so the same two friends are a
    // change for it.
    const auto first = RequestFriends(true);
    const auto second = RequestFriends(true);
    Wait();
    EXPECT_FALSE(first->value().hasChanged);
    EXPECT_TRUE(second->value().hasChanged) << "requested while the cache was empty";

    const auto late = RequestFriends(true);
    // Logging out while the request is under way must still lead to an answer, but an empty one.
    Service().LogOut();
    Wait();
    EXPECT_EQ(*late, (FriendsResult{false, {}})) << "the next player must not get them";
}

TEST_F(FacebookServiceTest, ProfilePictureIsNullBeforeLoginAndLoadedAfter) {
    for (const Platform platform : {Platform::Android, Platform::IOS}) {
        const auto service = std::make_shared<FacebookService>(locator->Logger(), nullptr, platform);
        std::vector<int> widths;
        const auto take = [&widths](const std::shared_ptr<const engine::Pixels>& picture) {
            // A null picture is recorded as width 0. The expected 0 and 3 thus mean no picture at
            // first, then the server's picture, which is 3 pixels wide.
            widths.push_back(picture ? picture->width : 0);
        };
        service->GetProfilePicture(take, ProfilePictureType::Large);
        // The answer comes at once, without an engine step.
        EXPECT_EQ(widths, std::vector<int>{0}) << "nobody is logged in";
        service->Initialize();
        Wait();
        service->Login({}, [](bool) {});
        Wait();
        service->GetProfilePicture(take, ProfilePictureType::Large);
        Wait();
        EXPECT_EQ(widths, (std::vector<int>{0, 3}));
        // Emptying the address makes the next platform's pass prove that it sends a request of its
        // own.
        EXPECT_EQ(std::exchange(pictures.requestedUrl, ""), "http://pictures/wren.png");
        // Initialize can restore a login, so it is ended here to let the next pass log in for
        // itself.
        service->LogOut();
    }
}

TEST(HostAccountsTest, ParsesAccountsOfTheStandInServer) {
    const std::string file = "server/accounts.json";
    const auto accounts = platform::HostAccounts::Parse(engine::ReadFile(file).value(), file);
    EXPECT_EQ(accounts.games, "wren");
    ASSERT_TRUE(accounts.social);
    EXPECT_EQ(accounts.social->userId, "fb-wren");
    EXPECT_EQ(accounts.social->friendIds.size(), 2u);
    // An account file without a social entry is valid and gives no social account.
    EXPECT_FALSE(platform::HostAccounts::Parse("{}", "").social);
}

TEST(FacebookFriendsParserTest, ReadsIdsIgnoringCaseAndThrowsOnInvalidResponse) {
    const auto read = [](std::string text) {
        std::string ids;
        const auto friends = FacebookFriendsParser().Parse({.text = std::move(text), .error = {}});
        for (const auto& one : friends.value_or(FriendsGraphData{}).data) ids += one.id + " ";
        return ids;
    };
    // Each id adds one space, so the result also shows that the entry without an id was dropped.
    // Had it been kept with an empty id, a second space would follow the 2.
    EXPECT_EQ(read(R"({"data": [{"id": "1", "name": "x"}, {"ID": "2"}, {}], "paging": {}})"), "1 2 ");
    // An empty response means no friends and isn't an error.
    EXPECT_EQ(read(""), "");
    // This is well-formed JSON, but an error object must not pass for an empty list.
    EXPECT_THROW(read(R"({"error": {"code": 190}})"), std::exception);
    EXPECT_THROW(read("<html>"), std::exception);
}

}  // namespace
}  // namespace framework
