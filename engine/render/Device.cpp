#include "engine/render/Device.h"

#include <SDL.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/render/PictureFile.h"
#include "engine/render/WindowArea.h"

namespace engine {
namespace {

/// The blend mode for colours that have been multiplied by their alpha. With it, smoothing never mixes in the
/// colour of transparent neighbours, and a texture that was drawn into can be drawn like any other.
const SDL_BlendMode PREMULTIPLIED = SDL_ComposeCustomBlendMode(
    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);

/// Returns a blend mode that multiplies the target by the texture's alpha or, depending on `factor`, by 1
/// minus that alpha.
SDL_BlendMode Multiplying(SDL_BlendFactor factor) {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, factor, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ZERO, factor, SDL_BLENDOPERATION_ADD);
}
const SDL_BlendMode KEEP_INSIDE = Multiplying(SDL_BLENDFACTOR_SRC_ALPHA);
const SDL_BlendMode KEEP_OUTSIDE = Multiplying(SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);

/// Whether each pixel of the texture covers exactly one pixel of the target. Smoothing changes nothing then.
bool IsPixelForPixel(SDL_Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices) {
    int width = 0;
    int height = 0;
    SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
    const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    constexpr float ROUNDING_ERROR = 0.01f;
    for (std::size_t i = 0; i < indices.size(); ++i) {
        const Vertex& corner = vertices[static_cast<std::size_t>(indices[i])];
        const Vertex& next = vertices[static_cast<std::size_t>(indices[i % 3 == 2 ? i - 2 : i + 1])];
        const Vec2 shift = corner.position - corner.uv * size;
        const Vec2 side = next.position - corner.position;
        const Vec2 pixels = (next.uv - corner.uv) * size;
        for (const int axis : {0, 1}) {
            if (std::abs(shift[axis] - std::round(shift[axis])) > ROUNDING_ERROR) return false;
            if (std::abs(std::abs(side[axis]) - std::abs(pixels[axis])) > ROUNDING_ERROR) return false;
        }
    }
    return true;
}

void SetSmooth(SDL_Renderer* renderer, SDL_Texture* texture, bool isSmooth) {
    const SDL_ScaleMode mode = isSmooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest;
    SDL_ScaleMode current{};
    if (SDL_GetTextureScaleMode(texture, &current) != 0 || current == mode) return;
    // The mode would also apply to earlier draw commands that haven't reached the driver.
    SDL_RenderFlush(renderer);
    SDL_SetTextureScaleMode(texture, mode);
    // SDL has bound the texture without noting it, and might draw the next picture with the wrong one.
    SDL_GL_UnbindTexture(texture);
}

/// Detaches a texture from OpenGL's framebuffer, so that destroying it frees its memory. SDL keeps a
/// framebuffer for each size of render target, and each would hold on to the last texture drawn into.
void Detach(SDL_Renderer* renderer, SDL_Texture* texture) {
    using AttachTexture = void(SDLCALL*)(unsigned, unsigned, unsigned, unsigned, int);
    constexpr unsigned FRAMEBUFFER = 0x8D40;
    constexpr unsigned COLOR_ATTACHMENT = 0x8CE0;
    constexpr unsigned TEXTURE_2D = 0x0DE1;
    int access = 0;
    SDL_QueryTexture(texture, nullptr, &access, nullptr, nullptr);
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    if (access != SDL_TEXTUREACCESS_TARGET || !std::string_view(info.name).starts_with("opengl")) return;
    const auto attach = reinterpret_cast<AttachTexture>(SDL_GL_GetProcAddress("glFramebufferTexture2D"));
    SDL_Texture* const former = SDL_GetRenderTarget(renderer);
    if (!attach || SDL_SetRenderTarget(renderer, texture) != 0) return;
    attach(FRAMEBUFFER, COLOR_ATTACHMENT, TEXTURE_2D, 0, 0);
    SDL_SetRenderTarget(renderer, former);
}

/// The render drivers, in order of preference. SDL's software renderer is the last resort: it is slow,
/// doesn't smooth pictures and ignores masks.
constexpr std::string_view DRIVERS[] = {"opengles2", "opengl", "metal", "software"};

/// The pause after each frame of a minimised window, in milliseconds.
constexpr Uint32 HIDDEN_FRAME = 100;

Color32 Premultiply(Color32 c) {
    if (c.a == 255) return c;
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

void SetHints(const DisplayConfig& config) {
    const bool headless = config.headless;
    // Overrides environment variables, because drawing into memory must not depend on the current desktop.
    if (headless) {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        // Other threads may be reading the environment, so it is changed only if necessary.
        const char* const platform = SDL_getenv("EGL_PLATFORM");
        if (!platform || std::string_view(platform) != "surfaceless")
            SDL_setenv("EGL_PLATFORM", "surfaceless", 1);
    } else {
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }
    // Without a window the game doesn't read SDL's request to quit, so an interrupt signal has to end the
    // program directly.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, headless ? "1" : "0");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    // Otherwise SDL splits long text that an input method hasn't finished, and each piece looks like the
    // whole text.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    // The click that brings the window to the front should count as a click in the game, too.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Otherwise some X11 desktops turn off compositing for all windows while ours is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // The system shows this name for the program that keeps the screen awake or plays sound.
    SDL_SetHint(SDL_HINT_APP_NAME, config.title.c_str());
}

void InitVideo() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("No display: ") + SDL_GetError());
}

/// Whether SDL can use graphics acceleration only through EGL, because this X11 display doesn't support GLX.
/// Some VNC servers don't.
bool NeedsEgl() {
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return false;
    // Don't use EGL on displays with a colour depth other than 24 bits: SDL would choose the wrong pixel
    // format, and the picture would be garbled.
    SDL_DisplayMode desktop{};
    SDL_GetDesktopDisplayMode(0, &desktop);
    if (SDL_BITSPERPIXEL(desktop.format) != 24) return false;
    if (SDL_GL_LoadLibrary(nullptr) != 0) return true;
    SDL_GL_UnloadLibrary();
    return false;
}

/// Restarts SDL's video system with the current hints. Some X servers quit or restart when their last client
/// disconnects, so another connection stays open until SDL has connected again.
void RestartX11() {
    using OpenDisplay = void* (*)(const char*);
    using CloseDisplay = int (*)(void*);
    const std::unique_ptr<void, void (*)(void*)> x11(SDL_LoadObject("libX11.so.6"), SDL_UnloadObject);
    const auto open = reinterpret_cast<OpenDisplay>(SDL_LoadFunction(x11.get(), "XOpenDisplay"));
    const auto close = reinterpret_cast<CloseDisplay>(SDL_LoadFunction(x11.get(), "XCloseDisplay"));
    const std::unique_ptr<void, CloseDisplay> connection(open && close ? open(nullptr) : nullptr, close);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    InitVideo();
}

/// Starts SDL's video system if necessary. It keeps running after the display has closed, because graphics
/// drivers leak memory each time they are loaded.
void StartVideo(const DisplayConfig& config) {
    const bool headless = config.headless;
    const char* running = SDL_GetCurrentVideoDriver();
    if (running && (std::string_view(running) == "offscreen") == headless) return;
    if (running) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SetHints(config);
    InitVideo();
    // SDL chooses between GLX and EGL when its video system starts. Setting the hint fails if an environment
    // variable has already chosen.
    if (NeedsEgl() && SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1")) RestartX11();
    // If SDL finds no display, it draws into memory without reporting an error.
    if (!headless && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        throw std::runtime_error("There is no display to open a window on; only --shots works without one.");
    SDL_StopTextInput();
}

/// Sets the icon that desktops show in the title bar and in their lists of windows.
void SetIcon(SDL_Window* window, const std::filesystem::path& file) {
    try {
        Pixels icon = DecodeFile(file);
        SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(
            icon.data.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_SetWindowIcon(window, surface);
        SDL_FreeSurface(surface);
    } catch (const DataError& failure) {
        log::Warning(std::string("The window has no icon: ") + failure.what());
    }
}

SDL_Window* OpenWindow(const DisplayConfig& config) {
    if (config.headless) return SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_HIDDEN);
    SDL_Rect free{0, 0, config.width, config.height};
    SDL_GetDisplayUsableBounds(0, &free);
    const PixelRect area = WindowArea(config.width, config.height, {free.x, free.y, free.w, free.h});
    // SDL's default is a depth buffer, which the game doesn't need. It slows down software drivers.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_Window* const window = SDL_CreateWindow(config.title.c_str(), area.x, area.y, area.width, area.height,
                                                SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window && !config.icon.empty()) SetIcon(window, config.icon);
    return window;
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
            log::Warning("Drawing without graphics acceleration: it is slow, and pictures aren't smoothed");
        }
        return renderer;
    }
    return nullptr;
}

}  // namespace

Device::Device(const DisplayConfig& config) : _canWait(config.headless) {
    StartVideo(config);
    _window = OpenWindow(config);
    if (_window) _renderer = OpenRenderer(_window, config.vsync && !config.headless);
    if (!_renderer) {
        const std::string why = SDL_GetError();
        Close();
        throw std::runtime_error("No window or renderer could be created: " + why);
    }
    // This additional reference keeps the graphics driver loaded after the window has closed.
    SDL_GL_LoadLibrary(nullptr);
    _isPremultiplied = SDL_SetRenderDrawBlendMode(_renderer, PREMULTIPLIED) == 0;
    if (!_isPremultiplied) SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_BLEND);
}

Device::~Device() {
    Close();
}

void Device::Close() {
    const std::lock_guard lock(_mutex);
    _dropped.clear();
    if (_renderer) {
        // SDL leaks a few bytes if a texture is still the render target when the renderer is destroyed.
        SDL_SetRenderTarget(_renderer, nullptr);
        SDL_DestroyRenderer(_renderer);
    }
    if (_window) SDL_DestroyWindow(_window);
    _renderer = nullptr;
    _window = nullptr;
}

bool Device::IsMinimised() const {
    return (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) != 0;
}

std::string Device::Name() const {
    using GetString = const char*(SDLCALL*)(unsigned);
    constexpr unsigned GL_RENDERER_NAME = 0x1F01;
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const char* name = getString ? getString(GL_RENDERER_NAME) : nullptr;
    if (name) return name;
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(_renderer, &info);
    return info.name ? info.name : "";
}

SDL_Texture* Device::Create(int width, int height, bool isTarget, const std::string& name) {
    const int access = isTarget ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC;
    SDL_Texture* texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, access, width, height);
    if (!texture) throw std::runtime_error("Texture " + name + ": " + SDL_GetError());
    return texture;
}

void Device::CheckSize(int width, int height, const std::string& name) const {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(_renderer, &info);
    const auto fits = [](int side, int limit) { return side > 0 && (limit == 0 || side <= limit); };
    if (fits(width, info.max_texture_width) && fits(height, info.max_texture_height)) return;
    throw std::runtime_error("Texture " + name + ": the device doesn't support a size of " +
                             std::to_string(width) + " x " + std::to_string(height));
}

void Device::Update(SDL_Texture* texture, int x, int y, Pixels pixels) {
    for (Color32& color : pixels.data) color = ToDevice(color);
    const SDL_Rect area{x, y, pixels.width, pixels.height};
    SDL_UpdateTexture(texture, &area, pixels.data.data(), pixels.width * 4);
}

void Device::Drop(SDL_Texture* texture) {
    const std::lock_guard lock(_mutex);
    if (_renderer) _dropped.push_back(texture);
}

void Device::FreeDropped() {
    const std::lock_guard lock(_mutex);
    for (SDL_Texture* texture : _dropped) {
        Detach(_renderer, texture);
        SDL_DestroyTexture(texture);
    }
    _dropped.clear();
}

Color32 Device::ToDevice(Color32 color) const {
    return _isPremultiplied ? Premultiply(color) : color;
}

void Device::SetTarget(SDL_Texture* target) {
    SDL_SetRenderTarget(_renderer, target);
    SetClip(nullptr);
}

void Device::Clear(Color32 color) {
    const Color32 c = ToDevice(color);
    SDL_SetRenderDrawColor(_renderer, c.r, c.g, c.b, c.a);
    SDL_RenderClear(_renderer);
}

void Device::SetClip(const PixelRect* clip) {
    if (!clip) {
        SDL_RenderSetClipRect(_renderer, nullptr);
        return;
    }
    const SDL_Rect rect{clip->x, clip->y, clip->width, clip->height};
    SDL_RenderSetClipRect(_renderer, &rect);
}

void Device::Draw(SDL_Texture* texture, bool isOpaque, std::span<const Vertex> vertices,
                  std::span<const int> indices) {
    if (texture) {
        const bool replaces = isOpaque && std::ranges::all_of(vertices, [](const Vertex& vertex) {
                                  return vertex.color.a == 255;
                              });
        const SDL_BlendMode blending = _isPremultiplied ? PREMULTIPLIED : SDL_BLENDMODE_BLEND;
        SDL_SetTextureBlendMode(texture, replaces ? SDL_BLENDMODE_NONE : blending);
        // Drawing without smoothing is faster, too.
        SetSmooth(_renderer, texture, !replaces || !IsPixelForPixel(texture, vertices, indices));
    }
    const Vertex& first = vertices.front();
    if (SDL_RenderGeometryRaw(_renderer, texture, &first.position.x, sizeof(Vertex),
                              reinterpret_cast<const SDL_Color*>(&first.color), sizeof(Vertex), &first.uv.x,
                              sizeof(Vertex), static_cast<int>(vertices.size()), indices.data(),
                              static_cast<int>(indices.size()), sizeof(int)) != 0) {
        log::Error(std::string("Drawing failed: ") + SDL_GetError());
    }
}

void Device::ApplyMask(SDL_Texture* shape, bool keepOutside) {
    if (SDL_SetTextureBlendMode(shape, keepOutside ? KEEP_OUTSIDE : KEEP_INSIDE) != 0) return;
    SDL_RenderCopy(_renderer, shape, nullptr, nullptr);
}

void Device::Flush() {
    SDL_RenderFlush(_renderer);
}

void Device::Present() {
    SDL_SetRenderTarget(_renderer, nullptr);
    SDL_RenderPresent(_renderer);
    // Nobody sees a minimised window, so a few frames per second are enough.
    if (IsMinimised()) SDL_Delay(HIDDEN_FRAME);
}

void Device::Read(Pixels& pixels) {
    if (SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data.data(),
                             pixels.width * 4) != 0) {
        log::Error(std::string("Reading pixels from the graphics device failed: ") + SDL_GetError());
    }
    if (_isPremultiplied) std::ranges::transform(pixels.data, pixels.data.begin(), Unpremultiply);
}

}  // namespace engine
