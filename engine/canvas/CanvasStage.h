#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/DrawFrame.h"
#include "engine/canvas/DrawList.h"
#include "engine/core/Signal.h"

namespace engine {

class Canvas;
class Display;
class Engine;
class Node;
struct CanvasParts;
struct View;

/// Draws all canvases of the scene from back to front, and finds the objects that a touch hits. Create it
/// after the display and the atlas pages have been provided.
///
/// Draws in the engine's draw phase. The code that creates it has to clear and present the screen.
class CanvasStage {
public:
    explicit CanvasStage(Engine& engine);
    ~CanvasStage();
    CanvasStage(const CanvasStage&) = delete;
    CanvasStage& operator=(const CanvasStage&) = delete;

    /// Draws onto the screen. If nothing has changed since the last frame, this only sends the same triangles
    /// again.
    void Draw();

    /// Returns the objects that stop a tap at this point, the frontmost first, up to `limit` objects.
    std::vector<Node*> Hits(Vec2 screenPoint, std::size_t limit);

    /// Raised when the size or the safe area of the screen has changed, after the topmost canvases have been
    /// fitted to it.
    Signal<>& ScreenChanged() { return _screenChanged; }

private:
    struct Screen {
        Vec2 size;
        Rect safeArea;

        static Screen Of(const Display& display);
        bool operator==(const Screen&) const = default;
    };
    /// A canvas that is sorted by layer and order: a topmost one, or one that overrides sorting.
    struct Sheet {
        int layer = 0;
        int order = 0;
        std::unique_ptr<DrawList> list;
    };
    struct MaskRun;
    /// The settings that a node inherits from its ancestors, while the graphics are being collected.
    struct Inherited {
        DrawList* list = nullptr;
        MaskRun* mask = nullptr;
        int scope = 0;
        bool isTouchable = true;
    };
    /// Version numbers of everything that affects the picture. While they stay the same, so does the picture.
    struct Versions {
        std::uint64_t structure = 0;
        std::uint64_t order = 0;
        std::uint64_t moves = 0;
        std::uint64_t looks = 0;
        Vec2 screen;

        bool operator==(const Versions&) const = default;
    };

    void FitCanvases();
    void UpdateOrder();
    void Collect(Node& node, Inherited inherited);
    Inherited OnCanvas(const CanvasParts& parts, Inherited inherited);
    DrawList& ListFor(const Inherited& inherited, bool isOutsideMask);
    int AddScope(const DrawScope& scope);
    void UpdateScopes(const Matrix& toPixels, Vec2 screen);

    void FindHits(const DrawList& list, const View& view, Vec2 screenPoint, std::size_t limit,
                  std::vector<Node*>& hits) const;
    bool IsReachable(const DrawList::Item& item, const View& view, Vec2 screenPoint) const;

    Engine& _engine;
    Screen _fittedScreen;
    Signal<> _screenChanged;
    std::vector<Sheet> _sheets;
    /// The first scope is the whole screen.
    std::vector<DrawScope> _scopes{DrawScope()};
    Versions _ordered;
    Versions _drawn;
};

}  // namespace engine
