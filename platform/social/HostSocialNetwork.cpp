#include "platform/social/HostSocialNetwork.h"

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/render/Pixels.h"
#include "platform/RandomId.h"
#include "platform/http/IHttp.h"

namespace platform {
namespace {

constexpr double START_SECONDS = 0.3;
constexpr double LOGIN_SECONDS = 0.8;
constexpr double ANSWER_SECONDS = 0.2;

SocialResponse Failure(std::string why) {
    return {.text = {}, .error = std::move(why)};
}

SocialResponse PictureResponse(const HttpResult& result) {
    if (!result.IsOk()) return Failure(result.error);
    std::string problem;
    auto picture = engine::DecodePicture(std::as_bytes(std::span(result.body)), &problem);
    if (!picture) return Failure(std::move(problem));
    return {.text = {}, .error = {}, .picture = std::make_shared<engine::Pixels>(std::move(*picture))};
}

}  // namespace

HostSocialNetwork::HostSocialNetwork(engine::Engine& engine, const std::filesystem::path& folder,
                                     std::optional<SocialProfile> account)
    : _engine(engine), _loginFile(folder / "social_login"), _account(std::move(account)), _later(engine) {
    _engine.Provide<ISocialNetwork>(*this);
}

HostSocialNetwork::~HostSocialNetwork() {
    _engine.Withdraw<ISocialNetwork>();
}

void HostSocialNetwork::SetAccount(std::optional<SocialProfile> account) {
    _account = std::move(account);
    if (_token && (!_account || _account->userId != _token->userId)) _token.reset();
    if (_isInitialized && !_token) Restore();
}

void HostSocialNetwork::Initialize(std::function<void()> onFinished,
                                   std::function<void(bool isGameShown)> onGameShown) {
    _onGameShown = std::move(onGameShown);
    _later.Add(START_SECONDS, [this, onFinished = std::move(onFinished)] {
        _isInitialized = true;
        Restore();
        onFinished();
    });
}

void HostSocialNetwork::LogIn(const std::vector<std::string>& permissions, OnResponse onFinished) {
    _onGameShown(false);
    _engine.NotifyPause(true);
    _later.Add(LOGIN_SECONDS, [this, permissions, onFinished = std::move(onFinished)] {
        _engine.NotifyPause(false);
        _onGameShown(true);
        if (_signIn != SignInOutcome::NeverAnswers) onFinished(FinishLogin(permissions));
    });
}

void HostSocialNetwork::LogOut() {
    _token.reset();
    std::error_code ignored;
    std::filesystem::remove(_loginFile, ignored);
}

std::optional<SocialProfile> HostSocialNetwork::CurrentProfile() const {
    if (!IsLoggedIn()) return std::nullopt;
    SocialProfile profile = *_account;
    profile.friendIds.clear();
    return profile;
}

void HostSocialNetwork::Ask(const std::string& query, OnResponse onResponse) {
    if (_signIn == SignInOutcome::NeverAnswers) return;
    _later.Add(ANSWER_SECONDS, [this, query, onResponse = std::move(onResponse)] {
        const bool isForPicture = query.starts_with("/me/picture");
        if (isForPicture && IsLoggedIn() && _signIn == SignInOutcome::Works) return SendPicture(onResponse);
        onResponse(Answer(query));
    });
}

void HostSocialNetwork::ShareLink(const std::string& address) {
    engine::log::Warning("The simulated social network can't share " + address);
}

void HostSocialNetwork::Restore() {
    const auto last = engine::ReadFile(_loginFile);
    if (_account && last == _account->userId)
        _token = {.text = MakeRandomId(), .userId = _account->userId, .permissions = {}};
}

SocialResponse HostSocialNetwork::FinishLogin(const std::vector<std::string>& permissions) {
    if (_signIn == SignInOutcome::Cancelled) return {.text = {}, .error = {}, .isCancelled = true};
    if (_signIn == SignInOutcome::Fails) return Failure("the network can't be reached");
    if (!_account) return Failure("there is no account");
    _token = {.text = MakeRandomId(), .userId = _account->userId, .permissions = permissions};
    engine::WriteFile(_loginFile, _account->userId);
    return {.text = R"({"access_token": ")" + _token->text + R"("})", .error = {}};
}

SocialResponse HostSocialNetwork::Answer(const std::string& query) const {
    if (_signIn != SignInOutcome::Works) return Failure("the network can't be reached");
    if (!IsLoggedIn()) return Failure("nobody is logged in");
    using engine::Json;
    if (query == "/me")
        return {.text = Json::Object({{"id", _account->userId}, {"name", _account->name}}).Write(),
                .error = {}};
    if (query != "/me/friends") return Failure("unknown query: " + query);
    Json friends = Json::List();
    for (const std::string& id : _account->friendIds) friends.Add(Json::Object({{"id", id}}));
    const Json next = Json::Object({{"next", "/me/friends?after=all&access_token=" + _token->text}});
    return {.text = Json::Object({{"data", std::move(friends)}, {"paging", next}}).Write(), .error = {}};
}

void HostSocialNetwork::SendPicture(const OnResponse& onResponse) {
    auto* const http = _engine.Find<IHttp>();
    if (!http || _account->pictureAddress.empty()) return onResponse(Failure("there is no picture"));
    HttpRequest request;
    request.url = _account->pictureAddress;
    http->Send(std::move(request),
               [onResponse](const HttpResult& result) { onResponse(PictureResponse(result)); });
}

}  // namespace platform
