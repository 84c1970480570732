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

/// What this device remembers for the game between runs, and a few values of this run only.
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

    /// Without an events hub it tells nobody what changes, and doesn't learn of logins.
    LocalDataManager(framework::ILogger& logger, framework::ILocalDataStorage& storage,
                     platform::IKeyStore& keyStore, framework::EventsHub* dataChangedNotifier);

    void ClearAll();
    /// Leaves what belongs to the device.
    void ClearPlayer();
    /// Whether somebody has logged in on this device and not out again.
    bool HasToken() const { return !token.Get().value_or("").empty(); }
    /// A restored copy of the device's data comes without the key that opens the token.
    bool IsTokenLost() const { return !HasToken() && _secrets.HasUnopened(token.Tag()); }
    /// Stores it anew if the key store was busy when it came: the server tells it only once.
    void KeepToken();

    void OnEvent(const model::Login& login) override;
    void OnEvent(const model::Player& player) override;

    /// The device's language, or English.
    static std::string GetDefaultLanguage();

private:
    /// Raises an event without fields after each setting.
    template <class TEvent>
    auto Raising();

    const std::unique_ptr<framework::ILogger> _logger;
    framework::EventsHub* const _dataChangedNotifier;
    framework::SealedLocalDataStorage _secrets;
    framework::LocalDataGroup _player;
    framework::LocalDataGroup _shared;

public:
    // Behind the groups, for those make the settings.

    /// Battles that the server reports to this client because it asked for that.
    Ids observedBattles;
    /// Battles whose preview has scrolled to its lines.
    Ids scrolledToLines;
    Ids seenFlashOfferPopups;
    bool showWelcomeInGuildAnimation = false;
    bool showGuildRecommendationPanel = false;
    /// The first loading screen of this run is still being measured.
    bool firstGameLoadingPanel = true;
    /// Whose friends elsewhere the server has been told of in this run.
    std::int64_t friendsSentFor = 0;

    /// Empty after logging out.
    Setting<Text>& token;
    /// The last read message by the other guild's id, 0 for the own guild's chat.
    Setting<Timestamps>& chatLastReadMessages;
    Setting<Timestamps>& chatLastReadEventMessages;
    Setting<std::int64_t>& giftsLastSeenTs;
    Setting<SkinIds>& seenSkins;
    /// Those owned at the last look.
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
    /// The place in the list of multipliers.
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
    /// The battles against them: the same bosses come again.
    Setting<Ids>& seenSeasonEventPopups;
    Setting<Ids>& seenGuildApplications;
};

}  // namespace game
