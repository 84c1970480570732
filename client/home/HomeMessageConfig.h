#pragma once

#include <functional>
#include <string>

#include "client/heroes/AvatarEmotion.h"

namespace client {

enum class HomeMessageReward : std::int32_t { Unknown = 0, Energy = 1, Skin = 2 };

/// A message to the player on the home screen, and how it's presented.
struct HomeMessageConfig {
    /// The key of a translated text. If there is no translation, `msg` is shown. Both texts may contain
    /// formatting tags.
    std::string tag;
    std::string msg;
    /// Replaces `tag` if a bot says the message, usually as the guild master.
    std::string tagIfDummyGm;
    /// A message replaces one with another key only if its priority is higher.
    std::int32_t priority = 0;
    /// When the message disappears, in server time. 0 means no time limit.
    std::int64_t endTimestamp = 0;
    /// Whether the player's hero runs in before the bubble opens.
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

    /// Whether the message ends when the player leaves the home screen, or presses the message's button.
    bool disableOnPanelClose = false;
    bool disableOnButton = false;
    /// Whether players who are guild masters say the message themselves.
    bool flipCloudIfGm = false;

    HomeMessageReward rewardType = HomeMessageReward::Unknown;
    std::int64_t rewardAmount = 0;
    std::uint64_t skinId = 0;
    std::function<void()> onButtonClicked;

    AvatarEmotion guildMasterEmotionWhileAnimation = AvatarEmotion::Normal;
    AvatarEmotion ourHeroEmotionWhileAnimation = AvatarEmotion::Normal;
    AvatarEmotion guildMasterEmotion = AvatarEmotion::Normal;
    AvatarEmotion ourHeroEmotion = AvatarEmotion::Normal;

    /// Whether both messages have the same text, visible parts, reward, priority and end. Ignores emotions
    /// and the button's action, among other things.
    bool IsSame(const HomeMessageConfig* other) const;
};

}  // namespace client
