#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Registers the components of a folder, so that templates can use them. Each of these functions is in the
/// `...Registration.cpp` of its folder.
using Registration = void(engine::TypeRegistry& types);
Registration RegisterAccount, RegisterAssets, RegisterBanners, RegisterBattle, RegisterBattlePreview,
    RegisterBattleScene, RegisterChat, RegisterCore, RegisterDailyRewards, RegisterDevelopers, RegisterEvents,
    RegisterFirstPlay, RegisterFounding, RegisterFriends, RegisterGifts, RegisterGuild, RegisterGuildMembers,
    RegisterHeroes, RegisterHome, RegisterHud, RegisterNotices, RegisterProfiles, RegisterRewards,
    RegisterSeason, RegisterSeasonPass, RegisterSeasonRanking, RegisterSeasonRewards, RegisterServices,
    RegisterShop, RegisterStart, RegisterToasts, RegisterTraining, RegisterTutorial, RegisterVisual,
    RegisterWardrobe;

}  // namespace client
