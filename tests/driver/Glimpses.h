#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Engine.h"

namespace engine {

/// Watches every frame from its making on, and knows what players only glimpse: what shows for a moment, or
/// is missing for one. To be made once for an engine, and to live as long.
class Glimpses {
public:
    /// Pictures that may show for a moment because they stand for others that have yet to be loaded.
    Glimpses(Engine& engine, std::set<std::string> standIns);
    Glimpses(const Glimpses&) = delete;
    Glimpses& operator=(const Glimpses&) = delete;

    /// What comes now happens after this, as the list says.
    void Begin(std::string chapter);
    /// One sentence for each, in their order: when, where and what.
    std::vector<std::string> List() const;

private:
    /// What a place shows from one frame up to another. Nothing is an empty text.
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
    /// When each frame was. Some take no time at all.
    std::vector<double> _times;
    /// By the frames with which they begin.
    std::map<int, std::string> _chapters{{0, "the start"}};
    /// By their paths.
    std::map<std::string, Sights> _places;
};

}  // namespace engine
