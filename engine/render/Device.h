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

/// The graphics library behind the display. The display's textures share it: they may outlive the display,
/// and be dropped by any thread.
class Device {
public:
    /// Throws std::runtime_error when nothing can be drawn on.
    explicit Device(const DisplayConfig& config);
    ~Device();
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;

    /// Takes window and textures down. Afterwards only textures may be dropped.
    void Close();
    bool IsOpen() const { return _renderer; }
    /// Without a window nothing has to be drawn before somebody reads it.
    bool CanWait() const { return _canWait; }
    SDL_Window* Window() const { return _window; }
    bool IsMinimised() const;
    std::string Name() const;

    /// Throws std::runtime_error when the device refuses. `isTarget` allows drawing into it.
    SDL_Texture* Create(int width, int height, bool isTarget, const std::string& name);
    /// Throws what Create would throw for a size that can't be had.
    void CheckSize(int width, int height, const std::string& name) const;
    void Update(SDL_Texture* texture, int x, int y, const Pixels& pixels);
    /// Frees the texture with the next call of FreeDropped. On any thread.
    void Drop(SDL_Texture* texture);
    void FreeDropped();

    /// What vertices' colours have to be for Draw.
    Color32 ToDevice(Color32 color) const;

    /// Drawing goes into this texture, or into the window for none.
    void SetTarget(SDL_Texture* target);
    void Clear(Color32 color);
    void SetClip(const PixelRect* clip);
    void Draw(SDL_Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices);
    void Cut(SDL_Texture* shape, bool keepOutside);
    /// Hands the graphics driver what the library has gathered.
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
