/*
 * Fills gift cards from the offered choices, sends the chosen gift and animates the cards.
 * FillCards gives each card its gift and number; SendGift later sends that number, while Show,
 * Hide and Idle keep two flags in step with the animator's triggers.
 */
#include "client/battle/GiftPresenter.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gifts.h"

namespace client {

namespace {

constexpr engine::NameHash IDLE("idle");
constexpr engine::NameHash SHOW("show");
constexpr engine::NameHash HIDE("hide");

}  // namespace

void PlayerToHelp::Describe(engine::Descriptor<PlayerToHelp>& d) {
    d.RequiredFields<&PlayerToHelp::_name, &PlayerToHelp::_guild, &PlayerToHelp::_heroImage,
                     &PlayerToHelp::_guildBanner, &PlayerToHelp::_countryFlag>();
}

void PlayerToHelp::Setup(std::int64_t playerId) {
    const Person player = FindPerson(playerId);
    _name->SetText(player.name);
    _guild->SetText(GuildNameOf(player.guildId));
    _heroImage->Setup(playerId, AvatarEmotion::Normal);
    _guildBanner->Setup(player.guildId);
    _countryFlag->Setup(player.countryCode);
}

void GiftPresenter::Describe(engine::Descriptor<GiftPresenter>& d) {
    using Card = GiftPresenter;
    d.RequiredFields<&Card::_giftIcon, &Card::_player, &Card::_rewardAmount, &Card::_animator>();
    d.Fields<&Card::_giftSendEvent>();
    d.Methods<&Card::SendGift, &Card::Show, &Card::Hide, &Card::Idle>();
}

void GiftPresenter::FillCards(const std::vector<engine::Ref<GiftPresenter>>& cards,
                              const game::model::GiftSelect* choices) {
    for (std::int32_t i = 0; i < std::ssize(cards); ++i) {
        const auto& card = cards[static_cast<std::size_t>(i)];
        if (!card) continue;
        // Index 0 gets number 1. An unset card still uses up its index, so the numbers keep
        // matching the places of the choices.
        card->Setup(choices ? choices->GetSelection(i).get() : nullptr, i + 1);
    }
}

void GiftPresenter::Setup(const game::model::GiftToSend* gift, std::int32_t number) {
    _number = number;
    _giftIcon->SetState(gift ? ValueOf(gift->type) : game::model::GiftType::None);
    _player->Setup(gift ? ValueOf(gift->playerId) : 0);
    _rewardAmount->SetText(gift ? ValueOf(gift->amount) : 0);
    Owner().SetActive(true);
}

void GiftPresenter::SendGift() {
    // A tutorial skips the request and goes straight to the event. Otherwise, a request that can't
    // be made leaves the event unraised.
    if (!GameServices::IsAnyTutorialActive()) {
        auto* const game = GameServices::Gameplay();
        if (!game || !game->guildActions.SendBattleGift(_number)) return;
    }
    _giftSendEvent.Raise();
}

void GiftPresenter::Show() {
    // A dimmed card ignores this until Idle clears the flags, while a repeated call on a
    // highlighted card sets the trigger again.
    if (_hidden) return;
    _showed = true;
    Trigger(SHOW);
}

void GiftPresenter::Hide() {
    if (_showed || _hidden) return;
    _hidden = true;
    Trigger(HIDE);
}

void GiftPresenter::Idle() {
    _hidden = false;
    _showed = false;
    Trigger(IDLE);
}

void GiftPresenter::Trigger(engine::NameHash trigger) {
    // Withdraws triggers that the animator may not have consumed yet: Show right after Idle, as in
    // GiftSendPanel::ShowGift, leaves only the show trigger set.
    for (const engine::NameHash other : {IDLE, SHOW, HIDE}) _animator->ResetTrigger(other);
    _animator->SetTrigger(trigger);
}

}  // namespace client
