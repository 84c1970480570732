#pragma once

#include "client/banners/GuildBanner.h"
#include "engine/canvas/Label.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/TutorialStepChangedDataSet.h"

namespace client {

/// An element on the home screen that opens a training.
class TrainingSlot : public engine::Component {
public:
    static void Describe(engine::Descriptor<TrainingSlot>& d);

    std::int64_t TrainingId() const { return _trainingId; }
    void EnterBattle();

private:
    std::int64_t _trainingId = 0;
};

/// The third and last training. It looks like a battle of the player's guild and has a preview, too.
class TrainingSkirmishSlot final : public TrainingSlot,
                                   public framework::Listens<framework::TutorialStepChangedDataSet> {
public:
    static void Describe(engine::Descriptor<TrainingSkirmishSlot>& d);

    void EnterPreBattle();

    /// Updates the slot, because the tutorial may have ended the battle.
    void OnEvent(const framework::TutorialStepChangedDataSet&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void Refresh();

    engine::Ref<GuildBanner> _banner1;
    engine::Ref<GuildBanner> _banner2;
    engine::Ref<engine::Label> _name1;
    engine::Ref<engine::Label> _name2;
    engine::Ref<framework::TextSetter> _score1;
    engine::Ref<framework::TextSetter> _score2;
    engine::Ref<framework::TextSetter> _skirmishNumber;
    engine::Ref<framework::MultiSwitch> _finishedSwitch;
};

}  // namespace client
