/*
 * Deals hero ids to the images in order and hides images left over.
 */
#include "client/battle/preview/BattleHeroPreviews.h"

namespace client {

void BattleHeroPreviews::Describe(engine::Descriptor<BattleHeroPreviews>& d) {
    d.RequiredFields<&BattleHeroPreviews::_heroImages>();
}

void BattleHeroPreviews::Setup(std::span<const std::int64_t> heroes) {
    std::size_t next = 0;
    for (const auto& image : _heroImages) {
        if (!image) continue;
        // Unset images use up no id, but a 0 in the list does: its image is hidden.
        const std::int64_t id = next < heroes.size() ? heroes[next++] : 0;
        image->Owner().SetActive(id != 0);
        if (id != 0) image->Setup(id, AvatarEmotion::Normal);
    }
}

}  // namespace client
