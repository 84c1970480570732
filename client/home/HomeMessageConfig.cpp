/*
 * Compares two home screen messages through tuples of references, so no string is copied.
 */
#include "client/home/HomeMessageConfig.h"

#include <tuple>

namespace client {
namespace {

auto ComparedFields(const HomeMessageConfig& c) {
    // A change in a field left out here, such as `tagIfDummyGm`, doesn't make messages differ.
    return std::tie(c.msg, c.tag, c.priority, c.endTimestamp, c.animate, c.animateText, c.showSmell,
                    c.showBackpack, c.showGuildMaster, c.showDialogueButton, c.showSeasonPassBanner,
                    c.showHomeIcons, c.showClaimButton, c.showTapToContinue, c.rewardAmount, c.rewardType,
                    c.skinId, c.blockHomePopups);
}

}  // namespace

bool HomeMessageConfig::IsSame(const HomeMessageConfig* other) const {
    return other && ComparedFields(*this) == ComparedFields(*other);
}

}  // namespace client
