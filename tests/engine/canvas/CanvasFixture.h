#pragma once

#include <gtest/gtest.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasStage.h"
#include "engine/canvas/Image.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace engine {

/// An off-screen display with one canvas. At its initial size, one unit is one pixel.
class CanvasFixture : public testing::Test {
protected:
    CanvasFixture() : canvas(engine.GetScene().Create("canvas")) { canvas.Add<Canvas>(); }
    ~CanvasFixture() override { engine.GetScene().DestroyAll(); }

    /// Adds a rectangle of one colour. `position` is its centre, relative to that of the parent.
    Image& AddArea(Node& parent, Vec2 position, Vec2 size, Color color) {
        Node& node = parent.AddChild("area" + std::to_string(parent.ChildCount()));
        node.SetAnchoredPosition(position);
        node.SetSizeDelta(size);
        Image& image = node.Add<Image>();
        image.SetColor(color);
        return image;
    }

    /// Runs one frame and keeps the picture that it has drawn.
    void Draw() {
        engine.Step();
        picture = display.Read();
    }
    /// Returns the colour of the last picture at a point of the scene.
    Color32 At(Vec2 point) const {
        const Vec2 screen = View::Main().ToScreen(point);
        return picture.At(static_cast<int>(screen.x), picture.height - 1 - static_cast<int>(screen.y));
    }

    /// Provides the display and the atlas pages before other members need them.
    struct Parts {
        Parts(Engine& engine, Display& display, AtlasPages& pages) {
            engine.Provide(display);
            engine.Provide(pages);
            engine.AddStep(Phase::Draw, [&display] { display.Clear({0, 0, 0, 1}); });
        }
    };

    Engine engine{{}};
    Display display{{.width = 640, .height = 1136, .headless = true}};
    AtlasPages pages{display, 512};
    Parts parts{engine, display, pages};
    CanvasStage stage{engine};
    Node& canvas;
    Pixels picture;
};

inline void PrintTo(Color32 c, std::ostream* out) {
    *out << int{c.r} << ' ' << int{c.g} << ' ' << int{c.b} << ' ' << int{c.a};
}

}  // namespace engine
