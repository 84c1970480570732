#pragma once

#include <cstdint>
#include <memory>

namespace game::model {
class ItemConfig;
class StaticSkin;
}  // namespace game::model

namespace client {

/// 0 for items of other kinds.
std::uint64_t SkinIdOf(const game::model::ItemConfig* item);
/// Null for an unknown one.
std::shared_ptr<const game::model::StaticSkin> FindSkin(std::uint64_t id);
/// What there is to know of the item's skin. Null for items of other kinds and for unknown skins.
std::shared_ptr<const game::model::StaticSkin> FindSkin(const game::model::ItemConfig* item);

}  // namespace client
