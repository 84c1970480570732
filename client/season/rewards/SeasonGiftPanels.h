#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/banners/GuildFigure.h"
#include "client/heroes/MyHeroRenderer.h"
#include "client/rewards/GiftPopup.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class StaticSeason;
}

/// The popups that tell what a season has brought to the player and their guild.
namespace client {

/// All of them say which season it was.
class SeasonGiftPanel : public GiftPopup {
public:
    static void Describe(engine::Descriptor<SeasonGiftPanel>& d);

protected:
    void Setup(const GiftPopupConfig& config) override;

    /// Null for a season that isn't known.
    std::shared_ptr<game::model::StaticSeason> FindGiftSeason() const;
    /// Without a value where the gift has none.
    std::optional<std::int32_t> Rank() const;

private:
    std::int32_t SeasonNumber() const;

    engine::Ref<framework::TextSetter> _seasonNumber;
    engine::Ref<framework::TextSetter> _seasonName;
};

/// How the player's guild ended.
class SeasonGuildRewardPanel final : public SeasonGiftPanel {
public:
    static void Describe(engine::Descriptor<SeasonGuildRewardPanel>& d);

    PanelType Type() const override { return PanelType::SeasonGuildReward; }

private:
    void Setup(const GiftPopupConfig& config) override;

    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<framework::TextSetter> _guildName;
    engine::Ref<framework::TextSetter> _guildRank;
};

/// How the player ended among all players.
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

class SeasonGuildTrophyPanel final : public SeasonGiftPanel {
public:
    static void Describe(engine::Descriptor<SeasonGuildTrophyPanel>& d);

    PanelType Type() const override { return PanelType::SeasonGuildTrophy; }

private:
    void Setup(const GiftPopupConfig& config) override;

    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<framework::TextSetter> _guildName;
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
