#pragma once

#include <vector>

#include "engine/canvas/Label.h"
#include "framework/core/Priority.h"

namespace framework {

/// A printed text in the console's window, or a piece of a long one. The layout makes the slot as high as its
/// text.
class ConsoleTextSlot final : public engine::Component {
public:
    struct PriorityColor {
        static void Describe(engine::Descriptor<PriorityColor>& d);

        Priority priority = Priority::Info;
        engine::Color color;
    };

    static void Describe(engine::Descriptor<ConsoleTextSlot>& d);

    void Set(Priority priority, const std::string& text);

private:
    /// Returns white for a priority without a colour of its own.
    engine::Color GetColor(Priority priority) const;

    engine::Ref<engine::Label> _text;
    std::vector<PriorityColor> _colors;
};

}  // namespace framework

template <>
struct engine::EnumNames<framework::Priority> {
    using Priority = framework::Priority;
    static constexpr std::pair<std::string_view, Priority> VALUES[] = {
        {"debug", Priority::Debug},     {"trace", Priority::Trace}, {"info", Priority::Info},
        {"warning", Priority::Warning}, {"error", Priority::Error}, {"exception", Priority::Exception}};
};
