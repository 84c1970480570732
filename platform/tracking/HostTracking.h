#pragma once

#include <deque>
#include <filesystem>

#include "platform/tracking/IAttribution.h"
#include "platform/tracking/IGameAnalytics.h"

namespace engine {
class Engine;
}

namespace platform {

/// A stand-in for the tracking services that tracks nobody: it sends nothing, and only keeps the latest
/// events in memory. Creates an installation id when it is first started. Registered with the engine as both
/// interfaces while it exists.
class HostTracking final : public IAttribution, public IGameAnalytics {
public:
    struct Event {
        std::string name;
        TrackingValues values;
    };
    static constexpr std::size_t MAX_EVENTS = 100;

    HostTracking(engine::Engine& engine, const std::filesystem::path& folder);
    ~HostTracking() override;
    HostTracking(const HostTracking&) = delete;
    HostTracking& operator=(const HostTracking&) = delete;

    void Start(const std::string& key, const std::string& appId, AttributionHandlers handlers) override;
    void SendEvent(const std::string& name, const TrackingValues& values) override;
    std::string InstallationId() const override { return _installationId; }

    void Initialize() override { Note({"initialize", {}}); }
    void SendBusinessEvent(const BusinessEvent& event) override;

    /// The latest events, with the oldest first.
    const std::deque<Event>& Events() const { return _events; }

    // The functions below simulate what can happen on a device.

    enum class Behaviour { Answers, Fails, IsSilent };
    void SetBehaviour(Behaviour behaviour) { _behaviour = behaviour; }
    /// Simulates that the player opens the installed app with a link.
    void OpenWithLink(const std::string& link);

private:
    void Note(Event event);
    /// Calls `onSuccess`, `onFailure` or neither, depending on `_behaviour`. Does so in the next frame, since
    /// real services don't respond at once either.
    void Tell(AttributionHandlers::TextHandler onSuccess, AttributionHandlers::TextHandler onFailure,
              std::string text) const;

    engine::Engine& _engine;
    const std::filesystem::path _idFile;
    std::string _installationId;
    AttributionHandlers _handlers;
    Behaviour _behaviour = Behaviour::Answers;
    std::deque<Event> _events;
};

}  // namespace platform
