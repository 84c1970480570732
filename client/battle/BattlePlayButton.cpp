/*
 * Rolls the dice for one line of a battle, after checking the battle and the player's energy. A
 * roll without enough energy is still sent once, because the response may bring an offer, and
 * `_waitingForEnergyOffer` marks this state. `OnOffer` then shows the offer, or `OnRollFinished`
 * shows a message if the roll fails without one. Dice are thrown only for a roll that was sent
 * outside this state.
 */
#include "client/battle/BattlePlayButton.h"

#include <algorithm>

#include "client/core/BattleLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"
#include "framework/ui/TimeFormatter.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/localdata/StoredTime.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/rules/PlayerHandler.h"
#include "game/rules/PlayerOffers.h"

namespace client {

using framework::ValueOf;
using game::model::Player;
using game::model::RollSlotType;
using game::model::Root;

namespace {

void Warn(std::string_view text) {
    if (auto* const log = framework::Services::Log()) log->Warning(text);
}

}  // namespace

void BattlePlayButton::Describe(engine::Descriptor<BattlePlayButton>& d) {
    d.Base<PlayButton>();
    d.Fields<&BattlePlayButton::_forcedMove>();
    d.Methods<&BattlePlayButton::ShowRateUsPopup>();
}

void BattlePlayButton::ShowRateUsPopup() {
    PanelsManager::Show(PanelType::RateUsPopup);
}

// More than a query: it can open a popup or an offer, show a message, switch off automatic mode
// and change `_waitingForEnergyOffer`.
bool BattlePlayButton::CanPlay() {
    if (!CanRun()) return false;
    // Both values are dereferenced further down and in `Run`, so they must exist from here on.
    if (!LineNo() || !BattleId()) {
        Warn("not battle data to roll");
        return false;
    }
    // The multiplier is the energy that a roll needs: with a multiplier of 5, an energy of 5 is
    // enough and 4 isn't.
    if (GameServices::Data(&Root::player, &Player::energy) >= Multiplier().GetMultiplier()) {
        _waitingForEnergyOffer = false;
    } else {
        if (ShowEnergyOffer()) {
            SetAutoMode(false);
            return false;
        }
        // The first attempt sets the flag and goes on, so that the roll can bring an offer. If the
        // flag was already set, the message appears at once and nothing is sent.
        if (std::exchange(_waitingForEnergyOffer, true)) {
            ShowMissingEnergy();
            SetAutoMode(false);
            return false;
        }
    }
    const auto battle = FindBattle(*BattleId());
    if (battle && !battle->Actions().IsLineFinished(*LineNo(), GameServices::GetCurrentTimestamp()))
        return true;
    // Reached if the battle is missing or its line is finished. Only the missing battle is logged,
    // as a finished line is a normal end.
    SetAutoMode(false);
    if (!battle) Warn(framework::SafeFormat("battle is null, battle id: {0}", *BattleId()));
    return false;
}

bool BattlePlayButton::Run() {
    if (!CanPlay()) return false;
    const auto send = [this](game::ResultCallback onFinish) {
        const bool isForced = framework::Services::Core()->DevTools().Enabled();
        // `CanPlay` has checked the line and the battle, so both can be dereferenced.
        // `_forcedMove` has an effect only while the developer tools are enabled.
        game::BattleRoll roll{.multiplier = Multiplier().GetMultiplier(),
                              .line = *LineNo(),
                              .battleId = *BattleId(),
                              .isAuto = IsAutoMode(),
                              .forcedMove = isForced ? _forcedMove : RollSlotType::None,
                              .onFinish = std::move(onFinish)};
        if (_waitingForEnergyOffer) roll.onOffer = framework::Bind<&BattlePlayButton::OnOffer>(this);
        return Roll(roll);
    };
    const bool isSent = SendRoll(send, framework::Bind<&BattlePlayButton::OnRollFinished>(this));
    if (_waitingForEnergyOffer) SetAutoMode(false);
    // A roll that was sent in the hope of an offer returns false like one that wasn't sent, and no
    // dice are thrown.
    if (!isSent || _waitingForEnergyOffer) return false;
    ThrowDice();
    return true;
}

bool BattlePlayButton::Roll(const game::BattleRoll& roll) {
    auto* const game = GameServices::Gameplay();
    return game && game->battleActions.BattleRollDices(roll);
}

void BattlePlayButton::ShowMissingEnergy() const {
    auto* const texts = GameServices::Localization();
    const auto* const handler = GameServices::GetService<game::PlayerHandler>();
    if (!texts || !handler) return;
    // Some energy can still be too little for the multiplier, so this case has its own text.
    const bool hasSome = GameServices::Data(&Root::player, &Player::energy) > 0;
    // Energy that is already due arrives with the next response, so the wait is at least one second.
    const std::int64_t seconds =
        std::max<std::int64_t>(handler->NextEnergyTimestamp() - GameServices::GetCurrentTimestamp(), 1);
    const std::string wait = framework::TimeFormatter::FormatToHumanReadable(seconds, 2, texts);
    const framework::FormatArgument arguments[] = {wait};
    // Raise an event instead of showing the message at once. If the server has refused the roll, this message
    // then replaces the server's.
    game::model::RaiseEvent<game::model::ErrorEventData>(
        texts->Translate(hasSome ? "T_LITTLE_ENERGY" : "T_NO_ENERGY", arguments));
}

// A failure leaves the flag set, so the next attempt without enough energy shows the message
// without sending a roll. If an offer came first, `OnOffer` has cleared the flag and no message
// appears.
void BattlePlayButton::OnRollFinished(bool success) {
    if (success)
        _waitingForEnergyOffer = false;
    else if (_waitingForEnergyOffer)
        ShowMissingEnergy();
}

void BattlePlayButton::OnOffer() {
    // Cleared at once and not in the next frame, so that a failure reported in between doesn't
    // show the message about missing energy as well.
    _waitingForEnergyOffer = false;
    const auto show = [this] { ShowEnergyOffer(); };
    // Wait for the next frame, in which the event for the offer is raised: `GetPromoOffer` doesn't find the
    // offer before that.
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithFrames(1, framework::Bind(this, show));
}

bool BattlePlayButton::ShowEnergyOffer() {
    // `OnOffer` calls this a frame later, when the button may have become inactive.
    if (!Owner().IsActive()) return false;
    // The popup takes precedence over an offer. It also returns true, so `CanPlay` stops the roll
    // in both cases.
    if (ShouldShowRateUsPopup()) {
        ShowRateUsPopup();
        return true;
    }
    auto* const game = GameServices::Gameplay();
    const auto product = game ? game->PlayerOffers().energyOffers.GetPromoOffer() : nullptr;
    if (!product) return false;
    PanelsManager::Show(PanelType::EnergyBattleOffer, EnergyBattleOfferConfig{product});
    return true;
}

bool BattlePlayButton::ShouldShowRateUsPopup() const {
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    const auto* const player = GameServices::Data(&Root::player);
    const auto* const localData = GameServices::LocalData();
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    if ((settings && !settings->rateUsPopupEnabled) || GameServices::IsAnyTutorialActive()) return false;
    if (player && ValueOf(player->gameWasRated)) return false;
    if (player && player->level && settings && player->level->Value() < settings->rateUsRequiredLevel)
        return false;
    // Converts minutes to seconds, with 64 bits to avoid an overflow: 1440 minutes give 86400
    // seconds.
    const std::int64_t longestWait = settings ? std::int64_t{60} * settings->rateUsCancelMinutes : 0;
    // Without local data the next time is 0, so the wait doesn't hold back the popup.
    const std::int64_t next =
        localData ? game::PlausibleTimeOrZero(localData->nextRateUsPopupTs.Get(), now + longestWait) : 0;
    if (!BattleId() || now < next) return false;
    const auto battle = FindBattle(*BattleId());
    if (battle && IsBadMomentForPopups(*battle)) return false;
    const std::int32_t shown = localData ? localData->rateUsPopupShownCount.Get() : 0;
    // The first showing isn't a repeat, hence `<=`: with 2 repeats, the counts 0, 1 and 2 pass and
    // 3 doesn't. Without settings only a count of 0 passes.
    return shown <= (settings ? settings->rateUsMaxRepeats : 0);
}

}  // namespace client
