/*
 * Checks when GeoLocalization asks the server for the country and what it keeps between runs.
 * Requests go to a fake that holds them until the test answers, so a test can look at the state in
 * between or destroy the object first. Start imitates a restart: the services are built anew while
 * the stored country remains. The clock is moved by hand to let the country expire.
 */
#include <gtest/gtest.h>

#include "framework/services/location/GeoLocalization.h"
#include "platform/http/IHttp.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

/// Holds requests until the test responds to them.
class ManualHttp final : public platform::IHttp {
public:
    // The handlers are emptied by Answer, but the requests are kept for the whole test. Their
    // number therefore tells how often the server has been asked.
    Id Send(platform::HttpRequest request, Handler onFinish) override {
        requests.push_back(std::move(request));
        _handlers.push_back(std::move(onFinish));
        return _handlers.size();
    }
    // Does nothing on purpose: a handler can still be called after its owner has given up the
    // request, as in the test that destroys the object first.
    void Cancel(Id) override {}

    // Takes the handlers out before calling the first one, so a handler may send a new request
    // without changing the list in use. With no open request, at(0) throws and the test fails.
    void Answer(const platform::HttpResult& result) { std::exchange(_handlers, {}).at(0)(result); }

    std::vector<platform::HttpRequest> requests;

private:
    std::vector<Handler> _handlers;
};

class GeoLocalizationTest : public ServicesFixture {
protected:
    GeoLocalizationTest() { engine.Provide<platform::IHttp>(http); }

    /// Simulates a new run of the game.
    void Start(int expirationDays = 30) {
        // The object was built on the old locator, so it has to go first.
        geo.reset();
        locator.reset();
        geo = std::make_shared<GeoLocalization>(
            Create(),
            GeoLocalization::Config{
                .url = "https://where.example/", .accessKey = "secret", .expirationDays = expirationDays});
        geo->Get();
    }
    void Answer(std::string body) { http.Answer({.status = 200, .body = std::move(body)}); }
    void PassDays(int days) { time.Advance(static_cast<float>(days) * 86400); }

    ManualHttp http;
    std::shared_ptr<GeoLocalization> geo;
};

TEST_F(GeoLocalizationTest, CountryIsRequestedOnlyOnceUntilItExpires) {
    Start();
    geo->Get();
    ASSERT_EQ(http.requests.size(), 1U) << "one request at a time";
    EXPECT_EQ(http.requests[0].url,
              "https://where.example/check?access_key=secret&field&fields=country_code");
    EXPECT_TRUE(http.requests[0].form && http.requests[0].form->empty()) << "a POST without a body";
    EXPECT_EQ(geo->CountryCode(), "");
    Answer(R"({"country_code": "NZ"})");
    EXPECT_EQ(geo->CountryCode(), "NZ");
    // The access key is part of the URL, so logging the requested address would reveal it.
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);

    PassDays(29);
    Start();
    EXPECT_EQ(geo->CountryCode(), "NZ");
    EXPECT_EQ(http.requests.size(), 1U);

    // Now 31 days have passed since the answer, one more than the default limit of 30. The run
    // with a limit of 0 still sends nothing, but the next run with the default does.
    PassDays(2);
    Start(0);
    EXPECT_EQ(http.requests.size(), 1U) << "without a limit the country never expires";
    Start();
    EXPECT_EQ(http.requests.size(), 2U);
    EXPECT_EQ(geo->CountryCode(), "NZ") << "an expired country is used until there is a new one";
    Answer(R"({"country_code": "FJ"})");
    EXPECT_EQ(geo->CountryCode(), "FJ");
}

TEST_F(GeoLocalizationTest, FailedRequestKeepsLastCountryAndCanBeRepeated) {
    Start();
    Answer(R"({"country_code": "NZ"})");
    PassDays(31);
    Start();
    // Apart from the first, these all have status 200, so the status alone doesn't make an answer
    // usable. The body must be a JSON object with a country code that isn't empty or null.
    const platform::HttpResult failures[] = {
        {.problem = platform::HttpProblem::Network, .error = "no network"},
        {.status = 200, .body = ""},
        {.status = 200, .body = "<html>"},
        {.status = 200, .body = "[]"},
        {.status = 200, .body = R"({"success": false})"},
        {.status = 200, .body = R"({"country_code": ""})"},
        {.status = 200, .body = R"({"country_code": null})"},
    };
    for (const platform::HttpResult& failure : failures) {
        const std::size_t asked = http.requests.size();
        http.Answer(failure);
        EXPECT_EQ(geo->CountryCode(), "NZ") << failure.body;
        EXPECT_TRUE(geo->HasExpired()) << failure.body;
        // Sends the request that the next failure in the loop will answer; the first failure
        // answers the one sent by Start. If a failure left the object waiting, the count would not
        // grow.
        geo->Get();
        EXPECT_EQ(http.requests.size(), asked + 1) << failure.body;
    }
}

TEST_F(GeoLocalizationTest, ResponseAfterDestructionIsIgnored) {
    Start();
    // The request is still open and its handler remains with the fake. The answer must not touch
    // the destroyed object.
    geo.reset();
    Answer(R"({"country_code": "NZ"})");
}

TEST_F(GeoLocalizationTest, IncompleteOrDisabledSettingsSendNoRequest) {
    // The first lacks the key, the second the address, and the third is complete but switched off.
    const GeoLocalization::Config settings[] = {
        {.url = "https://where.example/"},
        {.accessKey = "secret"},
        {.isEnabled = false, .url = "https://where.example/", .accessKey = "secret"}};
    Create();
    for (const auto& config : settings) {
        geo = std::make_shared<GeoLocalization>(*locator, config);
        geo->Get();
        geo.reset();
    }
    EXPECT_TRUE(http.requests.empty());
}

}  // namespace
}  // namespace framework
