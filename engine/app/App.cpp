/*
 * Builds the parts of the engine, hands some of them to `Engine` with `Provide`, and adds the
 * steps that run in each phase. A part is created after those that its constructor takes, so
 * statements can't be moved freely. The types are registered before `Resources` receives the
 * registry. On destruction the scene goes first, and the members follow in reverse order of
 * declaration.
 */
#include "engine/app/App.h"

#include "engine/audio/Audio.h"
#include "engine/audio/AudioRegistration.h"
#include "engine/canvas/CanvasRegistration.h"
#include "engine/canvas/CanvasStage.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/HostKeyboard.h"
#include "engine/data/Resources.h"
#include "engine/motion/MotionRegistration.h"
#include "engine/motion/MotionStage.h"
#include "engine/render/Display.h"
#include "engine/render/SpriteStore.h"
#include "engine/render/View.h"
#include "engine/render/text/Typesetter.h"
#include "engine/stage/StageRegistration.h"
#include "engine/stage/WorldStage.h"

namespace engine {

App::App(const AppConfig& config) : _engine(config.engine) {
    _display = std::make_unique<Display>(config.display);
    _engine.Provide(*_display);
    _engine.SetGraphicsDeviceName(_display->DeviceName());
    _pages = std::make_unique<AtlasPages>(*_display);
    _engine.Provide(*_pages);

    _pictures = std::make_unique<PictureStore>(*_pages);
    _engine.Provide(*_pictures);
    _engine.AddStep(Phase::Input, [this] { _pictures->Step(_engine.GetClock().RealTime()); });
    _sprites = std::make_unique<SpriteStore>(*_pictures);
    if (!config.artFolder.empty()) _sprites->AddAlbums(config.artFolder, View::Main().toScreen.x.x);
    _typesetter = std::make_unique<Typesetter>(*_pages);
    // `_resources` is created further down, so this lookup must not run before then. The lambda
    // reads the member at the time of the call.
    _typesetter->SetSpriteLookup([this](std::string_view name) { return _resources->Load<Sprite>(name); });
    _engine.Provide(*_typesetter);

    RegisterCanvas(_types);
    RegisterMotion(_types);
    RegisterStage(_types);
    RegisterAudio(_types);
    // The game's types come after the engine's own, and none are added if the pointer is null.
    if (config.registerTypes) config.registerTypes(_types);
    _resources = std::make_unique<Resources>(_engine, _types, config.contentFolders);
    _sprites->AddTo(*_resources);
    AddMotionLoaders(*_resources);
    _audio = std::make_unique<Audio>(_engine, *_resources, config.artFolder, config.display.headless);
    _motion = std::make_unique<MotionStage>(_engine);

    // The steps of the draw phase are added in the order of a frame: clear, then the world and the
    // canvas, and present at the end.
    _engine.AddStep(Phase::Draw, [this] { _display->Clear({0, 0, 0, 1}); });
    _world = std::make_unique<WorldStage>(_engine);
    _stage = std::make_unique<CanvasStage>(_engine);
    _engine.AddStep(Phase::Draw, [this] { _display->Present(); });
    _events = std::make_unique<EventSystem>(_engine);
    _keyboard = std::make_unique<HostKeyboard>(_engine);
}

App::~App() {
    // Destroy the scene while all the parts that its components may use still exist.
    _engine.GetScene().DestroyAll();
}

}  // namespace engine
