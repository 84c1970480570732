/*
 * Checks the flag service and the widgets that show its flags, both the plain country flag and the
 * one on an avatar. Each test calls Open first, which starts the game and stores the service in
 * flags; then it asks for flags and steps the game with Until, because most answers arrive through
 * callbacks some frames later.
 */
#include "client/banners/CountryFlags.h"

#include "client/heroes/UserAvatar.h"
#include "tests/client/banners/Sheet.h"

namespace client {
namespace {

class CountryFlagsTest : public Sheet {
protected:
    void Open() {
        Sheet::Open({0.96f, 0.92f, 0.84f, 1});
        flags = GameServices::GetService<CountryFlags>();
    }

    CountryFlags* flags = nullptr;
};

TEST_F(CountryFlagsTest, EveryListedCountryHasAFlag) {
    Open();
    std::vector<std::string> codes;
    int answers = 0;
    for (const auto& [name, region] : engine::EnumNames<CountryFlagRegion>::VALUES) {
        flags->GetCountyCodes(region, [&](const CountryFlags::Codes* of) {
            // On a null answer, ASSERT_TRUE leaves only this callback, so answers stays below 5
            // and the wait below can't succeed.
            ASSERT_TRUE(of);
            codes.insert(codes.end(), of->begin(), of->end());
            ++answers;
        });
    }
    // Each region answers once, so this number has to match the count of CountryFlagRegion values.
    Until([&] { return answers == 5; });
    std::vector<CountryFlagImage*> images;
    for (const std::string& code : codes) {
        const auto place = static_cast<int>(images.size());
        images.push_back(&Add<CountryFlagImage>(
            "widgets/country_flag",
            {8 + 45 * static_cast<float>(place % 14), 8 + 36 * static_cast<float>(place / 14)}));
        images.back()->Setup(code);
    }
    const auto isShown = [](const CountryFlagImage* image) {
        return image->Owner().Get<engine::Image>()->IsEnabled();
    };
    Until([&] { return isShown(images.back()); });
    for (std::size_t i = 0; i < codes.size(); ++i) EXPECT_TRUE(isShown(images[i])) << codes[i];
    Save("country-flags");
}

TEST_F(CountryFlagsTest, CallsBackOnceAndImagesShowTheFlagRequestedLast) {
    Open();
    std::vector<std::string> answers;
    const auto ask = [&](const std::string& code) {
        flags->GetFlag(code, [&answers, code](const engine::SpritePtr& flag) {
            answers.push_back(code + (flag ? "" : ": none"));
        });
    };
    // Empty codes and codes with path separators are answered before GetFlag returns, so no step
    // is needed before counting.
    for (const char* const wrong : {"", "../Europe/PL", "Europe\\PL"}) ask(wrong);
    EXPECT_EQ(answers.size(), 3u) << "called at once";
    answers.clear();

    engine::SpritePtr held;
    flags->GetFlag("PL", [&](const engine::SpritePtr& flag) {
        held = flag;
        // At this moment, the flag is already in the cache.
        ask("PL");
    });
    ask("??");
    ask("PL");
    flags->GetFlag("PL", {});
    CountryFlagImage& row = Add<CountryFlagImage>("widgets/country_flag", {});
    row.Setup("EU");
    row.Setup("FR");
    Until([&] { return answers.size() == 3 && row.Owner().Get<engine::Image>()->IsEnabled(); });
    EXPECT_EQ(answers, (std::vector<std::string>{"PL", "PL", "??: none"}));
    EXPECT_EQ(row.Owner().Get<engine::Image>()->GetSprite()->name, "Sprites/Flags/Europe/FR");
    // Further frames give a late answer for EU the chance to replace FR.
    driver->Step(20);
    EXPECT_EQ(row.Owner().Get<engine::Image>()->GetSprite()->name, "Sprites/Flags/Europe/FR");

    // The game knows Mira's country, Poland, from the data of Wren's guild.
    UserAvatar& avatar = Add<UserAvatar>("widgets/user_avatar", {100, 100});
    avatar.Setup(1002, {.level = true, .countryFlag = true});
    auto& flag = driver->Find<engine::Image>("Sheet/UserAvatar/Flag");
    Until([&] { return flag.IsEnabled(); });
    EXPECT_EQ(flag.GetSprite(), held);
    Save("avatar-with-flag");
}

}  // namespace
}  // namespace client
