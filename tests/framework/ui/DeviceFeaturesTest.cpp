/*
 * Tests small features that reach outside the game: support mail, web links, sharing, stored
 * settings and the picture quality chosen for a device's memory. Most tests use the fixture's
 * recording system, which keeps opened addresses and shared texts for inspection. One test puts
 * the real host system in its place and catches the addresses it would open.
 */
#include "framework/ui/DeviceMemoryProfile.h"
#include "framework/ui/MailComposer.h"
#include "framework/ui/PersistentSetting.h"
#include "framework/ui/SharingUtils.h"
#include "framework/ui/UrlOpener.h"
#include "platform/system/HostSystem.h"
#include "tests/framework/ui/UiFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

/// Decodes characters such as %20 as a mail program does.
std::string Unescape(std::string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '%') {
            result += text[i];
            continue;
        }
        // Reads the two hexadecimal digits after the percent sign, so "%20" gives 32, a space.
        // Characters of several bytes are put together again byte by byte. A percent sign without
        // digits after it makes std::stoi throw.
        result += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
        i += 2;
    }
    return result;
}

class DeviceFeaturesTest : public UiFixture {};

TEST_F(DeviceFeaturesTest, SupportMailContainsDetailsWithSpecialCharacters) {
    system.reachability = platform::NetworkReachability::ReachableViaCarrierDataNetwork;
    MailComposer::SendToSupport("1.2.3", "42", "Zoë & Mira?\n+1", std::nullopt);
    ASSERT_EQ(system.opened.size(), 1u);
    const std::string& link = system.opened[0];
    const std::size_t body = link.find("&body=");
    EXPECT_EQ(link.substr(0, body), "mailto:support@tarnwick.example?subject=Tarnwick%20-%20SUPPORT");
    // The search starts after the & of "&body=". A bare & inside the body would end it early, and
    // a mail program may read a bare + as a space.
    EXPECT_EQ(link.find_first_of(" &+\n", body + 1), std::string::npos);

    // Skips the 6 characters of "&body=".
    const std::string text = Unescape(link.substr(body + 6));
    EXPECT_TRUE(text.starts_with("\n\n\n----- DO NOT DELETE -----\nTime: ")) << text;
    EXPECT_NE(text.find("\nVersion: 1.2.3\nPlayer ID: 42\nPlayer name: Zoë & Mira?\n+1\nDevice: "),
              std::string::npos)
        << text;
    EXPECT_NE(text.find("\nStore: \nLanguage: "), std::string::npos);
    EXPECT_TRUE(
        text.ends_with("\nNetwork type: ReachableViaCarrierDataNetwork\n-------------------------\n"));
}

TEST_F(DeviceFeaturesTest, UrlOpenerUsesTheTranslatedAddressOnlyIfItIsValid) {
    auto& opener = *Open("link").Get<UrlOpener>();
    opener.OpenUrl();
    localization.texts["SITE"] = "ftp://guild.example";
    opener.OpenUrl();
    localization.texts.erase("SITE");
    // Without a translation the address is empty, which counts as invalid and leads to the default
    // address as well.
    opener.OpenUrl();
    const std::string fallback = "https://guild.example/";
    EXPECT_EQ(system.opened, (std::vector<std::string>{"https://guild.example/news", fallback, fallback}));
    EXPECT_NE(Problems().find("Invalid url: ftp://guild.example, using default " + fallback),
              std::string::npos);
    EXPECT_NE(Problems().find("Invalid url: , using default"), std::string::npos);

    // The scheme may be in upper or lower case, and the host needs no dot.
    for (const char* good : {"http://a", "HTTPS://a.b/c?d=e"})
        EXPECT_TRUE(UrlOpener::IsValidUrl(good)) << good;
    for (const char* bad : {"", "a.b/c", "//a.b", "http://", "https:///x", "file:///etc/passwd",
                            "javascript:alert(1)//http://a", "http://a b"})
        EXPECT_FALSE(UrlOpener::IsValidUrl(bad)) << bad;
}

TEST_F(DeviceFeaturesTest, ShareNeedsATitleAndAMessage) {
    SharingUtils::Share("Join us", "");
    EXPECT_NE(Problems().find("trying to share empty title or message"), std::string::npos);
    SharingUtils::Share("Join us", "The Night Owls need you");
    // A single entry shows that the call with the empty message shared nothing.
    ASSERT_EQ(system.shared.size(), 1u);
    EXPECT_EQ(system.shared[0].second, "The Night Owls need you");
}

TEST_F(DeviceFeaturesTest, HostSystemOpensOnlyWebAndMailAddresses) {
    std::string opened;
    // Catches addresses at the last step, so the test opens no real browser or mail program.
    driver.Get<engine::Display>().SetAddressOpener([&](const std::string& address) {
        opened = address;
        return true;
    });
    // From here on the opener's addresses go through this host and end up in `opened`, as the
    // check for the news page shows.
    platform::HostSystem host(driver.GetEngine());
    Open("link").Get<UrlOpener>()->OpenUrl();
    EXPECT_EQ(opened, "https://guild.example/news");
    EXPECT_TRUE(host.OpenAddress("MailTo:support@tarnwick.example"));
    for (const char* const other : {"file:///usr/share/applications/a.desktop", "smb://a.b/c", "--help"})
        EXPECT_FALSE(host.OpenAddress(other)) << other;
    // Still holding the mail address means that none of the refused ones reached the opener.
    EXPECT_EQ(opened, "MailTo:support@tarnwick.example");
    EXPECT_FALSE(host.ShareText("Join us", "The Night Owls need you"));
    host.Quit();
    driver.Step();
    EXPECT_TRUE(driver.GetEngine().HasQuit());
}

TEST_F(DeviceFeaturesTest, SettingIsStoredAndADamagedOneCountsAsMissing) {
    tests::ExpectExceptions();
    engine::Preferences& preferences = Services::Core()->Preferences();
    PersistentSetting<int> volume("volume", 5);
    EXPECT_EQ(volume.Value(), 5);
    // Setting the value it already has writes nothing, so the default isn't stored.
    volume.SetValue(5);
    EXPECT_FALSE(preferences.Has("vorlith_utils_volume"));
    volume.SetValue(8);
    EXPECT_EQ(preferences.GetText("vorlith_utils_volume"), R"({"Value":8})");
    EXPECT_EQ(PersistentSetting<int>("volume", 5).Value(), 8);
    // The three texts fail in different ways: broken JSON, a bare number where an object is
    // expected, and a value of the wrong type.
    for (const char* damaged : {"{", "8", R"({"Value":"loud"})"}) {
        preferences.SetText("vorlith_utils_volume", damaged);
        EXPECT_EQ(PersistentSetting<int>("volume", 5).Value(), 5) << damaged;
        // Reading must leave the damaged text alone and not replace it with the default.
        EXPECT_EQ(preferences.GetText("vorlith_utils_volume"), damaged);
    }
}

TEST(DeviceMemoryProfile, LessMemoryLowersThePictureQuality) {
    // The limits belong to the lower quality: 1024 still gives Quality50, and 1025 is the first to
    // give Quality75.
    EXPECT_EQ(DeviceMemoryProfile::QualityFor(1024), DeviceGraphicsQuality::Quality50);
    EXPECT_EQ(DeviceMemoryProfile::QualityFor(1025), DeviceGraphicsQuality::Quality75);
    EXPECT_EQ(DeviceMemoryProfile::QualityFor(2048), DeviceGraphicsQuality::Quality75);
    EXPECT_EQ(DeviceMemoryProfile::QualityFor(2049), DeviceGraphicsQuality::Quality100);
}

}  // namespace
}  // namespace framework
