#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "platform/tracking/IAttribution.h"

namespace framework {

class ILogger;

/// Passes on what attribution tells, in every scene.
class AppsFlyerListener final : public engine::Component {
public:
    using TextReceiver = std::function<void(const std::string& data)>;
    using DeepLinkReceiver = std::function<void(const platform::TrackingValues& link)>;

    AppsFlyerListener();
    ~AppsFlyerListener() override;

    /// Each may be missing: what comes for it is only logged.
    void SetReceivers(TextReceiver onConversionDataSuccess, TextReceiver onAppOpenAttribution,
                      DeepLinkReceiver onDeepLinkReceived);
    /// They do nothing once this is gone.
    platform::AttributionHandlers Handlers();

private:
    void OnConversionDataSuccess(const std::string& data);
    void OnConversionDataFail(const std::string& error);
    void OnAppOpenAttribution(const std::string& data);
    void OnAppOpenAttributionFailure(const std::string& error);
    void OnDeepLinkReceived(const platform::TrackingValues& link);

    const std::unique_ptr<ILogger> _logger;
    TextReceiver _onConversionDataSuccess;
    TextReceiver _onAppOpenAttribution;
    DeepLinkReceiver _onDeepLinkReceived;
};

}  // namespace framework
