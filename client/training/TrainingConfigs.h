#pragma once

#include <cstdint>

/// What the screens of trainings are opened with.
namespace client {

struct TrainingPanelConfig {
    std::int64_t trainingId = 0;
};

struct TrainingPreviewPanelConfig {
    std::int64_t battleId = 0;
};

}  // namespace client
