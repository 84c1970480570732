/*
 * Fills a battleground's labels, moves its layers with the camera and sets the name of a place.
 * OnCameraMove works with the change since its previous call, so it relies on the x kept in
 * `_cameraX`.
 */
#include "client/battle/scene/Location.h"

#include "client/core/GameServices.h"
#include "framework/core/RomanNumerals.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

void Location::Describe(engine::Descriptor<Location>& d) {
    d.Fields<&Location::_team1, &Location::_team2, &Location::_myHero, &Location::_lineNumber,
             &Location::_linePoints, &Location::_layers>();
}

void Location::Setup(std::int32_t lineIndex) {
    const auto* const setup = GameServices::Data(&game::model::Root::setup);
    // Shows 0 points if the setup data isn't available.
    if (_linePoints) _linePoints->SetText(std::to_string(setup ? setup->GetLinePoints(lineIndex) : 0));
    if (_lineNumber)
        _lineNumber->SetText(framework::RomanNumerals::ToRoman(static_cast<std::uint32_t>(lineIndex + 1)));
}

void Location::OnCameraMove(float x) {
    // Stores the new x while taking the difference. From x = 10 to 30 the way is 20, which moves a
    // layer with distance 0.5 by 10.
    const float way = x - std::exchange(_cameraX, x);
    for (const Layer& layer : _layers) {
        if (!layer.node) continue;
        const engine::Vec2 place = layer.node->AnchoredPosition();
        layer.node->SetAnchoredPosition({place.x + way * layer.distance, place.y});
    }
}

void BattlegroundNameSetter::Describe(engine::Descriptor<BattlegroundNameSetter>& d) {
    d.RequiredFields<&BattlegroundNameSetter::_battlegroundName>();
    d.Fields<&BattlegroundNameSetter::_translationTagPrefix>();
}

void BattlegroundNameSetter::Setup(std::int32_t placeIndex) {
    _battlegroundName->Setup(framework::SafeFormat("{0}_{1}", _translationTagPrefix, placeIndex), "");
    _battlegroundName->SetText();
}

}  // namespace client
