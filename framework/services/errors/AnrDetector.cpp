#include "framework/services/errors/AnrDetector.h"

#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"

namespace framework {

AnrDetector::AnrDetector(ServiceLocator& services, int millisecondsToLogAnr, std::shared_ptr<IAnrSaver> saver)
    : _services(services),
      _fileStorage(services.FileStorage()),
      _saver(std::move(saver)),
      _anrDelay(millisecondsToLogAnr) {}

void AnrDetector::Start() {
    IApplicationController& application = _services.ApplicationController();
    application.AddOnApplicationQuit(Bind<&AnrDetector::Stop>(this));
    application.AddOnApplicationFocus(Bind<&AnrDetector::ChangeActivity>(this));
    application.AddOnApplicationPause(Bind<&AnrDetector::OnPaused>(this));
    _services.BackgroundWorker().TryExecuteOnBackgroundThread(
        [self = shared_from_this()](IDispatcher&, IThreadRun& run) { self->Watch(run); },
        "vorlith_AnrDetector");
}

void AnrDetector::Pause() {
    _isPaused = true;
    Reset();
}

void AnrDetector::Resume() {
    Reset();
    _isPaused = false;
}

void AnrDetector::Stop() {
    _running = false;
    Reset();
}

void AnrDetector::Watch(IThreadRun& run) {
    constexpr int STEP = 500;
    while (_running && run.Wait(STEP)) {
        const std::int64_t silence = _counter += STEP;
        if (!_running) return;
        if (_isPaused) continue;
        // The main thread has ticked since the last check, perhaps only after `silence` was calculated.
        if (_isMainThreadAlive.exchange(false)) continue;
        if (silence >= _anrDelay && !_isAnr.exchange(true)) Save();
    }
}

void AnrDetector::Save() {
    const std::optional<std::string> name = _saver->SaveAnr(DIR);
    if (!name) return;
    _lastSavedFileName.Invoke([&](std::string& last) { last = *name; });
    _hasSavedFile = true;
    // If the detector was paused or stopped while the record was being written, there may be no more ticks to
    // remove it.
    if (!_running || _isPaused) RemoveRecord();
}

void AnrDetector::Reset() {
    _isMainThreadAlive = true;
    _counter = 0;
    _isAnr = false;
    if (_hasSavedFile) RemoveRecord();
}

void AnrDetector::RemoveRecord() {
    if (!_hasSavedFile.exchange(false)) return;
    _fileStorage.RemoveFile(_lastSavedFileName.Get([](const std::string& last) { return last; }));
}

}  // namespace framework
