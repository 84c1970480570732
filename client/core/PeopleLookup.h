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

/// The ids of the logged-in player and the player's guild. 0 if there is none or it isn't known yet.
std::int64_t MyId();
std::int64_t MyGuildId();

/// A player's data, taken from the player's own data, a guild, a profile or a battle. Unknown values are
/// empty or 0.
struct Person {
    std::string name;
    std::int32_t level = 0;
    std::string countryCode;
    std::int64_t guildId = 0;
    /// The text that the person has written for visitors of their profile.
    std::string message;
    /// When the person's own picture was last changed.
    std::int64_t avatarTimestamp = 0;
    std::shared_ptr<const game::model::IPlayerSkin> skin;
    /// May have expired.
    std::shared_ptr<const game::model::IPlayerMount> mount;
};
Person FindPerson(std::int64_t id);

/// Requests a player's profile without delaying the requests that the player is waiting for. `isNeeded` is
/// called when the request is about to be sent, and can prevent it.
void RequestProfileInBackground(std::int64_t id, std::function<bool()> isNeeded,
                                std::function<void(bool success)> onAnswer = {});

}  // namespace client
