#pragma once

#include "client/banners/GuildFigure.h"
#include "client/core/GamePanel.h"
#include "engine/canvas/Label.h"
#include "engine/motion/animator/Animator.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialTag.h"

namespace game::model {
class Guild;
class GuildSearchResult;
}  // namespace game::model

namespace client {

/// A guild in `ChooseGuildPanel`, which the player can join with one tap.
class ChooseGuildSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChooseGuildSlot>& d);

    void Setup(const game::model::Guild* guild, std::function<void(std::int64_t)> onClick);

    void Join();

private:
    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<engine::Label> _guildName;
    std::int64_t _guildId = 0;
    std::function<void(std::int64_t)> _onClick;
};

/// Offers a few guilds with free places. After the player's choice, an animation plays before the player
/// joins. Not used: the game opens `ChooseGuildPanelV2` instead.
class ChooseGuildPanel final : public GamePanel, public framework::Listens<game::model::GuildSearchResult> {
public:
    static void Describe(engine::Descriptor<ChooseGuildPanel>& d);

    PanelType Type() const override { return PanelType::ChooseGuildPanel; }

    /// Called at the end of the animation that follows the player's choice. Sends the request to join.
    void OnAnimationEnd();
    void RequestRefreshedData() override;

    void OnEvent(const game::model::GuildSearchResult&) override { ShowGuilds(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void ShowGuilds();
    void Pick(std::int64_t guildId);
    /// Lets the player choose, at first and after a failed request.
    void Reset();

    std::vector<engine::Ref<ChooseGuildSlot>> _slots;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<framework::MultiSwitch> _blocker;
    engine::Ref<framework::TutorialTag> _tutorialTag;
    std::int64_t _guildToJoin = 0;
};

}  // namespace client
