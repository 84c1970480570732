#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace platform {

using TrackingValues = std::vector<std::pair<std::string, std::string>>;

/// Handlers for the results of the attribution service. They are called on the main thread, and each may be
/// empty.
struct AttributionHandlers {
    using TextHandler = std::function<void(const std::string& text)>;

    /// Receives data about how the player found the game, such as through an advertisement.
    TextHandler onConversionData;
    TextHandler onConversionDataFailure;
    /// Receives the link with which the installed app was opened.
    TextHandler onAppOpened;
    TextHandler onAppOpenedFailure;
    std::function<void(const TrackingValues& link)> onDeepLink;
};

/// Finds out which advertisement brought the player to the game. Available through `Engine::Find`. Use it on
/// the main thread.
class IAttribution {
public:
    virtual ~IAttribution() = default;

    virtual void Start(const std::string& key, const std::string& appId, AttributionHandlers handlers) = 0;
    virtual void SendEvent(const std::string& name, const TrackingValues& values) = 0;
    /// Empty until the service has created or restored the id, some time after `Start`.
    virtual std::string InstallationId() const = 0;
};

}  // namespace platform
