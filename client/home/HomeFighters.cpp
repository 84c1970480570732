#include "client/home/HomeFighters.h"

#include <algorithm>

#include "client/core/PeopleLookup.h"
#include "game/model/PlayerSkin.h"

namespace client {
namespace {

/// The height that a hero of scale 1 needs, together with a mount and a hat.
constexpr float FULL_HEIGHT = 290;
constexpr float MIN_SCALE = 0.8f;
constexpr float MAX_SCALE = 1.05f;
constexpr float MAX_SCALE_ALONE = 1.25f;

}  // namespace

void HomeFighters::Describe(engine::Descriptor<HomeFighters>& d) {
    d.RequiredFields<&HomeFighters::_hero, &HomeFighters::_rival, &HomeFighters::_rivalCrew,
                     &HomeFighters::_hasRival>();
}

void HomeFighters::Setup(const GuildBattle& battle) {
    const std::int64_t guild = MyGuildId();
    std::shared_ptr<game::model::FighterLog> rival;
    if (battle.IsOn()) {
        const auto others = battle.Rules().GetRankedFighters(guild, battle.line).team2;
        // Skip fighters without a look: a score update may arrive before it.
        const auto leader =
            std::ranges::find_if(others, [](const auto& other) { return other->skin != nullptr; });
        if (leader != others.end()) rival = *leader;
    }
    _hasRival->SetState(rival != nullptr);
    // Hide the hero until the battles have loaded: they may cause a message, which shows the hero in another
    // place.
    _hero->Owner().SetActive(AreGuildBattlesLoaded());
    const std::int64_t id = rival ? ValueOf(rival->id) : 0;
    if (std::exchange(_rivalId, id) == id) return;
    ScaleHeroes();
    if (!rival) return;
    _rival->Setup(rival->skin, rival->mount, id);
    if (rival->skin) _rivalCrew->Setup(*rival->skin, DrovikanRendererInstance::RenderContext::GeneralView);
}

void HomeFighters::ApplyLayout(int axis) {
    if (axis == 1) ScaleHeroes();
}

void HomeFighters::ScaleHeroes() {
    const float scale =
        std::clamp(Owner().Size().y / FULL_HEIGHT, MIN_SCALE, _rivalId ? MAX_SCALE : MAX_SCALE_ALONE);
    _hero->Owner().SetLocalScale(scale);
    _rival->Owner().SetLocalScale({-scale, scale, 1});
}

}  // namespace client
