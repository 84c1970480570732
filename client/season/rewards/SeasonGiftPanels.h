#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/banners/GuildFigure.h"
#include "client/heroes/MyHeroRenderer.h"
#include "client/rewards/GiftPopup.h"
#include "framework/core/Listens.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"

namespace game::model {
class StaticSeason;
}

/// The popups that show the player's and the guild's results and rewards at the end of a season.
namespace client {

/// The base of all popups in this file. Shows the season's number and name.
class SeasonGiftPanel : public GiftPopup {
public:
    static void Describe(engine::Descriptor<SeasonGiftPanel>& d);

protected:
    void Setup(const GiftPopupConfig& config) override;

    /// Returns null if the season is unknown.
    std::shared_ptr<game::model::StaticSeason> FindGiftSeason() const;
    /// Returns nothing if the gift has no rank.
    std::optional<std::int32_t> Rank() const;

private:
    std::int32_t SeasonNumber() const;

    engine::Ref<framework::TextSetter> _seasonNumber;
    engine::Ref<framework::TextSetter> _seasonName;
};

/// The base of the popups about a guild's result, with its banner and name. The player may have changed
/// guilds since, so the popup requests the guild if it isn't known.
class SeasonGuildGiftPanel : public SeasonGiftPanel, public framework::Listens<game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<SeasonGuildGiftPanel>& d);

    /// Only called until the guild is known.
    void OnEvent(const game::model::Guilds& guilds) override;

protected:
    void Setup(const GiftPopupConfig& config) override;

private:
    void OnDisable() override { StopListening(this); }

    /// Shows what is known about the guild. Returns false if something is missing.
    bool ShowGuild();

    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<framework::TextSetter> _guildName;
    /// Stored separately, because the gift is emptied when the player collects it.
    std::int64_t _guildId = 0;
};

/// Shows the guild's rank at the end of the season.
class SeasonGuildRewardPanel final : public SeasonGuildGiftPanel {
public:
    static void Describe(engine::Descriptor<SeasonGuildRewardPanel>& d);

    PanelType Type() const override { return PanelType::SeasonGuildReward; }

private:
    void Setup(const GiftPopupConfig& config) override;

    engine::Ref<framework::TextSetter> _guildRank;
};

/// Shows the player's rank among all players at the end of the season.
class SeasonIndividualRewardPanel final : public SeasonGiftPanel {
public:
    static void Describe(engine::Descriptor<SeasonIndividualRewardPanel>& d);

    PanelType Type() const override { return PanelType::SeasonIndividualReward; }

private:
    void Setup(const GiftPopupConfig& config) override;
    void OnEnable() override { _myHero->SetupEmotion(_emotion); }

    engine::Ref<MyHeroRenderer> _myHero;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
    engine::Ref<framework::TextSetter> _rank;
};

class SeasonGuildTrophyPanel final : public SeasonGuildGiftPanel {
public:
    static void Describe(engine::Descriptor<SeasonGuildTrophyPanel>& d);

    PanelType Type() const override { return PanelType::SeasonGuildTrophy; }

private:
    void Setup(const GiftPopupConfig& config) override;

    engine::Ref<framework::TextSetter> _guildRank;
    engine::Ref<AssetImageLoader> _trophyImage;
};

class SeasonIndividualTrophyPanel final : public SeasonGiftPanel {
public:
    static void Describe(engine::Descriptor<SeasonIndividualTrophyPanel>& d);

    PanelType Type() const override { return PanelType::SeasonIndividualTrophy; }

private:
    void Setup(const GiftPopupConfig& config) override;

    engine::Ref<AssetImageLoader> _trophyImage;
};

}  // namespace client
