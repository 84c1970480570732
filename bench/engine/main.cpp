// Measures how long the canvas takes for a frame, compared to passing the same triangles directly to the
// graphics library.

#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <random>
#include <vector>

#include "bench/Timing.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasStage.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"
#include "engine/render/text/Typesetter.h"

namespace engine {
namespace {

constexpr int COLUMNS = 50;
constexpr int ROWS = 100;
constexpr int CHANGED_LABELS = 100;
constexpr int FRAMES = 300;

/// Fills the canvas with sprites and labels in turn, all of them visible, and returns the labels.
std::vector<Label*> FillCanvas(Node& canvas, AtlasPages& pages) {
    // All images share this one sprite of 24 by 24 pixels, and its picture lies on an atlas page.
    const TextureRegion region = pages.Add(Pixels(24, 24, {255, 200, 80}));
    const auto sprite = std::make_shared<Sprite>(Sprite{"tile", MakePicture(region), {24, 24}});
    const Vec2 cell = canvas.Size() / Vec2{COLUMNS, ROWS};
    std::vector<Label*> labels;
    for (int i = 0; i < COLUMNS * ROWS; ++i) {
        Node& node = canvas.AddChild("widget");
        node.SetSizeDelta(cell);
        // Puts the node in the middle of its cell. Widget 73 is in column 23 and row 1, so it lies
        // 23.5 cells across and 1.5 cells along from the corner of the canvas.
        node.SetAnchoredPosition(
            canvas.Rect().position +
            cell * Vec2{static_cast<float>(i % COLUMNS) + 0.5f, static_cast<float>(i / COLUMNS) + 0.5f});
        // Adding the row gives a chessboard. As a row has an even number of columns, i alone would
        // put images and labels in unbroken columns. Images and labels get 2,500 cells each.
        if ((i + i / COLUMNS) % 2 == 0) {
            node.Add<Image>().SetSprite(sprite);
            continue;
        }
        Label& label = node.Add<Label>();
        label.SetFontSize(8);
        label.SetText(std::to_string(1000 + i));
        labels.push_back(&label);
    }
    return labels;
}

/// The triangles of all graphics as a single mesh, with a copy of their texture.
class BareScene {
public:
    // Finds the renderer through the window with the ID 1, so the Display must have created its
    // window before. The renderer is borrowed, and the texture is this object's own.
    BareScene(Display& display, Node& canvas) : _renderer(SDL_GetRenderer(SDL_GetWindowFromID(1))) {
        const Matrix toPixels = Matrix{{1, 0}, {0, -1}, {0, display.ScreenSize().y}} * View::Main().toScreen;
        TexturePtr page;
        for (Graphic* graphic : canvas.GetAllInChildren<Graphic>()) {
            Mesh mesh;
            graphic->Build(mesh, toPixels * graphic->Owner().ToWorld(), graphic->GetColor());
            const int first = static_cast<int>(_vertices.size());
            _vertices.insert(_vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
            // A mesh's indices count from its own first vertex, so they are moved by the number of
            // vertices collected before. If there are 8 already, index 2 becomes 10.
            for (const int index : mesh.indices) _indices.push_back(first + index);
            // Keeps the texture of the last graphic. A single draw call can use just one texture,
            // so all graphics have to lie on the same page.
            page = mesh.runs.front().texture;
        }
        CopyTexture(display, page);
    }
    ~BareScene() { SDL_DestroyTexture(_texture); }

    void Draw() const {
        // SDL gets pointers to the position, color and texture coordinates of the first vertex and
        // steps from one vertex to the next by the size of Vertex. There must be at least one
        // vertex.
        const Vertex& first = _vertices.front();
        SDL_RenderGeometryRaw(_renderer, _texture, &first.position.x, sizeof(Vertex),
                              reinterpret_cast<const SDL_Color*>(&first.color), sizeof(Vertex), &first.uv.x,
                              sizeof(Vertex), static_cast<int>(_vertices.size()), _indices.data(),
                              static_cast<int>(_indices.size()), sizeof(int));
        // SDL collects draw calls in a batch. Flushing hands them to the graphics library within
        // the measured time.
        SDL_RenderFlush(_renderer);
    }
    /// Waits until the graphics device has finished drawing.
    void WaitForPixels() const {
        // Reading back a single pixel is enough, because the device must complete the earlier
        // drawing before it can answer.
        const SDL_Rect corner{0, 0, 1, 1};
        Uint32 pixel = 0;
        SDL_RenderReadPixels(_renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
    }
    std::size_t TriangleCount() const { return _indices.size() / 3; }

private:
    // Draws the page over the whole of an equally large target, reads the pixels back, and uploads
    // them to a texture that SDL can use without the engine.
    void CopyTexture(Display& display, const TexturePtr& page) {
        const TexturePtr copy = display.CreateTarget(page->Width(), page->Height(), "copy");
        display.SetTarget(copy);
        display.Clear({0, 0, 0, 0});
        const Vec2 size = display.Size();
        const Vertex corners[] = {
            {{}, {}, {0, 0}}, {{size.x, 0}, {}, {1, 0}}, {size, {}, {1, 1}}, {{0, size.y}, {}, {0, 1}}};
        // Two triangles that share the diagonal from corner 0 to corner 2 cover the target.
        const int indices[] = {0, 1, 2, 0, 2, 3};
        display.Draw(page.get(), corners, indices);
        // The pixels must be read while the copy is still the target. The next line returns to the
        // screen.
        const Pixels pixels = display.Read();
        display.SetTarget(nullptr);
        _texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                     pixels.width, pixels.height);
        // A row takes four bytes for each pixel, one for each channel.
        SDL_UpdateTexture(_texture, nullptr, pixels.data.data(), pixels.width * 4);
        SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
    }

    SDL_Renderer* _renderer;
    SDL_Texture* _texture = nullptr;
    std::vector<Vertex> _vertices;
    std::vector<int> _indices;
};

}  // namespace
}  // namespace engine

int main() {
    using namespace engine;

    Engine engine{{}};
    Display display({.headless = true});
    engine.Provide(display);
    AtlasPages pages(display);
    engine.Provide(pages);
    Typesetter typesetter(pages);
    engine.Provide(typesetter);
    // Clearing is registered before the canvas stage and finishing after it, in the order that a
    // frame needs them.
    engine.AddStep(Phase::Draw, [&] { display.Clear({0, 0, 0, 1}); });
    CanvasStage stage(engine);
    engine.AddStep(Phase::Draw, [&] { display.Finish(); });

    Node& canvas = engine.GetScene().Create("canvas");
    canvas.Add<Canvas>();
    const std::vector<Label*> labels = FillCanvas(canvas, pages);
    // Runs one full frame, so that the widgets have been through the engine once before their
    // meshes and their page are copied.
    engine.Step();
    const BareScene bare(display, canvas);

    // The fixed seed makes each run of the program change the same labels to the same texts.
    std::mt19937 random(1);
    // Some texts become longer and some shorter, so that their total length stays about the same.
    const auto changeLabels = [&] {
        // The labels are drawn at random, so one label can be picked twice and fewer than 100 may
        // differ. A number of six digits loses its first one to three: 123456 without two is
        // "3456". That leaves three to five digits, four on average, as many as the first texts
        // have.
        for (int i = 0; i < CHANGED_LABELS; ++i)
            labels[random() % labels.size()]->SetText(
                std::to_string(100000 + random() % 100000).substr(random() % 3 + 1));
    };
    struct Kind {
        const char* name;
        std::function<void()> frame;
        std::vector<double> times;
    };
    // The bare triangles must stay first, because the report divides all times by those of entry
    // 0.
    Kind kinds[] = {{"bare triangles",
                     [&] {
                         display.Clear({0, 0, 0, 1});
                         display.Finish();
                         bare.Draw();
                     }},
                    {"nothing changed", [&] { engine.Step(); }},
                    {"100 labels changed", [&] {
                         changeLabels();
                         engine.Step();
                     }}};
    for (int i = 0; i < FRAMES; ++i) {
        // The kinds take turns within each round, so that a change in the machine's speed affects
        // all of them.
        for (Kind& kind : kinds) {
            // Lets the device finish the previous kind's drawing first, or this frame could be
            // charged for it.
            bare.WaitForPixels();
            const double start = CpuMilliseconds();
            kind.frame();
            kind.times.push_back(CpuMilliseconds() - start);
        }
    }
    std::printf("%d widgets, %zu triangles, %s\n", COLUMNS * ROWS, bare.TriangleCount(),
                display.DeviceName().c_str());
    const double bareTime = Median(kinds[0].times);
    for (const Kind& kind : kinds) {
        const double time = Median(kind.times);
        // The last column is the ratio to the bare triangles, so it is 1.00 in their own row.
        std::printf("%-20s %8.3f ms %6.2f\n", kind.name, time, time / bareTime);
    }
    // The canvas is cleared while the stage, the typesetter, the pages and the display still
    // exist, since these are destroyed before the engine.
    engine.GetScene().DestroyAll();
}
