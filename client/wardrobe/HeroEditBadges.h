#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"
#include "game/model/PlayerGender.h"

namespace game::model {
class SkinsInventory;
}

namespace client {

/// What both badges listen to.
class HeroBadge
    : public engine::Component,
      public framework::Listens<game::model::SeenSkinsEventData, game::model::HeroEditPanelSeenEventData,
                                game::model::SkinsInventory> {
public:
    static void Describe(engine::Descriptor<HeroBadge>& d);

    void Refresh() { _switch->SetState(IsShown()); }

    void OnEvent(const game::model::SeenSkinsEventData&) override { Refresh(); }
    void OnEvent(const game::model::HeroEditPanelSeenEventData&) override { Refresh(); }
    void OnEvent(const game::model::SkinsInventory&) override { Refresh(); }

private:
    virtual bool IsShown() const = 0;

    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    engine::Ref<framework::MultiSwitch> _switch;
};

/// On buttons to the hero's editor: there are items that came after the player was there.
class HeroEditPanelBadge final : public HeroBadge {
public:
    static void Describe(engine::Descriptor<HeroEditPanelBadge>& d) { d.Base<HeroBadge>(); }

private:
    bool IsShown() const override;
};

/// On the choice between man and woman: there are new items for one of them.
class HeroItemsBadge final : public HeroBadge {
public:
    static void Describe(engine::Descriptor<HeroItemsBadge>& d);

private:
    bool IsShown() const override;

    game::model::PlayerGender _gender = game::model::PlayerGender::Male;
};

}  // namespace client
