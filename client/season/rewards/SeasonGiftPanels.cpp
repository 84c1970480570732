/*
 * Fills the popups for season results from the gift in their config. Each Setup calls its base's
 * Setup first, which stores what Gift, Rank and FindGiftSeason then read, and adds its own texts
 * or images. Guild popups may open before the guild is known: they show what they have, listen for
 * guild updates and request the guild, until its name and banner are there.
 */
#include "client/season/rewards/SeasonGiftPanels.h"

#include "client/core/GuildLookup.h"
#include "client/core/SeasonLookup.h"
#include "framework/core/Bind.h"
#include "game/model/Season.h"

namespace client {

void SeasonGiftPanel::Describe(engine::Descriptor<SeasonGiftPanel>& d) {
    d.Base<GiftPopup>();
    d.RequiredFields<&SeasonGiftPanel::_seasonNumber, &SeasonGiftPanel::_seasonName>();
}

void SeasonGiftPanel::Setup(const GiftPopupConfig& config) {
    GiftPopup::Setup(config);
    _seasonNumber->SetText(SeasonNumber());
    _seasonName->SetText(SeasonNameOf(SeasonNumber()));
}

// Uses the season of the gift, which may differ from the current one.
std::shared_ptr<game::model::StaticSeason> SeasonGiftPanel::FindGiftSeason() const {
    return FindSeason(SeasonNumber());
}

// Keeps a missing rank apart from a rank of 0.
std::optional<std::int32_t> SeasonGiftPanel::Rank() const {
    return Gift() && Gift()->rank ? std::optional(Gift()->rank->Value()) : std::nullopt;
}

std::int32_t SeasonGiftPanel::SeasonNumber() const {
    return Gift() ? ValueOf(Gift()->seasonNumber) : 0;
}

void SeasonGuildGiftPanel::Describe(engine::Descriptor<SeasonGuildGiftPanel>& d) {
    d.Base<SeasonGiftPanel>();
    d.RequiredFields<&SeasonGuildGiftPanel::_guildBanner, &SeasonGuildGiftPanel::_guildName>();
}

void SeasonGuildGiftPanel::OnEvent(const game::model::Guilds&) {
    // An update may concern other guilds or bring only part of this one, so listening goes on
    // until ShowGuild finds everything.
    if (ShowGuild()) StopListening(this);
}

void SeasonGuildGiftPanel::Setup(const GiftPopupConfig& config) {
    SeasonGiftPanel::Setup(config);
    // The popup may still be listening for the guild of an earlier gift.
    StopListening(this);
    _guildId = Gift() ? ValueOf(Gift()->guildId) : 0;
    if (ShowGuild()) return;
    Listen(this);
    // The id is compared first: if guild 5 was requested and the popup now shows guild 8, the
    // request is no longer needed and nothing is redrawn. Otherwise ShowGuild also refreshes the
    // popup.
    const auto isNeeded = [this, id = _guildId] { return id == _guildId && !ShowGuild(); };
    RequestGuildInBackground(_guildId, framework::Bind(this, isNeeded));
}

// Updates the name and banner even if the guild is unknown or incomplete, so its result tells
// whether to keep waiting.
bool SeasonGuildGiftPanel::ShowGuild() {
    const auto guild = FindGuild(_guildId);
    _guildName->SetText(NameOf(guild.get()));
    _guildBanner->ShowGuild(guild.get());
    return guild && guild->name && guild->banner;
}

void SeasonGuildRewardPanel::Describe(engine::Descriptor<SeasonGuildRewardPanel>& d) {
    d.Base<SeasonGuildGiftPanel>();
    d.RequiredFields<&SeasonGuildRewardPanel::_guildRank>();
}

void SeasonGuildRewardPanel::Setup(const GiftPopupConfig& config) {
    SeasonGuildGiftPanel::Setup(config);
    // Passes on a missing rank as no value, whereas the trophy popup turns it into 0.
    _guildRank->SetText(Rank());
}

void SeasonIndividualRewardPanel::Describe(engine::Descriptor<SeasonIndividualRewardPanel>& d) {
    using Panel = SeasonIndividualRewardPanel;
    d.Base<SeasonGiftPanel>();
    d.RequiredFields<&Panel::_myHero, &Panel::_rank>();
    // Has a default value in the class, so it isn't required.
    d.Fields<&Panel::_emotion>();
}

void SeasonIndividualRewardPanel::Setup(const GiftPopupConfig& config) {
    SeasonGiftPanel::Setup(config);
    _rank->SetText(Rank());
}

void SeasonGuildTrophyPanel::Describe(engine::Descriptor<SeasonGuildTrophyPanel>& d) {
    d.Base<SeasonGuildGiftPanel>();
    d.RequiredFields<&SeasonGuildTrophyPanel::_guildRank, &SeasonGuildTrophyPanel::_trophyImage>();
}

void SeasonGuildTrophyPanel::Setup(const GiftPopupConfig& config) {
    SeasonGuildGiftPanel::Setup(config);
    _guildRank->SetText(Rank().value_or(0));
    const auto season = FindGiftSeason();
    // An unknown season gives the asset id 0.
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
