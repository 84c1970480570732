#pragma once

#include "client/banners/CountryFlagImage.h"
#include "client/banners/GuildBanner.h"
#include "client/heroes/HeroImage.h"
#include "engine/canvas/Label.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class GiftSelect;
class GiftToSend;
}  // namespace game::model

namespace client {

/// Shows the player who would receive a gift.
class PlayerToHelp final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PlayerToHelp>& d);

    /// 0 shows nobody.
    void Setup(std::int64_t playerId);

private:
    engine::Ref<engine::Label> _name;
    engine::Ref<engine::Label> _guild;
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<CountryFlagImage> _countryFlag;
};

/// A card with one of the gifts that a roll offers. It can be highlighted with `Show` or dimmed with `Hide`.
/// Call `Idle` before changing from one to the other.
class GiftPresenter final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GiftPresenter>& d);

    /// Fills the cards with the choices, in their order. Surplus cards stay visible, but without a player and
    /// with an amount of 0.
    static void FillCards(const std::vector<engine::Ref<GiftPresenter>>& cards,
                          const game::model::GiftSelect* choices);

    /// `number` identifies the gift for the server, counted from 1.
    void Setup(const game::model::GiftToSend* gift, std::int32_t number);
    /// Sends the gift. During a tutorial, nothing is sent to the server.
    void SendGift();

    void Show();
    void Hide();
    void Idle();

private:
    void OnDisable() override { Idle(); }

    void Trigger(engine::NameHash trigger);

    engine::Ref<framework::MultiSwitch> _giftIcon;
    engine::Ref<PlayerToHelp> _player;
    engine::Ref<framework::TextSetter> _rewardAmount;
    /// Raised without waiting for the server's response, and also in tutorials, where nothing is sent.
    engine::Event<> _giftSendEvent;
    engine::Ref<engine::Animator> _animator;

    std::int32_t _number = 0;
    bool _hidden = false;
    bool _showed = false;
};

}  // namespace client
