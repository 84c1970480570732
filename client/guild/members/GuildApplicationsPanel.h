#pragma once

#include "client/core/GamePanel.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"

namespace game::model {
class GuildApplicationList;
class PlayersInfo;
}  // namespace game::model

namespace client {

/// The players who want to join the guild. Its leaders accept or reject them here.
class GuildApplicationsPanel final
    : public GamePanel,
      public framework::Listens<game::model::GuildApplicationList, game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GuildApplicationsPanel>& d);

    PanelType Type() const override { return PanelType::GuildApplications; }
    void RequestRefreshedData() override;

    void OnEvent(const game::model::GuildApplicationList&) override { Refresh(); }
    /// Shows the applicants' names, which may arrive later than the list.
    void OnEvent(const game::model::PlayersInfo&) override { Refresh(); }

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    static void MarkApplicationsAsSeen();

    engine::Ref<framework::Slots> _slots;
    engine::Ref<framework::MultiSwitch> _isEmpty;
};

}  // namespace client
