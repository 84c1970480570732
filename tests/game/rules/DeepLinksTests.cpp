/*
 * Checks when a DeepLinks object hands over its queued links and when it holds them back. The
 * fixture plays both the tutorial status and the sender: the callback takes the links string and
 * appends it to sent. Login, tutorial, maintenance and a pending response decide whether something
 * is sent.
 */
#include "framework/core/ITutorialStatus.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"
#include "game/rules/DeepLinks.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game {
namespace {

class DeepLinksTest : public framework::ServicesFixture, public framework::ITutorialStatus {
protected:
    DeepLinksTest() { Create(); }
    // The locator may hold this object as the tutorial status, but belongs to a base class that is
    // destroyed after that part. Dropping it here keeps the pointer from outliving its target.
    ~DeepLinksTest() override { locator.reset(); }

    bool IsAnyTutorialActive() const override { return isTutorialActive; }

    model::Root data;
    framework::Lines sent;
    DeepLinks links{data, [this] {
                        if (const auto taken = links.TakeLinksString()) sent.push_back(*taken);
                    }};
    bool isTutorialActive = false;
};

TEST_F(DeepLinksTest, LinksWaitDuringATutorialAndMaintenance) {
    links.Add("test", "a");
    links.Add("test", "b");
    links.Add("test", "a");
    links.Add("test", "");
    links.SetLoggedIn(true);
    EXPECT_TRUE(sent.empty()) << "whether a tutorial is running isn't known yet";

    locator->AddService<framework::ITutorialStatus>(this);
    isTutorialActive = true;
    links.SendDeepLinks();
    isTutorialActive = false;
    data.Update(*framework::ReadTree<model::Root>(R"({"maintenance_on": 5})"));
    links.SendDeepLinks();
    EXPECT_TRUE(sent.empty());

    data.maintenanceOn->Clear();
    links.SendDeepLinks();
    // The repeated "a" and the empty link are left out, and the rest is joined into one string.
    EXPECT_EQ(sent, (framework::Lines{"a;b"}));
}

TEST_F(DeepLinksTest, EachLinkIsSentOnceUnlessItsResponseIsLost) {
    locator->AddService<framework::ITutorialStatus>(this);
    links.SetLoggedIn(true);
    links.Add("test", "a");
    links.Add("test", "b");
    EXPECT_EQ(sent, (framework::Lines{"a"})) << "the response to the first link is pending";
    // Clear stands for the arrival of the response, which lets the waiting link go out.
    links.Clear();
    EXPECT_EQ(sent, (framework::Lines{"a", "b"}));

    links.SetLoggedIn(false);
    links.SetLoggedIn(true);
    EXPECT_EQ(sent, (framework::Lines{"a", "b", "b"})) << "the request was lost with the connection";
    links.Clear();
    links.Add("test", "a");
    links.Add("test", "b");
    EXPECT_EQ(sent.size(), 3u);
}

}  // namespace
}  // namespace game
