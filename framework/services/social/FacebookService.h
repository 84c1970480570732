#pragma once

#include <optional>

#include "framework/core/DeviceInfo.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/social/GraphResponses.h"
#include "framework/services/social/IFacebook.h"

namespace framework {

class IAppTracking;

/// Uses the social network's app on this device; without it players can't log in. Responses that arrive after
/// the service has been destroyed are ignored.
class FacebookService final : public IFacebook, public WeakTarget {
public:
    /// If `appTracking` is null, players count as not having allowed tracking.
    FacebookService(ILogger& logger, const IAppTracking* appTracking,
                    Platform platform = DeviceInfo::Platform);

    std::string UserId() const override;
    std::string Token() const override;
    bool IsLoggedIn() const override;
    void Initialize() override;
    void LoginWithFriends(OnFinished onFinished) override;
    void Login(const std::vector<std::string>& permissions, OnFinished onFinished) override;
    void LogOut() override;
    void GetFriends(bool forceRefresh, OnFriendsReceived onFinished) override;
    void GetQuery(const std::string& query, OnFinished onFinished) override;
    void GetProfilePicture(std::function<void(std::shared_ptr<const engine::Pixels>)> onReceived,
                           ProfilePictureType type) override;
    void ShareLink(const std::string& address) override;
    bool IsInitialized() const;

private:
    using Friends = std::vector<std::string>;

    void OnInitialized();
    bool IsTrackingAuthorized() const;
    void OnLoginFinished(const platform::SocialResponse& response, const OnFinished& onFinished);
    void LogProfile(const platform::SocialProfile& profile) const;
    void OnFriends(const std::optional<FriendsGraphData>& answer, const std::optional<Friends>& previous,
                   const OnFriendsReceived& onFinished);
    template <class TParser, class T>
    void Ask(const std::string& query, std::function<void(T)> onResult);
    void DownloadPicture(const std::string& address,
                         const std::function<void(std::shared_ptr<const engine::Pixels>)>& onReceived);

    const std::unique_ptr<ILogger> _logger;
    const IAppTracking* const _appTracking;
    const Platform _platform;
    /// Null if the social network's app isn't available on this device.
    platform::ISocialNetwork* const _network;
    std::optional<Friends> _cachedFriends;
    /// How many times players have logged out. A list of friends that was requested before the last logout is
    /// ignored, so that the next player doesn't get it.
    int _logouts = 0;
};

}  // namespace framework
