/*
 * Tests opening bundles, which carry templates, assets and pictures in one run of bytes. Make
 * writes such bytes, Open or OpenBundle starts loading them, and Wait steps the engine until a
 * bundle or a null pointer comes out. Objects are then loaded by name or all at once, and sprites
 * are drawn to see whether their pictures arrived. Problems in the content show up as text from
 * TakeMessages, which the tests compare with what they expect.
 */
#include "engine/render/Bundle.h"

#include <thread>

#include "engine/render/SpriteStore.h"
#include "tests/engine/data/DataFixture.h"
#include "tests/engine/data/Panel.h"
#include "tests/engine/render/Drawing.h"
#include "tests/program/ExpectedExceptions.h"

namespace engine {
namespace {

constexpr Color32 GREEN{10, 200, 30};
constexpr Color32 RED{200, 20, 30};

// Lets a template name a sprite in its data, so that a test can reach the sprite through the
// copied node. The fixture registers it as "Picture", which is the key used in the JSON.
class SpriteHolder : public Component {
public:
    static void Describe(Descriptor<SpriteHolder>& d) { d.Field("sprite", &SpriteHolder::sprite); }
    SpritePtr sprite;
};

// Connects sprites and pictures to the resources of the data fixture. The picture store is stepped
// in the input phase, so whoever steps the engine, as Wait does, also moves the pictures along.
class BundleTest : public DataFixture {
protected:
    BundleTest() {
        types.Add<Text>("Text");
        types.Add<SpriteHolder>("Picture");
        types.AddAssets<Settings>();
        engine.Provide(pictures);
        engine.AddStep(Phase::Input, [this] { pictures.Step(engine.GetClock().RealTime()); });
        store.AddTo(*resources);
    }

    /// Returns the bytes of a bundle. Its pictures are a green "lid" and a red "lock", each 4 x 2 units.
    static std::string Make(std::vector<std::string> objects, std::string_view data) {
        // The pictures made below are 8 x 4 pixels; divided by the scale of 2 they measure 4 x 2
        // units.
        BundleFile file{.objects = std::move(objects), .data = Json::Parse(data), .scale = 2};
        std::string album;
        for (const auto& [name, color] : {std::pair("lid", GREEN), {"lock", RED}}) {
            const std::vector<std::byte> png = EncodePng(Pixels(8, 4, color));
            // The offset is the album's length so far, so it must be taken before the bytes are
            // appended: the lid starts at 0 and the lock right where the lid ends.
            file.pictures.push_back(
                {.name = name, .offset = album.size(), .length = png.size(), .size = {4, 2}});
            album.append(reinterpret_cast<const char*>(png.data()), png.size());
        }
        file.album = std::make_shared<const std::string>(std::move(album));
        return file.Write();
    }

    BundlePtr Open(std::string bytes) { return Wait(OpenBundle(std::move(bytes), "test.bundle")); }
    // Gives up after 5000 frames, so that loading which never finishes fails the test instead of
    // hanging it. The sleep leaves time for work on other threads between the frames.
    BundlePtr Wait(const BundleLoading& loading) {
        for (int frame = 0; !loading.IsDone() && frame < 5000; ++frame) {
            engine.Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return loading.Get();
    }
    Color32 DrawnColor(const SpritePtr& sprite) {
        const auto [texture, uvMin, uvMax] = sprite->Region();
        // Black is neither of the two picture colours, so a picture that was not drawn can't pass
        // for one that was.
        display.Clear({0, 0, 0, 1});
        DrawQuad(display, texture.get(), {0, 0}, {8, 8}, {}, uvMin, uvMax);
        return display.Read().At(4, 4);
    }

    // Each of these holds on to the one before it, so the order of declaration matters: they are
    // built from top to bottom and destroyed in reverse.
    Display display{InMemory(8, 8)};
    AtlasPages pages{display, 256};
    PictureStore pictures{pages};
    SpriteStore store{pictures};
};

TEST_F(BundleTest, LoadsItsObjectsInOrderAndByName) {
    // Only three objects are listed. "parts/lock" is left out of the list, so LoadAll doesn't
    // return it, yet the chest can use it and Load finds it by name.
    Write("chest.bundle", Make({"chest", "prices", "lid"}, R"({
        "chest": {"name": "Chest", "Picture": {"sprite": "lid"}, "children": [{"template": "parts/lock"}]},
        "parts/lock": {"Picture": {"sprite": "lock"}},
        "prices": {"asset": "Settings", "price": 8}})"));
    const BundlePtr bundle = Wait(OpenBundle(folder / "chest.bundle"));
    ASSERT_TRUE(bundle);
    const std::vector<AnyAsset> all = bundle->LoadAll();
    ASSERT_EQ(all.size(), 3u);
    const TemplatePtr chest = all[0].Get<Template>();
    ASSERT_TRUE(chest);
    // Asking for the wrong type gives null rather than a mistaken cast.
    EXPECT_FALSE(all[0].Get<Sprite>());
    EXPECT_EQ(all[1].Get<Settings>()->price, 8);
    EXPECT_EQ(all[2].Get<Sprite>()->size, Vec2(4, 2));
    EXPECT_EQ(bundle->Load("chest").Get<Template>(), chest);
    EXPECT_TRUE(bundle->Load("parts/lock").Get<Template>());
    EXPECT_FALSE(bundle->Load("nothing"));

    const Node& copy = Instantiate(*chest);
    EXPECT_PRED2(IsNear, DrawnColor(copy.Get<SpriteHolder>()->sprite), GREEN);
    EXPECT_PRED2(IsNear, DrawnColor(copy.Child(0).Get<SpriteHolder>()->sprite), RED);
    // Covers the failed lookup of "nothing" too: an unknown name gives an empty result without a
    // message.
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(BundleTest, BundleAssetsReplaceGameAssetsOnlyInsideTheBundle) {
    Write("button.json", R"({"Text": {"text": "the game's"}, "children": [{"template": "label"}]})");
    Write("label.json", R"({"Text": {"text": "the game's"}})");
    // "button" exists only among the game's files and "label" in both places, so the template
    // "top" needs one from outside and one from the bundle.
    const BundlePtr bundle = Open(Make({"top"}, R"({
        "top": {"children": [{"template": "button"}, {"template": "label"}]},
        "label": {"Text": {"text": "the bundle's"}}})"));
    ASSERT_TRUE(bundle);
    const auto text = [](const Node& node) { return node.Get<Text>()->Get(); };
    const TemplatePtr top = bundle->Load("top").Get<Template>();
    ASSERT_TRUE(top);
    EXPECT_EQ(text(top->Root().Child(0)), "the game's");
    EXPECT_EQ(text(top->Root().Child(0).Child(0)), "the game's") << "the game's widgets use the game's label";
    EXPECT_EQ(text(top->Root().Child(1)), "the bundle's");
    EXPECT_EQ(text(resources->Load<Template>("label")->Root()), "the game's");
    EXPECT_FALSE(resources->TryLoad<Template>("top"));
    EXPECT_FALSE(resources->TryLoad<Sprite>("lid"));
}

TEST_F(BundleTest, LoadedAssetsOutliveTheBundle) {
    BundlePtr bundle = Open(Make({"chest"}, R"({"chest": {"Picture": {"sprite": "lid"}}})"));
    const std::weak_ptr watched = bundle;
    Node& copy = Instantiate(*bundle->Load("chest").Get<Template>());
    bundle.reset();
    EXPECT_TRUE(watched.expired());
    // Time passes without the sprite being drawn, so its picture may be let go; drawing it
    // afterwards needs the picture's bytes although the bundle is gone.
    for (int i = 0; i < 10; ++i) pictures.Step(1000 * i);
    EXPECT_PRED2(IsNear, DrawnColor(copy.Get<SpriteHolder>()->sprite), GREEN)
        << "even when it is decoded again";
}

TEST_F(BundleTest, ReportsInvalidContentAndMissingFiles) {
    const std::pair<std::string, std::string> cases[] = {
        {R"({"a": {"template": "a"}})", "Template \"a\" contains itself"},
        {R"({"a": {"template": "b"}, "b": {"children": [{"template": "a"}]}})",
         "Template \"a\" contains itself"},
        {R"({"a": {"template": "../secret"}})", "there is no Template \"../secret\""},
        {R"({"a": {"Picture": {"sprite": "/etc/passwd"}}})", "there is no Sprite \"/etc/passwd\""},
        {R"({"a": {"Unheard": {}}})", "unknown component \"Unheard\""},
        {R"({"a": {"asset": "Unheard"}})", "unknown kind of asset"}};
    // The file really exists, so the message expected above shows that the name was turned down
    // and not merely that nothing was found.
    Write("../secret.json", "{}");
    for (const auto& [data, error] : cases) {
        const BundlePtr bundle = Open(Make({"a"}, data));
        // Bad content doesn't keep the bundle from opening; the error appears once the object is
        // loaded.
        ASSERT_TRUE(bundle);
        bundle->LoadAll();
        EXPECT_NE(TakeMessages().find(error), std::string::npos) << error;
    }

    // A short text that describes a huge tree. t0 has 1 + 4 = 5 nodes and each further template
    // has 1 + 5 times the nodes of the one before: 26, 131, then 656 for t3, which loads, but
    // about 256 million for t11, which must be refused. The outermost brace stays open until the
    // string is used.
    std::string growing = R"({"t0": {"children": [{}, {}, {}, {}]})";
    for (int i = 1; i < 12; ++i) {
        const std::string inner = "{\"template\": \"t" + std::to_string(i - 1) + "\"}";
        growing += ", \"t" + std::to_string(i) + "\": {\"children\": [" + inner + "," + inner + "," + inner +
                   "," + inner + "," + inner + "]}";
    }
    EXPECT_TRUE(Open(Make({}, growing + "}"))->Load("t3"));
    EXPECT_EQ(TakeMessages(), "");
    Open(Make({}, growing + "}"))->Load("t11");
    EXPECT_NE(TakeMessages().find("so many nodes"), std::string::npos);

    EXPECT_FALSE(Wait(OpenBundle(folder / "missing.bundle")));
    EXPECT_NE(TakeMessages(), "");
}

TEST_F(BundleTest, TruncatedFilesAreReportedAndDamagedOnesDoNotCrash) {
    tests::ExpectExceptions();
    const std::string whole = Make({"chest"}, R"({"chest": {"Picture": {"sprite": "lid"}}})");
    // The size stays below the whole length, so at least one byte is missing each time; an empty
    // file is the first case.
    for (std::size_t size = 0; size < whole.size(); size += 7) {
        EXPECT_FALSE(Open(whole.substr(0, size))) << size;
        EXPECT_NE(TakeMessages(), "") << size;
    }
    // A damaged bundle may fail to open or show something wrong, but it must not crash the game.
    for (std::size_t at = 0; at < whole.size(); at += 3) {
        std::string damaged = whole;
        // Flips all eight bits of one byte, which makes sure that it changes whatever its value
        // was.
        damaged[at] = static_cast<char>(~damaged[at]);
        if (const BundlePtr bundle = Open(damaged)) bundle->LoadAll();
    }
}

}  // namespace
}  // namespace engine
