/*
 * Declares the mailbox panel, whose two events and OnEnable all lead to the same Refresh.
 * Listening starts in OnEnable and has to end in OnDisable.
 */
#pragma once

#include "client/core/GamePanel.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ScrolledSlots.h"
#include "game/model/PlayersInfo.h"

namespace game::model {
class Gifts;
}

namespace client {

/// The player's mailbox, with gifts and notices.
class GiftsPanel final : public GamePanel,
                         public framework::Listens<game::model::Gifts, game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GiftsPanel>& d);

    PanelType Type() const override { return PanelType::Gifts; }

    void OnEvent(const game::model::Gifts&) override { Refresh(); }
    // Gifts name their senders by id, and profiles can arrive after the gifts, so the slots are
    // rebuilt then too.
    void OnEvent(const game::model::PlayersInfo&) override { Refresh(); }

private:
    void OnEnable() override;
    /// Marks all gifts as seen.
    void OnDisable() override;

    void Refresh() const;

    engine::Ref<framework::ScrolledSlots> _giftsSlots;
    // Optional, unlike the slots: check it before use.
    engine::Ref<framework::MultiSwitch> _noGiftsSwitch;
};

}  // namespace client
