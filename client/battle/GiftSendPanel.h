#pragma once

#include "client/battle/GiftPresenter.h"
#include "client/core/GamePanel.h"
#include "framework/core/Listens.h"
#include "game/model/Gifts.h"

namespace client {

/// Opens after a roll of three gifts. Each card offers a gift for another player, and the player chooses one.
class GiftSendPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<GiftSendPanel>& d);

    PanelType Type() const override { return PanelType::GiftSend; }

    /// Highlights the card with this number, counted from 1, and dims the others.
    void ShowGift(std::int32_t number);
    void AfterGiftSend() { ForceClose(); }

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;

    std::vector<engine::Ref<GiftPresenter>> _presenters;
};

/// Fills cards outside `GiftSendPanel` with the latest choice of gifts. No template uses this yet.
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
