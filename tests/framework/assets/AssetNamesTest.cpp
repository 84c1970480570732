/*
 * Checks how type, hash and bundle name are read from file names, and which names are accepted as
 * files inside a folder.
 */
#include <gtest/gtest.h>

#include "framework/assets/AssetInfo.h"

namespace framework {
namespace {

const std::string HASH = "0123456789abcdef0123456789abcdef";

TEST(AssetNamesTest, ReadsTypeHashAndBundleNameFromFileNames) {
    // The cases show the limits of the parsing. A four-part version followed by a three-part one
    // is dropped at the start, but in the reverse order only the three-part one is. A hash has
    // exactly 32 lowercase digits, so a "7" right after it stays in the name, and capitals are no
    // hash. A dot in a folder's name starts no extension.
    const struct {
        std::string name;
        std::string type;
        std::string hash;
        std::string bundleName;
    } CASES[] = {
        {"i_sword_" + HASH + ".PNG", "png", HASH, "sword.PNG"},
        {"null_a_1.2.3.4_1.2.3_chest__lid_" + HASH + ".bundle", "bundle", HASH, "a_1.2.3.4_1.2.3_chest__lid"},
        {"1.2.3.4_1.2.3_chest_" + HASH + "_" + HASH + ".bundle", "bundle", HASH, "chest"},
        {"1.2.3_1.2.3.4_chest_" + HASH + "7.bundle", "bundle", HASH, "1.2.3.4_chest7"},
        {"sub.folder/SWORD_0123456789ABCDEF0123456789ABCDEF", "", "",
         "sub.folder/SWORD_0123456789ABCDEF0123456789ABCDEF"},
    };
    for (const auto& c : CASES) {
        // The extra parentheses keep the macro from splitting its argument at the comma inside the
        // braces.
        EXPECT_EQ((AssetInfo{.id = 1, .fileName = c.name}.Type()), c.type) << c.name;
        EXPECT_EQ(AssetNameRules::GetHash(c.name), c.hash) << c.name;
        EXPECT_EQ(AssetNameRules::GetAssetBundleName(c.name), c.bundleName);
    }
}

TEST(AssetNamesTest, OnlyNamesOfFilesInsideTheFolderAreSafe) {
    for (const char* const name : {"a.png", "skins/a.png", "a..b.png"})
        EXPECT_TRUE(AssetNameRules::IsSafe(name)) << name;
    // The length 6 is needed for the name with a zero character, which would otherwise end after
    // "a".
    for (const std::string& name :
         {std::string(), std::string("/etc/a.png"), std::string("../a.png"), std::string("a/../../b.png"),
          std::string("..\\a.png"), std::string("a\0.png", 6), std::string("skins/")})
        EXPECT_FALSE(AssetNameRules::IsSafe(name)) << name;
}

}  // namespace
}  // namespace framework
