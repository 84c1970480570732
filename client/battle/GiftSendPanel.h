#pragma once

#include "client/battle/GiftPresenter.h"
#include "client/core/GamePanel.h"
#include "framework/core/Listens.h"
#include "game/model/Gifts.h"

namespace client {

/// After a roll of three gifts: the player chooses which of them goes to whom.
class GiftSendPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<GiftSendPanel>& d);

    PanelType Type() const override { return PanelType::GiftSend; }

    /// The card with this number, from 1 on, opens and the others close.
    void ShowGift(std::int32_t number);
    void AfterGiftSend() { ForceClose(); }

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;

    std::vector<engine::Ref<GiftPresenter>> _presenters;
};

/// Keeps cards outside of that panel filled with the gifts that there are to send.
class GiftSelectSetter final : public engine::Component, public framework::Listens<game::model::GiftSelect> {
public:
    static void Describe(engine::Descriptor<GiftSelectSetter>& d);

    void OnGiftSend();
    void OnEvent(const game::model::GiftSelect& choices) override;

private:
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    std::vector<engine::Ref<GiftPresenter>> _presenters;
};

}  // namespace client
