#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/data/TypeRegistry.h"
#include "engine/render/Renderer.h"

namespace engine {

class AtlasPages;
class Audio;
class CanvasStage;
class Display;
class EventSystem;
class HostKeyboard;
class MotionStage;
class PictureStore;
class Resources;
class SpriteStore;
class Typesetter;
class WorldStage;

struct AppConfig {
    EngineConfig engine;
    DisplayConfig display;
    /// Folders with templates, settings and single pictures. A file in an earlier folder hides files of the
    /// same name in later ones.
    std::vector<std::filesystem::path> contentFolders;
    /// The folder of files that the build generates: albums of the content's pictures, and sounds. May be
    /// empty.
    std::filesystem::path artFolder;
    /// Registers the game's own component and asset classes in addition to the engine's.
    void (*registerTypes)(TypeRegistry& types) = nullptr;
};

/// Creates the parts of the engine in the order of their dependencies. Other code gets most of them with
/// `Engine::Get`.
class App {
public:
    explicit App(const AppConfig& config);
    ~App();
    App(const App&) = delete;
    App& operator=(const App&) = delete;

    Engine& GetEngine() { return _engine; }

private:
    Engine _engine;
    TypeRegistry _types;
    std::unique_ptr<Display> _display;
    std::unique_ptr<AtlasPages> _pages;
    std::unique_ptr<PictureStore> _pictures;
    std::unique_ptr<SpriteStore> _sprites;
    std::unique_ptr<Typesetter> _typesetter;
    std::unique_ptr<Resources> _resources;
    std::unique_ptr<Audio> _audio;
    std::unique_ptr<MotionStage> _motion;
    std::unique_ptr<WorldStage> _world;
    std::unique_ptr<CanvasStage> _stage;
    std::unique_ptr<EventSystem> _events;
    std::unique_ptr<HostKeyboard> _keyboard;
};

}  // namespace engine
