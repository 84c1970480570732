#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Each folder makes its components known to data, in its `...Registration.cpp`.
using Registration = void(engine::TypeRegistry& types);
Registration RegisterAccount, RegisterAssets, RegisterBanners, RegisterBattle, RegisterBattlePreview,
    RegisterBattleScene, RegisterChat, RegisterCore, RegisterDailyRewards, RegisterDevelopers, RegisterEvents,
    RegisterFirstPlay, RegisterFounding, RegisterFriends, RegisterGifts, RegisterGuild, RegisterGuildMembers,
    RegisterHeroes, RegisterHome, RegisterHud, RegisterNotices, RegisterProfiles, RegisterRewards,
    RegisterSeason, RegisterSeasonPass, RegisterSeasonRanking, RegisterSeasonRewards, RegisterServices,
    RegisterShop, RegisterStart, RegisterToasts, RegisterTraining, RegisterTutorial, RegisterVisual,
    RegisterWardrobe;

}  // namespace client
