/*
 * Writes pictures to the file storage and clears out old ones, both as tasks of the background
 * worker. The calling thread only fetches the services and the current fingerprint. A folder is
 * emptied if the fingerprint saved in it differs from the current one; otherwise only its newest
 * pictures stay.
 */
#include "client/visual/DrawnPictures.h"

#include <algorithm>
#include <filesystem>
#include <functional>

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace client {
namespace {

/// How many pictures stay in a folder when old ones are removed.
constexpr std::size_t MOST_PICTURES = 1000;
/// The build writes this file, whose text changes with the game's content. Each folder has a copy of the text
/// that its pictures were drawn with.
constexpr const char* FINGERPRINT = "fingerprint";

}  // namespace

void SavePicture(const std::string& file, std::shared_ptr<const engine::Pixels> pixels) {
    const auto* const services = framework::Services::Core();
    if (!services) return;
    // The task shares ownership of the pixels, so they outlive the caller's pointer. They must not
    // be null, because the task dereferences them unchecked.
    const auto save = [&storage = services->FileStorage(), file, pixels = std::move(pixels)](
                          framework::IDispatcher&, framework::IThreadRun&) {
        const std::vector<std::byte> png = engine::EncodePng(*pixels);
        storage.SaveFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
    };
    services->BackgroundWorker().TryExecuteOnBackgroundThread(save, "saving " + file);
}

engine::Until RemoveOldPictures(const std::string& folder) {
    // Exists as long as the task, however it ends.
    const auto work = std::make_shared<const int>();
    // Without services there is no task, so `work` is released on return and the wait is already
    // over.
    if (const auto* const services = framework::Services::Core()) {
        const auto content =
            engine::Engine::Current().Get<engine::Resources>().TryLoad<std::string>(FINGERPRINT);
        const auto remove = [&storage = services->FileStorage(), folder, content, work](
                                framework::IDispatcher&, framework::IThreadRun&) {
            // `folder` is joined as it is, so it has to end with a separator.
            const std::string drawnWith = folder + "drawn_with/" + FINGERPRINT;
            std::exception_ptr missing;
            // If the current fingerprint can't be loaded, nothing counts as outdated and only the
            // limit applies.
            const bool areOutdated = content && storage.LoadFile(drawnWith, missing) != *content;
            std::vector<std::pair<std::filesystem::file_time_type, std::string>> files;
            for (std::string& file : storage.GetAllFilesInDirectory(folder, false)) {
                std::error_code ignored;
                // With an error code, this doesn't throw on failure but returns the earliest
                // possible time, so such a file is among the first to be removed.
                const auto time = std::filesystem::last_write_time(storage.GetAbsolutePath(file), ignored);
                files.emplace_back(time, std::move(file));
            }
            std::ranges::sort(files, std::greater());
            // The newest files come first. Of 1003 files, those at 1000 to 1002 are removed, or
            // all of them if they are outdated.
            for (std::size_t i = areOutdated ? 0 : MOST_PICTURES; i < files.size(); ++i)
                storage.RemoveFile(files[i].second);
            // Saved last, so that if the removal is interrupted, the folder still counts as
            // outdated the next time.
            if (areOutdated) storage.SaveFile(drawnWith, *content);
        };
        services->BackgroundWorker().TryExecuteOnBackgroundThread(remove, "removing old " + folder);
    }
    // Holds a weak pointer, because a shared one would keep `work` alive and the wait would never
    // end.
    return engine::Until([running = std::weak_ptr(work)] { return running.expired(); });
}

}  // namespace client
