#pragma once

#include <functional>
#include <string>

#include "client/heroes/AvatarEmotion.h"

namespace client {

enum class HomeMessageReward : std::int32_t { Unknown = 0, Energy = 1, Skin = 2 };

/// What somebody has to say to the player on the home screen, and how.
struct HomeMessageConfig {
    /// A text in the player's language, which wins over this one. Both may have tags.
    std::string tag;
    std::string msg;
    /// Instead of the tag when the guild is led by a bot.
    std::string tagIfDummyGm;
    /// A higher one comes first, also when another message is on screen.
    std::int32_t priority = 0;
    /// The server's time at which it goes by itself; 0 for never.
    std::int64_t endTimestamp = 0;
    /// The player's hero runs in before the bubble opens.
    bool animate = false;
    bool animateText = false;

    bool showBackpack = false;
    bool showSeasonPassBanner = false;
    bool showHomeIcons = false;
    bool showGuildMaster = false;
    bool showClaimButton = false;
    bool showDialogueButton = false;
    bool showSmell = false;
    bool showTapToContinue = false;
    bool blockHomePopups = false;

    /// It is over when the player leaves the home screen, or presses its button.
    bool disableOnPanelClose = false;
    bool disableOnButton = false;
    /// Guild masters say it themselves.
    bool flipCloudIfGm = false;

    HomeMessageReward rewardType = HomeMessageReward::Unknown;
    std::int64_t rewardAmount = 0;
    std::uint64_t skinId = 0;
    std::function<void()> onButtonClicked;

    AvatarEmotion guildMasterEmotionWhileAnimation = AvatarEmotion::Normal;
    AvatarEmotion ourHeroEmotionWhileAnimation = AvatarEmotion::Normal;
    AvatarEmotion guildMasterEmotion = AvatarEmotion::Normal;
    AvatarEmotion ourHeroEmotion = AvatarEmotion::Normal;

    /// Whether the player would see the same. Faces, and what ends the message, don't count.
    bool IsSame(const HomeMessageConfig* other) const;
};

}  // namespace client
