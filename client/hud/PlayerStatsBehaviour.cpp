/*
 * Turns each update of the player's data into the numbers of the top bar, but delays what a screen
 * wants to present itself. An update is compared with the previous snapshot, and the differences
 * become records in `_changes`. Screens place and release holds by update number, and `Update`
 * marks the records that have waited long enough as shown. `Follow` then computes what to display
 * from the latest snapshot minus the records that are still pending. Since the target is computed
 * anew each time rather than adjusted step by step, dropping a record is enough to make its amount
 * appear.
 */
#include "client/hud/PlayerStatsBehaviour.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "engine/core/Engine.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerOffers.h"

namespace client {

using game::model::Root;

namespace {

/// How many frames a change waits, so that a screen can still ask to present it.
constexpr int FRAMES_BEFORE_SHOWING = 10;
/// After this many further updates, a change is forgotten, as no screen will present it any more.
constexpr int REMEMBERED_UPDATES = 200;
// A count takes this long however large the change is. Landing icons bring their own duration
// instead.
constexpr float COUNTING_SECONDS = 1;

/// Returns the values in the order of `UpdateType`.
std::array<std::int64_t, 5> Amounts(const PlayerDataDiff& player) {
    return {player.xpFinal, player.energyFinal, player.gemsFinal, player.shieldsFinal, player.level};
}

bool IsPanelLoading() {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    return manager && manager->IsLoadingPanel();
}

template <class... Args>
void Log(std::string_view format, const Args&... args) {
    if (auto* const log = framework::Services::Log()) log->Info(framework::SafeFormat(format, args...));
}

}  // namespace

void PlayerStatsBehaviour::Describe(engine::Descriptor<PlayerStatsBehaviour>& d) {
    using Bar = PlayerStatsBehaviour;
    d.RequiredFields<&Bar::_energyAnimator, &Bar::_xpAnimator, &Bar::_gemsAnimator, &Bar::_shieldsAnimator>();
    // The code below checks each of these for null before using it, and new code has to do the
    // same.
    d.Fields<&Bar::_name, &Bar::_energy, &Bar::_xp, &Bar::_gems, &Bar::_shields, &Bar::_xpProgressBar,
             &Bar::_xpSafeTimer, &Bar::_avatar, &Bar::_energyBadgeSwitch, &Bar::_gemsBadgeSwitch>();
    d.Methods<&Bar::OnClickEnergy, &Bar::OnClickGems>();
}

void PlayerStatsBehaviour::OnClickEnergy() {
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToEnergyConfig());
}

void PlayerStatsBehaviour::OnClickGems() {
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToGemsConfig());
}

void PlayerStatsBehaviour::Awake() {
    Listen(this);
    // Player data that arrived before this component was listening causes no event, so it is read
    // here.
    if (const auto* const player = GameServices::Data(&Root::player)) OnEvent(*player);
}

void PlayerStatsBehaviour::OnEvent(const game::model::Player& player) {
    // A restart empties the player's data until the next login.
    if (!player.id) return;
    if (_avatar)
        _avatar->Setup(ValueOf(player.id), {.level = true, .levelUpdates = false, .countryFlag = true});
    if (_name) _name->SetText(ValueOf(player.name).value_or(""));
    RefreshXpProtection(player);
    Log("getting player data update: {0}", player.UpdateNumber());

    const PlayerDataDiff known = std::exchange(_player, PlayerDataDiff::Create(player));
    // Several updates may arrive in one frame. Use the last one's number, as that update may contain the
    // reward which caused the change.
    if (const auto* const data = GameServices::Data()) _player.updateNumber = data->UpdateNumber();
    // The first data also ends here, as `_playerId` is still 0. Comparing it with an empty
    // snapshot, or with another player's, would present everything the player owns as a gain.
    const std::int64_t playerBefore = std::exchange(_playerId, ValueOf(player.id));
    if (_playerId != playerBefore) return ShowInitialValues();
    const auto before = Amounts(known);
    const auto now = Amounts(_player);
    // For example, if gems go from 50 at update 7 to 80 at update 9, the record covers updates 8
    // and 9 with a difference of 30. A further event with number 9 adds to the same record.
    for (std::size_t i = 0; i < TYPES; ++i) {
        if (now[i] == before[i]) continue;
        const auto type = static_cast<UpdateType>(i);
        Log("will update player stat: {0}", engine::EnumName(type));
        ChangeOf({_player.updateNumber, type}, known.updateNumber).difference += now[i] - before[i];
    }
    // The limits of the level may have changed without the XP.
    ShowXp(_counts[static_cast<std::size_t>(UpdateType::Xp)].shown);
}

void PlayerStatsBehaviour::OnEvent(const GemsUpdateDelay& delay) {
    WaitForUpdate(delay, UpdateType::Gems);
    // Gems from updates up to `_firstUpdate` are already part of the initial values. If 30 gems
    // are won and 20 paid in one update, the difference is 10 but the pending amount is 30. A
    // balance going from 100 to 110 therefore shows 80 first, and 110 after the release.
    if (delay.updateNumber > _firstUpdate && delay.gems > 0)
        ChangeOf({delay.updateNumber, UpdateType::Gems}, delay.updateNumber - 1).won += delay.gems;
}

void PlayerStatsBehaviour::OnEvent(const game::model::Setup&) {
    // The energy limit comes from this data, so the text is set again with the same displayed
    // value.
    if (_playerId != 0) ShowEnergy(_counts[static_cast<std::size_t>(UpdateType::Energy)].shown);
}

void PlayerStatsBehaviour::Update() {
    if (_playerId == 0) return;
    EndWaiting();
    for (std::size_t i = 0; i < TYPES; ++i) {
        const auto type = static_cast<UpdateType>(i);
        Count& count = _counts[i];
        if (count.shown != count.end) {
            count.elapsed += GetEngine().GetClock().Delta();
            // The duration is above 0 here, because `Follow` shows the value at once otherwise,
            // and then nothing is left to count.
            const double share = std::min(1.0, static_cast<double>(count.elapsed / count.duration));
            // If energy goes from 50 to 49 and a fiftieth of the time has passed, the way is
            // -0.02, which rounds down to -1 and shows 49. Gems are cut towards zero and would
            // still show 50.
            const double way = static_cast<double>(count.end - count.start) * share;
            // Round down, so that the first step already shows that a roll costs energy, even a single unit.
            const double step = type == UpdateType::Energy ? std::floor(way) : way;
            Show(type, share < 1 ? count.start + static_cast<std::int64_t>(step) : count.end);
        }
        // This does nothing while the target stays the same, so a count that `Land` has started
        // keeps its own duration.
        Follow(type, COUNTING_SECONDS);
    }
}

void PlayerStatsBehaviour::ShowInitialValues() {
    _changes.clear();
    _firstUpdate = _player.updateNumber;
    const auto amounts = Amounts(_player);
    for (std::size_t i = 0; i < TYPES; ++i) {
        // Set the target along with the displayed value, or the next frame would start to count
        // towards the old one.
        _counts[i].end = amounts[i];
        Show(static_cast<UpdateType>(i), amounts[i]);
    }
}

void PlayerStatsBehaviour::WaitForUpdate(const DataUpdateDelayEventData& delay, UpdateType type) {
    // Number 0 stands for no update, so there is nothing to hold.
    if (delay.updateNumber == 0) return;
    Log("top stats: wait for update number: {0} type: {1}", delay.updateNumber, engine::EnumName(type));
    // Holds are counted: if two screens hold the same update, it takes two releases to free it.
    ++_holds[{delay.updateNumber, type}];
}

auto PlayerStatsBehaviour::ChangeOf(UpdateKey key, std::int32_t after) -> Change& {
    // The range must contain at least `key.number` itself, even if `after` is the same number
    // because two events arrived in one frame.
    Change wanted{key, std::min(after, key.number - 1)};
    // Two ranges overlap if the last number of one lies in the other. A record for updates 5 to 6
    // and a request for 6 to 8 become one record for 5 to 8. The returned reference is valid only
    // until `_changes` is modified again.
    const auto change = std::ranges::find_if(
        _changes, [&](const Change& known) { return known.IsOf(key) || wanted.IsOf(known.key); });
    if (change == _changes.end()) return _changes.emplace_back(wanted);
    change->key.number = std::max(change->key.number, key.number);
    change->after = std::min(change->after, wanted.after);
    return *change;
}

bool PlayerStatsBehaviour::IsHeld(const Change& change) const {
    // A record can cover several updates, and a hold on one of them keeps the whole record back.
    return std::ranges::any_of(_holds, [&](const auto& hold) { return change.IsOf(hold.first); });
}

void PlayerStatsBehaviour::Release(const DataUpdateExecute& release, UpdateType type,
                                   CurrencyAnimator* animator) {
    const UpdateKey key{release.updateNumber, type};
    // Remove this screen's hold before looking at the records, since `isReleased` asks whether
    // other holds remain. A release without a hold is fine and still presents its change.
    if (const auto hold = _holds.find(key); hold != _holds.end() && --hold->second == 0) _holds.erase(hold);
    const auto isReleased = [&](const Change& change) {
        return change.IsOf(key) && change.stage != Change::Stage::Flying && !IsHeld(change);
    };
    // Include changes that are already visible because the screen presents them late: their icons fly as
    // well.
    std::int64_t gained = 0;
    for (const Change& change : _changes)
        if (isReleased(change) && change.Amount() > 0) gained += change.Amount();
    const auto onLanding = [this, type](float duration) { Land(type, duration); };
    // `Animate` is called only if there is an animator, a starting point and a gain. If it returns
    // false, the changes appear without icons.
    const bool flies = animator && release.animationStart != DataUpdateExecute::NOWHERE && gained > 0 &&
                       animator->Animate(release.animationStart, framework::Bind(this, onLanding), gained);
    // Erased records are no longer subtracted by `Follow`, so their amounts appear with the next
    // frame. Flying ones stay until `Land`. Records that were already visible only add to the
    // icons and can go at once.
    std::erase_if(_changes, [&](Change& change) {
        if (!isReleased(change)) return false;
        if (!flies || change.Amount() < 0 || change.stage == Change::Stage::Shown) return true;
        change.stage = Change::Stage::Flying;
        return false;
    });
}

void PlayerStatsBehaviour::Land(UpdateType type, float duration) {
    // This ends all flights of the type, including those from other releases.
    std::erase_if(_changes, [type](const Change& change) {
        return change.key.type == type && change.stage == Change::Stage::Flying;
    });
    // Start the count now instead of leaving it to `Update`, which would use the standard
    // duration.
    Follow(type, duration);
}

void PlayerStatsBehaviour::EndWaiting() {
    // A panel that is still loading may want to present the change.
    const bool isPanelLoading = IsPanelLoading();
    for (Change& change : _changes) {
        if (change.stage != Change::Stage::Waiting) continue;
        // The wait starts over while a panel loads. Otherwise a change becomes visible on the
        // eleventh frame, when the count exceeds 10.
        change.frames = isPanelLoading ? 0 : change.frames + 1;
        const bool isSpentEnergy = change.key.type == UpdateType::Energy && change.Amount() < 0;
        // Only gains are held back. The player knows about losses, such as a price.
        const bool isHeldBack = change.Amount() > 0 && IsHeld(change);
        // No screen presents spent energy, so it doesn't have to wait.
        if (isSpentEnergy || (change.frames > FRAMES_BEFORE_SHOWING && !isHeldBack))
            change.stage = Change::Stage::Shown;
    }
    // Visible records are kept for a while so that a late release can still find their amount. At
    // update 500, those with numbers below 300 are dropped.
    std::erase_if(_changes, [this](const Change& change) {
        return change.stage == Change::Stage::Shown &&
               change.key.number < _player.updateNumber - REMEMBERED_UPDATES;
    });
}

void PlayerStatsBehaviour::Follow(UpdateType type, float duration) {
    const auto index = static_cast<std::size_t>(type);
    std::int64_t value = Amounts(_player)[index];
    // With 80 gems and a pending gain of 30, the bar shows 50. A pending loss is negative, so
    // subtracting it leaves the old, higher value on display.
    for (const Change& change : _changes)
        if (change.key.type == type && change.stage != Change::Stage::Shown) value -= change.Amount();
    // Pending gains can exceed what the player has left, for example 30 held back when only 10
    // remain after a purchase.
    value = std::max<std::int64_t>(value, 0);
    Count& count = _counts[index];
    // Compare with the target, not with the displayed value, so that a running count isn't
    // restarted in each frame.
    if (count.end == value) return;
    const bool counts = type == UpdateType::Energy || type == UpdateType::Gems;
    // Start from the number on display, so that a new target in the middle of a count causes no
    // jump.
    count = {.shown = count.shown, .start = count.shown, .end = value, .duration = duration};
    if (!counts || duration <= 0) Show(type, value);
}

void PlayerStatsBehaviour::Show(UpdateType type, std::int64_t value) {
    // Store the value even if its widget is missing, or `Update` would never see the count reach
    // its end.
    _counts[static_cast<std::size_t>(type)].shown = value;
    switch (type) {
        case UpdateType::Xp:
            return ShowXp(value);
        case UpdateType::Energy:
            return ShowEnergy(value);
        case UpdateType::Gems:
            if (_gems) _gems->SetText(value);
            return;
        case UpdateType::Shields:
            if (_shields) _shields->SetState(static_cast<int>(value));
            return;
        case UpdateType::Level:
            if (_avatar) _avatar->UpdateLevel(static_cast<std::int32_t>(value));
            return;
    }
}

void PlayerStatsBehaviour::ShowXp(std::int64_t value) {
    // While the XP that completed a level is held back, keep the old limits. If the level went
    // from 100 to 200 and the player now has 250 of 400, a displayed 150 still reads 50 of 100.
    // Once 250 is shown, the limits become 200 and 400, which reads 50 of 200.
    if (value >= _player.xpForCurrentLevel || value == _player.xpFinal) {
        _levelStart = _player.xpForCurrentLevel;
        _levelEnd = _player.xpForNextLevel;
    }
    // The span is 0 as long as no limits are known. Text and bar then show 0 instead of dividing
    // by it.
    const std::int64_t span = _levelEnd - _levelStart;
    const std::int64_t gained = span != 0 ? value - _levelStart : 0;
    if (_xp) _xp->SetText(gained, span);
    const double share = span != 0 ? static_cast<double>(gained) / static_cast<double>(span) : 0;
    if (_xpProgressBar) _xpProgressBar->SetValue(static_cast<float>(share));
}

void PlayerStatsBehaviour::ShowEnergy(std::int64_t value) {
    if (!_energy) return;
    const auto* const setup = GameServices::Data(&Root::setup);
    // Without setup data the text gets no limit. The event for that data sets it later.
    const auto limit = setup ? std::optional(ValueOf(setup->energyLimit)) : std::nullopt;
    _energy->SetText(value, limit);
}

void PlayerStatsBehaviour::RefreshXpProtection(const game::model::Player& player) {
    if (!_xpSafeTimer) return;
    const std::int64_t end = ValueOf(player.xpSaveTimestamp);
    if (end < GameServices::GetCurrentTimestamp()) return _xpSafeTimer->StopAndHideTimer();
    // The timer gets the clock as a function, so that it can ask for the current time again.
    _xpSafeTimer->SetTimer(GameServices::GetCurrentTimestamp, end, {});
}

void PlayerStatsBehaviour::RefreshBadges() {
    // Without a running game, both badges get the state for no offer.
    auto* const game = GameServices::Gameplay();
    if (_energyBadgeSwitch)
        _energyBadgeSwitch->SetState(game && game->PlayerOffers().energyOffers.GetPromoOffer());
    if (_gemsBadgeSwitch)
        _gemsBadgeSwitch->SetState(game && game->PlayerOffers().gemOffers.IsPromoOfferAvailable());
}

}  // namespace client
