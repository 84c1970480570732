#include "engine/render/PictureStore.h"

#include <algorithm>
#include <climits>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/core/Log.h"

namespace engine {
namespace {

/// The approximate limit for the pixels that a frame sends to the graphics device. Sending them takes a few
/// milliseconds. With a much lower limit, screens with a large background would open noticeably later.
constexpr int PIXELS_PER_FRAME = 2048 * 1024;
/// The decoding thread pauses while this many decoded pixels are waiting to be sent.
constexpr std::size_t MAX_READY_PIXELS = std::size_t{4096} * 4096;
/// The time between two searches for unused pictures. A picture is removed from the graphics device one to
/// two of these periods after its last use.
constexpr double SWEEP_SECONDS = 10;
/// Unused pictures are only removed while all pictures together have more pixels than this. So players can
/// switch between a few screens without waiting for their pictures again.
constexpr std::size_t KEPT_PIXELS = std::size_t{4096} * 6144;

}  // namespace

class PictureStore::Loaded : public Picture, public std::enable_shared_from_this<Loaded> {
public:
    Loaded(PictureStore& store, Decoder decode, Vec2 size)
        : _store(store), _decode(std::move(decode)), _size(size) {}

    TextureRegion Region() override {
        _isIdle = false;
        if (!_region.texture) _store.Load(*this);
        return _region;
    }
    bool IsResident() const { return _region.texture != nullptr; }
    std::size_t PixelCount() const { return IsResident() ? _pixelCount : 0; }

    const Decoder& GetDecoder() const { return _decode; }
    Vec2 Size() const { return _size; }
    /// Returns a transparent pixel if the picture can't be decoded, which is logged. Safe on any thread.
    Pixels Decode() const {
        try {
            Pixels pixels = _decode();
            if (!pixels.data.empty()) return pixels;
        } catch (...) {
            log::Exception(std::current_exception(), "Decoding a picture");
        }
        return Pixels(1, 1);
    }

    void Arrive(const TextureRegion& region, Vec2 pixels) {
        _region = region;
        _pixelCount = static_cast<std::size_t>(pixels.x * pixels.y);
        // Counts as a use of the picture. Otherwise it could be removed in the same frame, and code that
        // waits for its preparation would wait forever.
        _isIdle = false;
        if (_size != Vec2()) _region.uvMax = region.uvMin + (region.uvMax - region.uvMin) * _size / pixels;
    }
    bool IsIdle() const { return _isIdle; }
    /// Part of each search for unused pictures. If `isFull` is set and the picture hasn't been used since the
    /// last search, removes it from the graphics device. Returns whether it is no longer there.
    bool LeaveIfUnused(bool isFull) {
        const bool isUsed = _region.texture.use_count() > 1;
        if (isFull && !isUsed && _isIdle) _region = {};
        _isIdle = !isUsed;
        return !IsResident();
    }

private:
    PictureStore& _store;
    const Decoder _decode;
    const Vec2 _size;
    TextureRegion _region;
    std::size_t _pixelCount = 0;
    /// Whether the picture was unused at the last search for unused pictures and has been neither drawn nor
    /// sent to the graphics device since.
    bool _isIdle = false;
};

/// A decoded picture that has to be sent to the graphics device.
struct PictureStore::Upload {
    Upload(std::shared_ptr<Loaded> p, Pixels pixels)
        : picture(std::move(p)), width(pixels.width), height(pixels.height) {
        pieces.push_back(std::move(pixels));
    }

    std::size_t PixelCount() const {
        return static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
    }
    /// Does all the work that is possible off the main thread.
    void Prepare(const AtlasPages& pages) { pages.IsLarge(width, height) ? Split() : RepeatEdges(); }
    /// Adds the border that small pictures need in an atlas page.
    void RepeatEdges() { pieces.front() = AtlasPages::WithRepeatedEdges(pieces.front()); }
    /// Splits a large picture into pieces that can be sent in one frame each.
    void Split() {
        const int rows = std::max(1, PIXELS_PER_FRAME / width);
        if (rows >= height) return;
        const Pixels whole = std::move(pieces.front());
        pieces.clear();
        for (int first = 0; first < height; first += rows) {
            Pixels& piece = pieces.emplace_back(width, std::min(rows, height - first));
            std::copy_n(&whole.At(0, first), piece.data.size(), piece.data.begin());
        }
    }

    std::shared_ptr<Loaded> picture;
    int width;
    int height;
    /// From top to bottom. Pieces that have been sent are empty.
    std::vector<Pixels> pieces;
    std::size_t sentPieces = 0;
    int sentRows = 0;
    TexturePtr texture;
};

/// Decodes pictures one after the other, on its own thread.
class PictureStore::Decoding {
public:
    explicit Decoding(const AtlasPages& pages)
        : _pages(pages), _thread([this](std::stop_token stop) { Run(stop); }) {}

    void Add(std::shared_ptr<Loaded> picture) {
        {
            const std::lock_guard lock(_mutex);
            _jobs.push_back(std::move(picture));
        }
        _changed.notify_all();
    }

    /// Returns the next decoded picture, or null if there is none.
    std::unique_ptr<Upload> TakeNext() {
        const std::lock_guard lock(_mutex);
        return _ready.empty() ? nullptr : Take(_ready.begin());
    }
    /// Returns this picture if it has been decoded, and waits for it if it is being decoded. If decoding
    /// hasn't started, cancels it and returns null.
    std::unique_ptr<Upload> Take(const Loaded& picture) {
        std::unique_lock lock(_mutex);
        std::erase_if(_jobs, [&](const auto& job) { return job.get() == &picture; });
        _changed.wait(lock, [&] { return _current != &picture; });
        const auto found =
            std::ranges::find(_ready, &picture, [](const Upload& upload) { return upload.picture.get(); });
        return found == _ready.end() ? nullptr : Take(found);
    }

private:
    std::unique_ptr<Upload> Take(std::deque<Upload>::iterator ready) {
        auto taken = std::make_unique<Upload>(std::move(*ready));
        _ready.erase(ready);
        _readyPixels -= taken->PixelCount();
        _changed.notify_all();
        return taken;
    }

    void Run(const std::stop_token& stop) {
        std::unique_lock lock(_mutex);
        const auto canGoOn = [this] { return !_jobs.empty() && _readyPixels < MAX_READY_PIXELS; };
        while (_changed.wait(lock, stop, canGoOn)) {
            if (stop.stop_requested()) return;
            std::shared_ptr<Loaded> picture = std::move(_jobs.front());
            _jobs.pop_front();
            // Skip pictures that nothing else uses any more.
            if (picture.use_count() == 1) continue;
            _current = picture.get();
            lock.unlock();
            Pixels pixels = picture->Decode();
            Upload upload(std::move(picture), std::move(pixels));
            upload.Prepare(_pages);
            lock.lock();
            _readyPixels += upload.PixelCount();
            _ready.push_back(std::move(upload));
            _current = nullptr;
            _changed.notify_all();
        }
    }

    const AtlasPages& _pages;
    std::mutex _mutex;
    std::condition_variable_any _changed;
    std::deque<std::shared_ptr<Loaded>> _jobs;
    std::deque<Upload> _ready;
    std::size_t _readyPixels = 0;
    const Loaded* _current = nullptr;
    std::jthread _thread;
};

PictureStore::PictureStore(AtlasPages& pages) : _pages(pages), _decoding(std::make_unique<Decoding>(pages)) {}

PictureStore::~PictureStore() = default;

PicturePtr PictureStore::Add(Decoder decode, Vec2 size) {
    return std::make_shared<Loaded>(*this, std::move(decode), size);
}

PicturePtr PictureStore::AddChanged(const PicturePtr& original, std::function<void(Pixels&)> change) {
    const auto loaded = std::dynamic_pointer_cast<Loaded>(original);
    if (!loaded) return nullptr;
    return Add(
        [decode = loaded->GetDecoder(), change = std::move(change)] {
            Pixels pixels = decode();
            change(pixels);
            return pixels;
        },
        loaded->Size());
}

PictureStore::Preparation PictureStore::Prepare(const std::vector<PicturePtr>& pictures) {
    Preparation preparation;
    for (const PicturePtr& picture : pictures) {
        auto loaded = std::dynamic_pointer_cast<Loaded>(picture);
        if (!loaded || loaded->IsResident()) continue;
        _decoding->Add(loaded);
        preparation._pictures.push_back(std::move(loaded));
    }
    return preparation;
}

bool PictureStore::Preparation::KeepWaiting() {
    std::erase_if(_pictures, [](const auto& picture) { return picture->IsResident(); });
    return !_pictures.empty();
}

void PictureStore::Step(double now) {
    for (int pixelsLeft = PIXELS_PER_FRAME; pixelsLeft > 0;) {
        if (!_upload) _upload = _decoding->TakeNext();
        if (!_upload) break;
        const bool isNeeded = _upload->picture.use_count() > 1 && !_upload->picture->IsResident();
        if (!isNeeded || Send(*_upload, pixelsLeft)) _upload.reset();
    }
    if (now < _nextSweep) return;
    _nextSweep = now + SWEEP_SECONDS;
    std::size_t pixels = 0;
    for (const std::weak_ptr<Loaded>& resident : _resident)
        if (const auto picture = resident.lock()) pixels += picture->PixelCount();
    // Put those that have been unused for the longest time first, so that they are removed first.
    std::ranges::stable_partition(_resident, [](const std::weak_ptr<Loaded>& resident) {
        const auto picture = resident.lock();
        return !picture || picture->IsIdle();
    });
    std::erase_if(_resident, [&pixels](const std::weak_ptr<Loaded>& resident) {
        const auto picture = resident.lock();
        if (!picture) return true;
        const std::size_t freed = picture->PixelCount();
        if (!picture->LeaveIfUnused(pixels > KEPT_PIXELS)) return false;
        pixels -= freed;
        return true;
    });
}

void PictureStore::Load(Loaded& picture) {
    std::unique_ptr<Upload> upload;
    if (_upload && _upload->picture.get() == &picture) {
        upload = std::move(_upload);
    } else {
        upload = _decoding->Take(picture);
    }
    if (!upload) {
        upload = std::make_unique<Upload>(picture.shared_from_this(), picture.Decode());
        if (!_pages.IsLarge(upload->width, upload->height)) upload->RepeatEdges();
    }
    int unlimited = INT_MAX;
    Send(*upload, unlimited);
}

bool PictureStore::Send(Upload& upload, int& pixelsLeft) {
    if (!upload.texture && !_pages.IsLarge(upload.width, upload.height)) {
        pixelsLeft -= upload.width * upload.height;
        Arrive(upload, _pages.AddBordered(std::move(upload.pieces.front())));
        return true;
    }
    if (!upload.texture) upload.texture = _pages.AddLarge(upload.width, upload.height);
    while (pixelsLeft > 0 && upload.sentPieces < upload.pieces.size()) {
        Pixels piece = std::move(upload.pieces[upload.sentPieces++]);
        const int row = std::exchange(upload.sentRows, upload.sentRows + piece.height);
        pixelsLeft -= piece.width * piece.height;
        upload.texture->Update(0, row, std::move(piece));
    }
    if (upload.sentPieces < upload.pieces.size()) return false;
    Arrive(upload, {upload.texture});
    return true;
}

void PictureStore::Arrive(const Upload& upload, const TextureRegion& region) {
    upload.picture->Arrive(region, {static_cast<float>(upload.width), static_cast<float>(upload.height)});
    _resident.push_back(upload.picture);
}

}  // namespace engine
