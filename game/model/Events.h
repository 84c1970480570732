#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Math.h"
#include "engine/data/EnumNames.h"
#include "framework/core/EventsHub.h"
#include "framework/databinding/Bridge.h"
#include "game/model/ServerType.h"

/// Events that parts of the game raise on the events hub, in addition to the nodes of the state tree.
namespace game::model {

class BattleData;
class IPlayerMount;
class IPlayerSkin;

enum class GameState : std::int32_t {
    None = 0,
    Startup = 1,
    CreatePlayer = 2,
    PlayerLoggedIn = 3,
    Critical = 4,
    UpdateRequired = 5,
    Maintenance = 6,
    SoftReloadStarted = 7,
    SoftReloadFinished = 8,
    HardReloadStarted = 9,
    HardReloadFinished = 10
};

/// The game has entered a state. `error` is the server's error for `Critical`, and the required version for
/// `UpdateRequired`.
struct GameStateEventData final : framework::IEventData {
    explicit GameStateEventData(GameState s, framework::Text e = {}) : state(s), error(std::move(e)) {}
    std::string ToString() const override;

    const GameState state;
    const framework::Text error;
};

/// Blocks the player's input while certain requests are pending, or unblocks it.
struct MessageEventData final : framework::IEventData {
    MessageEventData(bool b, std::string r) : block(b), reason(std::move(r)) {}

    const bool block;
    const std::string reason;
};

/// A message that is shown to the player, usually an error.
struct ErrorEventData final : framework::IEventData {
    explicit ErrorEventData(std::string m) : message(std::move(m)) {}

    const std::string message;
};

struct PaymentEventData final : framework::IEventData {
    enum class StateType : std::int32_t { Unknown = 0, Started = 1, Finished = 2 };

    explicit PaymentEventData(StateType s) : state(s) {}

    const StateType state;
};

enum class CoverType : std::int32_t { None = 0, InputBlock = 1, UI = 2, All = 3 };

/// Shows or hides a cover over the screen.
struct CoverEnabledEventData final : framework::IEventData {
    CoverEnabledEventData(CoverType t, bool e, engine::Color c, bool b)
        : type(t), enabled(e), color(c), blockRaycast(b) {}

    const CoverType type;
    const bool enabled;
    const engine::Color color;
    /// Whether the cover blocks touches.
    const bool blockRaycast;
};

/// Raised after each `Player` event, with the time of the daily reload that was stored before. If the
/// player's `dailyReloadTimestamp` is later, a new day has begun.
struct DailyReloadTimestampChangedEventData final : framework::IEventData {
    explicit DailyReloadTimestampChangedEventData(std::int64_t previous)
        : previousReloadTimestamp(previous) {}

    const std::int64_t previousReloadTimestamp;
};

struct ChatTabOpenedEventData final : framework::IEventData {
    explicit ChatTabOpenedEventData(std::int32_t index) : tabIndex(index) {}

    const std::int32_t tabIndex;
};

/// The home screen shows another message. `key` is empty if there is none.
struct HomeMessageKeyChangesEventData final : framework::IEventData {
    explicit HomeMessageKeyChangesEventData(std::string k) : key(std::move(k)) {}

    const std::string key;
};

struct ServerChangedEventData final : framework::IEventData {
    explicit ServerChangedEventData(ServerType type) : serverType(type) {}

    const ServerType serverType;
};

struct SkinChangedEventData final : framework::IEventData {
    SkinChangedEventData(std::int64_t id, std::shared_ptr<const IPlayerSkin> s,
                         std::shared_ptr<const IPlayerMount> m)
        : playerId(id), skin(std::move(s)), mount(std::move(m)) {}

    const std::int64_t playerId;
    const std::shared_ptr<const IPlayerSkin> skin;
    const std::shared_ptr<const IPlayerMount> mount;
};

/// The changes that one server update makes to the battle that a screen follows, or the result of the
/// player's roll.
struct BattleActionEventData final : framework::IEventData {
    BattleActionEventData(std::shared_ptr<const BattleData> d, bool force)
        : data(std::move(d)), forceUpdate(force) {}

    const std::shared_ptr<const BattleData> data;
    const bool forceUpdate;
};

/// The login of a soft reload has succeeded.
struct PlayerLoggedInEventData final : framework::IEventData {};
/// Raised after a soft reload: screens have to request their data again.
struct RefreshDataEventData final : framework::IEventData {};
/// Requests the end of the running tutorial.
struct StopTutorialEventData final : framework::IEventData {};
struct TutorialStoppedEventData final : framework::IEventData {};
struct TutorialBlockedInputClicked final : framework::IEventData {};
struct UpdateOffersEventData final : framework::IEventData {};

// Badges listen to these events. Most of them say that the player has seen something.
struct SeenOffersUpdatedEventData final : framework::IEventData {};
struct ChatReadMessagesEventData final : framework::IEventData {};
struct GiftsSeenEventData final : framework::IEventData {};
struct SeenSkinsEventData final : framework::IEventData {};
struct HeroPanelSeenEventData final : framework::IEventData {};
struct HeroEditPanelSeenEventData final : framework::IEventData {};
struct SeasonPointsChangedEventData final : framework::IEventData {};
struct SeasonPassPanelSeenEventData final : framework::IEventData {};
struct SeenPlayerRankingRewardsEventData final : framework::IEventData {};
struct FriendsPanelSeenEventData final : framework::IEventData {};
struct GuildApplicationSeenEventData final : framework::IEventData {};
struct GuildInvitationsSeenEventData final : framework::IEventData {};
struct GuildRecommendationSeenEventData final : framework::IEventData {};

/// Does nothing if there are no services.
void RaiseEvent(std::shared_ptr<const framework::IEventData> event);
template <std::derived_from<framework::IEventData> TEvent, class... Args>
void RaiseEvent(Args&&... args) {
    RaiseEvent(std::make_shared<const TEvent>(std::forward<Args>(args)...));
}

}  // namespace game::model

template <>
struct engine::EnumNames<game::model::CoverType> {
    using Type = game::model::CoverType;
    static constexpr std::pair<std::string_view, Type> VALUES[] = {
        {"None", Type::None}, {"InputBlock", Type::InputBlock}, {"UI", Type::UI}, {"All", Type::All}};
};

template <>
struct engine::EnumNames<game::model::GameState> {
    using State = game::model::GameState;
    static constexpr std::pair<std::string_view, State> VALUES[] = {
        {"None", State::None},
        {"Startup", State::Startup},
        {"CreatePlayer", State::CreatePlayer},
        {"PlayerLoggedIn", State::PlayerLoggedIn},
        {"Critical", State::Critical},
        {"UpdateRequired", State::UpdateRequired},
        {"Maintenance", State::Maintenance},
        {"SoftReloadStarted", State::SoftReloadStarted},
        {"SoftReloadFinished", State::SoftReloadFinished},
        {"HardReloadStarted", State::HardReloadStarted},
        {"HardReloadFinished", State::HardReloadFinished}};
};
