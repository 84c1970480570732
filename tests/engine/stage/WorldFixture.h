#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRegistration.h"
#include "engine/canvas/CanvasStage.h"
#include "engine/stage/Camera.h"
#include "engine/stage/StageRegistration.h"
#include "engine/stage/WorldSprite.h"
#include "engine/stage/WorldStage.h"
#include "tests/engine/data/DataFixture.h"
#include "tests/engine/render/Drawing.h"

namespace engine {

/// A world with one camera, and an empty canvas in front of it. At first, a unit is a pixel.
class WorldFixture : public DataFixture {
protected:
    WorldFixture() {
        RegisterCanvas(types);
        RegisterStage(types);
        canvas.Add<Canvas>();
        camera.SetClearColor(Color{0, 0, 0, 1});
    }
    ~WorldFixture() override { engine.GetScene().DestroyAll(); }

    /// Adds a square of one colour to the world, 20 units wide.
    WorldSprite& AddSprite(std::string name, Vec2 position, Color color) {
        Node& node = engine.GetScene().Create(std::move(name));
        node.SetLocalPosition(position);
        WorldSprite& sprite = node.Add<WorldSprite>();
        sprite.SetSprite(white);
        sprite.SetColor(color);
        return sprite;
    }

    /// Runs one frame that takes this long, and reads the picture that it has drawn.
    void Draw(double seconds = 0) {
        time.Advance(seconds);
        engine.Step();
        picture = display.Read();
    }
    /// Returns the colour that the last picture has at a point of the canvas.
    Color32 At(Vec2 point) const {
        const Vec2 screen = View::Main().ToScreen(point);
        return picture.At(static_cast<int>(screen.x), picture.height - 1 - static_cast<int>(screen.y));
    }

    /// Registers a service with the engine as soon as it is created, before the members below need it.
    template <class T>
    struct Provided : T {
        template <class... Args>
        Provided(Engine& engine, Args&&... args) : T(std::forward<Args>(args)...) {
            engine.Provide<T>(*this);
        }
    };

    Provided<Display> display{engine, InMemory(640, 1136)};
    Provided<AtlasPages> pages{engine, display, 512};
    Provided<PictureStore> pictures{engine, pages};
    WorldStage world{engine};
    CanvasStage stage{engine};
    Node& canvas = engine.GetScene().Create("canvas");
    Camera& camera = engine.GetScene().Create("camera").Add<Camera>();
    const SpritePtr white = MakeSprite(display.CreateTexture(Pixels(20, 20, {255, 255, 255}), "white"));
    Pixels picture;
};

}  // namespace engine
