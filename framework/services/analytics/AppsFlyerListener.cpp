/*
 * Logs what the attribution service reports and passes data, but not failures, on to the
 * receivers. `Handlers` gives the platform its callbacks, while `SetReceivers` decides where their
 * data goes. Receivers are looked up at each call, so they can be replaced after the handlers were
 * handed out. Data that arrives without a receiver isn't kept for a later one.
 */
#include "framework/services/analytics/AppsFlyerListener.h"

#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

// The global `Services` must have a logger before this component is created.
AppsFlyerListener::AppsFlyerListener() : _logger(Services::Log()->GetWrapper("AppsFlyer_LISTENER")) {}

AppsFlyerListener::~AppsFlyerListener() = default;

void AppsFlyerListener::SetReceivers(TextReceiver onConversionDataSuccess, TextReceiver onAppOpenAttribution,
                                     DeepLinkReceiver onDeepLinkReceived) {
    // All three are replaced together, so an empty argument removes an earlier receiver.
    _onConversionDataSuccess = std::move(onConversionDataSuccess);
    _onAppOpenAttribution = std::move(onAppOpenAttribution);
    _onDeepLinkReceived = std::move(onDeepLinkReceived);
}

platform::AttributionHandlers AppsFlyerListener::Handlers() {
    return {.onConversionData = Bind<&AppsFlyerListener::OnConversionDataSuccess>(this),
            .onConversionDataFailure = Bind<&AppsFlyerListener::OnConversionDataFail>(this),
            .onAppOpened = Bind<&AppsFlyerListener::OnAppOpenAttribution>(this),
            .onAppOpenedFailure = Bind<&AppsFlyerListener::OnAppOpenAttributionFailure>(this),
            .onDeepLink = Bind<&AppsFlyerListener::OnDeepLinkReceived>(this)};
}

void AppsFlyerListener::OnConversionDataSuccess(const std::string& data) {
    _logger->Info("conversion data success\n" + data);
    // Receivers of text never get an empty one.
    if (!data.empty() && _onConversionDataSuccess) _onConversionDataSuccess(data);
}

void AppsFlyerListener::OnConversionDataFail(const std::string& error) {
    _logger->Info("onConversionDataFail error\n" + error);
}

void AppsFlyerListener::OnAppOpenAttribution(const std::string& data) {
    _logger->Info("app open attribute\n" + data);
    if (!data.empty() && _onAppOpenAttribution) _onAppOpenAttribution(data);
}

void AppsFlyerListener::OnAppOpenAttributionFailure(const std::string& error) {
    _logger->Info("onAppOpenAttributionFailure error\n" + error);
}

void AppsFlyerListener::OnDeepLinkReceived(const platform::TrackingValues& link) {
    std::string text = "OnDeepLinkReceived:";
    // A link with a = 1 and b = 2 is logged as "OnDeepLinkReceived: a=1 b=2".
    for (const auto& [name, value] : link) text.append(" ").append(name).append("=").append(value);
    _logger->Info(text);
    // Unlike the texts above, a link without values is passed on too.
    if (_onDeepLinkReceived) _onDeepLinkReceived(link);
}

}  // namespace framework
