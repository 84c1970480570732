/*
 * Steers a headless app with queued input events and simulated time, so that a test decides when
 * each frame runs. Targets are looked up by walking the scene's node tree, first by path and then
 * by label text. Touches on a target go through `TouchDown`, which waits, looks for obstacles and
 * puts the finger down. Later moves and releases continue from the point kept in `_finger`, so a
 * press has to come before them.
 */
#include "tests/driver/Driver.h"

#include <cstdlib>

#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"
#include "engine/render/text/RichText.h"
#include "engine/render/text/TextCharacters.h"
#include "tests/driver/Reach.h"

namespace engine {
namespace {

constexpr int FINGER = 1;

// Rounds to the nearest frame but returns at least 1, so even a wait of 0 s lets the game run. For
// example, 0.2 s gives 12 frames.
int FramesIn(float seconds) {
    return std::max(1, static_cast<int>(std::round(seconds / Driver::FRAME_SECONDS)));
}

AppConfig HeadlessConfig(const Driver::Config& config, const TimeSource& time) {
    AppConfig app;
    app.engine.productName = config.productName;
    app.engine.dataFolder = config.dataFolder;
    // The app keeps a pointer to the clock. `Driver` therefore declares `_time` before `_app`, so
    // that the clock is created first and destroyed last.
    app.engine.time = &time;
    app.display = {.title = "test", .width = config.width, .height = config.height, .headless = true};
    app.contentFolders = config.contentFolders;
    app.contentFolders.emplace_back(CONTENT_FOLDER);
    app.artFolder = ART_FOLDER;
    app.registerTypes = config.registerTypes;
    return app;
}

// Compares whole names from the last one upwards: "Shop/Buy" matches a node Buy directly below a
// Shop at any depth, but "op/Buy" doesn't.
bool EndsWith(const Node& node, std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == std::string_view::npos) return node.Name() == path;
    return node.Name() == path.substr(slash + 1) && node.Parent() &&
           EndsWith(*node.Parent(), path.substr(0, slash));
}

std::string ShownText(const Label& label) {
    if (!label.HasTags()) return label.Text();
    // The parsed text is UTF-16. `path` converts it to UTF-8.
    return std::filesystem::path(ParseRichText(label.Text(), {}).text).string();
}

void Collect(Node& node, bool includeInactive, const std::function<bool(const Node&)>& matches,
             std::vector<Node*>& found) {
    // Skips the whole subtree, so an active child of an inactive node isn't found either.
    if (!includeInactive && !node.IsActive()) return;
    if (matches(node)) found.push_back(&node);
    for (int i = 0; i < node.ChildCount(); ++i) Collect(node.Child(i), includeInactive, matches, found);
}

std::vector<Node*> Search(const Scene& scene, bool includeInactive,
                          const std::function<bool(const Node&)>& matches) {
    std::vector<Node*> found;
    for (int i = 0; i < scene.RootCount(); ++i) Collect(scene.Root(i), includeInactive, matches, found);
    return found;
}

}  // namespace

Driver::Driver(const Config& config)
    : _beforeFrame(config.beforeFrame), _app(HeadlessConfig(config, _time)) {}

void Driver::Step(int frames, float secondsEach) {
    for (int i = 0; i < frames; ++i) {
        // Runs before the clock advances, so the callback still sees the previous frame's time.
        if (_beforeFrame) _beforeFrame(secondsEach);
        _time.Advance(secondsEach);
        GetEngine().Step();
    }
}

void Driver::Wait(float seconds) {
    Step(FramesIn(seconds));
}

void Driver::WaitUntil(const std::function<bool()>& condition, float seconds, Where where) {
    // The condition is tested before the first frame and again after the last. If it is already
    // true, no time passes; with 5 s, it fails only after 300 frames.
    for (int frames = FramesIn(seconds); !condition(); --frames) {
        if (frames <= 0) {
            SaveLastPicture(where);
            Fail(where, "timed out while waiting");
        }
        Step();
    }
}

Node& Driver::Find(std::string_view target, Where where) {
    const std::vector<Node*> found = FindAll(target);
    if (found.size() == 1) return *found.front();
    const std::string name(target);
    if (found.empty()) {
        // This second search only improves the message: it tells a missing object from an inactive
        // one. It compares paths, not label texts.
        const auto sleeping =
            Search(GetScene(), true, [&](const Node& node) { return EndsWith(node, target); });
        Fail(where, sleeping.empty() ? "there is no " + name : name + " is inactive");
    }
    std::string paths;
    for (const Node* node : found) paths += "\n  " + node->Path();
    Fail(where, "several objects are called " + name + ":" + paths);
}

std::vector<Node*> Driver::FindAll(std::string_view target) {
    const auto named = Search(GetScene(), false, [&](const Node& node) { return EndsWith(node, target); });
    // Matches by path needn't be visible, only active, which is why `Sees` checks visibility
    // itself.
    if (!named.empty()) return named;
    return Search(GetScene(), false, [&](const Node& node) {
        const Label* label = node.Get<Label>();
        return label && ShownText(*label) == target && IsVisible(node);
    });
}

std::string Driver::Text(std::string_view target, Where where) {
    return ShownText(Find<Label>(target, where));
}

bool Driver::Sees(std::string_view target) {
    return std::ranges::any_of(FindAll(target), [](const Node* node) { return IsVisible(*node); });
}

void Driver::Tap(Node& target, Where where) {
    TouchDown(target, TouchKind::Tap, where);
    Release();
}

void Driver::Press(Node& target, Where where) {
    TouchDown(target, TouchKind::Press, where);
}

void Driver::Move(Vec2 way, float seconds) {
    // `SendFinger` overwrites `_finger`, so the start is copied. Measuring each step from it
    // avoids adding up rounding errors. At a scale of 1.125, 80 units are 90 pixels, or 7.5 in
    // each of 12 frames.
    const Vec2 start = _finger;
    const Vec2 pixels = way * View::Main().toScreen.x.x;
    const int frames = FramesIn(seconds);
    for (int i = 1; i <= frames; ++i)
        SendFinger(InputKind::PointerMove,
                   start + pixels * (static_cast<float>(i) / static_cast<float>(frames)));
}

void Driver::Release() {
    SendFinger(InputKind::PointerUp, _finger);
}

void Driver::Drag(std::string_view target, Vec2 way, Where where) {
    Press(target, where);
    Move(way);
    Wait(0.2f);
    Release();
}

void Driver::Swipe(std::string_view target, Vec2 way, Where where) {
    Press(target, where);
    Move(way, 0.1f);
    Release();
}

void Driver::TapAt(Vec2 point) {
    SendFinger(InputKind::PointerDown, point);
    Release();
}

void Driver::Type(std::string_view text, Where where) {
    const Node* selected = Get<EventSystem>().Selected();
    const auto* field = selected ? selected->Get<InputField>() : nullptr;
    if (!field || !field->IsEditing()) Fail(where, "no input field is being edited");
    const std::vector<std::size_t> offsets = CharacterOffsets(text);
    // The last offset is the end of the text, so n characters need n + 1 offsets. Each character
    // becomes an event of its own, and all are queued before the single frame below.
    for (std::size_t i = 0; i + 1 < offsets.size(); ++i) {
        Get<Display>().Queue({.kind = InputKind::Text,
                              .text = std::string(text.substr(offsets[i], offsets[i + 1] - offsets[i]))});
    }
    Step();
}

void Driver::PressKey(Key key, bool shift, bool control) {
    // Both events are queued before one frame runs, so the key is never held across frames.
    for (const InputKind kind : {InputKind::KeyDown, InputKind::KeyUp})
        Get<Display>().Queue({.kind = kind, .key = key, .shift = shift, .control = control});
    Step();
}

void Driver::Send(InputEvent event) {
    Get<Display>().Queue(std::move(event));
    Step();
}

Pixels Driver::Picture() {
    return Get<Display>().Read();
}

void Driver::SavePicture(const std::filesystem::path& file, bool isAlways) {
    if (!isAlways && !std::getenv("TEST_TMPDIR")) return;
    std::string error;
    if (!SavePng(Picture(), file, &error)) throw DriverError(error);
}

void Driver::SaveLastPicture(const Where& where) {
    const char* const folder = std::getenv("TEST_TMPDIR");
    if (!folder) return;
    const std::string test = std::filesystem::path(where.file_name()).stem().string();
    // If this fails, the test still reports its own failure.
    SavePng(Picture(), std::filesystem::path(folder) / (test + "_" + std::to_string(where.line()) + ".png"));
}

void Driver::Fail(const Where& where, const std::string& what) {
    throw DriverError(std::string(where.file_name()) + ":" + std::to_string(where.line()) + ": " + what);
}

void Driver::TouchDown(Node& target, TouchKind touch, const Where& where) {
    // The target may be destroyed while frames run. `aim` notices that, whereas the plain
    // reference would dangle.
    const Ref<Node> aim = &target;
    // Players see a frame before they touch anything in it.
    Step();
    // A destroyed target also ends the wait, so that the test gets the precise message below
    // instead of a timeout.
    const auto isSettled = [&] { return !aim || !Get<EventSystem>().WouldDropTap(MiddleOnScreen(*aim)); };
    WaitUntil(isSettled, 5, where);
    if (!aim) Fail(where, "the target was destroyed before it could be touched");
    // Computed only after the wait, because the target may have moved in the meantime.
    const Vec2 point = MiddleOnScreen(target);
    const std::string obstacle = FindObstacle(target, point, touch);
    if (!obstacle.empty()) Fail(where, target.Path() + " " + obstacle);
    SendFinger(InputKind::PointerDown, point);
}

void Driver::SendFinger(InputKind kind, Vec2 point) {
    _finger = point;
    Send({.kind = kind, .pointer = FINGER, .position = point});
}

}  // namespace engine
