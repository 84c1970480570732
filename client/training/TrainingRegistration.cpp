/*
 * Hands this folder's component types to the given registry in three groups: the training panel
 * with its behaviours, the preview with its lines, and the slots that open a training. It keeps no
 * state.
 */
#include "client/core/Registration.h"

#include "client/training/GuildMasterMessageAnimation.h"
#include "client/training/TrainingLineSlot.h"
#include "client/training/TrainingPanel.h"
#include "client/training/TrainingPreviewPanel.h"
#include "client/training/TrainingSlot.h"
#include "client/training/TrainingSlots.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterTraining(engine::TypeRegistry& types) {
    types.Add<TrainingPanel, TrainingBehaviour, TrainingSkirmishBehaviour, GuildMasterMessageAnimation>();
    types.Add<TrainingPreviewPanel, TrainingLineSlot>();
    types.Add<TrainingSlots, TrainingSlot, TrainingSkirmishSlot>();
}

}  // namespace client
