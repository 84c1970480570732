/*
 * Shows one line of the training battle, opens the training from it, and can lift the line above
 * the rest of the screen. The lift is a canvas on the slot's own node, which exists only from
 * AddCanvas to RemoveCanvas.
 */
#include "client/training/TrainingLineSlot.h"

#include "client/battle/Trainings.h"
#include "client/core/PanelsManager.h"
#include "client/training/TrainingConfigs.h"
#include "framework/ui/ResourceManager.h"

namespace client {

namespace {

/// The sorting order of a line that has been brought to the front.
constexpr int LIFTED_ORDER = 101;

}  // namespace

void TrainingLineSlot::Describe(engine::Descriptor<TrainingLineSlot>& d) {
    d.Base<BattleLineSlotBase>();
    d.RequiredFields<&TrainingLineSlot::_timerSwitch, &TrainingLineSlot::_tutorialTag>();
    d.Methods<&TrainingLineSlot::EnterTraining>();
}

void TrainingLineSlot::Setup(const Line& line) {
    ShowLine(line);
    _timerSwitch->SetState(line.index == SKIRMISH_LINE);
    _tutorialTag->SetupTag("_" + std::to_string(line.index));
}

void TrainingLineSlot::EnterTraining() {
    // The battle's id doubles as the training id by which TrainingPanel finds its data.
    PanelsManager::Show(PanelType::TrainingPanel, TrainingPanelConfig{BattleId()});
}

void TrainingLineSlot::AddCanvas(std::int32_t outpost) {
    if (outpost != LineIndex()) return;
    // A second call reuses the canvas, so there is one at most for RemoveCanvas to destroy.
    if (!_canvas) _canvas = &Owner().Add<engine::Canvas>();
    _canvas->SetOverrideSorting(true);
    _canvas->SetSortingOrder(LIFTED_ORDER);
    _canvas->SetSortingLayerName("UI");
}

void TrainingLineSlot::RemoveCanvas(std::int32_t outpost) {
    if (outpost != LineIndex() || !_canvas) return;
    framework::ResourceManager::Destroy(*_canvas);
    // Without this, the next AddCanvas would configure the destroyed canvas instead of adding a
    // new one.
    _canvas = nullptr;
}

}  // namespace client
