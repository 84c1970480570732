/*
 * Wraps the platform's social network for login, friends, queries, pictures and links.
 * `Initialize` must have succeeded before a login can start, and queries need a login; a login or
 * query that comes too early reports failure through its callback at once. Queries pass through
 * `Ask`, which combines a parser with a `GraphResponseHandler`, while the iOS picture is
 * downloaded from the profile's address. The friends list is shared state: a login can fill it,
 * `GetFriends` replaces it and `LogOut` drops it. Callbacks wrapped in `WhileAlive` don't run once
 * the service is gone, so callers then get no answer.
 */
#include "framework/services/social/FacebookService.h"

#include <set>

#include "engine/core/Engine.h"
#include "engine/render/Pixels.h"
#include "framework/core/Format.h"
#include "framework/core/StringExtensions.h"
#include "framework/services/analytics/IAppTracking.h"
#include "platform/http/IHttp.h"

namespace framework {
namespace {

// Ignores the order of the IDs. The sizes are compared first because sets drop duplicates: {1, 1,
// 2} and {1, 2} make equal sets but count as changed.
bool HaveChanged(const std::vector<std::string>& before, const std::vector<std::string>& now) {
    return before.size() != now.size() ||
           std::set(before.begin(), before.end()) != std::set(now.begin(), now.end());
}

// The enum's value is the index, so the names must keep the enum's order; `at` throws for a value
// above 4.
std::string_view NameOf(ProfilePictureType type) {
    constexpr std::array<std::string_view, 5> NAMES{"small", "normal", "album", "large", "square"};
    return NAMES.at(static_cast<std::size_t>(type));
}

}  // namespace

FacebookService::FacebookService(ILogger& logger, const IAppTracking* appTracking, Platform platform)
    : _logger(logger.GetWrapper("FACEBOOK")),
      _appTracking(appTracking),
      _platform(platform),
      _network(engine::Engine::Current().Find<platform::ISocialNetwork>()) {}

std::string FacebookService::UserId() const {
    const auto token = _network ? _network->CurrentToken() : std::nullopt;
    if (token && !token->userId.empty()) return token->userId;
    // On iOS a login can leave a profile without a usable token, for example a limited login, so
    // the profile is the second source of the ID.
    const auto profile = _network && _platform == Platform::IOS ? _network->CurrentProfile() : std::nullopt;
    return profile ? profile->userId : "";
}

std::string FacebookService::Token() const {
    const auto token = _network ? _network->CurrentToken() : std::nullopt;
    return token ? token->text : "";
}

bool FacebookService::IsInitialized() const {
    return _network && _network->IsInitialized();
}

bool FacebookService::IsLoggedIn() const {
    return IsInitialized() && _network->IsLoggedIn();
}

void FacebookService::Initialize() {
    if (IsInitialized()) return _logger->Info("already initialized");
    if (!_network) return _logger->Warning("the social network is not available on this device");
    _logger->Info("initializing");
    const auto logView = [this](bool isGameShown) {
        _logger->Info(SafeFormat("game view shown: {0}", isGameShown));
    };
    _network->Initialize(WhileAlive([this] { OnInitialized(); }), WhileAlive(logView));
}

void FacebookService::OnInitialized() {
    _logger->Info("init success");
    _logger->Info(SafeFormat("OnInitCompleteCalled IsLoggedIn='{0}' IsInitialized='{1}'", IsLoggedIn(),
                             IsInitialized()));
    if (const auto token = _network->CurrentToken())
        _logger->Info(SafeFormat("access token of user: {0} permissions: {1}", token->userId,
                                 StringExtensions::Join(token->permissions, ",")));
}

void FacebookService::LoginWithFriends(OnFinished onFinished) {
    _logger->Info("login with friends");
    Login({"user_friends"}, std::move(onFinished));
}

void FacebookService::Login(const std::vector<std::string>& permissions, OnFinished onFinished) {
    if (!IsInitialized()) {
        _logger->Warning("not initialized");
        return onFinished(false);
    }
    if (IsLoggedIn()) {
        _logger->Warning("already logged in");
        return onFinished(true);
    }
    _logger->Info(SafeFormat("calling login, tracking: {0} permissions: {1}", IsTrackingAuthorized(),
                             StringExtensions::Join(permissions, ",")));
    if (_platform == Platform::Unknown) {
        _logger->Error("platform not implemented");
        return onFinished(false);
    }
    std::vector<std::string> all{"public_profile"};
    all.insert(all.end(), permissions.begin(), permissions.end());
    const auto finish = [this, onFinished](const platform::SocialResponse& response) {
        OnLoginFinished(response, onFinished);
    };
    _network->LogIn(all, WhileAlive(finish));
}

bool FacebookService::IsTrackingAuthorized() const {
    return _appTracking && _appTracking->Status() == AuthorizationStatus::Authorized;
}

void FacebookService::OnLoginFinished(const platform::SocialResponse& response,
                                      const OnFinished& onFinished) {
    const auto profile = _network->CurrentProfile();
    // Friends that come with the login save a query later, because `GetFriends` returns them from
    // the cache. An empty list leaves the cache as it is.
    if (profile && !profile->friendIds.empty()) _cachedFriends = profile->friendIds;
    ResponseLogger::LogLogin(*_logger, response);
    if (_platform == Platform::IOS && !IsTrackingAuthorized())
        LogProfile(profile.value_or(platform::SocialProfile()));
    onFinished(response.IsOk());
}

void FacebookService::LogProfile(const platform::SocialProfile& profile) const {
    _logger->Info(
        SafeFormat("Limited login results\n\nname: {0}\nid: {1}\nemail: {2}\npic URL: {3}\nfriends: {4}",
                   profile.name, profile.userId, profile.email, profile.pictureAddress,
                   StringExtensions::Join(profile.friendIds, ",")));
}

void FacebookService::LogOut() {
    if (_network) _network->LogOut();
    _cachedFriends.reset();
    // Clearing the cache alone isn't enough: an answer that is still on its way would fill it
    // again with the previous player's friends. The new count makes `GetFriends` drop it.
    ++_logouts;
}

// The first argument of `onFinished` tells whether the list differs from the previous one. It is
// not a success flag: it is false for a cached list and after a failure.
void FacebookService::GetFriends(bool forceRefresh, OnFriendsReceived onFinished) {
    _logger->Info("get friends");
    if (!IsLoggedIn()) {
        _logger->Warning("not logged in");
        return onFinished(false, {});
    }
    if (_cachedFriends && !forceRefresh) {
        _logger->Info(SafeFormat("returning cached friends list, count: {0}", _cachedFriends->size()));
        return onFinished(false, Friends(*_cachedFriends));
    }
    // The cache holds an empty list while the query runs, so a second call without `forceRefresh`
    // returns that empty list at once and sends no query. The previous list travels with the
    // callback, for the comparison or to be restored.
    const auto previous = std::exchange(_cachedFriends, Friends());
    const auto receive = [this, previous, onFinished,
                          logouts = _logouts](const std::optional<FriendsGraphData>& answer) {
        // After a logout the numbers differ, for example 0 when asked and 1 now. `OnFriends` must
        // not run then, because it would write to the cache.
        if (logouts != _logouts) return onFinished(false, {});
        OnFriends(answer, previous, onFinished);
    };
    Ask<FacebookFriendsParser, std::optional<FriendsGraphData>>("/me/friends", receive);
}

void FacebookService::OnFriends(const std::optional<FriendsGraphData>& answer,
                                const std::optional<Friends>& previous, const OnFriendsReceived& onFinished) {
    if (!answer) {
        // Restore the previous list, unless another request has received a new one in the meantime.
        if (_cachedFriends && _cachedFriends->empty()) _cachedFriends = previous;
        return onFinished(false, Friends(_cachedFriends.value_or(Friends())));
    }
    Friends current;
    for (const auto& one : answer->data) current.push_back(one.id);
    _cachedFriends = current;
    // A missing previous list counts as empty: a first list with two friends is a change, a first
    // list without friends is not.
    onFinished(HaveChanged(previous.value_or(Friends()), current), current);
}

// Success only means that the response had some text; the text itself is logged and not returned.
void FacebookService::GetQuery(const std::string& query, OnFinished onFinished) {
    Ask<RawParser, bool>(query, std::move(onFinished));
}

// The caller must name the types, since `TParser` appears in no argument. `T` must be the parser's
// result type, and its default value is what `onResult` gets without a login or when parsing
// throws.
template <class TParser, class T>
void FacebookService::Ask(const std::string& query, std::function<void(T)> onResult) {
    _logger->Info("query: " + query);
    const GraphResponseHandler<T> handler(*_logger, std::make_shared<const TParser>(), std::move(onResult));
    if (!IsLoggedIn()) {
        _logger->Warning("not logged in");
        return handler.Fail();
    }
    const auto receive = [this, handler](const platform::SocialResponse& response) {
        handler.OnResponse(response, Token());
    };
    _network->Ask(query, WhileAlive(receive));
}

void FacebookService::GetProfilePicture(std::function<void(std::shared_ptr<const engine::Pixels>)> onReceived,
                                        ProfilePictureType type) {
    _logger->Info("getting profile picture");
    // iOS takes the address from the profile and ignores `type`; elsewhere a query such as
    // /me/picture?type=large brings the picture itself.
    if (_platform != Platform::IOS)
        return Ask<TextureParser, std::shared_ptr<const engine::Pixels>>(
            SafeFormat("/me/picture?type={0}", NameOf(type)), std::move(onReceived));
    if (!IsLoggedIn()) {
        _logger->Warning("not logged in");
        return onReceived(nullptr);
    }
    DownloadPicture(_network->CurrentProfile().value_or(platform::SocialProfile()).pictureAddress,
                    onReceived);
}

void FacebookService::DownloadPicture(
    const std::string& address,
    const std::function<void(std::shared_ptr<const engine::Pixels>)>& onReceived) {
    if (address.empty()) {
        _logger->Info("no avatar url");
        return onReceived(nullptr);
    }
    platform::HttpRequest request{.url = address, .headers = {}, .form = std::nullopt, .retries = 3};
    request.isLogged = !DeviceInfo::IsProdBuild;
    const auto receive = [this, onReceived](const platform::HttpResult& result) {
        std::string problem = result.error;
        std::shared_ptr<engine::Pixels> picture;
        if (result.IsOk())
            if (auto pixels = engine::DecodePicture(std::as_bytes(std::span(result.body)), &problem))
                picture = std::make_shared<engine::Pixels>(std::move(*pixels));
        if (!picture) _logger->Warning("error downloading avatar", {problem});
        onReceived(picture);
    };
    engine::Engine::Current().Get<platform::IHttp>().Send(std::move(request), WhileAlive(receive));
}

// Has no callback, so a call that can't be carried out shows up only in the log.
void FacebookService::ShareLink(const std::string& address) {
    if (address.empty()) return _logger->Error("cannot share null url link");
    if (!IsLoggedIn()) return _logger->Warning("not logged in, cannot share link");
    _network->ShareLink(address);
}

}  // namespace framework
