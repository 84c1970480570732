#pragma once

#include <vector>

#include "client/heroes/HeroRenderer.h"

namespace client {

/// Heroes side by side, to see how they are drawn: men and women, each in other things of the catalogue and
/// with another face.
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
