/*
 * Declares the openers that connect groups of gifts, or the start of a season, with popups. Season
 * results use one opener per panel type, and the two kinds of unclaimed rewards share one panel
 * and differ in group and text tag. The classes for gifts only pass constants to their base, which
 * does the work. OpenPopup reports through onOpen whether a popup opened.
 */
#pragma once

#include "client/rewards/GiftPopup.h"

/// Components that open the season's popups on the home screen when they are due.
namespace client {

// Gifts of the group League open SeasonGuildRewardPanel, which shows the guild's rank.
class SeasonGuildRewardPopupOpener final : public GiftPopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonGuildRewardPopupOpener>&) {}

    SeasonGuildRewardPopupOpener()
        : GiftPopupOpener(PanelType::SeasonGuildReward, game::model::Gift::Group::League) {}
};

// Gifts of the group SeasonRank open SeasonIndividualRewardPanel, which shows the player's rank.
class SeasonIndividualRewardPopupOpener final : public GiftPopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonIndividualRewardPopupOpener>&) {}

    SeasonIndividualRewardPopupOpener()
        : GiftPopupOpener(PanelType::SeasonIndividualReward, game::model::Gift::Group::SeasonRank) {}
};

// Gifts of the group GTrophy open the panel with the guild's trophy.
class SeasonGuildTrophyPopupOpener final : public GiftPopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonGuildTrophyPopupOpener>&) {}

    SeasonGuildTrophyPopupOpener()
        : GiftPopupOpener(PanelType::SeasonGuildTrophy, game::model::Gift::Group::GTrophy) {}
};

// Gifts of the group PTrophy open the panel with the player's trophy.
class SeasonIndividualTrophyPopupOpener final : public GiftPopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonIndividualTrophyPopupOpener>&) {}

    SeasonIndividualTrophyPopupOpener()
        : GiftPopupOpener(PanelType::SeasonIndividualTrophy, game::model::Gift::Group::PTrophy) {}
};

/// Opens a single popup with the rewards from one source that the player didn't claim in time.
class UnclaimedRewardsPopupOpener : public HiddenGiftsOpener {
public:
    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;

protected:
    // The tag also yields the description's tag, so a new subclass needs both texts.
    UnclaimedRewardsPopupOpener(game::model::Gift::Group group, std::string labelTag)
        : HiddenGiftsOpener(group), _labelTag(std::move(labelTag)) {}

private:
    const std::string _labelTag;
};

// Its texts are T_BATTLE_REWARDS and T_BATTLE_REWARDS_DESCRIPTION.
class SeasonBattlesRewardsPopupOpener final : public UnclaimedRewardsPopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonBattlesRewardsPopupOpener>&) {}

    SeasonBattlesRewardsPopupOpener()
        : UnclaimedRewardsPopupOpener(game::model::Gift::Group::AClaimedBattle, "T_BATTLE_REWARDS") {}
};

// Its texts are T_SEASON_REWARDS and T_SEASON_REWARDS_DESCRIPTION.
class SeasonPassRewardsPopupOpener final : public UnclaimedRewardsPopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonPassRewardsPopupOpener>&) {}

    SeasonPassRewardsPopupOpener()
        : UnclaimedRewardsPopupOpener(game::model::Gift::Group::AClaimedSPass, "T_SEASON_REWARDS") {}
};

/// Opens the introduction of the current season until the player has confirmed it once.
class SeasonStartPopupOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<SeasonStartPopupOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

}  // namespace client
