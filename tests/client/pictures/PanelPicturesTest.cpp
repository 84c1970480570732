/*
 * Opens the game's panels one after another at several screen sizes and looks for layout faults.
 * The parameterized test starts one game per case. For each entry of `PanelPictures()` it goes
 * home, opens the panel and hands its node to the flaw search and the two layout helpers. Their
 * expectations don't abort, so one run can list faults of many panels. Two more tests compare the
 * list with the panel files on disk and open one picture twice in the same game.
 */
#include "client/app/PanelPictures.h"

#include <set>

#include "client/core/PanelsManager.h"
#include "client/rewards/ItemSlot.h"
#include "engine/canvas/Selectable.h"
#include "framework/core/StringExtensions.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/Slots.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

struct Phone {
    int width;
    int height;
    engine::Border insets;
    const char* game = "Tarnwick";
};

class PanelPicturesTest : public GameOnDevice,
                          public testing::WithParamInterface<std::tuple<Phone, const char*>> {
protected:
    // The screen size and product name are set before `Start()`, so that the game starts with
    // them. The insets go through the driver and therefore come after it.
    PanelPicturesTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        const Phone& phone = std::get<Phone>(GetParam());
        screen = {phone.width, phone.height};
        productName = phone.game;
        // Delay each response a little: a picture must be complete even then.
        server.OverrideResponse(
            "", {.delay = std::chrono::milliseconds(15), .times = server::GameServer::ALWAYS});
        Start();
        driver->Get<engine::Display>().SetSafeInsets(phone.insets);
    }
};

/// Expects rewards to stay within their row and between the left and right edges of the screen, and not to be
/// covered by buttons next to the row.
void ExpectRewardsInPlace(engine::Node& panel) {
    for (const ItemSlot* const item : panel.GetAllInChildren<ItemSlot>()) {
        const engine::Node& row = *item->Owner().Parent();
        if (!item->Owner().IsActive() || !row.Get<framework::Slots>()) continue;
        const engine::Rect place = item->Owner().WorldBounds();
        // The part of the reward's own area that another node overlaps, from 0 to 1. A reward of
        // 100 x 100 that sticks out of its row by 3 units gets 0.97 and fails, while 1 unit gives
        // 0.99 and passes. A button that overlaps it by 10 x 30 gives 0.03, which is too much.
        const auto share = [&place](const engine::Node& node) {
            const engine::Vec2 common = place.Intersection(node.WorldBounds()).size;
            return common.x * common.y / (place.size.x * place.size.y);
        };
        EXPECT_GT(share(row), 0.98f) << "a reward sticks out of " << row.Path();
        const engine::Rect screen = panel.WorldBounds();
        EXPECT_TRUE(place.Min().x >= screen.Min().x && place.Max().x <= screen.Max().x)
            << row.Path() << " is wider than the screen";
        // The parent check keeps only buttons that are direct neighbours of the row. Without it, a
        // button that is part of a reward would count as covering it.
        for (const auto* const button : row.Parent()->GetAllInChildren<engine::Selectable>())
            if (button->Owner().IsActive() && button->Owner().Parent() == row.Parent())
                EXPECT_LT(share(button->Owner()), 0.02f) << button->Owner().Path() << " covers a reward";
    }
}

/// Expects lists to end soon after their last row, so that players can't scroll into empty space.
void ExpectListsToEnd(engine::Node& panel) {
    constexpr float ROOM_FOR_A_BUTTON = 120;
    for (const auto* const list : panel.GetAllInChildren<framework::ScrolledSlots>()) {
        const auto* const scroll = list->Owner().Get<engine::ScrollRect>();
        if (!list->Owner().IsActive() || !scroll) continue;
        const engine::Rect content = scroll->Content()->WorldBounds();
        // Up is positive, so the lowest slot has the smallest `Min().y`. Starting at the top makes
        // a list without active slots count its whole height as empty. If the content spans -900
        // to 300 and the lowest slot ends at -820, the gap is 80 and passes.
        float end = content.Max().y;
        for (int i = 0; i < scroll->Content()->ChildCount(); ++i)
            if (const engine::Node& slot = scroll->Content()->Child(i); slot.IsActive())
                end = std::min(end, slot.WorldBounds().Min().y);
        EXPECT_LT(end - content.Min().y, ROOM_FOR_A_BUTTON)
            << list->Owner().Path() << " can be scrolled far beyond its last row";
    }
}

TEST(PictureListTest, EveryPanelHasAPicture) {
    std::set<std::string> shown;
    // Panel files are named after the type in underscore form. Several pictures of one type become
    // one entry.
    for (const PanelPicture& picture : PanelPictures())
        shown.insert(framework::StringExtensions::ToUnderscore(engine::EnumName(picture.type)));
    for (const auto& file : std::filesystem::directory_iterator("content/panels"))
        EXPECT_TRUE(shown.contains(file.path().stem())) << file.path() << " has no picture";
}

TEST_P(PanelPicturesTest, PanelsHaveNoFlaws) {
    const RunFrame runFrame = [this](float seconds) { driver->Step(1, seconds); };
    GameServices::LocalData()->preferredLanguage.Set(std::get<const char*>(GetParam()));
    for (const PanelPicture& picture : PanelPictures()) {
        SCOPED_TRACE(picture.Name());
        GoHome(runFrame);
        Open(picture, runFrame);
        EXPECT_FALSE(driver->Sees("Alert")) << "an error message covers the panel";
        auto& panel = *PanelsManager::GetShowedPanel<GamePanel>(picture.type);
        for (const std::string& flaw : engine::FindFlaws(panel.Owner())) ADD_FAILURE() << flaw;
        ExpectRewardsInPlace(panel.Owner());
        ExpectListsToEnd(panel.Owner());
    }
}

class ChosenPicturesTest : public GameOnDevice {};

TEST_F(ChosenPicturesTest, PictureOfARolledBattleCanBeTakenTwice) {
    Start();
    const RunFrame runFrame = [this](float seconds) { driver->Step(1, seconds); };
    const auto rolled = std::ranges::find(PanelPictures(), "Battle-rolled", &PanelPicture::Name);
    server.With([](server::World& world) { world.luck.dice.push_back({7, 7, 7}); });
    // Only one entry is added to `dice`, before both rounds, so the second `Open` must succeed
    // without a new one.
    for (int language = 0; language < 2; ++language) {
        GoHome(runFrame);
        EXPECT_NO_THROW(Open(*rolled, runFrame));
    }
}

// Two phones and three languages make 6 cases, and the suites below add one each.
INSTANTIATE_TEST_SUITE_P(Screens, PanelPicturesTest,
                         testing::Combine(testing::Values(Phone{720, 1280, {}},
                                                          Phone{1080, 2340, {.top = 110, .bottom = 70}}),
                                          testing::Values("en", "de", "pl")));
INSTANTIATE_TEST_SUITE_P(Tablet, PanelPicturesTest, testing::Values(std::tuple(Phone{1536, 2048, {}}, "de")));
INSTANTIATE_TEST_SUITE_P(SecondVariant, PanelPicturesTest,
                         testing::Values(std::tuple(Phone{720, 1280, {}, "The Drovik"}, "de")));

}  // namespace
}  // namespace client
