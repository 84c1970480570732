#include "client/services/LoginHelper.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Logger.h"
#include "framework/services/social/IFacebook.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "game/model/Events.h"

namespace client {
namespace {

constexpr const char* NO_FACEBOOK = "cannot connect with Facebook";
constexpr const char* NO_PLATFORM = "cannot connect";
/// How long to wait for a result, in seconds of game time. On a phone, this time stops while the window of
/// the sign-in covers the game.
constexpr float LONGEST_WAIT = 20;

void ShowFailure(const char* text) {
    game::model::RaiseEvent<game::model::ErrorEventData>(text);
}

/// Logs that the screen doesn't use this kind of account. Returns true, because the login itself hasn't
/// failed.
bool WarnOfMissingCallback(const char* text) {
    framework::Services::Log()->Warning(text);
    return true;
}

}  // namespace

LoginHelper::LoginHelper(framework::MultiSwitch* loading, Callbacks callbacks)
    : _loading(loading), _callbacks(std::move(callbacks)) {}

void LoginHelper::FacebookLogin() {
    auto* const facebook = GameServices::GetService<framework::IFacebook>();
    if (!facebook) return ShowFailure(NO_FACEBOOK);
    // Facebook doesn't let players choose an account while they are logged in there.
    if (IsRejected(facebook->UserId())) facebook->LogOut();
    if (UseFacebook()) return;
    facebook->LoginWithFriends(WaitForAnswer(&LoginHelper::UseFacebook, NO_FACEBOOK));
}

void LoginHelper::MobilePlatformLogin() {
    auto* const platform = GameServices::GetService<framework::ISocialLoginManager>();
    if (!platform) return ShowFailure(NO_PLATFORM);
    if (!IsRejected(platform->AuthorizedUserId()) && UseMobilePlatform()) return;
    platform->Login(WaitForAnswer(&LoginHelper::UseMobilePlatform, NO_PLATFORM));
}

bool LoginHelper::UseFacebook() {
    const auto* const facebook = GameServices::GetService<framework::IFacebook>();
    if (!facebook || !facebook->IsLoggedIn()) return false;
    const std::string userId = facebook->UserId();
    framework::Services::Log()->Info("FB logged in, user id: " + userId);
    if (userId.empty()) return false;
    if (!_callbacks.onFacebookLoggedIn)
        return WarnOfMissingCallback("cannot use facebook platform, delegate is null");
    SetLoading(true);
    _lastId = userId;
    _callbacks.onFacebookLoggedIn(userId, facebook->Token());
    return true;
}

bool LoginHelper::UseMobilePlatform() {
    const auto* const platform = GameServices::GetService<framework::ISocialLoginManager>();
    if (!platform || !platform->IsAuthorized()) return false;
    if (!_callbacks.onSocialLoggedIn)
        return WarnOfMissingCallback("cannot use mobile platform, delegate is null");
    SetLoading(true);
    _lastId = platform->AuthorizedUserId();
    _callbacks.onSocialLoggedIn(_lastId);
    return true;
}

void LoginHelper::SetLoading(bool isLoading) {
    if (_loading) _loading->SetState(isLoading);
}

std::function<void(bool)> LoginHelper::WaitForAnswer(bool (LoginHelper::*use)(), const char* failure) {
    StopWaiting();
    _isWaiting = true;
    SetLoading(true);
    // The result of an earlier attempt counts, too: while that one is running, the service may ignore a new
    // one.
    const auto finish = [self = std::weak_ptr(_self), use, failure, player = MyId()](bool isSuccess) {
        const auto helper = self.lock();
        if (!helper || !(*helper)->_isWaiting) return;
        (*helper)->StopWaiting();
        (*helper)->SetLoading(false);
        // Another player may have logged in since, who hasn't requested this.
        if (MyId() != player) return;
        if (!isSuccess || !((*helper)->*use)()) ShowFailure(failure);
    };
    if (auto* const runner = GameServices::CoroutineRunner())
        _timeLimit = runner->ScheduleWithSeconds([finish] { finish(false); }, LONGEST_WAIT);
    return finish;
}

void LoginHelper::StopWaiting() {
    _isWaiting = false;
    if (auto* const runner = GameServices::CoroutineRunner(); runner && _timeLimit) runner->Stop(_timeLimit);
}

}  // namespace client
