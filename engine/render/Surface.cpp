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

void Surface::Add(Stroke stroke) {
    // A texture can't be drawn into itself.
    if (stroke.source.get() == this) return;
    FinishUsers({0, 0, _width, _height});
    if (stroke.kind == Stroke::Kind::Clear) _strokes.clear();
    if (stroke.source) {
        auto& users = stroke.source->_users;
        std::erase_if(users,
                      [this](const auto& user) { return user.expired() || user.lock().get() == this; });
        users.push_back(weak_from_this());
    }
    _strokes.push_back(std::move(stroke));
}

SDL_Texture* Surface::Finish() {
    const std::vector<Stroke> strokes = std::exchange(_strokes, {});
    for (const Stroke& stroke : strokes) {
        if (stroke.source) stroke.source->Finish();
    }
    if (!_handle) _handle = _device->Create(_width, _height, _isTarget, _name);
    if (strokes.empty()) return _handle;
    _device->SetTarget(_handle);
    for (const Stroke& stroke : strokes) CarryOut(stroke);
    return _handle;
}

void Surface::Update(int x, int y, Pixels pixels) {
    if (!_device->CanWait()) return _device->Update(Finish(), x, y, pixels);
    const PixelRect area{x, y, pixels.width, pixels.height};
    FinishUsers(area);
    std::erase_if(_strokes, [&area](const Stroke& stroke) {
        return stroke.kind == Stroke::Kind::Pixels && Covers(area, stroke.area);
    });
    _strokes.push_back({.kind = Stroke::Kind::Pixels, .pixels = std::move(pixels), .area = area});
}

void Surface::FinishUsers(const PixelRect& part) {
    for (const auto& user : _users) {
        const auto surface = user.lock();
        if (surface && surface->Needs(*this, part)) surface->Finish();
    }
}

bool Surface::Needs(const Surface& source, const PixelRect& part) const {
    const Vec2 size{static_cast<float>(source._width), static_cast<float>(source._height)};
    const Rect area{{static_cast<float>(part.x), static_cast<float>(part.y)},
                    {static_cast<float>(part.width), static_cast<float>(part.height)}};
    return std::ranges::any_of(_strokes, [&](const Stroke& stroke) {
        if (stroke.source.get() != &source) return false;
        if (stroke.kind != Stroke::Kind::Triangles) return true;
        for (std::size_t i = 0; i + 2 < stroke.indices.size(); i += 3) {
            const auto uv = [&](std::size_t corner) {
                return stroke.vertices[static_cast<std::size_t>(stroke.indices[i + corner])].uv * size;
            };
            const Vec2 a = uv(0), b = uv(1), c = uv(2);
            const Rect used = Rect::FromMinMax({std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
                                               {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})});
            if (used.Overlaps(area)) return true;
        }
        return false;
    });
}

void Surface::CarryOut(const Stroke& stroke) {
    _device->SetClip(stroke.clip ? &*stroke.clip : nullptr);
    switch (stroke.kind) {
        case Stroke::Kind::Clear:
            _device->Clear(stroke.color);
            break;
        case Stroke::Kind::Pixels:
            // Earlier draw commands have to reach the driver before the pixels change.
            _device->Flush();
            _device->Update(_handle, stroke.area.x, stroke.area.y, stroke.pixels);
            break;
        case Stroke::Kind::Triangles:
            _device->Draw(stroke.source ? stroke.source->_handle : nullptr, stroke.vertices, stroke.indices);
            break;
        case Stroke::Kind::KeepInside:
            _device->ApplyMask(stroke.source->_handle, false);
            break;
        case Stroke::Kind::KeepOutside:
            _device->ApplyMask(stroke.source->_handle, true);
            break;
    }
}

}  // namespace engine
