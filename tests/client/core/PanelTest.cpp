/*
 * Tests two things that a panel gets from its base classes: a typed configuration and event
 * delivery tied to its active state. A small panel records the last offer id and counts the events
 * it receives. The tests configure it through the GamePanel reference and switch its node on and
 * off.
 */
#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

// The default of -1 differs from the panel's initial 0, so a panel set up with default values can
// be told from one never set up.
struct OfferPanelConfig {
    std::int64_t offerId = -1;
};

class OfferPanel final
    : public PanelWith<OfferPanelConfig>,
      public framework::Listens<game::model::UpdateOffersEventData, game::model::SeenOffersUpdatedEventData> {
public:
    PanelType Type() const override { return PanelType::FlashOfferPopup; }
    void OnEvent(const game::model::UpdateOffersEventData&) override { ++updates; }
    void OnEvent(const game::model::SeenOffersUpdatedEventData&) override { ++seen; }

    std::int64_t offerId = 0;
    int updates = 0;
    int seen = 0;

private:
    void Setup(const OfferPanelConfig& config) override { offerId = config.offerId; }
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }
};

class PanelTest : public framework::UiFixture {
protected:
    engine::Node& node = driver.GetScene().Create("Offer");
    OfferPanel& panel = node.Add<OfferPanel>();
    /// The same panel through its base class, as the panels manager uses it.
    GamePanel& opened = panel;
};

TEST_F(PanelTest, MissingOrWrongConfigurationGivesDefaultValues) {
    // Setup is called through the base reference because the private overload in OfferPanel hides
    // the inherited name.
    opened.Setup(framework::MakeConfig(OfferPanelConfig{.offerId = 7}), 0);
    EXPECT_EQ(panel.offerId, 7);
    // A null pointer and a plain PanelConfig both count as "no configuration": the id falls back
    // from 7 to -1 and nothing is logged.
    for (const auto& none : {std::shared_ptr<const framework::PanelConfig>(),
                             std::make_shared<const framework::PanelConfig>()}) {
        opened.Setup(none, 0);
        EXPECT_EQ(panel.offerId, -1);
    }
    EXPECT_EQ(Problems(), "");

    // A configuration of another panel's type also gives the defaults, but this time the log must
    // name the expected type.
    opened.Setup(framework::MakeConfig(ConfirmPanelConfig()), 0);
    EXPECT_EQ(panel.offerId, -1);
    EXPECT_NE(Problems().find("OfferPanelConfig"), std::string::npos) << Problems();
}

TEST_F(PanelTest, ReceivesEventsOnlyWhileItIsActive) {
    const auto raise = [&] {
        game::model::RaiseEvent<game::model::UpdateOffersEventData>();
        game::model::RaiseEvent<game::model::SeenOffersUpdatedEventData>();
        driver.Step(2);
    };
    raise();
    node.SetActive(false);
    raise();
    EXPECT_EQ(panel.updates, 1);
    EXPECT_EQ(panel.seen, 1);
    // Events raised while the node was inactive are not delivered later: after three rounds the
    // count is 2, not 3.
    node.SetActive(true);
    raise();
    EXPECT_EQ(panel.updates, 2);
}

}  // namespace
}  // namespace client
