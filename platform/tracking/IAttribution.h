#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace platform {

using TrackingValues = std::vector<std::pair<std::string, std::string>>;

/// What attribution tells, each on the main thread. A handler may be missing.
struct AttributionHandlers {
    using TextHandler = std::function<void(const std::string& text)>;

    /// Where this installation came from.
    TextHandler onConversionData;
    TextHandler onConversionDataFailure;
    /// The link that the installed app was opened with.
    TextHandler onAppOpened;
    TextHandler onAppOpenedFailure;
    std::function<void(const TrackingValues& link)> onDeepLink;
};

/// Finds out which advertisement brought the player. Found through the engine; for the main thread.
class IAttribution {
public:
    virtual ~IAttribution() = default;

    virtual void Start(const std::string& key, const std::string& appId, AttributionHandlers handlers) = 0;
    virtual void SendEvent(const std::string& name, const TrackingValues& values) = 0;
    /// Empty as long as there is none.
    virtual std::string InstallationId() const = 0;
};

}  // namespace platform
