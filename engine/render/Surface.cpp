/*
 * Queues drawing commands for each surface and replays them when the finished texture is
 * requested. A command owns its source, while the source knows its users only weakly. Before a
 * surface changes, the users that still need the affected part are finished, which in turn
 * finishes this surface in its old state. Only then may its queue be altered.
 */
#include "engine/render/Surface.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

bool Covers(const PixelRect& outer, const PixelRect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.x + inner.width <= outer.x + outer.width &&
           inner.y + inner.height <= outer.y + outer.height;
}

}  // namespace

Surface::Surface(std::shared_ptr<Device> device, int width, int height, bool isTarget, std::string name)
    : _device(std::move(device)),
      _width(width),
      _height(height),
      _isTarget(isTarget),
      _name(std::move(name)) {
    _device->CheckSize(width, height, _name);
}

Surface::~Surface() {
    if (_handle) _device->Drop(_handle);
}

std::shared_ptr<Surface> Surface::CreateEmptyCopy() const {
    return std::make_shared<Surface>(_device, _width, _height, _isTarget, _name);
}

void Surface::Add(DrawCommand command) {
    // A texture can't be drawn into itself.
    if (command.source.get() == this) return;
    ExpectDrawing();
    FinishUsers({0, 0, _width, _height});
    if (command.kind == DrawCommand::Kind::Clear) _commands.clear();
    if (command.source) {
        auto& users = command.source->_users;
        // Removes dead users and an earlier entry of this surface, so that it is listed only once.
        std::erase_if(users,
                      [this](const auto& user) { return user.expired() || user.lock().get() == this; });
        users.push_back(weak_from_this());
    }
    _commands.push_back(std::move(command));
}

SDL_Texture* Surface::Finish() {
    // Empties the queue first, so that a nested call for this surface doesn't carry out the same
    // commands again.
    const std::vector<DrawCommand> commands = std::exchange(_commands, {});
    // Finishing a source can change the render target, so all sources are done before this surface
    // becomes the target. It also creates the handles that `CarryOut` reads.
    for (const DrawCommand& command : commands) {
        if (command.source) command.source->Finish();
    }
    if (!_handle) _handle = _device->Create(_width, _height, _isTarget, _name);
    if (commands.empty()) return _handle;
    _device->SetTarget(_handle);
    for (const DrawCommand& command : commands) CarryOut(command);
    return _handle;
}

void Surface::Update(int x, int y, Pixels pixels) {
    // An empty flag counts as opaque here, so the first update decides. Once false, the flag stays
    // false, even if opaque pixels follow.
    _isOpaque = _isOpaque.value_or(true) &&
                std::ranges::all_of(pixels.data, [](Color32 color) { return color.a == 255; });
    if (!_device->CanWait()) return _device->Update(Finish(), x, y, std::move(pixels));
    const PixelRect area{x, y, pixels.width, pixels.height};
    FinishUsers(area);
    // Drops pending pixels that the new ones would overwrite completely. An 8x8 update at 0, 0
    // covers a 4x4 one at 2, 2 but not one at 6, 6, which reaches 10.
    std::erase_if(_commands, [&area](const DrawCommand& command) {
        return command.kind == DrawCommand::Kind::Pixels && Covers(area, command.area);
    });
    _commands.push_back({.kind = DrawCommand::Kind::Pixels, .pixels = std::move(pixels), .area = area});
}

void Surface::FinishUsers(const PixelRect& part) {
    for (const auto& user : _users) {
        const auto surface = user.lock();
        if (surface && surface->Needs(*this, part)) surface->Finish();
    }
}

// Compares the bounding box of each triangle's texture coordinates, scaled to source pixels, with
// the changed part. On a source 256 wide, u from 0 to 0.5 uses x 0 to 128, so a change at x 200
// doesn't force drawing.
bool Surface::Needs(const Surface& source, const PixelRect& part) const {
    const Vec2 size{static_cast<float>(source._width), static_cast<float>(source._height)};
    const Rect area{{static_cast<float>(part.x), static_cast<float>(part.y)},
                    {static_cast<float>(part.width), static_cast<float>(part.height)}};
    return std::ranges::any_of(_commands, [&](const DrawCommand& command) {
        if (command.source.get() != &source) return false;
        // A mask is stretched as a whole, so a change to any part of it matters.
        if (command.kind != DrawCommand::Kind::Triangles) return true;
        for (std::size_t i = 0; i + 2 < command.indices.size(); i += 3) {
            const auto uv = [&](std::size_t corner) {
                return command.vertices[static_cast<std::size_t>(command.indices[i + corner])].uv * size;
            };
            const Vec2 a = uv(0), b = uv(1), c = uv(2);
            const Rect used = Rect::FromMinMax({std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
                                               {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})});
            if (used.Overlaps(area)) return true;
        }
        return false;
    });
}

void Surface::CarryOut(const DrawCommand& command) {
    // Set for every command, even to null, so that the clip of the previous one doesn't carry
    // over.
    _device->SetClip(command.clip ? &*command.clip : nullptr);
    switch (command.kind) {
        case DrawCommand::Kind::Clear:
            _device->Clear(command.color);
            break;
        case DrawCommand::Kind::Pixels:
            // Earlier draw commands have to reach the driver before the pixels change.
            _device->Flush();
            _device->Update(_handle, command.area.x, command.area.y, command.pixels);
            break;
        case DrawCommand::Kind::Triangles:
            _device->Draw(command.source ? command.source->_handle : nullptr,
                          command.source && command.source->IsOpaque(), command.vertices, command.indices);
            break;
        case DrawCommand::Kind::KeepInside:
            // Unlike triangles, masks must have a source; it is dereferenced without a check.
            _device->ApplyMask(command.source->_handle, false);
            break;
        case DrawCommand::Kind::KeepOutside:
            _device->ApplyMask(command.source->_handle, true);
            break;
    }
}

}  // namespace engine
