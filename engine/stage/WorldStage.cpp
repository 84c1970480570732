/*
 * Draws the world in the draw phase, one camera after another. For each camera, the scene's root
 * nodes are flattened into items, and those on its layers become meshes in pixels, which are
 * merged and then drawn to its target. The cameras share the two mesh buffers, so one must be
 * finished before the next begins.
 */
#include "engine/stage/WorldStage.h"

#include "engine/canvas/WorldRoot.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/stage/Camera.h"

namespace engine {

WorldStage::WorldStage(Engine& engine) : _engine(engine), _dyedSprites(engine.Get<PictureStore>()) {
    engine.Provide(*this);
    engine.AddStep(Phase::Draw, [this] { DrawAll(); });
}

WorldStage::~WorldStage() {
    _engine.Withdraw<WorldStage>();
}

void WorldStage::DrawAll() {
    if (_camerasStructure != Node::StructureVersion()) {
        _camerasStructure = Node::StructureVersion();
        _cameras = _engine.GetScene().FindAll<Camera>();
        std::erase_if(_cameras, [](const Camera* camera) { return !camera->IsEnabled(); });
    }
    // Sort a copy, so that cameras of equal depth keep the order of the search. Depths 2 (screen),
    // 5 (texture) and 1 (screen) become 1, 2, 5 and then 5, 1, 2.
    std::vector<Camera*> cameras = _cameras;
    std::ranges::stable_sort(cameras, {}, &Camera::Depth);
    // Cameras that draw into textures are first, so that the screen shows the textures of this frame.
    std::ranges::stable_partition(cameras, [](const Camera* camera) { return camera->Target() != nullptr; });
    for (const Camera* camera : cameras) Draw(*camera);
}

void WorldStage::Draw(const Camera& camera) {
    std::vector<Node*> tops;
    Scene& scene = _engine.GetScene();
    for (int i = 0; i < scene.RootCount(); ++i) tops.push_back(&scene.Root(i));
    Display& display = _engine.Get<Display>();
    const AtlasPages& pages = _engine.Get<AtlasPages>();
    const Vec2 size = camera.PixelSize();
    // Flips y after the view's transform: with a height of 1080, y = 100 becomes 980.
    const Matrix toPixels = Matrix{{1, 0}, {0, -1}, {0, size.y}} * camera.GetView().toScreen;
    const auto& layers = camera.Layers();

    _merged.Clear();
    const WorldRoot* root = nullptr;
    Color tint;
    for (const WorldList::Item& item : _list.Update(tops)) {
        if (std::ranges::find(layers, item.layer) == layers.end()) continue;
        if (item.root != root) {
            root = item.root;
            tint.a = root ? root->Alpha() : 1;
        }
        if (tint.a <= 0) continue;
        WorldList::Build(*item.graphic, toPixels, tint, _mesh);
        if (!_mesh.Bounds().Overlaps({{}, size})) continue;
        _mesh.SetPlainTexel(pages.WhiteTexel());
        _merged.Append(_mesh, {}, pages);
    }
    display.SetTarget(camera.Target());
    if (camera.ClearColor()) display.Clear(*camera.ClearColor());
    _merged.Draw(display, pages);
    display.SetTarget(nullptr);
}

SpritePtr WorldStage::Dyed(const SpritePtr& sprite, const std::optional<Dye>& dye) {
    // The stage is looked up only if there is a dye, so a stage that isn't null implies that
    // `*dye` is valid.
    auto* stage = dye ? Engine::Current().Find<WorldStage>() : nullptr;
    return stage ? stage->_dyedSprites.Get(sprite, *dye) : sprite;
}

}  // namespace engine
