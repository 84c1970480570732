#include "client/season/rewards/SeasonGiftPanels.h"

#include "client/core/GuildLookup.h"
#include "client/core/SeasonLookup.h"
#include "game/model/Guilds.h"
#include "game/model/Season.h"

namespace client {
namespace {

std::shared_ptr<game::model::Guild> GuildOf(const game::model::Gift* gift) {
    return FindGuild(gift ? ValueOf(gift->guildId) : 0);
}

}  // namespace

void SeasonGiftPanel::Describe(engine::Descriptor<SeasonGiftPanel>& d) {
    d.Base<GiftPopup>();
    d.RequiredFields<&SeasonGiftPanel::_seasonNumber, &SeasonGiftPanel::_seasonName>();
}

void SeasonGiftPanel::Setup(const GiftPopupConfig& config) {
    GiftPopup::Setup(config);
    _seasonNumber->SetText(SeasonNumber());
    _seasonName->SetText(SeasonNameOf(SeasonNumber()));
}

std::shared_ptr<game::model::StaticSeason> SeasonGiftPanel::FindGiftSeason() const {
    return FindSeason(SeasonNumber());
}

std::optional<std::int32_t> SeasonGiftPanel::Rank() const {
    return Gift() && Gift()->rank ? std::optional(Gift()->rank->Value()) : std::nullopt;
}

std::int32_t SeasonGiftPanel::SeasonNumber() const {
    return Gift() ? ValueOf(Gift()->seasonNumber) : 0;
}

void SeasonGuildRewardPanel::Describe(engine::Descriptor<SeasonGuildRewardPanel>& d) {
    using Panel = SeasonGuildRewardPanel;
    d.Base<SeasonGiftPanel>();
    d.RequiredFields<&Panel::_guildBanner, &Panel::_guildName, &Panel::_guildRank>();
}

void SeasonGuildRewardPanel::Setup(const GiftPopupConfig& config) {
    SeasonGiftPanel::Setup(config);
    const auto guild = GuildOf(Gift());
    _guildRank->SetText(Rank());
    _guildName->SetText(NameOf(guild.get()));
    _guildBanner->ShowGuild(guild.get());
}

void SeasonIndividualRewardPanel::Describe(engine::Descriptor<SeasonIndividualRewardPanel>& d) {
    using Panel = SeasonIndividualRewardPanel;
    d.Base<SeasonGiftPanel>();
    d.RequiredFields<&Panel::_myHero, &Panel::_rank>();
    d.Fields<&Panel::_emotion>();
}

void SeasonIndividualRewardPanel::Setup(const GiftPopupConfig& config) {
    SeasonGiftPanel::Setup(config);
    _rank->SetText(Rank());
}

void SeasonGuildTrophyPanel::Describe(engine::Descriptor<SeasonGuildTrophyPanel>& d) {
    using Panel = SeasonGuildTrophyPanel;
    d.Base<SeasonGiftPanel>();
    d.RequiredFields<&Panel::_guildBanner, &Panel::_guildName, &Panel::_guildRank, &Panel::_trophyImage>();
}

void SeasonGuildTrophyPanel::Setup(const GiftPopupConfig& config) {
    SeasonGiftPanel::Setup(config);
    const auto guild = GuildOf(Gift());
    _guildBanner->ShowGuild(guild.get());
    _guildName->SetText(NameOf(guild.get()));
    _guildRank->SetText(Rank().value_or(0));
    const auto season = FindGiftSeason();
    _trophyImage->Setup(season ? season->guildTrophyAssetId : 0);
}

void SeasonIndividualTrophyPanel::Describe(engine::Descriptor<SeasonIndividualTrophyPanel>& d) {
    d.Base<SeasonGiftPanel>();
    d.RequiredFields<&SeasonIndividualTrophyPanel::_trophyImage>();
}

void SeasonIndividualTrophyPanel::Setup(const GiftPopupConfig& config) {
    SeasonGiftPanel::Setup(config);
    const auto season = FindGiftSeason();
    _trophyImage->Setup(season ? season->playerTrophyAssetId : 0);
}

}  // namespace client
