#pragma once

#include "client/core/IFirstTutorial.h"
#include "client/firstplay/InitialTutorial_Steps.h"
#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// The tutorial for new players. Starts after the first login and ends when the player has a name and a
/// guild. After an interruption, it continues at the step that the server has saved, unless the player has
/// already chosen a name.
class InitialTutorial final : public framework::Tutorial {
public:
    std::int32_t Version() const override { return 14; }
    std::int32_t InitStep() const override;
    std::string Type() const override { return "Initial"; }
    /// Also true for players who are in a guild, whatever step has been saved.
    bool IsCompleted() const override;
    const std::vector<StepPtr>& Steps() const override { return _steps.Get(); }
    std::int32_t TotalSteps() const override;
    /// The index of the step with which the first training begins.
    std::int32_t FirstTraining() const { return _steps.FirstTraining(); }

    void OnStart() override;

private:
    mutable InitialTutorial_Steps _steps;
    mutable std::optional<std::int32_t> _totalSteps;
};

namespace drovik {

/// Always counts as completed, because the second variant of the game has no first tutorial.
class InitialTutorial final : public framework::Tutorial {
public:
    std::int32_t Version() const override { return 1; }
    std::int32_t InitStep() const override { return 0; }
    std::string Type() const override { return "Initial"; }
    bool IsCompleted() const override { return true; }
    const std::vector<StepPtr>& Steps() const override { return _steps; }

private:
    std::vector<StepPtr> _steps;
};

}  // namespace drovik

/// Provides the first tutorial of this variant of the game, and what other components need to know about it.
class FirstTutorial final : public engine::Component, public IFirstTutorial {
public:
    static void Describe(engine::Descriptor<FirstTutorial>&) {}

    std::shared_ptr<framework::Tutorial> Create() override;
    bool BlocksPanel(PanelType type) const override;
    bool IsWonLater(std::uint64_t skin) const override;

private:
    void Awake() override;
};

}  // namespace client
