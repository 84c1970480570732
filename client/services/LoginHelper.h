#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Signs the player in elsewhere, for screens that link accounts. Who is signed in already isn't asked again,
/// unless that account was of no use. Failures are told to the player, silence after a while too; after a
/// success the screen ends the loading state.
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
    /// The server has refused the account that came last, or the player has: they may choose another one.
    void RejectAccount() { _rejectedIds.insert(_lastId); }
    /// For the player's answer there.
    bool IsWaiting() const { return _isWaiting; }

private:
    bool UseFacebook();
    bool UseMobilePlatform();
    bool IsRejected(const std::string& userId) const {
        return !userId.empty() && _rejectedIds.contains(userId);
    }
    void SetLoading(bool isLoading);
    /// Answers what takes a login's result: it will `use` it, or tell the player.
    std::function<void(bool)> WaitForAnswer(bool (LoginHelper::*use)(), const char* failure);
    void StopWaiting();

    engine::Ref<framework::MultiSwitch> _loading;
    Callbacks _callbacks;
    std::string _lastId;
    std::set<std::string> _rejectedIds;
    bool _isWaiting = false;
    engine::RoutineHandle _timeLimit;
    /// Answers may come after the screen has gone.
    std::shared_ptr<LoginHelper*> _self = std::make_shared<LoginHelper*>(this);
};

}  // namespace client
