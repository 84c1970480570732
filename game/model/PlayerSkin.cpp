/*
 * Reads, stores and compares a hero's look as seven numbers. `PlayerSkin` keeps two arrays:
 * `_values`, which the getters and `GenerateKey` use, and `_serverLook`, which remembers what the
 * server sent. `Read` fills both, whereas `Load` changes only the first, so a look can be tried on
 * without losing the stored one.
 */
#include "game/model/PlayerSkin.h"

#include <algorithm>

#include "framework/databinding/Values.h"
#include "game/model/Skins.h"

namespace game::model {

std::uint64_t IPlayerSkin::GetSkinId(SkinGroup group) const {
    // Groups count from 1 and the array from 0, so `Weapon` (6) reads index 5. Without the check,
    // `Mount` (7) would return the gender as a skin id.
    if (group < SkinGroup::SkinColor || group > SkinGroup::Weapon) return 0;
    return GetRawData()[static_cast<std::size_t>(group) - 1];
}

PlayerGender IPlayerSkin::GetGender() const {
    return GetRawData().back() == 0 ? PlayerGender::Male : PlayerGender::Female;
}

std::string IPlayerSkin::GenerateKey(const StaticSkins* staticSkins) const {
    const RawData& values = GetRawData();
    std::string key;
    for (const std::uint64_t value : values) key += std::to_string(value) + '_';
    for (const std::uint64_t id : std::span(values).first<PART_COUNT>())
        key += std::to_string(staticSkins ? staticSkins->GetAdditionalSkin(id) : 0) + '_';
    key.pop_back();
    return key;
}

void PlayerSkin::Load(std::span<const std::uint64_t> values) {
    _values.fill(0);
    std::ranges::copy(values.first(std::min(values.size(), RAW_DATA_SIZE)), _values.begin());
}

void PlayerSkin::Clear() {
    _values.fill(0);
    _serverLook.fill(0);
}

bool PlayerSkin::Read(engine::JsonReader& reader, bool) {
    if (reader.Peek() != engine::Json::Kind::List) {
        reader.Skip();
        return true;
    }
    reader.EnterList();
    for (std::size_t i = 0; reader.NextItem(); ++i) {
        if (i < RAW_DATA_SIZE) {
            framework::Values::Read(reader, _values[i]);
        } else {
            // Surplus items must still be consumed, or the reader would not reach the end of the
            // list.
            reader.Skip();
        }
    }
    _serverLook = _values;
    return true;
}

engine::Json PlayerSkin::Write() const {
    return framework::Values::Write(_values);
}

bool PlayerSkin::UpdateInternal(const Bridge& other, bool) {
    const auto* const skin = As<PlayerSkin>(other);
    if (!skin) return false;
    if (skin->_values != RawData()) _serverLook = skin->_values;
    // Only a look of zeros is replaced, so an update leaves a look that is being tried on alone.
    if (_values == RawData()) _values = _serverLook;
    return true;
}

}  // namespace game::model
