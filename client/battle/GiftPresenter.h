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

/// Who a gift would go to.
class PlayerToHelp final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PlayerToHelp>& d);

    /// 0 for nobody.
    void Setup(std::int64_t playerId);

private:
    engine::Ref<engine::Label> _name;
    engine::Ref<engine::Label> _guild;
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<CountryFlagImage> _countryFlag;
};

/// A card with one of the gifts that a roll offers. It can be shown off or be put behind the others; what it
/// was last told holds until it is idle again.
class GiftPresenter final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GiftPresenter>& d);

    /// Puts the choices on the cards in their order. Cards beyond them are empty.
    static void FillCards(const std::vector<engine::Ref<GiftPresenter>>& cards,
                          const game::model::GiftSelect* choices);

    /// The number, from 1 on, is what the server knows the gift by.
    void Setup(const game::model::GiftToSend* gift, std::int32_t number);
    /// During a tutorial nothing is sent.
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
    /// Once the gift is on its way.
    engine::Event<> _giftSendEvent;
    engine::Ref<engine::Animator> _animator;

    std::int32_t _number = 0;
    bool _hidden = false;
    bool _showed = false;
};

}  // namespace client
