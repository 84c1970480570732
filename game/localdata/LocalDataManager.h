#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "framework/core/EventsHub.h"
#include "framework/core/ICustomService.h"
#include "framework/localdata/LocalDataGroup.h"
#include "framework/localdata/SealedLocalDataStorage.h"
#include "game/model/ServerType.h"

namespace game {

namespace model {
class Login;
class Player;
}  // namespace model

/// The settings that the game stores on this device, and a few values that are only kept until the app quits.
class LocalDataManager final : public framework::ICustomService,
                               public framework::IEventListener<model::Login>,
                               public framework::IEventListener<model::Player>,
                               public framework::WeakTarget {
public:
    template <class T>
    using Setting = framework::LocalDataSetting<T>;
    using Text = std::optional<std::string>;
    using Ids = std::vector<std::int64_t>;
    using SkinIds = std::vector<std::uint64_t>;
    using Timestamps = framework::OrderedMap<std::int64_t, std::uint64_t>;

    /// `dataChangedNotifier` may be null. Changes then raise no events, and new logins aren't stored.
    LocalDataManager(framework::ILogger& logger, framework::ILocalDataStorage& storage,
                     platform::IKeyStore& keyStore, framework::EventsHub* dataChangedNotifier);

    void ClearAll();
    /// Keeps the settings that belong to the device.
    void ClearPlayer();
    bool HasToken() const { return !token.Get().value_or("").empty(); }
    /// Whether a token is stored but can't be decrypted, for example because the device's data was restored
    /// from a backup, which doesn't include the key.
    bool IsTokenLost() const { return !HasToken() && _secrets.HasUnopened(token.Tag()); }
    /// Stores the token again, in case the key store was busy when it arrived: the server sends it only once.
    void StoreTokenAgain();

    void OnEvent(const model::Login& login) override;
    void OnEvent(const model::Player& player) override;

    /// The language of the device, or "en" if it isn't known.
    static std::string GetDefaultLanguage();

private:
    /// Returns a handler that raises an event without fields whenever the setting is set.
    template <class TEvent>
    auto Raising();

    const std::unique_ptr<framework::ILogger> _logger;
    framework::EventsHub* const _dataChangedNotifier;
    framework::SealedLocalDataStorage _secrets;
    framework::LocalDataGroup _player;
    framework::LocalDataGroup _shared;

public:
    // Declared after the groups, because the groups create the settings.

    /// Battles whose updates this client has requested and not cancelled since.
    Ids observedBattles;
    /// Battles whose preview has already scrolled to the player's line.
    Ids scrolledToLines;
    Ids seenFlashOfferPopups;
    bool showWelcomeInGuildAnimation = false;
    bool showGuildRecommendationPanel = false;
    /// True until the loading time of this run's first loading screen has been measured.
    bool firstGameLoadingPanel = true;
    /// The player whose Facebook friends have been sent to the server in this run.
    std::int64_t friendsSentFor = 0;

    /// Authorizes the player's requests. Empty after logging out.
    Setting<Text>& token;
    /// The times of the last messages that the player has read, in nanoseconds. The keys are the ids of the
    /// other guilds, with 0 for the chat of the player's own guild.
    Setting<Timestamps>& chatLastReadMessages;
    /// The same times for the chats of boss events. The keys are the events' ids in the battle log.
    Setting<Timestamps>& chatLastReadEventMessages;
    Setting<std::int64_t>& giftsLastSeenTs;
    Setting<SkinIds>& seenSkins;
    /// The skins that the player owned at the last check for new ones.
    Setting<SkinIds>& playerSkins;
    Setting<std::int64_t>& newSkinTs;
    Setting<std::int64_t>& heroPanelSeenTs;
    Setting<std::int64_t>& heroEditPanelSeenTs;
    Setting<std::int64_t>& seasonPointsChangedTs;
    Setting<std::int64_t>& seasonPassPanelSeenTs;
    Setting<std::int32_t>& seasonPassLastReachedMilestoneNo;
    Setting<bool>& askedForNotifications;
    Setting<std::optional<std::vector<framework::OrderedMap<std::string, framework::Json>>>>&
        scheduledNotifications;
    Setting<bool>& useLocalNotifications;
    Setting<std::optional<framework::OrderedMap<std::string, bool>>>& enabledNotificationTypes;
    Setting<Text>& socialLoginUserId;
    Setting<framework::OrderedMap<std::int64_t, std::int64_t>>& shopPromotions;
    Setting<Ids>& seenEnergyOffers;
    Setting<Ids>& seenGemOffers;
    Setting<Ids>& seenSpecialOffers;
    Setting<Ids>& seenChainOffers;
    Setting<Ids>& seenFlashOffers;
    Setting<bool>& privacyPolicyAccepted;
    Setting<model::ServerType>& serverType;
    Setting<Text>& streamingAssetsInstalledVersion;
    Setting<std::int64_t>& dailyReloadTimestamp;
    Setting<Ids>& seenChests;
    Setting<Ids>& seenGuildInvitation;
    Setting<Ids>& seenGuildRecommendation;
    Setting<std::int64_t>& playerId;
    Setting<bool>& firstGameStartEver;
    /// An index into the list of multipliers.
    Setting<std::int32_t>& rollMultiplier;
    Setting<bool>& changeServer;
    Setting<std::int64_t>& nextUpdateReminderTs;
    Setting<bool>& seenGuildMasterTips;
    Setting<bool>& seenGuildMasterChatTips;
    Setting<bool>& seenGuildMasterPinMessageTips;
    Setting<std::int32_t>& savedSeasonNo;
    Setting<bool>& seenSeasonPlayerRankingRewards;
    Setting<std::int32_t>& seenFriendsCount;
    Setting<std::string>& preferredLanguage;
    Setting<std::int32_t>& seasonInfoShown;
    Setting<std::optional<SkinIds>>& maleLook;
    Setting<std::optional<SkinIds>>& femaleLook;
    Setting<std::int64_t>& nextRateUsPopupTs;
    Setting<std::int32_t>& rateUsPopupShownCount;
    Setting<bool>& showPlayAsAGuestButton;
    /// Battle ids of boss events, not the ids of the bosses: the same boss can return.
    Setting<Ids>& seenSeasonEventPopups;
    Setting<Ids>& seenGuildApplications;
};

}  // namespace game
