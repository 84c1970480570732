/*
 * Shows a text in the colour that is set up for its priority. The colours are a described field,
 * so they come from data and not from this code.
 */
#include "framework/console/ConsoleTextSlot.h"

#include <algorithm>

#include "engine/data/Descriptor.h"

namespace framework {

void ConsoleTextSlot::PriorityColor::Describe(engine::Descriptor<PriorityColor>& d) {
    d.Fields<&PriorityColor::priority, &PriorityColor::color>();
}

void ConsoleTextSlot::Describe(engine::Descriptor<ConsoleTextSlot>& d) {
    d.RequiredFields<&ConsoleTextSlot::_text>();
    d.Fields<&ConsoleTextSlot::_colors>();
}

void ConsoleTextSlot::Set(Priority priority, const std::string& text) {
    _text->SetColor(GetColor(priority));
    _text->SetText(text);
}

engine::Color ConsoleTextSlot::GetColor(Priority priority) const {
    // If a priority is listed twice, its first entry counts.
    const auto found = std::ranges::find(_colors, priority, &PriorityColor::priority);
    return found == _colors.end() ? engine::Color() : found->color;
}

}  // namespace framework
