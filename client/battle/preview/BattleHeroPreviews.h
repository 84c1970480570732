#pragma once

#include <span>
#include <vector>

#include "client/heroes/HeroImage.h"

namespace client {

/// Shows the faces of several heroes in a row. Those for whom there is no space are left out.
class BattleHeroPreviews final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleHeroPreviews>& d);

    void Setup(std::span<const std::int64_t> heroes);

private:
    std::vector<engine::Ref<HeroImage>> _heroImages;
};

}  // namespace client
