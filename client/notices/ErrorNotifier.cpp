/*
 * Shows a message in a banner and hides it after the time needed to read it. The static calls find
 * the instance that `Awake` has registered, and without one they show nothing. Messages by tag,
 * translated messages and critical game states all end in `ShowErrorTranslated`, which replaces
 * both the text and the running `HideLater` routine, so the newest message wins.
 */
#include "client/notices/ErrorNotifier.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/motion/animator/Animator.h"
#include "engine/render/View.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/core/Logger.h"

namespace client {

namespace {

constexpr engine::NameHash LEAVE("leave");
/// How long the banner takes to slide in and out.
constexpr float COMING_SECONDS = 0.3f;
constexpr float LEAVING_SECONDS = 0.2f;

/// Returns how long players need to notice and read a text.
float ReadingSeconds(std::string_view text) {
    constexpr float NOTICING_SECONDS = 0.8f;
    constexpr float CHARACTERS_PER_SECOND = 15;
    /// The banner has no space for more. Some servers may send longer error messages.
    constexpr int MOST_CHARACTERS = 170;
    // A text of 60 characters gets 0.8 + 60 / 15 = 4.8 seconds. Anything beyond 170 characters
    // adds no time.
    const int count = std::min(engine::CountCharacters(text), MOST_CHARACTERS);
    return NOTICING_SECONDS + static_cast<float>(count) / CHARACTERS_PER_SECOND;
}

}  // namespace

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
    // The routine of the previous message would otherwise hide the new one too early.
    StopRoutine(_hiding);
    _message->SetText(std::string(message));
    // Show the banner's entry animation again, so that the player notices the new message.
    _container->SetActive(false);
    _container->SetActive(true);
    _hiding = StartRoutine(HideLater());
}

void ErrorNotifier::OnEvent(const game::model::GameStateEventData& event) {
    // A critical state without an error text shows no banner, as empty messages are ignored.
    if (event.state == game::model::GameState::Critical) ShowErrorTranslated(event.error.value_or(""));
}

void ErrorNotifier::Awake() {
    _instance = this;
    Listen(this);
}

void ErrorNotifier::OnDisable() {
    // Disabling may interrupt the hiding, so take the banner away here.
    if (_container) _container->SetActive(false);
}

engine::Routine ErrorNotifier::HideLater() {
    const engine::Clock& clock = GetEngine().GetClock();
    // The end is fixed before the first wait, so the delay below is part of the reading time and
    // not added to it. During that delay touches are ignored. If the delay is longer than the
    // reading time, the banner leaves right after it.
    const double end = clock.Time() + COMING_SECONDS + ReadingSeconds(_message->Text());
    co_await engine::Seconds(_hideDelaySeconds);
    // The banner lets taps through. It disappears earlier if the player touches something behind it.
    co_await engine::Until([this, &clock, end] { return clock.Time() >= end || IsTouched(); });
    if (auto* const moves = _container->Get<engine::Animator>()) moves->SetTrigger(LEAVE);
    // Let the exit animation finish before the banner is switched off.
    co_await engine::Seconds(LEAVING_SECONDS);
    _container->SetActive(false);
}

bool ErrorNotifier::IsTouched() const {
    const auto& events = GetEngine().Get<engine::EventSystem>();
    return events.WentDown(engine::PointerButton::Left) &&
           engine::View::Main().Contains(*_container, events.PointerPosition());
}

ErrorNotifier* ErrorNotifier::Find() {
    // Before the services are initialized there may be no log to write to.
    if (!_instance && framework::Services::Initialized())
        framework::Services::Log()->Info("error notifier is not present, skipping alert");
    return _instance.Get();
}

}  // namespace client
