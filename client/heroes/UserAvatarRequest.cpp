/*
 * Keeps the widgets that wait for one picture and hands the sprite to those that still exist when
 * it arrives.
 */
#include "client/heroes/UserAvatarRequest.h"

#include <algorithm>

namespace client {

UserAvatarRequest::UserAvatarRequest(UserAvatar* image, std::string key, std::int64_t userId,
                                     std::int64_t timestamp)
    : _key(std::move(key)), _userId(userId), _timestamp(timestamp) {
    AddDestination(image);
}

void UserAvatarRequest::AddDestination(UserAvatar* image) {
    if (!image) return;
    RemoveDestination(image);
    _destinations.emplace_back(image);
}

void UserAvatarRequest::RemoveDestination(const UserAvatar* image) {
    // Dead references are dropped as well. Since `AddDestination` calls this first, a widget that
    // is added twice still has a single entry.
    std::erase_if(_destinations, [image](const auto& waiting) { return !waiting || waiting.Get() == image; });
}

void UserAvatarRequest::OnAvatarGenerated(const engine::SpritePtr& sprite) const {
    for (const engine::Ref<UserAvatar>& waiting : _destinations)
        if (waiting) waiting->SetImage(sprite);
}

}  // namespace client
