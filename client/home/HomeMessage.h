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

/// Shows one message on the home screen: the guild master's, who stands beside the player's own hero.
class HomeMessage final
    : public engine::Component,
      public framework::Listens<framework::LocalizationChangedEvent, game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<HomeMessage>& d);

    /// Empty, or null, when nothing shows.
    const std::string& Key() const { return _key; }
    const std::shared_ptr<HomeMessageConfig>& Config() const { return _config; }
    /// Its end is on the way already.
    bool IsClosing() const { return _closing; }
    engine::Vec3 GuildMasterPosition() const { return _guildMasterTransform->WorldPosition(); }

    /// Takes the place of what shows. `onDisable` is called when the message has ended, but not when another
    /// one takes its place.
    void Show(const std::string& key, std::shared_ptr<HomeMessageConfig> config,
              std::function<void()> onDisable);
    /// At once.
    void Disable();
    /// Once the bubble has closed.
    void DisableWithAnimation();

    void OnEvent(const framework::LocalizationChangedEvent&) override { ShowText(); }
    /// Whoever leads the guild by now goes on with what is said, to whoever plays by now.
    void OnEvent(const game::model::Guilds& guilds) override;

private:
    using Member = std::shared_ptr<game::model::GuildMember>;
    using Switch = engine::Ref<framework::MultiSwitch>;

    void Awake() override { Listen(this); }
    void OnDisable() override;

    void OnClickButton();
    /// Called by the clips that take the wind and the bubble away.
    void OnWindClosed();
    void OnMessageClosed();

    void ShowParts();
    void ShowSmell();
    void ShowPeople();
    void TheDrovikSetup(const game::model::Player* player, const game::model::GuildMember* drovikMaster);
    void ShowText();
    void FadeTextIn();
    void ScheduleEnd();
    /// The player's hero runs in.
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
    /// Off while the hero runs in, on foot.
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
    /// To whom it is said. A logout leaves it as it is.
    std::int64_t _playerId = 0;
    /// Of who leads the guild; 0 while that isn't known.
    std::int64_t _leaderId = 0;
    bool _isMasterBot = false;
    engine::RoutineHandle _end;
    engine::RoutineHandle _arrival;
    engine::Tween _move;
    engine::Tween _fade;
};

}  // namespace client
