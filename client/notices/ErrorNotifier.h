#pragma once

#include <initializer_list>
#include <span>

#include "engine/canvas/Label.h"
#include "engine/core/Node.h"
#include "framework/core/Format.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// The banner with short messages at the top of the screen. A new message replaces the previous one. The
/// banner also shows the texts of `ErrorEventData` and of the game state `Critical`.
class ErrorNotifier final
    : public engine::Component,
      public framework::Listens<game::model::GameStateEventData, game::model::ErrorEventData> {
public:
    static void Describe(engine::Descriptor<ErrorNotifier>& d);

    /// Shows a translated message. Call this from any screen:
    /// `ErrorNotifier::ShowAlert("I_LEVEL_REQ_NOT_MET", {level})`.
    static void ShowAlert(std::string_view translationTag,
                          std::initializer_list<framework::FormatArgument> parameters = {});
    static void ShowAlertTranslated(std::string_view message);

    void ShowError(std::string_view translationTag, std::span<const framework::FormatArgument> parameters);
    /// Does nothing if the message is empty.
    void ShowErrorTranslated(std::string_view message);

    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::ErrorEventData& event) override { ShowErrorTranslated(event.message); }

private:
    void Awake() override;
    /// Hides the banner, because disabling this component stops the routine that would hide it later.
    void OnDisable() override;

    engine::Routine HideLater();
    /// Whether a finger has just touched the banner.
    bool IsTouched() const;
    /// Returns the current notifier. If there is none, logs this and returns null.
    static ErrorNotifier* Find();

    static engine::Ref<ErrorNotifier> _instance;

    engine::Ref<engine::Node> _container;
    engine::Ref<engine::Label> _message;
    /// The shortest time for a message. Longer texts stay until players have had the time to read them.
    float _hideDelaySeconds = 2;
    engine::RoutineHandle _hiding;
};

}  // namespace client
