#pragma once

#include <string>
#include <vector>

#include "client/heroes/UserAvatar.h"

namespace client {

/// A request for a player's picture, and the widgets that are waiting for it.
class UserAvatarRequest {
public:
    UserAvatarRequest(UserAvatar* image, std::string key, std::int64_t userId, std::int64_t timestamp);

    const std::string& Key() const { return _key; }
    std::int64_t UserId() const { return _userId; }
    std::int64_t Timestamp() const { return _timestamp; }

    /// Adds the widget only once.
    void AddDestination(UserAvatar* image);
    void RemoveDestination(const UserAvatar* image);
    void OnAvatarGenerated(const engine::SpritePtr& sprite) const;

private:
    std::string _key;
    std::int64_t _userId;
    std::int64_t _timestamp;
    std::vector<engine::Ref<UserAvatar>> _destinations;
};

}  // namespace client
