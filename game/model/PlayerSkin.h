#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "framework/databinding/Bridge.h"
#include "game/model/PlayerGender.h"

namespace game::model {

class StaticSkins;

/// The kinds of skins. Groups 1 to 6 are the parts of a hero's look.
enum class SkinGroup : std::int32_t {
    None = 0,
    SkinColor = 1,
    Hair = 2,
    FaceAdd = 3,
    Eyes = 4,
    Armor = 5,
    Weapon = 6,
    Mount = 7,
    ChestKey = 8,
    /// Worn automatically with another skin.
    ExtraSkin = 9
};

/// A hero's look: six skins and a gender.
class IPlayerSkin {
public:
    /// `RawData` contains the ids of the six skins in the order of their groups, and then the gender.
    static constexpr std::size_t RAW_DATA_SIZE = 7;
    static constexpr std::size_t PART_COUNT = 6;
    using RawData = std::array<std::uint64_t, RAW_DATA_SIZE>;

    virtual ~IPlayerSkin() = default;

    virtual const RawData& GetRawData() const = 0;

    std::uint64_t SkinColorId() const { return GetSkinId(SkinGroup::SkinColor); }
    std::uint64_t HairId() const { return GetSkinId(SkinGroup::Hair); }
    std::uint64_t FaceAddId() const { return GetSkinId(SkinGroup::FaceAdd); }
    std::uint64_t EyesId() const { return GetSkinId(SkinGroup::Eyes); }
    std::uint64_t ArmorId() const { return GetSkinId(SkinGroup::Armor); }
    std::uint64_t WeaponId() const { return GetSkinId(SkinGroup::Weapon); }
    /// 0 for groups that aren't part of a look.
    std::uint64_t GetSkinId(SkinGroup group) const;
    PlayerGender GetGender() const;

    /// Returns a string that identifies this look. With `staticSkins`, it includes the skins that are worn
    /// automatically.
    std::string GenerateKey(const StaticSkins* staticSkins) const;
};

/// A look that the server sends as a list of seven numbers. Updates don't change a look that is already
/// known. A look with only zeros, as after `Clear`, counts as unknown.
class PlayerSkin final : public framework::Bridge, public IPlayerSkin {
public:
    /// Missing values become 0.
    void Load(std::span<const std::uint64_t> values);
    const RawData& GetRawData() const override { return _values; }
    /// The look that the server has stored, even if the player is trying on another one.
    const RawData& GetServerLook() const { return _serverLook; }

    void Clear() override;
    bool Read(engine::JsonReader& reader, bool isNew) override;
    engine::Json Write() const override;

protected:
    bool UpdateInternal(const Bridge& other, bool keepDeleted) override;

private:
    RawData _values{};
    RawData _serverLook{};
};

}  // namespace game::model

template <>
struct engine::EnumNames<game::model::SkinGroup> {
    using enum game::model::SkinGroup;
    static constexpr std::pair<std::string_view, game::model::SkinGroup> VALUES[] = {
        {"none", None},         {"skinColor", SkinColor}, {"hair", Hair},     {"faceAdd", FaceAdd},
        {"eyes", Eyes},         {"armor", Armor},         {"weapon", Weapon}, {"mount", Mount},
        {"chestKey", ChestKey}, {"extraSkin", ExtraSkin}};
};
