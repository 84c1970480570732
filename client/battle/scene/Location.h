#pragma once

#include "engine/canvas/Label.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Belongs on a battleground. Has the places of the heroes, and the layers that shift when the camera moves.
class Location : public engine::Component {
public:
    using Places = std::vector<engine::Ref<engine::Node>>;

    static void Describe(engine::Descriptor<Location>& d);

    /// Shows the line's number and how many points it is worth, if the battleground has labels for them. None
    /// has at present.
    void Setup(std::int32_t lineIndex);
    /// Shifts each layer according to its distance when the camera moves to `x`.
    void OnCameraMove(float x);

    const Places& Team1() const { return _team1; }
    const Places& Team2() const { return _team2; }
    engine::Node* MyHero() const { return _myHero.Get(); }

private:
    struct Layer {
        static void Describe(engine::Descriptor<Layer>& d) { d.Fields<&Layer::node, &Layer::distance>(); }

        engine::Ref<engine::Node> node;
        /// 0 for the ground under the heroes, 1 for the sky, and negative for layers in front of the heroes.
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

/// Shows a line's name. `placeIndex` is the line's index.
class BattlegroundNameSetter final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattlegroundNameSetter>& d);

    void Setup(std::int32_t placeIndex);

private:
    engine::Ref<framework::TextSetter> _battlegroundName;
    /// The beginning of the name's tag, to which the index is added: "T_PLACE" for "T_PLACE_0".
    std::string _translationTagPrefix;
};

}  // namespace client
