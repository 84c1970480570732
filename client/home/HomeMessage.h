#pragma once

#include <functional>
#include <memory>

#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"
#include "client/home/HomeMessageConfig.h"
#include "client/rewards/SkinSlot.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/canvas/Label.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/Tween.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"

namespace game::model {
class Player;
}  // namespace game::model

namespace client {

/// Shows a message on the home screen. Usually the guild master says it to the player's hero.
class HomeMessage final
    : public engine::Component,
      public framework::Listens<framework::LocalizationChangedEvent, game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<HomeMessage>& d);

    /// If there is no message, the key is empty and the config null.
    const std::string& Key() const { return _key; }
    const std::shared_ptr<HomeMessageConfig>& Config() const { return _config; }
    bool IsClosing() const { return _closing; }
    engine::Vec3 GuildMasterPosition() const { return _guildMasterTransform->WorldPosition(); }

    /// Replaces the current message. `onDisable` is called when the message has ended, but not if another one
    /// replaces it.
    void Show(const std::string& key, std::shared_ptr<HomeMessageConfig> config,
              std::function<void()> onDisable);
    /// Removes the message immediately.
    void Disable();
    /// Removes the message after its bubble has closed.
    void DisableWithAnimation();

    void OnEvent(const framework::LocalizationChangedEvent&) override { ShowText(); }
    /// Updates the heroes if the guild master or the player has changed, or if the guild master's look has
    /// arrived.
    void OnEvent(const game::model::Guilds& guilds) override;

private:
    using Member = std::shared_ptr<game::model::GuildMember>;
    using Switch = engine::Ref<framework::MultiSwitch>;

    void Awake() override { Listen(this); }
    void OnDisable() override;

    void OnClickButton();
    /// Called by the animation clips. `OnWindClosed` removes the clouds of smell (`showSmell`) after they
    /// have faded out. `OnMessageClosed` ends the message after its bubble has closed. `Speak` plays the
    /// voice, but only once for each text: the bubble opens again when the player returns to the screen.
    void OnWindClosed();
    void OnMessageClosed();
    void Speak();

    void ShowParts();
    void ShowSmell();
    void ShowPeople();
    void TheDrovikSetup(const game::model::Player* player, const game::model::GuildMember* drovikMaster);
    void ShowText();
    void FadeTextIn();
    void ScheduleEnd();
    /// Lets the player's hero run in, before the bubble opens.
    void Animate();
    void OnArrived();
    void OpenBubble();
    void StandStill();
    void StopMotion();

    Switch _switch;
    Switch _backpackSwitch;
    Switch _messageSwitch;
    Switch _seasonPassBannerSwitch;
    Switch _homePopupsEnabledSwitch;
    Switch _iconsSwitch;
    Switch _claimButtonSwitch;
    Switch _dialogueButtonSwitch;
    Switch _tapToContinueSwitch;
    Switch _rewardTypeSwitch;
    Switch _cloudFlipSwitch;
    /// 0 disables `MyHeroRenderer` for messages in which the hero runs in: the hero has no mount then, and
    /// `MyHeroRenderer` would add it.
    Switch _updateHeroSkinEnabledSwitch;
    engine::Ref<framework::TextSetter> _rewardValue;
    engine::Ref<SkinSlot> _skin;
    engine::Ref<HeroRenderer> _guildMaster;
    engine::Ref<HeroRenderer> _ourHero;
    engine::Ref<engine::Node> _ourHeroRectTransform;
    engine::Ref<engine::Node> _endHeroPosition;
    engine::Ref<engine::Label> _label;
    engine::Ref<engine::AudioEmitter> _voice;
    engine::Ref<engine::Animator> _messageAnimator;
    engine::Ref<engine::Animator> _smellAnimator;
    engine::Ref<engine::Node> _guildMasterTransform;
    engine::Ref<DrovikanRenderer> _ourDrovikan;
    engine::Ref<DrovikanRenderer> _drovikMaster;

    std::string _key;
    std::shared_ptr<HomeMessageConfig> _config;
    std::function<void()> _onDisable;
    bool _closing = false;
    /// The text of this message for which the voice was last played.
    std::string _spoken;
    /// The player to whom the message is addressed. A logout doesn't reset this.
    std::int64_t _playerId = 0;
    /// The id of the guild master, or 0 until the guild master's look is known.
    std::int64_t _leaderId = 0;
    bool _isMasterBot = false;
    engine::RoutineHandle _end;
    engine::RoutineHandle _arrival;
    engine::Tween _move;
    engine::Tween _fade;
};

}  // namespace client
