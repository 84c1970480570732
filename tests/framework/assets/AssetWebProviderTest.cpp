/*
 * Checks when failed downloads are tried again. ManualHttp records the requests and holds their
 * handlers until RespondToAll() answers them, while PassTime() moves the clock by whole seconds
 * and notes what the provider requests by itself. Together they turn the retry schedule into lines
 * of text that can be compared.
 */
#include "framework/assets/AssetWebProvider.h"

#include "framework/core/CoroutineRunner.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

using platform::HttpProblem;

/// Responds only when the test tells it to.
class ManualHttp final : public platform::IHttp {
public:
    Id Send(platform::HttpRequest request, Handler onFinish) override {
        files.push_back(request.url.substr(request.url.rfind('/') + 1));
        retries = request.retries;
        _handlers.push_back(std::move(onFinish));
        // The first id is 1, so 0 is never given out.
        return _handlers.size();
    }
    void Cancel(Id) override {}

    /// Responds to all pending requests, and to those that are sent in the meantime.
    void RespondToAll(int status) {
        const auto problem = status == 200 ? HttpProblem::None : HttpProblem::Status;
        // The size is read again in every round because a handler may send new requests. The
        // handler is moved out of its slot before it runs, so it is called only once.
        for (; _responded < _handlers.size(); ++_responded)
            std::exchange(_handlers[_responded],
                          {})({.problem = problem, .status = status, .body = {}, .error = {}});
    }

    Lines files;
    /// How many retries the latest request allows.
    int retries = 0;

private:
    std::deque<Handler> _handlers;
    std::size_t _responded = 0;
};

class AssetWebProviderTest : public ServicesFixture {
protected:
    void Load(const std::string& file) {
        const AssetInfo info{.id = std::hash<std::string>()(file), .fileName = file};
        provider.Load(std::make_shared<AssetRequest>(std::make_shared<AssetHandle>(info), false));
    }
    /// Lets time pass and responds to all requests with `status`. Returns which files were requested in which
    /// second, such as "10: a b".
    Lines PassTime(int seconds, int status) {
        Lines requested;
        for (int second = 1; second <= seconds; ++second) {
            // Drops names from before this step, including files that were requested while the
            // last responses were handled.
            http.files.clear();
            time.Advance(1);
            engine.Step();
            std::string line = std::to_string(second) + ":";
            for (const std::string& file : http.files) line += " " + file;
            if (!http.files.empty()) requested.push_back(line);
            http.RespondToAll(status);
        }
        return requested;
    }

    // The provider is the last member because it is built from the ones above it and keeps using
    // some of them, such as the counter in its callback.
    ServiceLocator& services = Create();
    engine::TypeRegistry types;
    engine::Resources package{engine, types, {folder.path / "package"}};
    StreamingAssets shipped{package};
    ManualHttp http;
    int recoveries = 0;
    AssetWebProvider provider{
        {.http = http,
         .shipped = shipped,
         .cdnUrl = [] { return "https://files"; },
         .isValidForLowestQuality = [](std::uint64_t, const std::string&) { return false; },
         .onRecovery = [this] { ++recoveries; }},
        {},
        services.FileStorage(),
        services.BackgroundWorker(),
        engine.GetScene().Create("runner").Add<CoroutineRunner>(),
        services.Logger().GetWrapper("WEB_ASSETS")};
};

TEST_F(AssetWebProviderTest, RetriesFailedFilesAtGrowingIntervalsUntilOneArrives) {
    for (const char* const file : {"a", "b", "c", "d"}) Load(file);
    EXPECT_EQ(http.retries, 3);
    http.RespondToAll(504);
    Load("missing");
    http.RespondToAll(404);
    // The waits are 10, 20, 40 and again 40 seconds. A round tries at most three of the four
    // failed files and the next one continues where it stopped: a b c, then d a b. The file
    // answered with 404 is not tried again.
    EXPECT_EQ(PassTime(111, 503), (Lines{"10: a b c", "30: d a b", "70: c d a", "110: b c d"}));
    EXPECT_EQ(http.retries, 0);
    EXPECT_EQ(recoveries, 0);

    // The last round was at second 110 and 111 have passed, so 39 more complete the wait of 40
    // seconds.
    EXPECT_EQ(PassTime(40, 200), Lines{"39: a b c"});
    EXPECT_EQ(recoveries, 1) << "the recovery is reported only once";
    Load("d");
    EXPECT_EQ(http.retries, 3);
    // After the recovery, the retry rounds end, even for "d", which was not in the last one.
    EXPECT_EQ(PassTime(60, 200), Lines());
}

}  // namespace
}  // namespace framework
