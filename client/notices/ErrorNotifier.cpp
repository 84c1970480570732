#include "client/notices/ErrorNotifier.h"

#include "client/core/GameServices.h"
#include "framework/core/Logger.h"

namespace client {

engine::Ref<ErrorNotifier> ErrorNotifier::_instance;

void ErrorNotifier::Describe(engine::Descriptor<ErrorNotifier>& d) {
    d.RequiredFields<&ErrorNotifier::_container, &ErrorNotifier::_message>();
    d.Fields<&ErrorNotifier::_hideDelaySeconds>();
}

void ErrorNotifier::ShowAlert(std::string_view translationTag,
                              std::initializer_list<framework::FormatArgument> parameters) {
    if (ErrorNotifier* const notifier = Find())
        notifier->ShowError(translationTag, {parameters.begin(), parameters.end()});
}

void ErrorNotifier::ShowAlertTranslated(std::string_view message) {
    if (ErrorNotifier* const notifier = Find()) notifier->ShowErrorTranslated(message);
}

void ErrorNotifier::ShowError(std::string_view translationTag,
                              std::span<const framework::FormatArgument> parameters) {
    if (auto* const localization = GameServices::Localization())
        ShowErrorTranslated(localization->Translate(translationTag, parameters));
}

void ErrorNotifier::ShowErrorTranslated(std::string_view message) {
    if (message.empty()) return;
    StopRoutine(_hiding);
    _message->SetText(std::string(message));
    // Show the banner's entry animation again, so that the player notices the new message.
    _container->SetActive(false);
    _container->SetActive(true);
    _hiding = StartRoutine(HideLater());
}

void ErrorNotifier::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == game::model::GameState::Critical) ShowErrorTranslated(event.error.value_or(""));
}

void ErrorNotifier::Awake() {
    _instance = this;
    Listen(this);
}

engine::Routine ErrorNotifier::HideLater() {
    co_await engine::Seconds(_hideDelaySeconds);
    _container->SetActive(false);
}

ErrorNotifier* ErrorNotifier::Find() {
    if (!_instance && framework::Services::Initialized())
        framework::Services::Log()->Info("error notifier is not present, skipping alert");
    return _instance.Get();
}

}  // namespace client
