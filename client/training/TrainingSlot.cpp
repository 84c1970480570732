/*
 * Opens a training's panels from the home screen and presents the last training as a guild battle.
 * Both enter methods are made available to data and pass on nothing but the training's id.
 * `Refresh` fills the whole skirmish slot anew, from the constants below and the training's state,
 * whenever the slot is enabled or the tutorial's step changes.
 */
#include "client/training/TrainingSlot.h"

#include "client/battle/Trainings.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/training/TrainingConfigs.h"
#include "game/model/Guilds.h"

namespace client {

namespace {

constexpr std::int64_t ENEMY_GUILD = -1;
// The battle looks as if it took place near the end of the season. Each guild has seven points, so the last
// line decides it.
constexpr int POINTS = 7;
// The score of the player's guild once the battle is over, so that 7 to 7 becomes 10 to 7.
constexpr int POINTS_AT_END = 10;
constexpr int DAY = 25;
constexpr int DAYS = 30;

void ShowGuild(std::int64_t id, GuildBanner& banner, engine::Label& name) {
    // A guild that can't be found gets banner 0, while its name is still looked up by the given
    // id.
    banner.Setup(FindGuild(id) ? id : 0);
    name.SetText(GuildNameOf(id));
}

}  // namespace

void TrainingSlot::Describe(engine::Descriptor<TrainingSlot>& d) {
    d.RequiredFields<&TrainingSlot::_trainingId>();
    d.Methods<&TrainingSlot::EnterBattle>();
}

void TrainingSlot::EnterBattle() {
    PanelsManager::Show(PanelType::TrainingPanel, TrainingPanelConfig{_trainingId});
}

void TrainingSkirmishSlot::Describe(engine::Descriptor<TrainingSkirmishSlot>& d) {
    using Slot = TrainingSkirmishSlot;
    d.Base<TrainingSlot>();
    d.RequiredFields<&Slot::_banner1, &Slot::_banner2, &Slot::_name1, &Slot::_name2, &Slot::_score1,
                     &Slot::_score2, &Slot::_skirmishNumber, &Slot::_finishedSwitch>();
    d.Methods<&Slot::EnterPreBattle>();
}

void TrainingSkirmishSlot::EnterPreBattle() {
    PanelsManager::Show(PanelType::TrainingPreview, TrainingPreviewPanelConfig{TrainingId()});
}

void TrainingSkirmishSlot::OnEnable() {
    Listen(this);
    // Makes up for step changes that the slot missed while it wasn't listening.
    Refresh();
}

void TrainingSkirmishSlot::Refresh() {
    ShowGuild(MyGuildId(), *_banner1, *_name1);
    ShowGuild(ENEMY_GUILD, *_banner2, *_name2);
    const auto training = Trainings::Find(TrainingId());
    // A training that is missing or has no skirmish is shown as undecided.
    const bool isOver = training && training->skirmish && Trainings::IsBattleFinished(TrainingId());
    _score1->SetText(isOver ? POINTS_AT_END : POINTS);
    _score2->SetText(POINTS);
    _skirmishNumber->SetText(DAY, DAYS);
    _finishedSwitch->SetState(isOver);
}

}  // namespace client
