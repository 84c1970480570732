#pragma once

#include <vector>

#include "client/heroes/HeroImage.h"
#include "framework/ui/TutorialManager.h"
#include "framework/ui/VorlithImage.h"
#include "game/model/Events.h"

namespace client {

/// Plays this game's tutorials. Saves the player's progress on the server, and removes a tutorial's elements
/// from the screen when it stops.
class TutorialManager final
    : public framework::TutorialManager,
      public framework::Listens<game::model::StopTutorialEventData, game::model::RefreshDataEventData> {
public:
    static void Describe(engine::Descriptor<TutorialManager>& d);

    void StopTutorial() override;
    /// Counts only the steps that are reported to the server, up to and including the current one.
    std::int32_t GetCurrentStepNo() const override;

    /// Draws the pictures of heroes before they are needed. Missing emotions default to `Normal`.
    void GenerateHeroesImage(std::vector<std::int64_t> ids, std::vector<AvatarEmotion> emotions = {});

    void OnEvent(const game::model::StopTutorialEventData&) override { StopTutorial(); }
    /// Saves the current step again, as the last save may have been lost with the connection.
    void OnEvent(const game::model::RefreshDataEventData&) override { Save(); }

private:
    void Awake() override;
    void LateUpdate() override;
    void OnDestroy() override;

    void OnStepChanged() override;

    /// Saves the current step on the server, unless another request does that. The response contains the
    /// rewards that the player has earned, which the step may need to continue.
    void Save();
    engine::Routine SaveLater();

    engine::Routine Generate(std::vector<std::int64_t> ids, std::vector<AvatarEmotion> emotions);

    /// Used by `GenerateHeroesImage` to draw, invisible to the player.
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<framework::VorlithImage> _image;
    engine::RoutineHandle _generating;
    engine::RoutineHandle _saving;
};

}  // namespace client
