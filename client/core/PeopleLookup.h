#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace game::model {
class IPlayerMount;
class IPlayerSkin;
}  // namespace game::model

namespace client {

/// The logged-in player and the player's guild. 0 while they aren't known.
std::int64_t MyId();
std::int64_t MyGuildId();

/// What the game has heard of somebody, wherever that was: from the player's own data, a guild, a profile or
/// a battle. What nobody has told is empty or 0.
struct Person {
    std::string name;
    std::int32_t level = 0;
    std::string countryCode;
    std::int64_t guildId = 0;
    /// What the person says to visitors.
    std::string message;
    /// When the person's own picture was last changed.
    std::int64_t avatarTimestamp = 0;
    std::shared_ptr<const game::model::IPlayerSkin> skin;
    /// It may have run out.
    std::shared_ptr<const game::model::IPlayerMount> mount;
};
Person FindPerson(std::int64_t id);

/// Asks the server for somebody's profile without holding up what the player does. When its turn has come,
/// `isNeeded` says whether that is still worth a request.
void WishForProfile(std::int64_t id, std::function<bool()> isNeeded,
                    std::function<void(bool success)> onAnswer = {});

}  // namespace client
