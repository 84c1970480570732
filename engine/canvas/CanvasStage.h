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

/// All canvases of the scene in the order in which they lie above each other: draws them, and finds what a
/// finger touches. To be made after the display and the atlas pages have been provided.
///
/// It draws in the engine's draw phase; clearing and presenting the screen are up to those who make it.
class CanvasStage {
public:
    explicit CanvasStage(Engine& engine);
    ~CanvasStage();
    CanvasStage(const CanvasStage&) = delete;
    CanvasStage& operator=(const CanvasStage&) = delete;

    /// Draws onto the screen. A frame in which nothing has changed costs no more than its triangles.
    void Draw();

    /// What stops a tap, the topmost first, up to `limit` objects.
    std::vector<Node*> Hits(Vec2 screenPoint, std::size_t limit);

    /// Raised when the screen or its safe part has another size, and all canvases fit it.
    Signal<>& ScreenChanged() { return _screenChanged; }

private:
    struct Screen {
        Vec2 size;
        Rect safeArea;

        static Screen Of(const Display& display);
        bool operator==(const Screen&) const = default;
    };
    /// A canvas with an order of its own.
    struct Sheet {
        int layer = 0;
        int order = 0;
        std::unique_ptr<DrawList> list;
    };
    struct MaskRun;
    /// What holds for the node that is being looked at.
    struct Place {
        DrawList* list = nullptr;
        MaskRun* mask = nullptr;
        int scope = 0;
        bool isTouchable = true;
    };
    /// Everything that a picture can depend on.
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
    void Collect(Node& node, Place place);
    Place OnCanvas(const CanvasParts& parts, Place place);
    DrawList& ListFor(const Place& place, bool isOutsideMask);
    int AddScope(const DrawScope& scope);
    void UpdateScopes(const Matrix& toPixels, Vec2 screen);

    void FindHits(const DrawList& list, const View& view, Vec2 screenPoint, std::size_t limit,
                  std::vector<Node*>& hits) const;
    bool IsReachable(const DrawList::Item& item, const View& view, Vec2 screenPoint) const;

    Engine& _engine;
    Screen _fittedScreen;
    Signal<> _screenChanged;
    std::vector<Sheet> _sheets;
    /// From before the last change, kept for their memory.
    std::vector<Sheet> _spareSheets;
    /// The first one is the screen.
    std::vector<DrawScope> _scopes{DrawScope()};
    Versions _ordered;
    Versions _drawn;
};

}  // namespace engine
