#pragma once

#include <string>

#include "client/heroes/HeroRenderer.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/motion/tween/Tween.h"
#include "framework/core/ICustomService.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

struct TutorialGuildMasterMessageConfig {
    /// The tag of a text. `msg` is shown if this is empty or has no translation.
    std::string tag;
    std::string msg;
    bool showDark = false;
    bool showDialogueButton = true;
    bool showCloseButton = false;
    AvatarEmotion guildMasterEmotion = AvatarEmotion::Normal;
};

/// Shows the guild master's messages in front of any screen. Registered as a service while it is active.
class TutorialGuildMasterMessage final : public engine::Component, public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<TutorialGuildMasterMessage>& d);

    void Show(const TutorialGuildMasterMessageConfig& config);
    void Disable();

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<engine::CanvasGroup> _view;
    engine::Ref<framework::MultiSwitch> _darkSwitch;
    engine::Ref<HeroRenderer> _guildMaster;
    engine::Ref<engine::Label> _label;
    engine::Ref<engine::AudioEmitter> _voice;
    engine::Ref<framework::MultiSwitch> _dialogueButtonSwitch;
    engine::Ref<framework::MultiSwitch> _closeButtonSwitch;

    engine::Tween _fade;
    engine::Tween _leaving;
};

}  // namespace client
