/*
 * Checks that copies made from templates and from live nodes are wired to themselves. JSON written
 * into the test's folder is loaded as a template and instantiated; raising the events of a copy
 * then appends to the calls text of whichever panel was reached. That text shows both the targets
 * and the order of the calls.
 */
#include "tests/engine/data/DataFixture.h"
#include "tests/engine/data/Panel.h"

namespace engine {
namespace {

class Instantiating : public DataFixture {
protected:
    Instantiating() { types.Add<Text, Panel>(); }
};

// References to nodes inside the copied tree are redirected to the copy, while the one to the
// outside node stays as it is.
TEST_F(Instantiating, ReferencesWithinTheTreeLeadToTheCopy) {
    Write("panel.json", R"({
        "Panel": {"_title": "Title", "_badge": "Title", "_icons": [".", "Title"],
                  "_rows": [{"label": "Title", "tapped": "Panel.ShowTab"}],
                  "_opened": {"call": "Panel.Mark", "with": "Title"}},
        "children": [{"name": "Title", "Text": {"text": "Hi"}}]})");
    const TemplatePtr source = resources->Load<Template>("panel");
    EXPECT_EQ(TakeMessages(), "");
    Node& first = Instantiate(*source);
    Text& outside = engine.GetScene().Create("Outside").Add<Text>();
    Panel* panel = first.Get<Panel>();
    panel->icons.push_back(&outside.Owner());

    // A node in the scene can be copied as well, with the changes made to it.
    panel->title->Set("Ho");
    // The copy is placed under the outside node, which is why the path recorded below begins with
    // its name.
    Panel& copy = Instantiate(*panel, &outside.Owner());
    Text* const title = copy.Owner().Child(0).Get<Text>();
    EXPECT_EQ(copy.title, title);
    // IBadge is the second base of Text, so the cast supplies the adjusted address that the
    // comparison needs.
    EXPECT_EQ(copy.badge, static_cast<IBadge*>(title));
    EXPECT_EQ(copy.rows.at(0).label, title);
    EXPECT_EQ(copy.icons, (std::vector<Ref<Node>>{&copy.Owner(), &title->Owner(), &outside.Owner()}));
    EXPECT_EQ(title->Get(), "Ho");

    // ShowTab receives the 3 from the event, while Mark receives the reference stored in the
    // template, here leading to the copied title.
    copy.rows[0].tapped.Raise(3);
    copy.opened.Raise();
    EXPECT_EQ(copy.calls, "tab3 mark:Outside.panel.Title ");
    EXPECT_EQ(panel->calls, "");
}

TEST_F(Instantiating, KeepsTheLocalOrTheWorldPosition) {
    Node& parent = engine.GetScene().Create("Parent");
    parent.SetLocalPosition({100, 0});
    parent.SetLocalScale(2);
    Node& original = engine.GetScene().Create("Original");
    original.SetLocalPosition({10, 20});
    // The local position is kept and read under the new parent: 100 + 2 * 10 = 120 and 2 * 20 =
    // 40.
    EXPECT_EQ(Instantiate(original, &parent).WorldPosition(), (Vec3{120, 40}));
    // With true the world placement is kept instead, including a scale of 1 under a parent scaled
    // by 2.
    const Node& kept = Instantiate(original, &parent, true);
    EXPECT_EQ(kept.WorldPosition(), (Vec3{10, 20}));
    EXPECT_EQ(kept.WorldScale(), (Vec3{1, 1, 1}));
    EXPECT_TRUE(kept.IsActive());
}

TEST_F(Instantiating, CallsFromTemplatesReachTheirTargetsAndSurviveEventClear) {
    // The ^ looks for a Panel above the button's own and finds the one on Screen, outside the
    // template. A leading slash starts at the root of the template. Open takes no argument, so as
    // a target of _moved it is called without the event's vector.
    Write("slot.json", R"({"children": [{"name": "Button", "Panel": {"_title": "/Title",
            "_opened": ["^Panel.Open", {"call": "/Other:Panel.Choose", "with": "right"}],
            "_moved": ["Panel.Move", "Panel.Open"]}},
        {"name": "Other", "Panel": {"_title": "/Title"}}, {"name": "Title", "Text": {}}]})");
    const TemplatePtr slot = resources->Load<Template>("slot");
    EXPECT_EQ(TakeMessages(), "");
    Panel& screen = engine.GetScene().Create("Screen").Add<Panel>();
    Node& copy = Instantiate(*slot, &screen.Owner());
    Panel& button = *copy.Child(0).Get<Panel>();
    Panel& other = *copy.Child(1).Get<Panel>();

    button.opened.Subscribe([&] { button.calls += "listener "; });
    button.opened.Raise();
    EXPECT_EQ(screen.calls, "open ");
    EXPECT_EQ(button.calls, "listener ");
    EXPECT_EQ(other.calls, "right ");

    // Clear removes the subscribed listener but not the calls from the template. The call to the
    // destroyed component is skipped.
    button.opened.Clear();
    Destroy(other);
    button.opened.Raise();
    button.moved.Raise({4, 0});
    EXPECT_EQ(screen.calls, "open open ");
    EXPECT_EQ(button.calls, "listener move4 open ");
}

}  // namespace
}  // namespace engine
