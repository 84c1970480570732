#pragma once

#include <string>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/stage/Camera.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Deactivates a battle figure while the camera doesn't see it. Belongs on a node above the figure.
class HeroOffScreenDisabler final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroOffScreenDisabler>& d);

    bool IsOffScreen() const;
    /// Returns the figure of the current gender; may be null.
    engine::Node* GetTarget() const;
    void SetGender(game::model::PlayerGender gender);
    /// Like `SetGender`, but leaves the former figure active, so that it can stay until the new one has
    /// appeared.
    void ChangeGender(game::model::PlayerGender gender) { _gender = gender; }

    /// `ForceEnable` and `ForceDisable` override the camera until `ClearForced` is called.
    void ForceEnable() { Force(true); }
    void ForceDisable() { Force(false); }
    void ClearForced() { _forced = false; }

private:
    void Update() override;
    void Force(bool isActive);

    /// A node whose rectangle surrounds the figure.
    engine::Ref<engine::Node> _collider;
    engine::Ref<engine::Node> _targetMale;
    engine::Ref<engine::Node> _targetFemale;
    /// Without a camera, the figure never counts as off screen.
    engine::Ref<engine::Camera> _camera;
    /// The name of a group of figures. If several of them come back on screen, only one is activated per
    /// frame, because this takes time. Empty for no limit.
    std::string _activateGroup;

    game::model::PlayerGender _gender = game::model::PlayerGender::Male;
    bool _forced = false;
};

/// Marks the place of a hero in a scene. No template uses it.
class HeroLocation final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroLocation>&) {}
};

}  // namespace client
