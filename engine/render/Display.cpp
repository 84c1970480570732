#include "engine/render/Display.h"

#include <SDL.h>

#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <utility>

#include "engine/core/Log.h"
#include "engine/render/EventTranslator.h"

namespace engine {
namespace {

/// Colours are multiplied by their alpha before they are blended: smoothing then never mixes in the colour of
/// transparent neighbours, and a picture drawn into a texture can be drawn again like any other.
const SDL_BlendMode PREMULTIPLIED = SDL_ComposeCustomBlendMode(
    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);

/// Multiplies what is there by a texture's alpha, or by what that leaves to 1.
SDL_BlendMode Multiplying(SDL_BlendFactor factor) {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, factor, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ZERO, factor, SDL_BLENDOPERATION_ADD);
}
const SDL_BlendMode KEEP_INSIDE = Multiplying(SDL_BLENDFACTOR_SRC_ALPHA);
const SDL_BlendMode KEEP_OUTSIDE = Multiplying(SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);

/// The best first. SDL's own software renderer neither smooths nor keeps pace.
constexpr std::string_view DRIVERS[] = {"opengles2", "opengl", "metal", "software"};

Color32 Premultiply(Color32 c) {
    const auto scaled = [&c](int v) { return static_cast<std::uint8_t>((v * c.a + 127) / 255); };
    return {scaled(c.r), scaled(c.g), scaled(c.b), c.a};
}

Color32 Unpremultiply(Color32 c) {
    if (c.a == 0) return {0, 0, 0, 0};
    const auto scaled = [&c](int v) {
        return static_cast<std::uint8_t>(std::min(255, (v * 255 + c.a / 2) / c.a));
    };
    return {scaled(c.r), scaled(c.g), scaled(c.b), c.a};
}

SDL_Rect FlippedRect(const Rect& rect, float screenHeight) {
    return {static_cast<int>(rect.position.x), static_cast<int>(screenHeight - rect.Max().y),
            static_cast<int>(rect.size.x), static_cast<int>(rect.size.y)};
}

void SetHints(bool headless) {
    // Stronger than the environment: a picture in memory must not depend on the desktop that happens to run.
    if (headless) {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_setenv("EGL_PLATFORM", "surfaceless", 1);
    } else {
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }
    // Without a window nobody reads a request to quit, so interrupting the program has to end it.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, headless ? "1" : "0");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
}

/// The system's part stays up until the program ends: graphics drivers lose memory each time they are loaded.
void StartVideo(bool headless) {
    const char* running = SDL_GetCurrentVideoDriver();
    if (running && (std::string_view(running) == "offscreen") == headless) return;
    if (running) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SetHints(headless);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw std::runtime_error(std::string("No display: ") + SDL_GetError());
    }
    SDL_StopTextInput();
}

SDL_Window* OpenWindow(const DisplayConfig& config) {
    if (config.headless) return SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_HIDDEN);
    SDL_Rect desktop{0, 0, config.width, config.height};
    SDL_GetDisplayUsableBounds(0, &desktop);
    const float fit = std::min({1.0f, static_cast<float>(desktop.w) / static_cast<float>(config.width),
                                static_cast<float>(desktop.h) / static_cast<float>(config.height)});
    return SDL_CreateWindow(config.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                            static_cast<int>(static_cast<float>(config.width) * fit),
                            static_cast<int>(static_cast<float>(config.height) * fit),
                            SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

int DriverIndex(std::string_view name) {
    for (int i = 0; i < SDL_GetNumRenderDrivers(); ++i) {
        SDL_RendererInfo info;
        if (SDL_GetRenderDriverInfo(i, &info) == 0 && info.name == name) return i;
    }
    return -1;
}

SDL_Renderer* OpenRenderer(SDL_Window* window, bool vsync) {
    for (const std::string_view driver : DRIVERS) {
        const int index = DriverIndex(driver);
        if (index < 0) continue;
        const Uint32 pacing = vsync ? SDL_RENDERER_PRESENTVSYNC : 0;
        SDL_Renderer* renderer = SDL_CreateRenderer(window, index, SDL_RENDERER_TARGETTEXTURE | pacing);
        if (!renderer) continue;
        if (driver == "software") {
            log::Warning("Drawing without graphics acceleration: pictures are neither smooth nor fast");
        }
        return renderer;
    }
    return nullptr;
}

}  // namespace

/// What the textures share with the display. They may outlive it, and be dropped by any thread.
struct Display::Device {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    /// What stands in for the window when there is none.
    SDL_Texture* screen = nullptr;
    SDL_BlendMode blend = PREMULTIPLIED;
    TexturePtr target;
    std::vector<Vertex> vertices;
    EventTranslator translator;

    std::mutex mutex;
    std::vector<SDL_Texture*> dropped;

    ~Device() { Close(); }

    void Close() {
        const std::lock_guard lock(mutex);
        dropped.clear();
        if (renderer) {
            // The library loses a few bytes when it has to leave a target while it closes.
            SDL_SetRenderTarget(renderer, nullptr);
            SDL_DestroyRenderer(renderer);
        }
        if (window) SDL_DestroyWindow(window);
        renderer = nullptr;
        window = nullptr;
    }

    void Drop(SDL_Texture* texture) {
        const std::lock_guard lock(mutex);
        if (renderer) dropped.push_back(texture);
    }

    void FreeDropped() {
        const std::lock_guard lock(mutex);
        for (SDL_Texture* texture : dropped) SDL_DestroyTexture(texture);
        dropped.clear();
    }

    Color32 ToDevice(Color32 c) const { return blend == PREMULTIPLIED ? Premultiply(c) : c; }
    Color32 FromDevice(Color32 c) const { return blend == PREMULTIPLIED ? Unpremultiply(c) : c; }
};

class Display::DeviceTexture : public Texture {
public:
    DeviceTexture(std::shared_ptr<Device> device, SDL_Texture* texture, std::string name, int width,
                  int height)
        : Texture(std::move(name), width, height), handle(texture), _device(std::move(device)) {}
    ~DeviceTexture() override { _device->Drop(handle); }

    void Update(int x, int y, const Pixels& pixels) override {
        if (!_device->renderer) return;
        std::vector<Color32> data(pixels.data.size());
        std::ranges::transform(pixels.data, data.begin(), [this](Color32 c) { return _device->ToDevice(c); });
        const SDL_Rect area{x, y, pixels.width, pixels.height};
        SDL_UpdateTexture(handle, &area, data.data(), pixels.width * 4);
    }

    SDL_Texture* const handle;

private:
    std::shared_ptr<Device> _device;
};

Display::Display(const DisplayConfig& config) : _device(std::make_shared<Device>()) {
    StartVideo(config.headless);
    _device->window = OpenWindow(config);
    if (_device->window) _device->renderer = OpenRenderer(_device->window, config.vsync && !config.headless);
    if (!_device->renderer) throw std::runtime_error(std::string("Nothing to draw on: ") + SDL_GetError());
    // One more user, so that the graphics driver stays loaded as well.
    SDL_GL_LoadLibrary(nullptr);
    if (SDL_SetRenderDrawBlendMode(_device->renderer, PREMULTIPLIED) != 0) {
        _device->blend = SDL_BLENDMODE_BLEND;
        SDL_SetRenderDrawBlendMode(_device->renderer, _device->blend);
    }
    if (config.headless) MakeScreen(config.width, config.height);
}

Display::~Display() {
    _device->target.reset();
    _device->Close();
}

Vec2 Display::Size() const {
    if (!_device->target) return ScreenSize();
    return {static_cast<float>(_device->target->Width()), static_cast<float>(_device->target->Height())};
}

std::string Display::DeviceName() const {
    using GetString = const char*(SDLCALL*)(unsigned);
    constexpr unsigned GL_RENDERER_NAME = 0x1F01;
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const char* name = getString ? getString(GL_RENDERER_NAME) : nullptr;
    if (name) return name;
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(_device->renderer, &info);
    return info.name ? info.name : "";
}

TexturePtr Display::CreateTexture(const Pixels& pixels, std::string name) {
    TexturePtr texture = Create(SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height, std::move(name));
    texture->Update(0, 0, pixels);
    return texture;
}

TexturePtr Display::CreateTarget(int width, int height, std::string name) {
    return Create(SDL_TEXTUREACCESS_TARGET, width, height, std::move(name));
}

TexturePtr Display::Create(int access, int width, int height, std::string name) {
    _device->FreeDropped();
    SDL_Texture* texture =
        SDL_CreateTexture(_device->renderer, SDL_PIXELFORMAT_RGBA32, access, width, height);
    if (!texture) throw std::runtime_error("Texture " + name + ": " + SDL_GetError());
    SDL_SetTextureBlendMode(texture, _device->blend);
    return std::make_shared<DeviceTexture>(_device, texture, std::move(name), width, height);
}

void Display::SetTarget(const TexturePtr& target) {
    _device->target = target;
    SDL_SetRenderTarget(_device->renderer,
                        target ? static_cast<const DeviceTexture&>(*target).handle : _device->screen);
    SetClip(nullptr);
}

void Display::Clear(Color color) {
    const Color32 c = _device->ToDevice(Color32(color));
    SDL_SetRenderDrawColor(_device->renderer, c.r, c.g, c.b, c.a);
    SDL_RenderClear(_device->renderer);
}

void Display::SetClip(const PixelRect* clip) {
    if (!clip) {
        SDL_RenderSetClipRect(_device->renderer, nullptr);
        return;
    }
    const SDL_Rect rect{clip->x, clip->y, clip->width, clip->height};
    SDL_RenderSetClipRect(_device->renderer, &rect);
}

void Display::Draw(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices) {
    if (vertices.empty() || indices.empty()) return;
    std::vector<Vertex>& out = _device->vertices;
    out.resize(vertices.size());
    std::ranges::transform(vertices, out.begin(), [this](const Vertex& v) {
        // A coordinate outside the texture, if only by rounding, would make the device refuse the whole
        // batch.
        return Vertex{v.position,
                      _device->ToDevice(v.color),
                      {std::clamp(v.uv.x, 0.0f, 1.0f), std::clamp(v.uv.y, 0.0f, 1.0f)}};
    });
    SDL_Texture* handle = texture ? static_cast<const DeviceTexture&>(*texture).handle : nullptr;
    const SDL_Color* colors = reinterpret_cast<const SDL_Color*>(&out[0].color);
    if (SDL_RenderGeometryRaw(_device->renderer, handle, &out[0].position.x, sizeof(Vertex), colors,
                              sizeof(Vertex), &out[0].uv.x, sizeof(Vertex), static_cast<int>(out.size()),
                              indices.data(), static_cast<int>(indices.size()), sizeof(int)) != 0) {
        log::Error(std::string("Drawing failed: ") + SDL_GetError());
    }
}

void Display::Cut(const Texture& shape, bool keepOutside) {
    SDL_Texture* handle = static_cast<const DeviceTexture&>(shape).handle;
    if (SDL_SetTextureBlendMode(handle, keepOutside ? KEEP_OUTSIDE : KEEP_INSIDE) != 0) return;
    SDL_RenderCopy(_device->renderer, handle, nullptr, nullptr);
    SDL_SetTextureBlendMode(handle, _device->blend);
}

void Display::Present() {
    SDL_SetRenderTarget(_device->renderer, nullptr);
    SDL_RenderPresent(_device->renderer);
    SetTarget(nullptr);
    _device->FreeDropped();
}

Pixels Display::Read() {
    const Vec2 size = Size();
    Pixels pixels(static_cast<int>(size.x), static_cast<int>(size.y));
    if (SDL_RenderReadPixels(_device->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data.data(),
                             pixels.width * 4) != 0) {
        log::Error(std::string("Reading the picture back failed: ") + SDL_GetError());
    }
    std::ranges::transform(pixels.data, pixels.data.begin(),
                           [this](Color32 c) { return _device->FromDevice(c); });
    return pixels;
}

Vec2 Display::ScreenSize() const {
    int width = 0;
    int height = 0;
    if (_device->screen) {
        SDL_QueryTexture(_device->screen, nullptr, nullptr, &width, &height);
    } else {
        SDL_GetWindowSizeInPixels(_device->window, &width, &height);
    }
    return {static_cast<float>(width), static_cast<float>(height)};
}

void Display::Resize(int width, int height) {
    if (!_device->screen) {
        SDL_SetWindowSize(_device->window, width, height);
        return;
    }
    MakeScreen(width, height);
    Queue({.kind = InputKind::Resized});
}

void Display::MakeScreen(int width, int height) {
    SDL_Texture* screen =
        SDL_CreateTexture(_device->renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
    if (!screen) throw std::runtime_error(std::string("Nothing to draw on: ") + SDL_GetError());
    SDL_SetRenderTarget(_device->renderer, nullptr);
    if (_device->screen) SDL_DestroyTexture(_device->screen);
    _device->screen = screen;
    SetTarget(nullptr);
    Clear({0, 0, 0, 1});
}

Rect Display::SafeArea() const {
    const Vec2 size = ScreenSize();
    return Rect::FromMinMax({_safeInsets.left, _safeInsets.bottom},
                            {size.x - _safeInsets.right, size.y - _safeInsets.top});
}

void Display::SetSafeInsets(const Border& pixels) {
    _safeInsets = pixels;
}

std::vector<InputEvent> Display::TakeEvents() {
    if (!_device->screen) PumpSystem();
    return std::exchange(_events, {});
}

void Display::PumpSystem() {
    const Vec2 size = ScreenSize();
    int windowWidth = 0;
    SDL_GetWindowSize(_device->window, &windowWidth, nullptr);
    const float density = size.x / static_cast<float>(std::max(1, windowWidth));
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (auto translated = _device->translator.Translate(event, size, density)) Queue(*translated);
    }
}

void Display::Queue(InputEvent event) {
    _events.push_back(std::move(event));
}

void Display::StartTextInput(const Rect& area) {
    const SDL_Rect rect = FlippedRect(area, ScreenSize().y);
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
}

void Display::StopTextInput() {
    SDL_StopTextInput();
}

std::string Display::ClipboardText() const {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Display::SetClipboardText(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

bool Display::OpenAddress(const std::string& address) {
    if (_openAddress) return _openAddress(address);
    const bool opened = !_device->screen && SDL_OpenURL(address.c_str()) == 0;
    if (!opened) log::Warning("Nothing here opens addresses");
    return opened;
}

void Display::SetAddressOpener(std::function<bool(const std::string&)> opener) {
    _openAddress = std::move(opener);
}

}  // namespace engine
