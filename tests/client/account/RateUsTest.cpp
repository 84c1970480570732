/*
 * Checks which mail addresses are accepted, and follows the popup that asks for a rating through
 * its three endings: a good rating, a letter with suggestions, and closing it. The popup tests
 * read what was sent from the requests received by the server, and compare the energy and the
 * stored time of the next popup with the values expected in the game.
 */
#include "client/account/MailAddress.h"
#include "client/core/BossEventConfigs.h"
#include "tests/client/SentRequests.h"
#include "tests/client/account/AccountFixture.h"

namespace client {
namespace {

TEST(MailAddress, AcceptsOnlyASingleAddress) {
    for (const char* const good :
         {"otto@example.org", "o.t-t_o+dice@mail.example.org", "ötto@bücher.example"})
        EXPECT_TRUE(IsMailAddress(good)) << good;
    // Each entry breaks one rule, such as a missing dot in the domain, an empty part between dots,
    // a space, a display name, a second address or a line break at the end.
    for (const char* const bad :
         {"", "otto", "otto@", "@example.org", "otto@example", "otto@@example.org", "otto@example..org",
          ".otto@example.org", " otto@example.org", "otto@example.org ", "Otto <otto@example.org>",
          "otto@example.org,mira@example.org", "\"o t\"@example.org", "otto@-example.org",
          "otto@example.org\n"})
        EXPECT_FALSE(IsMailAddress(bad)) << bad;
}

class RateUsTest : public AccountFixture {
protected:
    static std::int64_t Energy() {
        return GameServices::Data(&game::model::Root::player, &game::model::Player::energy);
    }
    // Adds the text to what the field already contains. That is how "otto@example" and a later
    // ".org" become a complete address.
    void Write(const std::string& field, const std::string& text) {
        driver->Tap("Letter/" + field);
        driver->Type(text);
    }
    // Returns a part of the first rating sent, as JSON: numbers appear as 5, while texts keep
    // their quotation marks. The result is empty if nothing was sent. Later ratings in the same
    // test aren't seen.
    std::string Rating(const char* part) {
        const auto requests = SentRequests(server, "logged/player/addrate");
        return requests.empty() ? "" : server::At(requests.front(), {part}).Write();
    }
};

TEST_F(RateUsTest, GoodRatingOpensTheStoreAndGivesEnergy) {
    const std::int64_t energy = Energy();
    Open(PanelType::RateUsPopup);
    driver->Tap("Great");
    // The second tap follows immediately and must not send another rating, open the store twice or
    // give the energy again.
    driver->Tap("Great");
    Until([] { return !Shown(PanelType::RateUsPopup); });
    EXPECT_EQ(Rating("stars"), "5");
    EXPECT_EQ(Sent("logged/player/addrate"), 1u);
    EXPECT_EQ(system->opened.size(), 1u);
    EXPECT_EQ(Energy(), energy + 25);
    // Open the popup again: the top bar above it must show the new energy, too.
    Open(PanelType::RateUsPopup);
    driver->Wait(3);
    EXPECT_TRUE(driver->Text("TopBar/Bar/Energy").starts_with(std::to_string(energy + 25)));
}

TEST_F(RateUsTest, FeedbackNeedsAMailAddressAndAText) {
    Open(PanelType::RateUsPopup);
    driver->Tap("Less");
    Write("Email", "otto@example");
    driver->Tap("Send");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Please enter a valid e-mail address."));
    driver->SavePicture(testing::TempDir() + "letter.png");
    Write("Email", ".org");
    driver->Tap("Send");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Please tell us what we can do better."));
    Write("Suggestions", "More dice!");
    driver->Tap("Send");
    Until([] { return !Shown(PanelType::RateUsPopup); });
    EXPECT_EQ(Rating("email"), "\"otto@example.org\"");
    EXPECT_EQ(Rating("message"), "\"More dice!\"");

    Open(PanelType::RateUsPopup);
    driver->Tap("Less");
    // Nothing is typed on this second visit, and the popup must still close.
    driver->Tap("Send");
    Until([] { return !Shown(PanelType::RateUsPopup); });
}

TEST_F(RateUsTest, ClosingThePopupPostponesTheNextRequest) {
    auto& localData = *GameServices::LocalData();
    // Without energy, a tap on the dice opens a popup instead of rolling, which the test uses
    // three times.
    Happen("setenergy", 0);
    Until([] { return Energy() == 0; });
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = 9100});
    WaitFor(PanelType::BossEvent);
    driver->Tap("Dice/Roll");
    WaitFor(PanelType::RateUsPopup);
    driver->PressBack();
    Until([] { return !Shown(PanelType::RateUsPopup); });
    // Closing the popup is also reported to the server, with -1 in place of the number of stars.
    EXPECT_EQ(Rating("stars"), "-1");
    // The next popup is due after 1440 * 60 = 86,400 seconds, which is one day. Five seconds of
    // tolerance allow for the time that has passed since closing.
    EXPECT_NEAR(static_cast<double>(localData.nextRateUsPopupTs.Get() - GameServices::GetCurrentTimestamp()),
                1440 * 60, 5);
    EXPECT_EQ(localData.rateUsPopupShownCount.Get(), 1);
    EXPECT_EQ(Energy(), 0) << "only ratings are rewarded";

    driver->Tap("Dice/Roll");
    // The same tap now leads to the energy offer, because the request for a rating is postponed.
    WaitFor(PanelType::EnergyBattleOffer);
    driver->PressBack();
    Until([] { return !Shown(PanelType::EnergyBattleOffer); });
    // Such a long wait can only come from a wrong clock, so it is ignored.
    localData.nextRateUsPopupTs.Set(GameServices::GetCurrentTimestamp() + 1'000'000);
    driver->Tap("Dice/Roll");
    WaitFor(PanelType::RateUsPopup);
}

}  // namespace
}  // namespace client
