#pragma once

#include <span>

namespace engine {
class TypeRegistry;
}

namespace client {

struct PanelPicture;

/// Makes the components of this folder known to data.
void RegisterDailyRewards(engine::TypeRegistry& types);

/// This folder's panel in all states worth a look.
std::span<const PanelPicture> DailyRewardsPictures();

}  // namespace client
