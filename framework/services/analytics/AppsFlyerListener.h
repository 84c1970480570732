#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "platform/tracking/IAttribution.h"

namespace framework {

class ILogger;

/// Receives data from the attribution service, such as the link that opened the app, and passes it on.
class AppsFlyerListener final : public engine::Component {
public:
    using TextReceiver = std::function<void(const std::string& data)>;
    using DeepLinkReceiver = std::function<void(const platform::TrackingValues& link)>;

    AppsFlyerListener();
    ~AppsFlyerListener() override;

    /// Any of the receivers may be empty; its data is then only logged.
    void SetReceivers(TextReceiver onConversionDataSuccess, TextReceiver onAppOpenAttribution,
                      DeepLinkReceiver onDeepLinkReceived);
    /// The handlers do nothing once the listener has been destroyed.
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
