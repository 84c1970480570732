#pragma once

#include <string>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/stage/Camera.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Puts a battle figure to sleep while the camera doesn't see it. Stands above the figure.
class HeroOffScreenDisabler final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroOffScreenDisabler>& d);

    bool IsOffScreen() const;
    /// The figure of the gender that shows; may be null.
    engine::Node* GetTarget() const;
    void SetGender(game::model::PlayerGender gender);

    /// These decide instead of the camera, until `ClearForced`.
    void ForceEnable() { Force(true); }
    void ForceDisable() { Force(false); }
    void ClearForced() { _forced = false; }

private:
    void Update() override;
    void Force(bool isActive);

    /// Its rectangle is around the figure.
    engine::Ref<engine::Node> _collider;
    engine::Ref<engine::Node> _targetMale;
    engine::Ref<engine::Node> _targetFemale;
    /// Nothing counts as off screen without one.
    engine::Ref<engine::Camera> _camera;
    /// Of those who share one only one wakes in a frame: that takes time. Empty for no limit.
    std::string _activateGroup;

    game::model::PlayerGender _gender = game::model::PlayerGender::Male;
    bool _forced = false;
};

/// Marks the place of a hero in a scene.
class HeroLocation final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroLocation>&) {}
};

}  // namespace client
