/*
 * Extends the gift popup with the rank and score stored in the gift, and gives the player's hero
 * an emotion each time the panel is enabled.
 */
#include "client/events/BossEventRewardPanel.h"

namespace client {

void BossEventRewardPanel::Describe(engine::Descriptor<BossEventRewardPanel>& d) {
    using Panel = BossEventRewardPanel;
    d.Base<GiftPopup>();
    d.RequiredFields<&Panel::_myHero, &Panel::_rank, &Panel::_score>();
    d.Fields<&Panel::_emotion>();
}

void BossEventRewardPanel::Setup(const GiftPopupConfig& config) {
    GiftPopup::Setup(config);
    const auto* const gift = Gift();
    // A missing rank is passed on as `nullopt` rather than 0, which would look like a real value.
    _rank->SetText(gift && gift->rank ? std::optional(gift->rank->Value()) : std::nullopt);
    _score->SetText(gift ? std::optional(gift->score1) : std::nullopt);
}

void BossEventRewardPanel::OnEnable() {
    _myHero->SetupEmotion(_emotion);
}

}  // namespace client
