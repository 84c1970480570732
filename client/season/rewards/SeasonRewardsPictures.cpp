/*
 * Provides pictures of the season's popups, filled with made-up gifts. ShowGift builds a gift as
 * JSON, reads it into the model and opens the panel with it directly, without an opener. The
 * season start panel has no such function, as it needs no gift.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/season/rewards/SeasonGiftPanels.h"
#include "framework/databinding/Root.h"

namespace client {
namespace {

/// Long enough for the popups to show everything.
constexpr float SECONDS = 2.5f;

void ShowGift(PanelType panel, std::int64_t guild, std::string_view more) {
    // The extra fields follow the guild id directly, so they must begin with a comma: guild 0 and
    // a rank of 1 give {"season_no": 6, "guild_id": 0, "rank": 1}.
    const std::string gift =
        R"({"season_no": 6, "guild_id": )" + std::to_string(guild) + std::string(more) + "}";
    PanelsManager::Show(
        panel, GiftPopupConfig{.gift = framework::ReadTree<game::model::Gift>(gift, "a season gift")});
}

constexpr PanelPicture REWARD_PICTURES[] = {
    {PanelType::SeasonGuildReward, "",
     [] {
         ShowGift(
             PanelType::SeasonGuildReward, MyGuildId(),
             R"(, "rank": 2, "type": 11, "cnt": 168, "type2": 2, "cnt2": 112, "skin1": 153, "skin2": 153)");
     },
     SECONDS},
    {PanelType::SeasonGuildReward, "five",
     [] {
         // Three pairs of type and count plus two skins make five rewards.
         ShowGift(PanelType::SeasonGuildReward, MyGuildId(),
                  R"(, "rank": 1, "type": 11, "cnt": 174, "type2": 2, "cnt2": 116, "type3": 1, "cnt3": 2500,
                     "skin1": 153, "skin2": 406)");
     },
     SECONDS},
    {PanelType::SeasonIndividualReward, "",
     [] {
         // This panel shows no guild, so the id can be 0.
         ShowGift(PanelType::SeasonIndividualReward, 0,
                  R"(, "rank": 3, "skin1": 406, "type": 11, "cnt": 300)");
     },
     SECONDS},
    {PanelType::SeasonGuildTrophy, "",
     [] { ShowGift(PanelType::SeasonGuildTrophy, MyGuildId(), R"(, "rank": 1)"); }, SECONDS},
    {PanelType::SeasonIndividualTrophy, "",
     [] { ShowGift(PanelType::SeasonIndividualTrophy, 0, R"(, "rank": 1)"); }, SECONDS},
    {PanelType::SeasonStartInfo, "", nullptr, SECONDS},
};

}  // namespace

std::span<const PanelPicture> SeasonRewardsPictures() {
    return REWARD_PICTURES;
}

}  // namespace client
