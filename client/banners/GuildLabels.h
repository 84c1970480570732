#pragma once

#include "client/banners/CountryFlagImage.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class Guild;
}

/// What screens put beside a guild's banner. Each shows nothing for a guild that isn't known.
namespace client {

/// Its country.
class GuildCountryFlag final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildCountryFlag>& d) {
        d.RequiredFields<&GuildCountryFlag::_image>();
    }

    void Setup(std::int64_t guildId);
    void Setup(const game::model::Guild* guild);

private:
    engine::Ref<CountryFlagImage> _image;
};

/// Its strength.
class GuildPower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildPower>& d) { d.RequiredFields<&GuildPower::_label>(); }

    void Setup(std::int64_t guildId);
    void Setup(const game::model::Guild* guild);

private:
    engine::Ref<framework::TextSetter> _label;
};

}  // namespace client
