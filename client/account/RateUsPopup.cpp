/*
 * Turns each of the player's decisions into one `Rate` request with a number of stars: 5 for
 * praise, 4 for the feedback form and -1 for declining. The popup closes in the callback given to
 * `Rate`, which also opens the store, shows the reward or sets the time of the next reminder.
 * `_isRated` lets one request through at a time. `OnSetup` and a lost request reset it through
 * `AllowRating`.
 */
#include "client/account/RateUsPopup.h"

#include "client/account/MailAddress.h"
#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "client/notices/ErrorNotifier.h"
#include "client/start/StorePage.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/ItemConfigs.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using framework::Bind;
using game::model::Root;

namespace {

constexpr std::int64_t MINUTE_IN_SECONDS = 60;

}  // namespace

void RateUsPopup::Describe(engine::Descriptor<RateUsPopup>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&RateUsPopup::_suggestionsInputField, &RateUsPopup::_emailInputField,
                     &RateUsPopup::_panelSwitch, &RateUsPopup::_sendFeedbackButton, &RateUsPopup::_reward>();
    d.Methods<&RateUsPopup::OnRateFourOrLessButtonPressed, &RateUsPopup::OnRateGreatButtonPressed,
              &RateUsPopup::OnSendFeedbackButtonPressed, &RateUsPopup::OnCloseButtonPressed>();
}

void RateUsPopup::OnRateFourOrLessButtonPressed() {
    _panelSwitch->SetState(State::FeedbackForm);
}

void RateUsPopup::OnRateGreatButtonPressed() {
    // Both steps wait until `Rate` finishes, so a rating that got lost leaves the popup open for
    // another try.
    const auto finish = [this] {
        OpenStorePage();
        ClaimRewardAndClose();
    };
    Rate("", "Great!", 5, Bind(this, finish));
}

void RateUsPopup::OnSendFeedbackButtonPressed() {
    if (!IsMailAddress(_emailInputField->Text())) return ErrorNotifier::ShowAlert("T_RATE_US_INVALID_EMAIL");
    if (_suggestionsInputField->Text().empty()) return ErrorNotifier::ShowAlert("T_RATE_US_NO_FEEDBACK");
    // Comes after both checks, so that a rejected form can be corrected and sent again.
    _sendFeedbackButton->SetInteractable(false);
    Rate(_emailInputField->Text(), _suggestionsInputField->Text(), 4,
         Bind<&RateUsPopup::ClaimRewardAndClose>(this));
}

void RateUsPopup::OnCloseButtonPressed() {
    const auto finish = [this] {
        const auto* const settings = GameServices::Data(&Root::staticGameSettings);
        // Without settings, the delay is 0 minutes, so the stored time is the current one.
        RemindAfter(settings ? settings->rateUsCancelMinutes : 0);
        Close();
    };
    Rate("", "No thanks", -1, Bind(this, finish));
}

void RateUsPopup::OnSetup(const framework::PanelConfig* config, int tabIndex) {
    GamePanel::OnSetup(config, tabIndex);
    // The popup may have been left on the feedback form.
    _panelSwitch->SetState(State::RateUs);
    AllowRating();
    const std::int32_t energy = GameServices::Data(&Root::setup, &game::model::Setup::ratePopupEnergy);
    // The limit must come before the cast: an energy of -1 would become 18446744073709551615.
    const game::model::EnergyItemConfig reward(static_cast<std::uint64_t>(std::max(energy, 0)));
    _reward->Setup(&reward);
    if (auto* const localData = GameServices::LocalData())
        localData->rateUsPopupShownCount.Set(localData->rateUsPopupShownCount.Get() + 1);
}

void RateUsPopup::Rate(std::string_view email, std::string_view message, std::int32_t stars,
                       std::function<void(bool)> onFinished) {
    auto* const game = GameServices::Gameplay();
    // Without a game, `||` stops early and the flag stays false. Otherwise `std::exchange` sets
    // the flag and returns its old value, so a second press ends here.
    if (!game || std::exchange(_isRated, true)) return;
    const auto onLost = [this, stars, onFinished] {
        // If the player has declined, it doesn't matter that the message got lost.
        const bool isDone =
            stars < 0 || GameServices::Data(&Root::player, &game::model::Player::gameWasRated);
        // A popup that is no longer active must not finish. In that case, or if the rating isn't
        // recorded in the player's data, the player may rate again.
        if (isDone && Owner().IsActive()) return onFinished(true);
        AllowRating();
    };
    game->gameActions.RateGame(email, message, stars, game->Await(onFinished, Bind(this, onLost)));
}

void RateUsPopup::AllowRating() {
    _isRated = false;
    _sendFeedbackButton->SetInteractable(true);
}

/// Makes the energy for the rating fly to the top bar, and closes the popup.
void RateUsPopup::ClaimRewardAndClose() {
    HeldValues::FlyIn({PlayerValue::Energy}, engine::View::Main().ToScreen({}));
    Close();
}

void RateUsPopup::RemindAfter(std::int32_t minutes) {
    // The 64-bit constant widens the product: 40000000 minutes are 2400000000 seconds, which 32
    // signed bits can't hold.
    if (auto* const localData = GameServices::LocalData())
        localData->nextRateUsPopupTs.Set(GameServices::GetCurrentTimestamp() + minutes * MINUTE_IN_SECONDS);
}

}  // namespace client
