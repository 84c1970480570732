/*
 * Wraps member functions and lambdas of a component with Bind and calls them before and after the
 * node that owns the component is destroyed. Each kind of callback must work at first and do
 * nothing afterwards.
 */
#include "framework/core/Bind.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"

namespace framework {
namespace {

class Screen : public engine::Component {
public:
    void OnAnswer(bool success) { answers += success ? "yes " : "no "; }
    void Refresh() { answers += "refresh "; }
    int Count() { return 3; }

    std::string answers;
};

TEST(Bind, CallbackDoesNothingOnceItsTargetIsDestroyed) {
    engine::Engine engine({});
    engine::Node& node = engine.GetScene().Create("screen");
    auto& screen = node.Add<Screen>();
    const std::function<void(bool)> answer = Bind<&Screen::OnAnswer>(&screen);
    std::function<void(bool)> anyAnswer;
    // Refresh takes no parameter, yet it fits a callback with a bool: the argument is dropped. The
    // same holds for the lambda in neither.
    anyAnswer = Bind<&Screen::Refresh>(&screen);
    const std::function<void(bool)> both = Bind(&screen, [&screen](bool success) {
        screen.OnAnswer(success);
        screen.Refresh();
    });
    const std::function<void(bool)> neither = Bind(&screen, [&screen] { screen.Refresh(); });
    const std::function<int()> count = Bind<&Screen::Count>(&screen);
    const auto callAll = [&] {
        for (const auto& callback : {answer, anyAnswer, both, neither}) callback(true);
        return count();
    };

    EXPECT_EQ(callAll(), 3);
    EXPECT_EQ(screen.answers, "yes refresh yes refresh refresh ");
    // Destroyed objects stay in memory until the frame ends.
    engine::Destroy(node);
    // A callback with a result returns the default value, here 0, once its target is destroyed.
    EXPECT_EQ(callAll(), 0);
    EXPECT_EQ(screen.answers, "yes refresh yes refresh refresh ");
}

}  // namespace
}  // namespace framework
