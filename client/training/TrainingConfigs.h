#pragma once

#include <cstdint>

/// Configurations with which the training panels are opened.
namespace client {

struct TrainingPanelConfig {
    std::int64_t trainingId = 0;
};

struct TrainingPreviewPanelConfig {
    std::int64_t battleId = 0;
};

}  // namespace client
