/*
 * Checks the tutorial's fixed list of steps against what depends on it: the tags in the JSON
 * templates, the saved indexes, and the numbers at which gifts are due. The first two tests only
 * build the list and need no running game. The last one feeds saved progress into a started game
 * and asks a newly built tutorial whether it is completed.
 */
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "client/firstplay/InitialTutorial.h"
#include "client/tutorial/TutorialStep.h"
#include "game/model/ControlNodes.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

/// Returns the tags in the templates. Code may add an id to them.
std::set<std::string> TagsInContent() {
    std::set<std::string> tags;
    // Matches the keys "tag" and "_tag" with exactly one space after the colon. Empty values don't
    // match.
    const std::regex tag(R"re("_?tag": "([^"]+)")re");
    for (const auto& file : std::filesystem::recursive_directory_iterator(CONTENT_FOLDER)) {
        if (file.path().extension() != ".json") continue;
        std::ifstream stream(file.path());
        const std::string text{std::istreambuf_iterator<char>(stream), {}};
        for (std::sregex_iterator found(text.begin(), text.end(), tag), end; found != end; ++found)
            tags.insert((*found)[1]);
    }
    return tags;
}

TEST(FirstPlaySteps, UseOnlyTagsThatExistInTemplates) {
    const auto tags = TagsInContent();
    InitialTutorial_Steps steps;
    for (const auto& step : steps.Get()) {
        // A step passes without a tag, if its tag is part of a template's tag, or if it begins
        // with one. The last case covers ids that code appends: "item_7" would fit a template's
        // "item_".
        const bool isThere =
            step->tag.empty() || std::ranges::any_of(tags, [&](const std::string& tag) {
                return tag.find(step->tag) != std::string::npos || step->tag.starts_with(tag);
            });
        EXPECT_TRUE(isThere) << step->name << " waits for " << step->tag;
    }
}

/// The server saves indexes into this list, so the steps mustn't move.
TEST(FirstPlaySteps, KeepTheIndexesThatTheServerSaves) {
    InitialTutorial_Steps steps;
    ASSERT_EQ(steps.Get().size(), 148u);
    std::string returns;
    std::string states;
    for (int i = 0; i < 148; ++i) {
        // The cast to a reference throws if a step has another type, so such a step fails the test
        // instead of being left out.
        const auto& step = dynamic_cast<const TutorialStep&>(*steps.Get()[static_cast<std::size_t>(i)]);
        const std::string place = " " + std::to_string(i) + ":";
        if (step.returnToStep) returns += place + std::to_string(*step.returnToStep);
        if (step.restoreState) states += place + std::to_string(*step.restoreState);
    }
    // Each entry is index:target, so 10:11 means that step 10 returns to step 11. Steps without a
    // value leave no entry. 999 lies beyond the 148 steps, which the next test expects to count as
    // completed.
    EXPECT_EQ(returns,
              " 7:7 10:11 11:11 13:13 15:15 62:64 64:64 67:68 68:68 72:72 120:122 132:133 136:137 143:999");
    EXPECT_EQ(states, " 0:1 7:3 10:2 11:2 13:3 15:4 62:6 64:5 68:5 72:5 120:8 122:8 133:8");

    // Each save contains the step's number, which counts only the steps that are saved. At these numbers the
    // server gives the player the jacket, the sword, gems and keys.
    for (const auto& [index, number] : {std::pair(7, 7), {62, 47}, {120, 80}, {140, 97}}) {
        const auto isSaved = [](const auto& step) {
            return dynamic_cast<const TutorialStep&>(*step).sendToBI;
        };
        // The + 1 includes the step itself: for index 62, the first 63 steps are examined and 47
        // of them are saved.
        EXPECT_EQ(std::count_if(steps.Get().begin(), steps.Get().begin() + index + 1, isSaved), number);
    }
}

/// Who gets the tutorial, and at which step it begins.
TEST_F(Newcomer, SavedStepAndGuildDecideWhetherTheTutorialIsCompleted) {
    struct Case {
        int version;
        int step;
        int guild;
        bool isCompleted;
    };
    // The tutorial stays open only with version 0 or 14, no guild, and a step from 0 to 147. Step
    // 147 is the last index in the list, so 148 already counts as completed, and so does -1.
    const Case cases[] = {{0, 0, 0, false},    {13, 20, 0, true},  {15, 20, 0, true}, {14, 64, 0, false},
                          {14, 999, 0, true},  {14, 64, 5, true},  {0, 64, 0, false}, {0, 999, 0, true},
                          {14, 147, 0, false}, {14, 148, 0, true}, {14, -1, 0, true}};
    Start();
    for (const auto& [version, step, guild, isCompleted] : cases) {
        SCOPED_TRACE(std::to_string(version) + " " + std::to_string(step) + " " + std::to_string(guild));
        // Doubled braces become single ones in the JSON, so only {0}, {1} and {2} are replaced.
        SimulateUpdate(framework::SafeFormat(
            R"({{"tutorial": {{"tut_ver": {0}, "ret_to_step": {1}}}, "player": {{"guild": {2}}}}})", version,
            step, guild));
        driver->Step(3);
        const InitialTutorial tutorial;
        EXPECT_EQ(tutorial.InitStep(), step);
        EXPECT_EQ(tutorial.IsCompleted(), isCompleted);
    }
    // The name is set before Start(), so that the game begins with it. The tutorial created then
    // must already count as completed.
    productName = "The Drovik";
    Start();
    EXPECT_TRUE(GameServices::GetService<IFirstTutorial>()->Create()->IsCompleted());
}

}  // namespace
}  // namespace client
