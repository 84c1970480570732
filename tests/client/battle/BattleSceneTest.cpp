#include "client/battle/scene/BattleLocation.h"

#include "client/battle/scene/BossEventLocation.h"
#include "client/core/GameServices.h"
#include "engine/canvas/Canvas.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using Fighter = game::model::BattleData::Fighter;
using Team = BattleHeroesEventData::Team;

Fighter Owner(std::int64_t id, std::int64_t scored = 0) {
    return {.id = id, .currentScore = 100 + scored, .previousScore = 100, .lineOwner = true};
}
Fighter Helper(std::int64_t id, std::int64_t scored = 0) {
    Fighter fighter = Owner(id, scored);
    fighter.lineOwner = false;
    return fighter;
}

/// A battle scene alone on the screen. What the battle's panels would tell it comes from the test.
class BattleSceneTest : public GameOnDevice {
protected:
    BattleSceneTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    /// Above the game, as a screen of its own.
    template <class TScene>
    TScene& Open(const std::string& scene) {
        Start();
        Until([this] { return GameServices::Data() && driver->Sees("PlayerName"); });
        engine::Node& canvas = driver->GetScene().Create("Stage");
        canvas.Add<engine::Canvas>().SetSortingOrder(1000);
        const auto original = driver->Get<engine::Resources>().Load<engine::Template>(scene);
        return *engine::Instantiate(original->Root(), &canvas).Get<TScene>();
    }

    template <class TEvent, class... Args>
    void Tell(Args&&... args) {
        framework::Services::Events()->Rise(std::make_shared<TEvent>(std::forward<Args>(args)...));
        driver->Step();
    }
    void Tell(const Team& first, const Team& second, bool isInitial = false, int winner = 0) {
        Tell<BattleHeroesEventData>(1, first, second, isInitial, winner);
    }
    void Dress() {
        Until([this] {
            const auto heroes = driver->GetScene().FindAll<HeroRenderer>();
            return std::ranges::none_of(heroes, [](const HeroRenderer* hero) {
                return hero->Owner().IsActive() && hero->Instance().Owner().IsActive() && hero->IsLoading();
            });
        });
        driver->Step(20);
    }

    void Save(const std::string& name) {
        driver->SavePicture(std::filesystem::path(testing::TempDir()) / ("battle-" + name + ".png"));
    }
    /// A film of pictures, so many seconds apart.
    void Film(const std::string& name, int pictures, float seconds) {
        for (int i = 0; i < pictures; ++i) {
            Save(name + "-" + std::to_string(i));
            driver->Step(4, seconds / 4);
        }
    }
};

const Team LEFT{Owner(1006), Owner(1011), Owner(1016), Owner(1003), Owner(1008), Helper(1001)};
const Team RIGHT{Owner(1104), Owner(1109), Owner(1116), Owner(1101), Owner(1111)};

TEST_F(BattleSceneTest, BothTeamsFightBeforeTheTown) {
    for (const Screen& size : {Screen{720, 1280}, Screen{1080, 2340}}) {
        screen = size;
        auto& scene = Open<BattleLocation>("battle/scene/line");
        const std::string suffix = std::to_string(size.x);
        for (const int line : {0, 2, 4}) {
            scene.Setup(line);
            Tell<ScoreUpdatedEventData>(10, 10);
            Tell(LEFT, RIGHT, true);
            Dress();
            Save("line" + std::to_string(line) + "-" + suffix);
        }
    }
    Team scored = LEFT;
    scored[1].currentScore += 20;
    Tell(scored, RIGHT);
    Film("attack", 12, 0.1f);
    Tell(LEFT, RIGHT, false, 1);
    driver->Wait(0.5f);
    Save("won");
}

}  // namespace
}  // namespace client
