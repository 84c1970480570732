#pragma once

#include "framework/assets/AssetImage.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class GuildHistoryTrophy;
}

namespace client {

/// A trophy that a guild has won in a season.
class GuildTrophy final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildTrophy>& d);

    void Setup(const game::model::GuildHistoryTrophy& trophy);

private:
    engine::Ref<framework::AssetImage> _image;
    engine::Ref<framework::TextSetter> _seasonNumber;
    engine::Ref<framework::TextSetter> _division;
};

}  // namespace client
