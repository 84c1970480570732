/*
 * Binds general server data to its keys and adds the client's own state to some of it, such as
 * when a value arrived or which version was downloaded. `OnUpdate` records this state when a value
 * comes in, and `Clear` resets it together with the value. The server's time and the end of a
 * maintenance are both calculated from a received value and the moment of its arrival. The other
 * queries fall back to a default when data is missing.
 */
#include "game/model/ControlNodes.h"

#include <chrono>

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/model/League.h"

namespace game::model {
namespace {

// Only differences between two results are meaningful. Before the services are initialized it
// returns 0.
double GetSteadySeconds() {
    return framework::Services::Initialized()
               ? framework::Services::Core()->TimestampGenerator().GetSecondsWithSleep()
               : 0;
}

}  // namespace

void Login::Describe(framework::NodeTable& table) {
    table.Add("id", &Login::id);
    table.Add("token", &Login::token);
}

void Console::Describe(framework::NodeTable& table) {
    table.Add("msg", &Console::response);
    table.Add("ok", &Console::success);
}

std::int64_t ServerTimestamp::GetCurrentTimestamp() const {
    // Adds the whole seconds since the update. If 1000 arrived when the steady clock showed 50.0,
    // then at 53.9 the result is 1003.
    return _updateSeconds ? Value() + static_cast<std::int64_t>(GetSteadySeconds() - *_updateSeconds)
                          : GetLocalTimestamp();
}

std::int64_t ServerTimestamp::GetLocalTimestamp() {
    if (framework::Services::Initialized())
        return framework::Services::Core()->UnixTimeProvider().GetUnixTimeSeconds();
    // Lets the time be read even before the services are initialized.
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::seconds>(now).count();
}

void ServerTimestamp::Clear() {
    Primitive::Clear();
    // Without this, `GetCurrentTimestamp` would keep counting from the cleared value instead of
    // using the device's time.
    _updateSeconds.reset();
}

void ServerTimestamp::OnUpdate() {
    _updateSeconds = GetSteadySeconds();
}

void Setup::Describe(framework::NodeTable& table) {
    table.Add("guildcostgems", &Setup::guildCreateCostGems);
    table.Add("guildmembers", &Setup::guildMembersCount);
    table.Add("linepoints", &Setup::linePoints);
    table.Add("skirmishbon", &Setup::skirmishBon);
    table.Add("assets_url", &Setup::assetsUrl);
    table.Add("max_en", &Setup::energyLimit);
    table.Add("rate_en", &Setup::energyRenewIntervalSeconds);
    table.Add("rate_en_pass", &Setup::energyRenewIntervalPassSeconds);
    table.Add("avatar_url", &Setup::avatarUrl);
    table.Add("skir_en", &Setup::skirmishEnergy);
    table.Add("div_prom", &Setup::divisionPromotionSetup);
    table.Add("ratepopup_en", &Setup::ratePopupEnergy);
}

std::int32_t Setup::GetLinePoints(std::int32_t lineIndex) const {
    // `cmp_less` compares the signed index with the unsigned size correctly. With the points [10,
    // 20], index 1 gives 20, while index 2 and negative ones give 1.
    if (!linePoints || lineIndex < 0 || !std::cmp_less(lineIndex, linePoints->Value().size())) return 1;
    return linePoints->Value()[static_cast<std::size_t>(lineIndex)];
}

void StaticGameSettings::Describe(framework::NodeTable& table) {
    table.Add("share_link", &StaticGameSettings::shareLink);
    table.Add("share_title", &StaticGameSettings::shareTitle);
    table.Add("friends_tab_enabled", &StaticGameSettings::friendsTabEnabled);
    table.Add("cosmetics_logging", &StaticGameSettings::cosmeticsLogging);
    table.Add("show_season_ranking_rewards", &StaticGameSettings::showSeasonRankingRewards);
    table.Add("battle_end_seconds_margin", &StaticGameSettings::battleEndSecondsMargin);
    table.Add("rate_us_popup_enabled", &StaticGameSettings::rateUsPopupEnabled);
    table.Add("rate_us_required_level", &StaticGameSettings::rateUsRequiredLevel);
    table.Add("rate_us_cancel_minutes", &StaticGameSettings::rateUsCancelMinutes);
    table.Add("rate_us_max_repeats", &StaticGameSettings::rateUsMaxRepeats);
    table.Add("show_offer_popup_during_skirmish", &StaticGameSettings::showOfferPopupDuringSkirmish);
    table.Add("logout_button_enabled", &StaticGameSettings::logoutButtonEnabled);
    table.Add("show_guest_login_button", &StaticGameSettings::guestButtonState);
    table.Add("chat_preview_opened_tab", &StaticGameSettings::chatPreviewOpenedTab);
}

void StaticGameSettings::Clear() {
    NodeOf::Clear();
    // Tells settings that were reset from those that the server has sent. The flag stays set until
    // the next update.
    isCleared = true;
}

void MaintenanceOn::Clear() {
    Primitive::Clear();
    isServerDown = false;
}

void MaintenanceOn::OnUpdate() {
    // The value is a duration, so its arrival time is needed to find the end: 600 seconds received
    // at 1000 end at 1600.
    _updateTimestamp = ServerTimestamp::GetLocalTimestamp();
    isServerDown = false;
}

void GraphicFile::Describe(framework::NodeTable& table) {
    // These items have no keys and are matched by position, so the calls must stay in the order in
    // which the server sends the values.
    table.AddItem(&GraphicFile::id);
    table.AddItem(&GraphicFile::quality);
    table.AddItem(&GraphicFile::name);
    table.AddItem(&GraphicFile::shortName);
}

// Looks up the tag first and then the language. The result is empty if either is unknown.
framework::Text StaticClientStrings::Get(std::string_view language, std::string_view tag) const {
    const auto* const translations = Find(tag);
    const framework::Text* const text = translations ? (*translations)->Find(language) : nullptr;
    return text ? *text : std::nullopt;
}

bool StaticDataTimestamp::IsUpdateRequired() const {
    // An empty mark counts as no download, so an update is required even if the server's version
    // is empty too. Otherwise any difference counts, not just a newer version.
    return !_downloadedTimestamp || _downloadedTimestamp->empty() || _downloadedTimestamp != Value();
}

void StaticDataTimestamp::Clear() {
    Primitive::Clear();
    // Forgets the download as well, so the data is required again even if the same version arrives
    // next.
    _downloadedTimestamp.reset();
}

void TutorialSave::Describe(framework::NodeTable& table) {
    table.Add("ret_to_step", &TutorialSave::returnToStep);
    table.Add("tut_ver", &TutorialSave::tutorialVersion);
}

}  // namespace game::model
