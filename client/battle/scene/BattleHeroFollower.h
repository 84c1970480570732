#pragma once

#include "engine/stage/Camera.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Keeps a part of the user interface over a hero of the battle scene.
class BattleHeroFollower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleHeroFollower>& d);

    /// Null for both leaves it where it is.
    void Setup(engine::Node* targetTransform, engine::Camera* targetCamera);

private:
    /// Nothing is to be seen at the former one's place.
    void OnEnable() override { LateUpdate(); }
    void LateUpdate() override;

    engine::Vec3 _offset;
    engine::Ref<engine::Node> _targetTransform;
    engine::Ref<engine::Camera> _targetCamera;
};

/// Names the place of a line.
class BattlegroundNameSetter final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattlegroundNameSetter>& d);

    void Setup(std::int32_t placeIndex);

private:
    engine::Ref<framework::TextSetter> _battlegroundName;
    /// The texts are called after it and the index: "T_PLACE" for "T_PLACE_0".
    std::string _translationTagPrefix;
};

}  // namespace client
