#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/AtlasPages.h"

namespace engine {

/// Pictures that come to the graphics device when they are first drawn, and leave it when nobody has drawn
/// them for a while. They may outlive the store, but not be drawn any more then.
class PictureStore {
public:
    /// Makes the pixels, on any thread and each time that they are needed. Throws std::exception saying why
    /// when it can't; the picture is then reported once and shows nothing.
    using Decoder = std::function<Pixels()>;

    explicit PictureStore(AtlasPages& pages);
    ~PictureStore();
    PictureStore(const PictureStore&) = delete;
    PictureStore& operator=(const PictureStore&) = delete;

    /// Of the last column and row only a part may count: `size` is exact, in pixels. All counts without it.
    PicturePtr Add(Decoder decode, Vec2 size = {});
    /// The same picture with other pixels. Null when the pixels of the original are only on the graphics
    /// device.
    PicturePtr AddChanged(const PicturePtr& original, std::function<void(Pixels&)> change);

    class Preparation;
    /// Decodes pictures on another thread and sends them to the graphics device over the coming frames, so
    /// that drawing them holds none up. Routines wait for it with `co_await`. What isn't drawn soon leaves
    /// again.
    Preparation Prepare(const std::vector<PicturePtr>& pictures);

    /// To be called once a frame, with the time in seconds.
    void Step(double now);

private:
    class Loaded;
    class Decoding;

    struct Upload;

    void Load(Loaded& picture);
    /// Answers whether everything is sent.
    bool Send(Upload& upload, int& pixelsLeft);
    void Arrive(const Upload& upload, const TextureRegion& region);

    AtlasPages& _pages;
    std::vector<std::weak_ptr<Loaded>> _resident;
    double _nextSweep = 0;
    std::unique_ptr<Upload> _upload;
    /// Last, so that its thread ends first.
    std::unique_ptr<Decoding> _decoding;
};

/// Pictures that are not all on the graphics device yet.
class PictureStore::Preparation {
public:
    bool KeepWaiting();

private:
    friend class PictureStore;
    std::vector<std::shared_ptr<Loaded>> _pictures;
};

}  // namespace engine
