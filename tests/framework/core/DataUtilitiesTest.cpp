/*
 * Tests small helpers that work on bytes, bits, archives, versions and ordered maps. Results are
 * compared with known digests, with the original data after a round trip, or with what a separate
 * program makes of them. Unzip does the latter for Packer: it writes the archive to a temporary
 * folder, unpacks it with cmake and reads one entry back.
 */
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "engine/core/Files.h"
#include "framework/core/BitwiseUtils.h"
#include "framework/core/Crypto.h"
#include "framework/core/GameVersion.h"
#include "framework/core/OrderedMap.h"
#include "framework/core/Packer.h"
#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

TEST(Crypto, DigestsMatchPublishedExamples) {
    EXPECT_EQ(Crypto::GenerateMd5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Crypto::GenerateMd5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(Crypto::GenerateSha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(Crypto::GenerateSha1(""), "da39a3ee5e6b4b0d3255bfef95601890afd80709");
}

TEST(Crypto, IncompleteOrWrongDigestDoesNotMatch) {
    const auto data = StringExtensions::GetBytes("data");
    Crypto::Md5 digest = Crypto::GenerateMd5ByteArray(data);
    EXPECT_TRUE(Crypto::IsMd5Matching(digest, data));
    // A digest has 16 bytes. The first 15 are right here, but a matching beginning is not enough.
    EXPECT_FALSE(Crypto::IsMd5Matching(std::span(digest).first(15), data));
    EXPECT_FALSE(Crypto::IsMd5Matching({}, data));
    // Even if the byte wraps from 255 to 0 it differs from the right one.
    ++digest[15];
    EXPECT_FALSE(Crypto::IsMd5Matching(digest, data));
}

TEST(Crypto, EncryptingTwiceRestoresTheData) {
    const auto data = StringExtensions::GetBytes("data");
    // Key 0 must change the data as well, so the key can't be the only thing mixed into the bytes.
    for (const std::uint8_t key : {0, 7}) {
        const std::vector<std::uint8_t> scrambled = Crypto::EncryptDecrypt(data, key);
        EXPECT_FALSE(std::ranges::equal(scrambled, data));
        EXPECT_TRUE(std::ranges::equal(Crypto::EncryptDecrypt(scrambled, key), data));
    }
}

TEST(BitwiseUtils, ReadsAndChangesSingleBits) {
    EXPECT_TRUE(BitwiseUtils::GetBit(5, 2));
    EXPECT_FALSE(BitwiseUtils::GetBit(5, 1));
    // Positions wrap around at 32: -1 means bit 31, the sign bit, and 32 below means bit 0.
    EXPECT_TRUE(BitwiseUtils::GetBit(INT32_MIN, -1));
    EXPECT_EQ(BitwiseUtils::SetBit(0, 31, true), INT32_MIN);
    EXPECT_EQ(BitwiseUtils::SetBit(0u, 32, true), 1u);
    EXPECT_EQ(BitwiseUtils::SetBit(5, 0, false), 4);
    EXPECT_EQ(BitwiseUtils::SetBit(4, 0, false), 4) << "clearing a clear bit leaves it clear";
}

/// Unpacks the archive with another program and returns the content of an entry.
std::string Unzip(const std::vector<std::uint8_t>& archive, const std::string& entry) {
    // The process id keeps test processes that run at the same time out of each other's folders.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("packer-test-" + std::to_string(getpid()));
    engine::WriteFile(folder / "test.zip", {reinterpret_cast<const char*>(archive.data()), archive.size()});
    // The UTF-8 locale is needed for entry names outside ASCII, such as "größe.txt".
    const std::string command = "cd " + folder.string() + " && LC_ALL=C.UTF-8 cmake -E tar xf test.zip";
    EXPECT_EQ(std::system(command.c_str()), 0);
    // A missing entry gives "nothing", so it can't pass for the entry that is really empty.
    const std::string content = engine::ReadFile(folder / entry).value_or("nothing");
    std::filesystem::remove_all(folder);
    return content;
}

TEST(Packer, ArchivesCanBeUnpackedByAnotherProgram) {
    std::string log;
    // The lines differ only in their numbers, so they compress well and the levels give clearly
    // different sizes.
    for (int i = 0; i < 5000; ++i) log += "[" + std::to_string(i) + "] line\n";
    using enum Packer::CompressionLevel;
    const auto best = Packer::CreateZip("log.txt", log, Optimal);
    const auto fast = Packer::CreateZip("log.txt", log, Fastest);
    const auto stored = Packer::CreateZip("log.txt", log, NoCompression);
    EXPECT_LT(best.size(), fast.size());
    EXPECT_LT(fast.size(), log.size() / 2);
    // Stored data is not compressed, and the headers of the archive come on top.
    EXPECT_GT(stored.size(), log.size());
    for (const auto& archive : {best, fast, stored}) EXPECT_EQ(Unzip(archive, "log.txt"), log);

    const Packer::ZipEntry entries[] = {{"leer", {}}, {"größe.txt", StringExtensions::GetBytes("x")}};
    const auto several = Packer::CreateZip(entries, Optimal);
    EXPECT_EQ(Unzip(several, "leer"), "");
    EXPECT_EQ(Unzip(several, "größe.txt"), "x");
    EXPECT_EQ(Packer::CreateZip({}, Optimal).size(), 22u) << "the archive has only its end record";
}

TEST(GameVersion, VersionStringParsesToTheSameVersion) {
    EXPECT_EQ(VersionNumber::Parse(GameVersion::VersionString()), GameVersion::Version());
    EXPECT_EQ(GameVersion::VersionString(), GameVersion::GetVersionWithoutBuildNumber() + "." +
                                                std::to_string(GameVersion::GetBuildNumber()));
}

TEST(VersionNumber, ComparesPartsAsNumbersAndRejectsInvalidTexts) {
    // The second parts decide, as numbers: 2 is less than 10, although "2" sorts after "1" as
    // text.
    EXPECT_LT(VersionNumber::Parse("1.2.1.726"), VersionNumber::Parse("1.10"));
    EXPECT_LT(VersionNumber::Parse("1.2.1"), VersionNumber::Parse("1.2.1.726"));
    // A version has two to four parts made of digits alone. The last text fails because its first
    // part is too large.
    for (const char* text : {"", "1", "1.", "1.2.3.4.5", "1.x", "1.-2", "1.2 ", "1..2", "99999999999.0"})
        EXPECT_FALSE(VersionNumber::Parse(text)) << text;
}

TEST(OrderedMap, KeepsTheOrderInWhichKeysWereAdded) {
    OrderedMap<std::string, int> map{{"c", 1}, {"a", 2}, {"b", 3}};
    const auto keys = [](const auto& of) {
        std::string all;
        for (const auto& [key, value] : of) all += key;
        return all;
    };
    // Setting an existing key changes its value but not its place. Below, c is removed first and
    // therefore comes back at the end.
    map.Set("a", 5);
    EXPECT_EQ(keys(map), "cab");
    const OrderedMap<std::string, int> copy = map;
    map.Remove("c");
    map.Set("c", 9);
    EXPECT_EQ(keys(map), "abc");
    EXPECT_EQ(keys(copy), "cab");
    // The copy has its own values, so it still holds 1 after c was set to 9 in the original.
    EXPECT_EQ(*copy.Find("c"), 1);

    // Moving the map must not move its elements: the pointer taken here has to be valid for the
    // new map too.
    const int* const kept = map.Find("c");
    OrderedMap<std::string, int> moved = std::move(map);
    // The predicate may change the map while RemoveAll runs. At key a it removes b itself, and its
    // result removes a, whose value is 5, so only c is left.
    moved.RemoveAll([&](const std::string& key, int value) {
        if (key == "a") moved.Remove("b");
        return value == 5;
    });
    EXPECT_EQ(keys(moved), "c");
    EXPECT_EQ(moved.Find("c"), kept);
    EXPECT_FALSE(moved.Contains("a"));
}

}  // namespace
}  // namespace framework
