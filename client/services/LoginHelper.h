#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Signs the player in to outside services, for screens that link accounts or log in with them. If the player
/// is already signed in, this account is used, unless it has been rejected. Shows an error if the sign-in
/// fails or takes too long. After a success, the screen has to end the loading state.
class LoginHelper {
public:
    struct Callbacks {
        std::function<void(const std::string& userId, const std::string& token)> onFacebookLoggedIn;
        std::function<void(const std::string& userId)> onSocialLoggedIn;
    };

    LoginHelper(framework::MultiSwitch* loading, Callbacks callbacks);
    LoginHelper(const LoginHelper&) = delete;
    LoginHelper& operator=(const LoginHelper&) = delete;

    void FacebookLogin();
    void MobilePlatformLogin();
    /// Call this if the server or the player has refused the latest account, so that the player can choose
    /// another one.
    void RejectAccount() { _rejectedIds.insert(_lastId); }
    /// Whether the player is still signing in.
    bool IsWaiting() const { return _isWaiting; }

private:
    bool UseFacebook();
    bool UseMobilePlatform();
    bool IsRejected(const std::string& userId) const {
        return !userId.empty() && _rejectedIds.contains(userId);
    }
    void SetLoading(bool isLoading);
    /// Shows the loading state, and returns a callback for the result of a login. After a success the
    /// callback calls `use`, otherwise it shows `failure`.
    std::function<void(bool)> WaitForAnswer(bool (LoginHelper::*use)(), const char* failure);
    void StopWaiting();

    engine::Ref<framework::MultiSwitch> _loading;
    Callbacks _callbacks;
    std::string _lastId;
    std::set<std::string> _rejectedIds;
    bool _isWaiting = false;
    engine::RoutineHandle _timeLimit;
    /// Callbacks hold a weak pointer to this, because they may be called after the screen has been destroyed.
    std::shared_ptr<LoginHelper*> _self = std::make_shared<LoginHelper*>(this);
};

}  // namespace client
