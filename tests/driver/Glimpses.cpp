#include "tests/driver/Glimpses.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Node.h"
#include "engine/core/Scene.h"
#include "engine/motion/animator/Animator.h"
#include "engine/stage/Figure.h"
#include "engine/stage/WorldGraphic.h"
#include "tests/driver/Reach.h"

namespace engine {
namespace {

/// The longest time that counts as a glimpse. Players can see anything that lasts longer.
constexpr double MOMENT_SECONDS = 0.15;

/// Replaces all digits with 0, because clocks and counters may change at any moment.
std::string WithoutDigits(std::string text) {
    std::ranges::replace_if(
        text, [](char c) { return c >= '0' && c <= '9'; }, '0');
    return text;
}

std::string NameOf(Image& image) {
    if (image.GetSprite()) return image.GetSprite()->name;
    Mesh mesh;
    image.Build(mesh, {}, {});
    return mesh.indices.empty() ? "" : "plain colour";
}

/// Returns what the node shows: its text, the name of its picture, or just a word such as "figure". Empty if
/// it shows nothing or is ignored.
std::string WhatShows(Node& node) {
    if (const auto* figure = node.Get<Figure>()) return figure->Bounds().IsEmpty() ? "" : "figure";
    auto* const graphic = node.Get<Graphic>();
    // Ignore the sprites and effects of the world, such as smoke, which change all the time.
    if (!graphic || dynamic_cast<WorldGraphic*>(graphic) || !IsVisible(node)) return "";
    if (const auto* label = dynamic_cast<Label*>(graphic)) return WithoutDigits(label->Text());
    // Buttons show another picture while they are pressed, and animators may play many in a row, so don't
    // tell these pictures apart.
    auto* const image = dynamic_cast<Image*>(graphic);
    return image && !node.Get<Selectable>() && !node.Get<Animator>() ? NameOf(*image) : "picture";
}

std::string Quoted(const std::string& what) {
    return what.empty() ? "nothing" : "'" + what + "'";
}

}  // namespace

Glimpses::Glimpses(Engine& engine, std::set<std::string> standIns)
    : _engine(engine), _standIns(std::move(standIns)) {
    engine.AddStep(Phase::Draw, [this] { Look(); });
}

void Glimpses::Begin(std::string chapter) {
    _chapters[FramesCount()] = std::move(chapter);
}

std::vector<std::string> Glimpses::List() const {
    std::multimap<int, std::string> found;
    for (const auto& [place, seen] : _places) {
        // `seen` contains only the times when something was shown. Add empty entries for the times before,
        // between and after them.
        Sights sights;
        const auto skipTo = [&sights](int frame) {
            const int end = sights.empty() ? 0 : sights.back().end;
            if (end < frame) sights.push_back({"", end, frame});
        };
        for (const Sight& sight : seen) {
            skipTo(sight.begin);
            sights.push_back(sight);
        }
        skipTo(FramesCount());
        for (std::size_t i = 1; i + 1 < sights.size(); ++i)
            if (IsGlimpse(sights[i - 1], sights[i], sights[i + 1]))
                found.emplace(sights[i].begin, Describe(place, sights[i - 1], sights[i], sights[i + 1]));
    }
    std::vector<std::string> list;
    for (auto& [begin, text] : found) list.push_back(std::move(text));
    return list;
}

void Glimpses::Look() {
    _times.push_back(_engine.GetClock().Time());
    const Scene& scene = _engine.GetScene();
    // Skip everything outside canvases: cameras only use it to draw pictures, such as portraits.
    for (int i = 0; i < scene.RootCount(); ++i)
        if (scene.Root(i).Get<Canvas>()) Look(scene.Root(i), scene.Root(i).Name());
}

void Glimpses::Look(Node& node, const std::string& path) {
    if (!node.IsActiveSelf()) return;
    if (std::string what = WhatShows(node); !what.empty()) {
        const int frame = FramesCount() - 1;
        Sights& sights = _places[path];
        if (sights.empty() || sights.back().end < frame || sights.back().what != what)
            sights.push_back({std::move(what), frame, frame});
        sights.back().end = frame + 1;
    }
    // A figure counts as one thing, although its parts change when it moves.
    if (node.Get<Figure>()) return;
    std::map<std::string, int> namesakes;
    for (int i = 0; i < node.ChildCount(); ++i) {
        Node& child = node.Child(i);
        if (!child.IsActiveSelf()) continue;
        const int number = ++namesakes[child.Name()];
        Look(child,
             path + "/" + child.Name() + (number > 1 ? "[" + std::to_string(number) + "]" : std::string()));
    }
}

bool Glimpses::IsGlimpse(const Sight& before, const Sight& sight, const Sight& after) const {
    if (TimeOf(sight.end) - TimeOf(sight.begin) > MOMENT_SECONDS) return false;
    if (_standIns.contains(sight.what) && !after.what.empty()) return false;
    // A place that changes from one thing to another may briefly show others in between.
    const bool isPassing =
        !before.what.empty() && !sight.what.empty() && !after.what.empty() && before.what != after.what;
    return !isPassing;
}

std::string Glimpses::Describe(const std::string& place, const Sight& before, const Sight& sight,
                               const Sight& after) const {
    const auto chapter = std::prev(_chapters.upper_bound(sight.begin));
    std::ostringstream text;
    text << std::fixed << std::setprecision(2) << TimeOf(sight.begin) - TimeOf(chapter->first) << " s after "
         << chapter->second << ": " << place << " shows " << Quoted(sight.what) << " for "
         << sight.end - sight.begin << " frames between " << Quoted(before.what) << " and "
         << Quoted(after.what);
    return text.str();
}

}  // namespace engine
