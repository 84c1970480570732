#pragma once

#include <vector>

#include "client/heroes/HeroImage.h"
#include "framework/ui/TutorialManager.h"
#include "framework/ui/VorlithImage.h"
#include "game/model/Events.h"

namespace client {

/// Plays this game's tutorials. The server learns how far the player has come, and when a tutorial stops,
/// nothing of it stays on the screen.
class TutorialManager final
    : public framework::TutorialManager,
      public framework::Listens<game::model::StopTutorialEventData, game::model::RefreshDataEventData> {
public:
    static void Describe(engine::Descriptor<TutorialManager>& d);

    void StopTutorial() override;
    /// Counts the steps that the server knows, the current one included.
    std::int32_t GetCurrentStepNo() const override;

    /// Draws heroes ahead of their first appearance. Missing emotions are normal ones.
    void GenerateHeroesImage(std::vector<std::int64_t> ids, std::vector<AvatarEmotion> emotions = {});

    void OnEvent(const game::model::StopTutorialEventData&) override { StopTutorial(); }
    /// Saves may have been lost with the connection.
    void OnEvent(const game::model::RefreshDataEventData&) override { Save(); }

private:
    void Awake() override;
    void LateUpdate() override;
    void OnDestroy() override;

    void OnStepChanged() override;

    /// The server answers with what the player has earned by now, and a step may need that to go on.
    void Save();
    engine::Routine SaveLater();

    engine::Routine Generate(std::vector<std::int64_t> ids, std::vector<AvatarEmotion> emotions);

    /// Nobody sees them.
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<framework::VorlithImage> _image;
    engine::RoutineHandle _generating;
    engine::RoutineHandle _saving;
};

}  // namespace client
