/*
 * Checks that settings survive a restart, raise their events and keep the login token out of files
 * and logs. The fixture builds a settings manager on top of a storage file and can replace both
 * objects to imitate a new run of the game. Updates are raised through the events hub as tree
 * nodes, which is how the manager learns of tokens and players. Names of raised events are read
 * back from the log, so each call that takes them also consumes the log lines.
 */
#include "engine/core/Files.h"
#include "framework/core/KnownSecrets.h"
#include "framework/databinding/Root.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/localdata/SealedLocalDataStorage.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game {
namespace {

using framework::Lines;

class LocalDataManagerTest : public framework::ServicesFixture {
protected:
    LocalDataManagerTest() {
        // The tests recognise events by their log lines, so `TakeEvents` would return nothing
        // without this.
        Create().EventsHub().SetLoggingEnabled(true);
        Restart();
    }

    // Handles pending events first, while the old manager still exists. The manager is destroyed
    // before the storage that it was given and created after it, so the new one can know only what
    // was stored.
    void Restart() {
        locator->Tick();
        data.reset();
        storage.reset();
        storage.emplace(*locator, "QX", "storage.dat");
        data.emplace(locator->Logger(), *storage, keys, &locator->EventsHub());
        // Drops what was logged while loading, so the next `TakeEvents` reports only the test's
        // own actions.
        TakeLines();
    }
    template <class TNode>
    void RaiseUpdate(std::string_view json) {
        // The tick delivers the event, so the manager has dealt with the update by the time this
        // returns.
        locator->EventsHub().Rise(framework::ReadTree<TNode>(json));
        locator->Tick();
    }
    /// Returns the names of the events since the last call.
    std::string TakeEvents() {
        constexpr std::string_view START = "[EVENTS_HUB] rising event: ";
        locator->Tick();
        std::string events;
        for (const std::string& line : TakeLines())
            if (const auto at = line.find(START); at != std::string::npos)
                events += line.substr(at + START.size(), line.find('\n', at) - at - START.size()) + " ";
        // Each name is followed by a space, so two events give "Player
        // DailyReloadTimestampChangedEventData ". A name ends at the line break; if there is none,
        // the length passed to `substr` is too large and is cut at the end of the text.
        return events;
    }

    // Lives outside the objects that `Restart` replaces, so a token sealed before a restart can be
    // opened after it.
    platform::FileKeyStore keys{folder.path / "key"};
    std::optional<framework::JsonFileLocalDataStorage> storage;
    // Declared after `storage`, so it is also destroyed first when the fixture ends.
    std::optional<LocalDataManager> data;
};

TEST_F(LocalDataManagerTest, SettingsAreStoredAndRaiseEvents) {
    struct Case {
        // A plain function pointer is enough because the lambdas capture nothing, and it allows
        // the table to be `constexpr`.
        void (*set)(LocalDataManager& data);
        std::string_view tag;
        std::string_view stored;
        // Stays empty for settings that change without raising an event, such as the accepted
        // privacy policy. The test then checks that no event was raised.
        std::string_view event = "";
    };
    using Data = LocalDataManager;
    constexpr Case CASES[] = {
        {[](Data& d) {
             // This is the largest unsigned 64-bit number. It would be changed by a detour through
             // a signed integer or a `double`, so it shows that message ids are stored exactly.
             d.chatLastReadMessages.Set({{4, 18446744073709551615u}});
         },
         "PLAYER__chat_last_read_messages", R"({"4":18446744073709551615})", "ChatReadMessagesEventData "},
        {[](Data& d) {
             d.chatLastReadEventMessages.Set({{0, 7}});
         },
         "PLAYER__chat_last_read_event_messages", R"({"0":7})", "ChatReadMessagesEventData "},
        {[](Data& d) { d.giftsLastSeenTs.Set(5); }, "PLAYER__gifts_last_seen_ts", "5", "GiftsSeenEventData "},
        {[](Data& d) {
             d.seenSkins.Set({1, 2});
         },
         "PLAYER__seen_skins", "[1,2]", "SeenSkinsEventData "},
        {[](Data& d) { d.heroPanelSeenTs.Set(5); }, "PLAYER__hero_panel_seen_ts", "5",
         "HeroPanelSeenEventData "},
        {[](Data& d) { d.heroEditPanelSeenTs.Set(5); }, "PLAYER__hero_edit_panel_seen_ts", "5",
         "HeroEditPanelSeenEventData "},
        {[](Data& d) { d.seasonPointsChangedTs.Set(5); }, "PLAYER__season_points_changed_ts", "5",
         "SeasonPointsChangedEventData "},
        {[](Data& d) { d.seasonPassPanelSeenTs.Set(5); }, "PLAYER__season_pass_panel_seen_ts", "5",
         "SeasonPassPanelSeenEventData "},
        {[](Data& d) { d.serverType.Set(model::ServerType::TimeShift); }, "PLAYER__server_type", "2",
         "ServerChangedEventData "},
        {[](Data& d) { d.seenSeasonPlayerRankingRewards.Set(true); },
         "PLAYER__seen_season_player_ranking_rewards", "true", "SeenPlayerRankingRewardsEventData "},
        {[](Data& d) { d.seenFriendsCount.Set(3); }, "PLAYER__seen_friends_count", "3",
         "FriendsPanelSeenEventData "},
        {[](Data& d) { d.preferredLanguage.Set("fr"); }, "SHARED__preferred_language_v3", "fr",
         "LocalizationChangedEvent "},
        {[](Data& d) { d.useLocalNotifications.Set(false); }, "PLAYER__use_local_notifications_v2", "false"},
        {[](Data& d) {
             d.scheduledNotifications.Set({{{{"id", 3}, {"text", "hi"}}}});
         },
         "PLAYER__scheduled_notifications", R"([{"id":3,"text":"hi"}])"},
        {[](Data& d) { d.privacyPolicyAccepted.Set(true); }, "SHARED__privacy_policy_accepted", "true"},
    };
    for (const Case& c : CASES) {
        c.set(*data);
        EXPECT_EQ(storage->LoadText(c.tag), c.stored);
        EXPECT_EQ(TakeEvents(), c.event) << c.tag;
    }
    Restart();
    // Reads the large id back from the file, as the check in the loop covers only the writing.
    EXPECT_EQ(*data->chatLastReadMessages.Get().Find(4), 18446744073709551615u);

    // Clears the settings whose tags begin with "PLAYER__" and keeps the "SHARED__" ones, so
    // language and privacy consent outlast a change of player. Cleared settings return to their
    // defaults, which is `true` for notifications.
    data->ClearPlayer();
    EXPECT_EQ(data->seenFriendsCount.Get(), 0);
    EXPECT_TRUE(data->useLocalNotifications.Get());
    EXPECT_EQ(data->preferredLanguage.Get(), "fr");
    EXPECT_TRUE(data->privacyPolicyAccepted.Get());
    data->ClearAll();
    EXPECT_EQ(data->preferredLanguage.Get(), LocalDataManager::GetDefaultLanguage());
}

TEST_F(LocalDataManagerTest, TokenIsStoredEncrypted) {
    RaiseUpdate<model::Login>(R"({"id": 4, "token": "secret"})");
    // Neither an empty token nor an update without one may replace the stored token, or the player
    // would be logged out by an unrelated update.
    RaiseUpdate<model::Login>(R"({"token": ""})");
    RaiseUpdate<model::Login>("{}");
    EXPECT_EQ(data->token.Get(), "secret");
    Restart();
    EXPECT_EQ(data->token.Get(), "secret");
    // The token is readable through the manager after the restart, but its plain text must appear
    // neither in the file nor in the log.
    EXPECT_EQ(engine::ReadFile(folder.path / "vorlith/storage.dat")->find("secret"), std::string::npos);
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);
}

TEST_F(LocalDataManagerTest, PlayerUpdateStoresIdAndDailyReloadTime) {
    RaiseUpdate<model::Player>(R"({"id": 4, "nj_ts": 100})");
    EXPECT_EQ(TakeEvents(), "Player DailyReloadTimestampChangedEventData ");
    EXPECT_EQ(data->playerId.Get(), 4);
    EXPECT_EQ(data->dailyReloadTimestamp.Get(), 100);
    // An id of 0 doesn't replace the known player, and an absent "nj_ts" leaves the stored time at
    // 100.
    RaiseUpdate<model::Player>(R"({"id": 0})");
    EXPECT_EQ(data->playerId.Get(), 4);
    EXPECT_EQ(data->dailyReloadTimestamp.Get(), 100);
}

TEST_F(LocalDataManagerTest, AnotherPlayerResetsLooksAndRollMultiplier) {
    RaiseUpdate<model::Player>(R"({"id": 4})");
    data->maleLook.Set({{1, 2}});
    data->femaleLook.Set({{3}});
    data->rollMultiplier.Set(4);
    // The comparison with the previous player has to work with the stored id, because this manager
    // has not yet seen an update.
    Restart();
    // The same id and the id 0 both count as no change of player. Only the id 5 below resets the
    // looks and the multiplier.
    for (const char* const same : {R"({"id": 4})", R"({"id": 0})"}) RaiseUpdate<model::Player>(same);
    EXPECT_EQ(data->maleLook.Get(), (LocalDataManager::SkinIds{1, 2}));
    EXPECT_EQ(data->femaleLook.Get(), LocalDataManager::SkinIds{3});
    EXPECT_EQ(data->rollMultiplier.Get(), 4);
    RaiseUpdate<model::Player>(R"({"id": 5})");
    EXPECT_FALSE(data->maleLook.Get());
    EXPECT_FALSE(data->femaleLook.Get());
    EXPECT_EQ(data->rollMultiplier.Get(), 0);
}

TEST_F(LocalDataManagerTest, TokenIsMaskedInAnyText) {
    // Store a token without adding it to `KnownSecrets`, as if an earlier run had stored it.
    framework::SealedLocalDataStorage sealed(locator->Logger(), *storage, keys);
    // Writes under the tag of the real token and with the same keys, so the next manager finds it
    // as its own stored token.
    framework::LocalDataSetting<framework::Text>(sealed, data->token.Tag(), {}).Set("LettersFromBefore");
    Restart();
    // Loading alone must register the token for masking, before any login arrives. A token
    // received by an update, as below, is masked at once.
    EXPECT_EQ(framework::KnownSecrets::Mask("tokne LettersFromBefore"), "tokne ***");
    RaiseUpdate<model::Login>(R"({"id": 4, "token": "LettersOfToday"})");
    EXPECT_EQ(framework::KnownSecrets::Mask("tokne LettersOfToday"), "tokne ***");
}

}  // namespace
}  // namespace game
