#pragma once

#include "client/heroes/HeroRenderer.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/canvas/Label.h"
#include "engine/motion/tween/Tween.h"
#include "framework/core/ICustomService.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// A message from the guild master on the training screen.
struct GuildMasterMessageConfig {
    /// Shown if `tag` is empty or has no translation.
    std::string msg;
    std::string tag;
    /// Whether the guild master runs in first, and then speaks.
    bool animate = false;
    bool showDialogueButton = false;
    bool showTapToContinue = true;
    AvatarEmotion guildMasterEmotion = AvatarEmotion::Normal;
};

/// The guild master with a speech bubble. Registered as a service while the training screen is open. Messages
/// without `animate` also appear while the game is paused.
class GuildMasterMessageAnimation final
    : public engine::Component,
      public framework::ICustomService,
      public framework::Listens<framework::LocalizationChangedEvent, game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<GuildMasterMessageAnimation>& d);

    /// Shows a message. If there already is one, the new message replaces it.
    void Show(const GuildMasterMessageConfig& config);
    void Disable();
    void ChangeEmotion(AvatarEmotion emotion);
    /// Shows or hides the button that continues, with its invitation to tap.
    void ShowDialogueButton(bool isShown) { _dialogueButtonSwitch->SetState(isShown); }

    void OnEvent(const framework::LocalizationChangedEvent&) override { ShowText(); }
    void OnEvent(const game::model::TutorialStoppedEventData&) override { Disable(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void StopMotion();
    void Animate();
    void OnArrived();
    void Speak();
    void FadeTextIn();
    void ShowText();

    engine::Ref<framework::MultiSwitch> _messageSwitch;
    engine::Ref<framework::MultiSwitch> _dialogueButtonSwitch;
    engine::Ref<framework::MultiSwitch> _tapToContinueSwitch;
    engine::Ref<HeroRenderer> _guildMaster;
    engine::Ref<engine::Node> _guildMasterRect;
    engine::Ref<engine::Label> _label;
    engine::Ref<engine::AudioEmitter> _voice;
    engine::Ref<engine::Node> _startPosition;
    engine::Ref<engine::Node> _endPosition;

    GuildMasterMessageConfig _config;
    engine::Tween _heroAnimation;
    engine::Tween _labelFadeAnimation;
    engine::RoutineHandle _animationCoroutine;
};

}  // namespace client
