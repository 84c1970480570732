/*
 * Pins down when components' hooks run as nodes are created, switched, moved and destroyed. A
 * probe component writes its name and the hook to a shared list, and the tests compare that list,
 * joined to one line, after each action. Probes can also run a test's own code inside a hook,
 * which is how destruction and exceptions in the middle of a frame are provoked. Frames advance
 * only through explicit steps, so it is visible which hooks run at once and which wait for the
 * next frame.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "tests/program/ExpectedExceptions.h"

namespace engine {
namespace {

std::vector<std::string> calls;

std::string TakeCalls() {
    std::string text;
    // Taking the list also empties it, so each check sees only the calls since the last one. Some
    // tests call this just to discard the calls of their setup.
    for (const std::string& call : std::exchange(calls, {})) text += (text.empty() ? "" : " ") + call;
    return text;
}

class Probe : public Component {
public:
    explicit Probe(std::string called, int wakeOrder = 0) : name(std::move(called)), order(wakeOrder) {}

    std::string name;
    int order;
    std::function<void(const std::string&)> onHook;

private:
    void Record(const std::string& hook) {
        // The call is recorded before the test's own code runs, so a hook that throws or destroys
        // its node still appears in the list.
        calls.push_back(name + "." + hook);
        if (onHook) onHook(hook);
    }
    void Awake() override { Record("awake"); }
    void OnEnable() override { Record("on"); }
    void OnDisable() override { Record("off"); }
    void Start() override { Record("start"); }
    void Update() override { Record("update"); }
    void LateUpdate() override { Record("late"); }
    void OnDestroy() override { Record("end"); }
    // Lower numbers wake first; among equal ones the tests expect parents before children.
    int WakeOrder() const override { return order; }
};

class ComponentLifeCycleTest : public testing::Test {
protected:
    ComponentLifeCycleTest() {
        calls.clear();
        log::SetEcho(false);
        listener = log::AddMainThreadListener([this](const log::Message& m) { messages.push_back(m); });
    }
    // The listener captures this fixture, so it has to go before `messages` and the engine are
    // destroyed.
    ~ComponentLifeCycleTest() override { log::RemoveListener(listener); }

    std::vector<log::Message> messages;
    int listener;
    // The engine keeps using this clock, so it is declared first and destroyed last.
    ManualTime time;
    Engine engine{{.time = &time}};
};

TEST_F(ComponentLifeCycleTest, HooksRunInOrderOnFirstAndLaterActivation) {
    Node& node = engine.GetScene().Create("panel");
    node.SetActive(false);
    node.Add<Probe>("a");
    node.AddChild("child").Add<Probe>("b");
    EXPECT_EQ(TakeCalls(), "");

    node.SetActive(true);
    // The whole tree wakes before any part of it is enabled, so OnEnable can rely on other
    // components being awake. Start waits for the next step.
    EXPECT_EQ(TakeCalls(), "a.awake b.awake a.on b.on");
    engine.Step();
    EXPECT_EQ(TakeCalls(), "a.start b.start a.update b.update a.late b.late");
    node.SetActive(false);
    EXPECT_EQ(TakeCalls(), "a.off b.off");
    engine.Step();
    EXPECT_EQ(TakeCalls(), "");
    node.SetActive(true);
    engine.Step();
    // Awake and Start belong to the first activation only and are not repeated.
    EXPECT_EQ(TakeCalls(), "a.on b.on a.update b.update a.late b.late");
    Destroy(node);
    // Destruction calls its hooks at once, without waiting for a step, and switches the whole tree
    // off before OnDestroy runs.
    EXPECT_EQ(TakeCalls(), "a.off b.off a.end b.end");
    engine.Step();
    EXPECT_EQ(TakeCalls(), "");
}

TEST_F(ComponentLifeCycleTest, TreeAddedToSceneWakesInWakeOrder) {
    auto root = std::make_unique<Node>("root");
    root->Add<Probe>("late");
    // The order of -1 puts this child ahead of its parent, both for Awake and for OnEnable.
    root->AddChild("start").Add<Probe>("first", -1);
    root->AddChild("hidden").SetActive(false);
    root->Child(1).Add<Probe>("hidden");
    // A tree outside a scene runs no hooks, even though its nodes are active.
    EXPECT_EQ(TakeCalls(), "");
    engine.GetScene().Add(std::move(root));
    EXPECT_EQ(TakeCalls(), "first.awake late.awake first.on late.on");
}

TEST_F(ComponentLifeCycleTest, OnEnableAndOnDisableRunOnlyWhenActivityChanges) {
    Node& parent = engine.GetScene().Create("parent");
    Node& child = parent.AddChild("child");
    Probe& probe = child.Add<Probe>("p");
    TakeCalls();
    probe.SetEnabled(false);
    EXPECT_EQ(TakeCalls(), "p.off");
    parent.SetActive(false);
    // A component runs only if it is enabled and its node and the nodes above are active. One of
    // these is missing at each step until the child is switched on at the end.
    probe.SetEnabled(true);
    child.SetActive(false);
    parent.SetActive(true);
    EXPECT_EQ(TakeCalls(), "");
    EXPECT_FALSE(child.IsActive());
    child.SetActive(true);
    EXPECT_EQ(TakeCalls(), "p.on");
}

TEST_F(ComponentLifeCycleTest, HooksCanDestroyTheirOwnAndOtherNodes) {
    Node& node = engine.GetScene().Create("list");
    node.SetActive(false);
    Probe& first = node.Add<Probe>("first");
    const Ref<Node> victim = &node.AddChild("victim");
    victim->Add<Probe>("victim");
    const Ref<Node> self = &node.AddChild("self");
    Probe& selfDestroying = self->Add<Probe>("self");
    first.onHook = [&](const std::string& hook) {
        // The victim is destroyed before its turn to wake, so none of its hooks run, not even
        // OnDestroy.
        if (hook == "awake") Destroy(*victim);
    };
    selfDestroying.onHook = [&](const std::string& hook) {
        if (hook != "update") return;
        // Destroy calls OnDisable and OnDestroy before it returns, empties the references and
        // takes the node out of its parent. The component's memory remains, as its Update is still
        // running; its LateUpdate is skipped.
        Destroy(*self);
        EXPECT_FALSE(self);
        EXPECT_EQ(node.ChildCount(), 0);
        EXPECT_EQ(selfDestroying.name, "self") << "the memory must stay valid for code on the call stack";
    };
    node.SetActive(true);
    EXPECT_EQ(TakeCalls(), "first.awake self.awake first.on self.on");
    engine.Step();
    EXPECT_EQ(TakeCalls(), "first.start self.start first.update self.update self.off self.end first.late");
    engine.Step();
    EXPECT_EQ(TakeCalls(), "first.update first.late");
}

TEST_F(ComponentLifeCycleTest, DestroyDuringDeactivationCallsOnDisableThenOnDestroy) {
    Node& node = engine.GetScene().Create("list");
    Probe& list = node.Add<Probe>("list");
    const Ref<Node> slot = &node.AddChild("slot");
    slot->Add<Probe>("slot");
    list.onHook = [&](const std::string& hook) {
        // The slot is destroyed while its parent is being switched off. It gets its OnDisable from
        // here, and the deactivation that carries on afterwards must not call it again.
        if (hook == "off") Destroy(*slot);
    };
    TakeCalls();
    node.SetActive(false);
    EXPECT_EQ(TakeCalls(), "list.off slot.off slot.end");
    engine.Step();
    engine.Step();
    EXPECT_EQ(TakeCalls(), "") << "inactive and destroyed components must not be called";
}

TEST_F(ComponentLifeCycleTest, ThrowingHookIsLoggedWithPathAndOtherHooksStillRun) {
    tests::ExpectExceptions();
    Node& node = engine.GetScene().Create("Canvas").AddChild("Button");
    Probe& bad = node.Add<Probe>("bad");
    node.Add<Probe>("good");
    bad.onHook = [](const std::string& hook) {
        if (hook == "update") throw std::runtime_error("no wares");
        // Using a reference that never had an object throws as well, so this gives the first of
        // the two messages.
        if (hook == "start") Ref<Probe>()->name = "nobody";
    };
    TakeCalls();
    engine.Step();
    // A failed hook costs the component nothing but that call: after Start and Update have thrown,
    // its LateUpdate still runs.
    EXPECT_EQ(TakeCalls(), "bad.start good.start bad.update good.update bad.late good.late");
    // Stops the test if the count is wrong, since the lines below index both messages.
    ASSERT_EQ(messages.size(), 2u);
    EXPECT_NE(messages[0].text.find("a missing or destroyed"), std::string::npos) << messages[0].text;
    EXPECT_EQ(messages[0].stack.ToText().find("log::Exception"), std::string::npos)
        << "the stack must be that of the use, not of the logging";
    EXPECT_EQ(messages[1].text, "std::runtime_error: no wares");
    EXPECT_TRUE(messages[1].context.starts_with("Update of ")) << messages[1].context;
    EXPECT_TRUE(messages[1].context.ends_with(" at Canvas.Button")) << messages[1].context;
}

TEST_F(ComponentLifeCycleTest, RefsAreEmptyOnceTheirObjectIsDestroyed) {
    Node& node = engine.GetScene().Create("node");
    const Ref<Probe> probe = &node.Add<Probe>("p");
    const Ref<Node> child = &node.AddChild("child");
    Destroy(node);
    EXPECT_FALSE(probe);
    EXPECT_FALSE(child);
    EXPECT_EQ(probe, nullptr);
    // A component goes with its node, and using the reference throws instead of touching freed
    // memory.
    EXPECT_THROW(probe->SetEnabled(false), MissingObject);
    engine.Step();
    // The same memory may now hold another object, to which the old Ref must not refer.
    for (int i = 0; i < 10; ++i) engine.GetScene().Create("other").Add<Probe>("q");
    EXPECT_FALSE(probe);
    EXPECT_FALSE(child);
}

TEST_F(ComponentLifeCycleTest, KeptNodesSurviveSceneClear) {
    Node& kept = engine.GetScene().Create("kept");
    // Keeping an inner node keeps the whole tree up to its root, so the root survives the clearing
    // with its child.
    kept.AddChild("inner").KeepAcrossScenes();
    const Ref<Node> replaced = &engine.GetScene().Create("replaced");
    engine.GetScene().Clear();
    EXPECT_FALSE(replaced);
    ASSERT_EQ(engine.GetScene().RootCount(), 1);
    EXPECT_EQ(engine.GetScene().Root(0).ChildCount(), 1);
}

TEST_F(ComponentLifeCycleTest, ComponentsAreFoundByTypeUntilDestroyed) {
    Node& top = engine.GetScene().Create("top");
    Node& hidden = top.AddChild("hidden");
    hidden.SetActive(false);
    Probe& inner = hidden.AddChild("inner").Add<Probe>("inner");
    // Searches skip inactive nodes unless told otherwise, and `inner` is inactive through its
    // parent.
    EXPECT_EQ(top.GetInChildren<Probe>(), nullptr);
    EXPECT_EQ(top.GetInChildren<Probe>(true), &inner);
    EXPECT_EQ(engine.GetScene().FindFirst<Probe>(true), &inner);
    Probe& outer = top.Add<Probe>("outer");
    // A search through the parents starts at the node itself, so `inner` finds itself before
    // `outer`.
    EXPECT_EQ(inner.Owner().GetInParents<Probe>(), &inner);
    EXPECT_EQ(hidden.GetInParents<Probe>(), &outer);
    EXPECT_EQ(top.GetAllInChildren<Probe>(true).size(), 2u);
    Destroy(outer);
    // A destroyed component can't be found any more, even before the next step.
    EXPECT_EQ(top.Get<Probe>(), nullptr);
    EXPECT_EQ(top.Find("hidden/inner/.."), &hidden);
    EXPECT_EQ(top.Find("hidden/nobody"), nullptr);
}

TEST_F(ComponentLifeCycleTest, MovedNodeIsActiveOnlyIfItsNewParentIs) {
    Node& shown = engine.GetScene().Create("shown");
    Node& hidden = engine.GetScene().Create("hidden");
    hidden.SetActive(false);
    Node& node = hidden.AddChild("node");
    node.Add<Probe>("p");
    node.SetParent(&shown);
    // The node first becomes active through its new parent, so it wakes only now.
    EXPECT_EQ(TakeCalls(), "p.awake p.on");
    node.SetParent(&hidden);
    EXPECT_EQ(TakeCalls(), "p.off");
    // `node` is a child of `hidden`, so this would close a circle. The move is refused with one
    // logged message, and `hidden` stays a root.
    hidden.SetParent(&node);
    EXPECT_EQ(hidden.Parent(), nullptr);
    EXPECT_EQ(messages.size(), 1u);
}

}  // namespace
}  // namespace engine
