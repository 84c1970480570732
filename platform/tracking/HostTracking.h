#pragma once

#include <deque>
#include <filesystem>

#include "platform/tracking/IAttribution.h"
#include "platform/tracking/IGameAnalytics.h"

namespace engine {
class Engine;
}

namespace platform {

/// Follows nobody: what it is told stays in this process, and only the latest of it. It makes up an
/// installation's id once it is started with a key. The engine knows it by both interfaces while it lives.
class HostTracking final : public IAttribution, public IGameAnalytics {
public:
    struct Event {
        std::string name;
        TrackingValues values;
    };
    static constexpr std::size_t MOST_EVENTS = 100;

    HostTracking(engine::Engine& engine, const std::filesystem::path& folder);
    ~HostTracking() override;
    HostTracking(const HostTracking&) = delete;
    HostTracking& operator=(const HostTracking&) = delete;

    void Start(const std::string& key, const std::string& appId, AttributionHandlers handlers) override;
    void SendEvent(const std::string& name, const TrackingValues& values) override;
    std::string InstallationId() const override { return _installationId; }

    void Initialize() override { Note({"initialize", {}}); }
    void SendBusinessEvent(const BusinessEvent& event) override;

    /// The oldest first.
    const std::deque<Event>& Events() const { return _events; }

    // What can befall a device.

    enum class Behaviour { Answers, Fails, IsSilent };
    void SetBehaviour(Behaviour behaviour) { _behaviour = behaviour; }
    /// The player opens the installed app with a link.
    void OpenWithLink(const std::string& link);

private:
    void Note(Event event);
    /// In a later frame, as answers from far away come.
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
