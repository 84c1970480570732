#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Engine.h"

namespace engine {

/// Watches every frame and finds what players can only glimpse: things in the user interface that are
/// visible, or missing, just for a moment. Can't be detached from the engine, so it must live as long as the
/// engine runs frames.
class Glimpses {
public:
    /// `standIns` are texts and names of pictures that may be shown for a moment until the real ones have
    /// loaded.
    Glimpses(Engine& engine, std::set<std::string> standIns);
    Glimpses(const Glimpses&) = delete;
    Glimpses& operator=(const Glimpses&) = delete;

    /// Starts a new chapter: `List` counts the times of later glimpses from this moment. `chapter` names the
    /// moment, such as "a tap on Roll".
    void Begin(std::string chapter);
    /// Returns one sentence for each glimpse, in chronological order: when, where and what.
    std::vector<std::string> List() const;

private:
    /// What is shown at one place from frame `begin` until just before frame `end`. `what` is empty if
    /// nothing is shown.
    struct Sight {
        std::string what;
        int begin = 0;
        int end = 0;
    };
    using Sights = std::vector<Sight>;

    void Look();
    void Look(Node& node, const std::string& path);
    int FramesCount() const { return static_cast<int>(_times.size()); }
    double TimeOf(int frame) const { return _times[static_cast<std::size_t>(frame)]; }
    bool IsGlimpse(const Sight& before, const Sight& sight, const Sight& after) const;
    std::string Describe(const std::string& place, const Sight& before, const Sight& sight,
                         const Sight& after) const;

    Engine& _engine;
    const std::set<std::string> _standIns;
    /// The time of each frame, in seconds. Several frames can have the same time.
    std::vector<double> _times;
    /// The key is the first frame of the chapter.
    std::map<int, std::string> _chapters{{0, "the start"}};
    /// The key is the path of the node.
    std::map<std::string, Sights> _places;
};

}  // namespace engine
