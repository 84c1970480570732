#pragma once

#include "client/banners/CountryFlagImage.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class Guild;
}

/// Details that screens show beside a guild's banner. They stay empty for an unknown guild.
namespace client {

/// The flag of the guild's country.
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

/// The guild's strength.
class GuildPower final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildPower>& d) { d.RequiredFields<&GuildPower::_label>(); }

    void Setup(std::int64_t guildId);
    void Setup(const game::model::Guild* guild);

private:
    engine::Ref<framework::TextSetter> _label;
};

}  // namespace client
