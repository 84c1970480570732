#include "client/developers/HeroesRenderTest.h"

#include "client/core/GameServices.h"
#include "client/heroes/PredefinedSkin.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::IPlayerSkin;
using game::model::PlayerGender;
using game::model::SkinGroup;

/// Returns the id of the group's skin with the index `number`. After the last skin, the first one follows
/// again. 0 until the skins are known.
std::uint64_t PickSkin(SkinGroup group, PlayerGender gender, std::size_t number) {
    const auto* const catalogue = GameServices::Data(&game::model::Root::staticSkins);
    if (!catalogue) return 0;
    std::vector<std::uint64_t> ids;
    for (const auto& skin : catalogue->Value())
        if (ValueOf(skin->group) == group && skin->IsForGender(gender)) ids.push_back(ValueOf(skin->id));
    return ids.empty() ? 0 : ids[number % ids.size()];
}

}  // namespace

void HeroesRenderTest::Start() {
    for (std::size_t i = 0; i < _heroes.size(); ++i) {
        const PlayerGender gender = i % 2 == 0 ? PlayerGender::Male : PlayerGender::Female;
        IPlayerSkin::RawData look{};
        for (std::size_t part = 0; part < IPlayerSkin::PART_COUNT; ++part)
            look[part] = PickSkin(static_cast<SkinGroup>(part + 1), gender, i);
        look[IPlayerSkin::PART_COUNT] = static_cast<std::uint64_t>(gender);
        _heroes[i]->Setup(std::make_shared<PredefinedPlayerSkin>(look), nullptr, 0);
        _heroes[i]->SetupEmotion(static_cast<AvatarEmotion>(i));
    }
}

}  // namespace client
