/*
 * Creates the device's settings in two groups, one for the player and one for the device, and
 * updates some of them from the server's events. The constructor binds each public reference to a
 * setting in a group, in some cases with a handler that reports changes to the events hub. It then
 * subscribes to logins, which deliver a new token, and to player updates, which deliver the reload
 * timestamp and the player's id. A changed id resets choices that suited the previous player.
 */
#include "game/localdata/LocalDataManager.h"

#include "framework/core/KnownSecrets.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Player.h"

namespace game {
namespace {

// Serves as the token's change handler, which is why it takes the setting and not its value.
void KeepOutOfLogs(framework::LocalDataSetting<framework::Text>& secret) {
    framework::KnownSecrets::Add(secret.Get().value_or(""));
}

}  // namespace

// Defined above the constructor because its return type is deduced from the body and must be known
// there. The constructor calls it in its initializer list, which works because
// `_dataChangedNotifier` is declared, and so initialized, before the settings.
template <class TEvent>
auto LocalDataManager::Raising() {
    // Copies the pointer instead of capturing `this`, so the hub must outlive the settings. The
    // setting itself is ignored, and listeners have to read the new value themselves.
    return [hub = _dataChangedNotifier](const auto&) {
        if (hub) hub->Rise(std::make_shared<const TEvent>());
    };
}

// The group decides how long a setting lasts: `ClearPlayer` deletes those of `_player`, while
// those of `_shared`, such as the accepted privacy policy, remain until `ClearAll`. Only the token
// is created through `_secrets`.
LocalDataManager::LocalDataManager(framework::ILogger& logger, framework::ILocalDataStorage& storage,
                                   platform::IKeyStore& keyStore, framework::EventsHub* dataChangedNotifier)
    : _logger(logger.GetWrapper("LOCAL_DATA")),
      _dataChangedNotifier(dataChangedNotifier),
      _secrets(logger, storage, keyStore),
      _player(*_logger, "PLAYER", storage),
      _shared(*_logger, "SHARED", storage),
      token(_player.CreateIn<Text>(_secrets, "token", {}, KeepOutOfLogs)),
      chatLastReadMessages(_player.Create<Timestamps>("chat_last_read_messages", {},
                                                      Raising<model::ChatReadMessagesEventData>())),
      chatLastReadEventMessages(_player.Create<Timestamps>("chat_last_read_event_messages", {},
                                                           Raising<model::ChatReadMessagesEventData>())),
      giftsLastSeenTs(
          _player.Create<std::int64_t>("gifts_last_seen_ts", 0, Raising<model::GiftsSeenEventData>())),
      seenSkins(_player.Create<SkinIds>("seen_skins", {}, Raising<model::SeenSkinsEventData>())),
      playerSkins(_player.Create<SkinIds>("player_skins")),
      newSkinTs(_player.Create<std::int64_t>("new_skin_ts")),
      heroPanelSeenTs(
          _player.Create<std::int64_t>("hero_panel_seen_ts", 0, Raising<model::HeroPanelSeenEventData>())),
      heroEditPanelSeenTs(_player.Create<std::int64_t>("hero_edit_panel_seen_ts", 0,
                                                       Raising<model::HeroEditPanelSeenEventData>())),
      seasonPointsChangedTs(_player.Create<std::int64_t>("season_points_changed_ts", 0,
                                                         Raising<model::SeasonPointsChangedEventData>())),
      seasonPassPanelSeenTs(_player.Create<std::int64_t>("season_pass_panel_seen_ts", 0,
                                                         Raising<model::SeasonPassPanelSeenEventData>())),
      seasonPassLastReachedMilestoneNo(_player.Create<std::int32_t>("season_pass_last_reached_milestone_no")),
      askedForNotifications(_shared.Create<bool>("asked_for_notifications")),
      scheduledNotifications(
          _player.Create<std::optional<std::vector<framework::OrderedMap<std::string, framework::Json>>>>(
              "scheduled_notifications")),
      useLocalNotifications(_player.Create<bool>("use_local_notifications_v2", true)),
      enabledNotificationTypes(_player.Create<std::optional<framework::OrderedMap<std::string, bool>>>(
          "enabled_notification_types_v3")),
      socialLoginUserId(_shared.Create<Text>("social_login_user_id")),
      shopPromotions(_player.Create<framework::OrderedMap<std::int64_t, std::int64_t>>("shop_promotions")),
      seenEnergyOffers(_player.Create<Ids>("seen_energy_offers")),
      seenGemOffers(_player.Create<Ids>("seen_gem_offers")),
      seenSpecialOffers(_player.Create<Ids>("seen_special_offers")),
      seenChainOffers(_player.Create<Ids>("seen_chain_offers")),
      seenFlashOffers(_player.Create<Ids>("seen_flash_offers")),
      privacyPolicyAccepted(_shared.Create<bool>("privacy_policy_accepted")),
      serverType(_player.Create<model::ServerType>(
          "server_type",
          framework::DeviceInfo::IsProdBuild ? model::ServerType::Prod : model::ServerType::Dev,
          [hub = dataChangedNotifier](auto& setting) {
              // Unlike the handlers from `Raising`, this one puts the new value into the event, so
              // listeners needn't look it up.
              if (hub) hub->Rise(std::make_shared<const model::ServerChangedEventData>(setting.Get()));
          })),
      streamingAssetsInstalledVersion(_shared.Create<Text>("streaming_assets_installed_version")),
      dailyReloadTimestamp(_player.Create<std::int64_t>("daily_reload_timestamp")),
      seenChests(_player.Create<Ids>("seen_chests")),
      seenGuildInvitation(_player.Create<Ids>("seen_guild_invitation")),
      seenGuildRecommendation(_player.Create<Ids>("seen_guild_recommendation")),
      playerId(_player.Create<std::int64_t>("player_id")),
      firstGameStartEver(_shared.Create<bool>("first_game_start_ever", true)),
      rollMultiplier(_player.Create<std::int32_t>("roll_multiplier")),
      changeServer(_player.Create<bool>("change_server")),
      nextUpdateReminderTs(_shared.Create<std::int64_t>("next_update_reminder")),
      seenGuildMasterTips(_player.Create<bool>("seen_guild_master_tips")),
      seenGuildMasterChatTips(_player.Create<bool>("seen_guild_master_chat_tips")),
      seenGuildMasterPinMessageTips(_player.Create<bool>("seen_guild_master_pin_message_tips")),
      savedSeasonNo(_player.Create<std::int32_t>("saved_season_no")),
      seenSeasonPlayerRankingRewards(_player.Create<bool>(
          "seen_season_player_ranking_rewards", false, Raising<model::SeenPlayerRankingRewardsEventData>())),
      seenFriendsCount(
          _player.Create<std::int32_t>("seen_friends_count", 0, Raising<model::FriendsPanelSeenEventData>())),
      preferredLanguage(_shared.Create<std::string>(
          "preferred_language_v3", GetDefaultLanguage(),
          [hub = dataChangedNotifier](auto& setting) {
              if (hub) hub->Rise(std::make_shared<const framework::LocalizationChangedEvent>(setting.Get()));
          })),
      seasonInfoShown(_player.Create<std::int32_t>("season_info_shown")),
      maleLook(_player.Create<std::optional<SkinIds>>("player_look_male")),
      femaleLook(_player.Create<std::optional<SkinIds>>("player_look_female")),
      nextRateUsPopupTs(_player.Create<std::int64_t>("next_rate_us_popup")),
      rateUsPopupShownCount(_player.Create<std::int32_t>("rate_us_shown_count")),
      showPlayAsAGuestButton(_player.Create<bool>("show_play_as_a_guest_button", true)),
      seenSeasonEventPopups(_player.Create<Ids>("seen_season_events_popups")),
      seenGuildApplications(_player.Create<Ids>("seen_guild_applications")) {
    // A token loaded from an earlier run hasn't passed through the change handler, so it is
    // registered here.
    KeepOutOfLogs(token);
    if (!_dataChangedNotifier) return;
    // Subscribes last, because the handlers of these events use settings such as `token` and
    // `playerId`, which must exist by then.
    _dataChangedNotifier->Subscribe<model::Login>(this);
    _dataChangedNotifier->Subscribe<model::Player>(this);
}

// Fields that aren't settings, such as `observedBattles`, keep their values here and in
// `ClearPlayer`.
void LocalDataManager::ClearAll() {
    _logger->Info("clearing all data");
    _player.DeleteAll();
    _shared.DeleteAll();
}

// The player's group also holds the token and the server type, so both are deleted, too.
void LocalDataManager::ClearPlayer() {
    _logger->Info("clearing player data");
    _player.DeleteAll();
}

void LocalDataManager::StoreTokenAgain() {
    // Without this check, a token that is stored but can't be decrypted could be replaced by an
    // empty value, and `IsTokenLost` could no longer detect it.
    if (HasToken()) token.Set(token.Get());
}

void LocalDataManager::OnEvent(const model::Login& login) {
    const Text newToken = ValueOf(login.token);
    // A response without a token leaves the stored one in place instead of wiping it.
    if (!newToken || newToken->empty()) return;
    _logger->Info("setting token: ");
    token.Set(newToken);
}

void LocalDataManager::OnEvent(const model::Player& player) {
    if (_dataChangedNotifier)
        _dataChangedNotifier->Rise(
            std::make_shared<const model::DailyReloadTimestampChangedEventData>(dailyReloadTimestamp.Get()));
    // Updates that arrive before the login's response may lack the timestamp.
    if (player.dailyReloadTimestamp) dailyReloadTimestamp.Set(player.dailyReloadTimestamp->Value());
    const std::int64_t id = ValueOf(player.id);
    // With 5 stored, updates with the id 5 or 0 stop here, while the id 8 is stored and resets the
    // choices below. Without this check, each update of the same player would wipe them.
    if (id == 0 || id == playerId.Get()) return;
    playerId.Set(id);
    // Another player has logged in, who may not own the items of these looks, or may not have enough energy
    // for the chosen multiplier.
    maleLook.Set({});
    femaleLook.Set({});
    // This is an index, so 0 chooses the first multiplier.
    rollMultiplier.Set(0);
}

// Static and independent of the settings, so the constructor can call it while `preferredLanguage`
// is still being created.
std::string LocalDataManager::GetDefaultLanguage() {
    const std::string language = framework::Services::Initialized()
                                     ? framework::Services::Core()->DeviceInfo().Locale()->LanguageCode()
                                     : "";
    // Covers both core services that aren't initialized yet and a locale that reports no code.
    return language.empty() ? "en" : language;
}

}  // namespace game
