#pragma once

#include <vector>

#include "client/heroes/HeroRenderer.h"

namespace client {

/// Shows heroes side by side, to check how they are drawn: men and women in various clothes, each with a
/// different expression.
class HeroesRenderTest final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroesRenderTest>& d) {
        d.RequiredFields<&HeroesRenderTest::_heroes>();
    }

private:
    void Start() override;

    std::vector<engine::Ref<HeroRenderer>> _heroes;
};

}  // namespace client
