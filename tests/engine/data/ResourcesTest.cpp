/*
 * Checks loading of assets and scenes from a content folder, both at once and over several frames.
 * The tests write files, load them through Resources and compare the logged messages, which
 * TakeMessages empties on each call. Results of asynchronous loads arrive only while the engine is
 * stepped, so those tests alternate steps with short sleeps.
 */
#include <thread>

#include "engine/data/ContentCheck.h"
#include "engine/data/LoadScene.h"
#include "tests/engine/data/DataFixture.h"
#include "tests/engine/data/Panel.h"

namespace engine {
namespace {

struct Sound {
    std::string bytes;
    std::thread::id decodedBy;
};

class ResourcesTest : public DataFixture {
protected:
    ResourcesTest() {
        types.Add<Text>();
        types.AddAssets<Settings>();
    }

    void AddSounds() {
        // A loader works in two parts: the first finds and reads the file, and the function it
        // returns hands over the asset. An empty result means that there is no such asset, while a
        // DataError means that it exists but is broken.
        resources->AddLoader<Sound>([](Resources& content, const std::string& path) -> FinishLoading<Sound> {
            const auto file = content.FindFile(path, {".wav", ".ogg"});
            if (!file) return {};
            if (ReadFile(*file)->empty()) throw DataError(file->string() + ": no sound");
            return
                [sound = std::make_shared<const Sound>(Sound{*ReadFile(*file), std::this_thread::get_id()})] {
                    return sound;
                };
        });
    }

    // Gives up after 5000 frames so that a load that never finishes cannot hang the test; the
    // caller's next check then fails.
    template <class Condition>
    int FramesUntil(Condition condition) {
        int frames = 0;
        for (; !condition() && frames < 5000; ++frames) {
            engine.Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return frames;
    }
};

TEST_F(ResourcesTest, FindsAssetsByPathAndSharesThem) {
    AddSounds();
    Write("codes.txt", "DE FR");
    Write("sounds/tap.ogg", "abc");
    Write("sounds/empty.wav", "");
    Write("settings.json", R"({"asset": "Settings", "price": 7})");

    EXPECT_EQ(*resources->Load<std::string>("codes"), "DE FR");
    std::shared_ptr<const Sound> tap = resources->Load<Sound>("sounds/tap");
    EXPECT_EQ(tap->bytes, "abc");
    // Compares pointers: the second load returns the same object.
    EXPECT_EQ(resources->Load<Sound>("sounds/tap"), tap);
    EXPECT_EQ(resources->Load<Settings>("settings")->price, 7);
    EXPECT_EQ(TakeMessages(), "");

    // A missing asset is silent with TryLoad and logged with Load. A broken file is logged by
    // both, as the last case shows. A full path finds nothing even though the file exists.
    EXPECT_FALSE(resources->TryLoad<Sound>("sounds/none"));
    EXPECT_FALSE(resources->TryLoad<std::string>((folder / "codes.txt").string()));
    EXPECT_EQ(TakeMessages(), "");
    EXPECT_FALSE(resources->Load<Sound>("sounds/none"));
    EXPECT_EQ(TakeMessages(), "there is no Sound \"sounds/none\"");
    EXPECT_FALSE(resources->TryLoad<Sound>("sounds/empty"));
    EXPECT_EQ(TakeMessages(), "sounds/empty.wav: no sound");
}

TEST_F(ResourcesTest, AsyncLoadFinishesInALaterFrame) {
    AddSounds();
    Write("sounds/tap.ogg", "abc");
    std::shared_ptr<const Sound> loaded;
    const Loading<Sound> loading =
        resources->LoadAsync<Sound>("sounds/tap", [&](const auto& sound) { loaded = sound; });
    // Gives the other thread time to finish. The result must still wait for a step of the engine.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_FALSE(loading.IsDone());
    FramesUntil([&] { return loading.IsDone(); });
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loading.Get(), loaded);
    // The first part of the loader ran on another thread.
    EXPECT_NE(loaded->decodedBy, std::this_thread::get_id());

    // An asset that is already loaded also arrives in a later frame, and is the same object.
    const Loading<Sound> again = resources->LoadAsync<Sound>("sounds/tap");
    EXPECT_FALSE(again.IsDone());
    FramesUntil([&] { return again.IsDone(); });
    EXPECT_EQ(again.Get(), loaded);

    const Loading<Sound> missing = resources->TryLoadAsync<Sound>("none");
    FramesUntil([&] { return missing.IsDone(); });
    EXPECT_FALSE(missing.Get());
    EXPECT_EQ(TakeMessages(), "");

    bool isCalled = false;
    resources->LoadAsync<Sound>("sounds/tap", [&](const auto&) { isCalled = true; });
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // Destroying the resources drops the pending callback, even if the work behind it is already
    // done.
    resources.reset();
    engine.Step();
    EXPECT_FALSE(isCalled);
}

// Records the order of waking. A plus sign after a name means that the other component was already
// awake.
class Waker : public Component {
public:
    static void Describe(Descriptor<Waker>& d) {
        d.Field("other", &Waker::_other);
        d.Field("order", &Waker::_order);
    }
    static std::string woken;

private:
    void Awake() override {
        // Reads the reference without a check, so it has to be resolved before the first Awake.
        woken += Owner().Name() + (_other->_isAwake ? "+ " : " ");
        _isAwake = true;
    }
    void OnEnable() override { woken += "on "; }
    int WakeOrder() const override { return _order; }

    Ref<Waker> _other;
    int _order = 0;
    bool _isAwake = false;
};
// Shared by all instances and never emptied, so the test compares it before AddScene wakes more of
// them.
std::string Waker::woken;

TEST_F(ResourcesTest, LoadSceneReplacesNodesAndWakesNewOnesTogether) {
    types.Add<Waker>();
    Write("scenes/main.json", R"({"children": [
        {"name": "A", "Waker": {"other": "/B"}},
        {"name": "B", "Waker": {"other": "../A", "order": -1}}]})");
    engine.GetScene().Create("Old");
    engine.GetScene().Create("Kept").KeepAcrossScenes();
    // A scene that cannot be found leaves the present nodes alone.
    EXPECT_FALSE(LoadScene("none"));
    EXPECT_EQ(engine.GetScene().RootCount(), 2);

    EXPECT_TRUE(LoadScene("main"));
    // B has order -1 and wakes first, while A is not yet awake. A then finds B awake. Both are
    // enabled only after both have woken.
    EXPECT_EQ(Waker::woken, "B A+ on on ");
    EXPECT_TRUE(AddScene("main"));
    std::string names;
    for (int i = 0; i < engine.GetScene().RootCount(); ++i) names += engine.GetScene().Root(i).Name() + " ";
    // Loading removed Old but not the node marked to be kept; adding the scene removed nothing.
    EXPECT_EQ(names, "Kept A B A B ");
}

// One broken file does not stop the check of the others. Errors within a component follow the
// order of its description, so text comes before size although the file has them the other way
// round. For an unknown name the position is that of its value: in d.json the name starts at
// column 23 and the 1 at column 32.
TEST_F(ResourcesTest, CheckContentLogsAllErrors) {
    // These two files have no part in the expected messages.
    Write("theme.json", "{}");
    Write("data/anything.json", "[1]");
    Write("panels/a.json", R"({"Text": {"size": "x", "text": 1}})");
    Write("panels/b.json", R"({"Txt": {}})");
    Write("panels/c.json", "{");
    Write("settings/d.json", R"({"asset": "Settings", "prize": 1})");
    Write("settings/e.json", R"({"asset": "Setings"})");
    CheckContent(*resources);
    EXPECT_EQ(TakeMessages(),
              "panels/a.json:1:32: expected a string\n"
              "panels/a.json:1:19: expected a number\n"
              "panels/b.json:1:9: unknown component \"Txt\"\n"
              "panels/c.json:1:2: expected a name in quotes\n"
              "settings/d.json:1:32: unknown field \"prize\" of Settings\n"
              "settings/e.json:1:11: unknown kind of asset");
}

}  // namespace
}  // namespace engine
