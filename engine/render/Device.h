#pragma once

#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/render/Renderer.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

/// The display's window and renderer in the graphics library. Textures share ownership of the device, because
/// they may outlive the display and be released on any thread.
class Device {
public:
    /// Throws std::runtime_error if no window or renderer can be created.
    explicit Device(const DisplayConfig& config);
    ~Device();
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;

    /// Closes the window and frees all textures. After that, textures may only be passed to `Drop`.
    void Close();
    bool IsOpen() const { return _renderer; }
    /// Whether drawing can be postponed until the result is needed, which is the case in headless mode.
    bool CanWait() const { return _canWait; }
    SDL_Window* Window() const { return _window; }
    bool IsMinimised() const;
    std::string Name() const;

    /// Creates a texture, which can be drawn into if `isTarget` is set. Throws std::runtime_error if the
    /// device refuses.
    SDL_Texture* Create(int width, int height, bool isTarget, const std::string& name);
    /// Throws std::runtime_error if the device doesn't support textures of this size.
    void CheckSize(int width, int height, const std::string& name) const;
    void Update(SDL_Texture* texture, int x, int y, Pixels pixels);
    /// Marks a texture to be freed by the next call of `FreeDropped`. Safe on any thread.
    void Drop(SDL_Texture* texture);
    void FreeDropped();

    /// Converts a colour to the form that `Draw` expects in vertices.
    Color32 ToDevice(Color32 color) const;

    /// Makes the following calls draw into this texture, or into the window if it is null.
    void SetTarget(SDL_Texture* target);
    void Clear(Color32 color);
    void SetClip(const PixelRect* clip);
    /// `isOpaque` says that the used part of the texture has no transparent pixels. Opaque triangles don't
    /// have to be blended with the target, which is much faster without a graphics card.
    void Draw(SDL_Texture* texture, bool isOpaque, std::span<const Vertex> vertices,
              std::span<const int> indices);
    void ApplyMask(SDL_Texture* shape, bool keepOutside);
    /// Sends the draw commands that the library has collected to the graphics driver.
    void Flush();
    void Present();
    void Read(Pixels& pixels);

private:
    SDL_Window* _window = nullptr;
    SDL_Renderer* _renderer = nullptr;
    bool _canWait;
    bool _isPremultiplied = true;

    std::mutex _mutex;
    std::vector<SDL_Texture*> _dropped;
};

}  // namespace engine
