#include "client/services/LoginHelper.h"

#include "framework/core/FindService.h"
#include "framework/services/social/IFacebook.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "game/model/Events.h"

namespace client {
namespace {

constexpr const char* NO_FACEBOOK = "cannot connect with Facebook";
constexpr const char* NO_PLATFORM = "cannot connect";

void TellFailure(const char* text) {
    game::model::RaiseEvent<game::model::ErrorEventData>(text);
}

}  // namespace

LoginHelper::LoginHelper(framework::MultiSwitch* loading, Callbacks callbacks)
    : _loading(loading), _callbacks(std::move(callbacks)) {}

void LoginHelper::FacebookLogin() {
    if (UseFacebook()) return;
    auto* const facebook = framework::FindService<framework::IFacebook>();
    if (!facebook) return TellFailure(NO_FACEBOOK);
    SetLoading(true);
    facebook->LoginWithFriends(OnAnswer(&LoginHelper::UseFacebook, NO_FACEBOOK));
}

void LoginHelper::MobilePlatformLogin() {
    if (UseMobilePlatform()) return;
    auto* const platform = framework::FindService<framework::ISocialLoginManager>();
    if (!platform) return TellFailure(NO_PLATFORM);
    SetLoading(true);
    platform->Login(OnAnswer(&LoginHelper::UseMobilePlatform, NO_PLATFORM));
}

bool LoginHelper::UseFacebook() {
    const auto* const facebook = framework::FindService<framework::IFacebook>();
    if (!facebook || !facebook->IsLoggedIn() || facebook->UserId().empty()) return false;
    SetLoading(true);
    _callbacks.onFacebookLoggedIn(facebook->UserId(), facebook->Token());
    return true;
}

bool LoginHelper::UseMobilePlatform() {
    const auto* const platform = framework::FindService<framework::ISocialLoginManager>();
    if (!platform || !platform->IsAuthorized()) return false;
    SetLoading(true);
    _callbacks.onSocialLoggedIn(platform->AuthorizedUserId());
    return true;
}

void LoginHelper::SetLoading(bool isLoading) {
    if (_loading) _loading->SetState(isLoading);
}

std::function<void(bool)> LoginHelper::OnAnswer(bool (LoginHelper::*use)(), const char* failure) {
    return [self = std::weak_ptr(_self), use, failure](bool isSuccess) {
        const auto helper = self.lock();
        if (!helper) return;
        (*helper)->SetLoading(false);
        if (!isSuccess || !((*helper)->*use)()) TellFailure(failure);
    };
}

}  // namespace client
