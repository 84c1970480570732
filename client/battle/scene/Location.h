#pragma once

#include "engine/canvas/Label.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Stands on a battleground: where the heroes take their places, and what moves with the camera.
class Location : public engine::Component {
public:
    using Places = std::vector<engine::Ref<engine::Node>>;

    static void Describe(engine::Descriptor<Location>& d);

    /// Shows which line is fought here and what it is worth.
    void Setup(std::int32_t lineIndex);
    /// Layers follow the camera, the farther the more.
    void OnCameraMove(float x);

    const Places& Team1() const { return _team1; }
    const Places& Team2() const { return _team2; }
    engine::Node* MyHero() const { return _myHero.Get(); }

private:
    struct Layer {
        static void Describe(engine::Descriptor<Layer>& d) { d.Fields<&Layer::node, &Layer::distance>(); }

        engine::Ref<engine::Node> node;
        /// 0 stands on the ground with the heroes, 1 is as far as the sky. What is in front of them is below
        /// 0.
        float distance = 0;
    };

    Places _team1;
    Places _team2;
    engine::Ref<engine::Node> _myHero;
    engine::Ref<engine::Label> _lineNumber;
    engine::Ref<engine::Label> _linePoints;
    std::vector<Layer> _layers;
    float _cameraX = 0;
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
