/*
 * Checks a player's look, mounts, the skin catalogue, the inventory and the choice of icons. The
 * look is an array read by position that keeps its first real content until it is cleared, while
 * the catalogue is replaced by each update. Inventory queries need the catalogue, since an entry
 * holds just an id and a count. The icon of a chest key comes from the current season in the
 * warehouse instead of from the skin.
 */
#include "game/model/Skins.h"

#include "game/model/GameDataWarehouse.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game::model {
namespace {

using framework::ReadTree;
using RawData = IPlayerSkin::RawData;

TEST(PlayerSkinTests, KeepsItsLookUntilItIsCleared) {
    const auto skin = ReadTree<PlayerSkin>("[1,2,3]");
    // A short array is filled up with zeros to seven values.
    EXPECT_EQ(skin->GetRawData(), (RawData{1, 2, 3, 0, 0, 0, 0}));
    EXPECT_EQ(skin->GetGender(), PlayerGender::Male);

    // Contains the largest unsigned 64-bit value, which must survive reading and writing, and two
    // surplus values, which are dropped.
    const auto other = ReadTree<PlayerSkin>("[9,8,7,6,5,18446744073709551615,2,1,1]");
    // The skin already has a look, so this update changes nothing and the hair is still 2.
    skin->Update(*other);
    EXPECT_EQ(skin->HairId(), 2u);

    skin->Clear();
    EXPECT_EQ(skin->GetRawData(), RawData{});
    // An array of zeros doesn't count as a look. The next update is therefore still accepted, and
    // the one after it is ignored again.
    skin->Update(*ReadTree<PlayerSkin>("[0,0]"));
    skin->Update(*other);
    EXPECT_EQ(skin->Write(), engine::Json::Parse("[9,8,7,6,5,18446744073709551615,2]"));
    EXPECT_EQ(skin->GetGender(), PlayerGender::Female);
    EXPECT_EQ(skin->GetSkinId(SkinGroup::Armor), 5u);
    // A mount isn't among the seven values, so its group gives 0.
    EXPECT_EQ(skin->GetSkinId(SkinGroup::Mount), 0u);
    skin->Update(*ReadTree<PlayerSkin>("[1]"));
    EXPECT_EQ(skin->SkinColorId(), 9u);
}

TEST(PlayerSkinTests, KeyContainsAdditionalSkins) {
    const auto skin = ReadTree<PlayerSkin>("[3,12,0,7,40,51,1]");
    // Seven values are followed by six places for additional skins. Without a catalogue these are
    // zeros, so the key has the same length either way.
    EXPECT_EQ(skin->GenerateKey(nullptr), "3_12_0_7_40_51_1_0_0_0_0_0_0");
    const auto skins = ReadTree<StaticSkins>(R"([{"id":40,"eskin":900},{"id":12},{}])");
    // Skin 40 is at index 4 and brings the additional skin 900, which lands at index 4 of the
    // second part. Skin 12 is known but brings none.
    EXPECT_EQ(skin->GenerateKey(skins.get()), "3_12_0_7_40_51_1_0_0_0_0_900_0");
}

TEST(PlayerMountTests, IsActiveUntilItExpires) {
    struct Case {
        std::string_view mount;
        std::int64_t now;
        bool isActive;
    };
    // A time of -1 means no expiry, while 0 and a missing time mean inactive. The mount is already
    // inactive in the very second of its expiry.
    for (const auto& [mount, now, isActive] : {Case{R"({"ts":-1})", 1, true},
                                               {R"({"ts":0})", 1, false},
                                               {"{}", 1, false},
                                               {R"({"ts":1700000000})", 1699999999, true},
                                               {R"({"ts":1700000000})", 1700000000, false}})
        EXPECT_EQ(ReadTree<PlayerMount>(mount)->IsActive(now), isActive) << mount;
}

TEST(StaticSkinsTests, AreFoundByIdQualityAndGender) {
    const auto skins = ReadTree<StaticSkins>(R"([
        {"id":1,"q":0,"t":1}, {"id":2,"q":0,"t":2,"fm":5}, {"id":3,"q":2,"t":5,"ff":5}, {"id":4,"q":2,"t":8,"fm":1}])");
    const auto ids = [&](std::int32_t quality, PlayerGender gender) {
        std::vector<std::uint64_t> result;
        for (const auto& skin : skins->GetAllByQuality(quality, gender)) result.push_back(ValueOf(skin->id));
        return result;
    };
    using Ids = std::vector<std::uint64_t>;
    // Skin 1 has neither fm nor ff and suits both genders. Skin 2 has fm alone, so it is missing
    // from the female list.
    EXPECT_EQ(ids(0, PlayerGender::Male), (Ids{1, 2}));
    EXPECT_EQ(ids(0, PlayerGender::Female), Ids{1});
    EXPECT_EQ(ids(2, PlayerGender::Female), Ids{3});
    EXPECT_EQ(ids(7, PlayerGender::Male), Ids{});
    EXPECT_EQ(skins->Get(3)->GetFormattedQuality(), "Uncommon");
    EXPECT_EQ(skins->Get(1)->GetFormattedQuality(), "");

    const auto inventory = ReadTree<SkinsInventory>(
        R"({"1":{"id":1,"c":3},"4":{"id":4,"c":2},"5":{"id":5,"c":9},"6":{"id":4,"c":-7}})");
    // The group ChestKey matches skin 4. Its entry with a count of 2 is counted, and the one with
    // -7 doesn't reduce the amount.
    EXPECT_EQ(inventory->GetAmount(skins.get(), SkinGroup::ChestKey), 2);
    // Just skin 1 is left: 4 is for males, and 5 isn't in the catalogue.
    EXPECT_EQ(inventory->GetAll(skins.get(), PlayerGender::Female).size(), 1u);

    // The update replaces the catalogue, so the lookup by id must forget skin 1 and return the new
    // version of skin 3.
    skins->Update(*ReadTree<StaticSkins>(R"([{"id":3,"q":1}])"));
    EXPECT_EQ(skins->Get(1), nullptr);
    EXPECT_EQ(skins->Get(3)->GetFormattedQuality(), "Common");
    skins->Clear();
    EXPECT_EQ(skins->Get(3), nullptr);
}

class SkinIconTest : public framework::ServicesFixture {};

TEST_F(SkinIconTest, FallsBackToTheOtherGender) {
    struct Case {
        std::string_view skin;
        std::uint64_t male;
        std::uint64_t female;
    };
    // A skin with one gender flag shows that gender's icon to both. With both flags the female
    // side falls back to fi, but the male side doesn't fall back to ffi and gets 0. Type 8 ignores
    // fi and gives 0 while there is no warehouse.
    for (const auto& [json, male, female] : {Case{R"({"fm":1,"ff":1,"fi":10,"ffi":20})", 10, 20},
                                             {R"({"fm":1,"fi":10,"ffi":20})", 10, 10},
                                             {R"({"ff":1,"fi":10,"ffi":20})", 20, 20},
                                             {R"({"fm":1,"ff":1,"ffi":20})", 0, 20},
                                             {R"({"fm":1,"ff":1,"fi":10})", 10, 10},
                                             {R"({"t":8,"fi":10})", 0, 0}}) {
        const auto skin = ReadTree<StaticSkin>(json);
        EXPECT_EQ(skin->GetIconAsset(PlayerGender::Male), male) << json;
        EXPECT_EQ(skin->GetIconAsset(PlayerGender::Female), female) << json;
    }

    GameDataWarehouse warehouse;
    Create().AddService<GameDataWarehouse>(&warehouse);
    warehouse.Data().Update(
        *ReadTree<Root>(R"({"season":{"no":4},"static_seasons":[{"no":3,"c_key":30},{"no":4,"c_key":40}]})"));
    // Season 4 is current, so its key icon 40 is used and not the 30 of season 3.
    EXPECT_EQ(ReadTree<StaticSkin>(R"({"t":8,"fi":10})")->GetIconAsset(PlayerGender::Male), 40u);
    // The warehouse is a local object and must not stay registered after the test.
    locator->RemoveService<GameDataWarehouse>();
}

}  // namespace
}  // namespace game::model
