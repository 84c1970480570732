#pragma once

#include <cstdint>
#include <memory>

namespace game::model {
class ItemConfig;
class StaticSkin;
}  // namespace game::model

namespace client {

/// Returns the id of the item's skin, or 0 for items of other kinds.
std::uint64_t SkinIdOf(const game::model::ItemConfig* item);
/// Returns null for an unknown skin.
std::shared_ptr<const game::model::StaticSkin> FindSkin(std::uint64_t id);
/// Returns the data of the item's skin. Null for items of other kinds and for unknown skins.
std::shared_ptr<const game::model::StaticSkin> FindSkin(const game::model::ItemConfig* item);

}  // namespace client
