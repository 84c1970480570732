#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

/// Each folder has such a function in its `...Registration.cpp`. It registers the folder's components, so
/// that templates can use them.
using Registration = void(engine::TypeRegistry& types);
Registration RegisterAccount, RegisterAssets, RegisterBanners, RegisterBattle, RegisterBattlePreview,
    RegisterBattleScene, RegisterChat, RegisterCore, RegisterDailyRewards, RegisterDevelopers, RegisterEvents,
    RegisterFirstPlay, RegisterFounding, RegisterFriends, RegisterGifts, RegisterGuild, RegisterGuildMembers,
    RegisterHeroes, RegisterHome, RegisterHud, RegisterNotices, RegisterProfiles, RegisterRewards,
    RegisterSeason, RegisterSeasonPass, RegisterSeasonRanking, RegisterSeasonRewards, RegisterServices,
    RegisterShop, RegisterStart, RegisterToasts, RegisterTraining, RegisterTutorial, RegisterVisual,
    RegisterWardrobe;

}  // namespace client
