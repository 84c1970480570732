/*
 * Describes the helpers to the engine, including the `InvokeEvent` methods that raise their
 * events, and looks up events by key.
 */
#include "client/hud/AnimatorEventHelpers.h"

namespace client {

void AnimatorEventHelper::Describe(engine::Descriptor<AnimatorEventHelper>& d) {
    d.Fields<&AnimatorEventHelper::_event>();
    d.Methods<&AnimatorEventHelper::InvokeEvent>();
}

void AnimatorMultiEventsHelper::Describe(engine::Descriptor<AnimatorMultiEventsHelper>& d) {
    d.Fields<&AnimatorMultiEventsHelper::_events>();
    d.Methods<&AnimatorMultiEventsHelper::InvokeEvent>();
}

void AnimatorMultiEventsHelper::InvokeEvent(const std::string& key) {
    // The loop goes on after a match, as several entries may share a key. An unknown key raises
    // nothing.
    for (EventConfig& config : _events)
        if (config.key == key) config.event.Raise();
}

void AnimatorMultiEventsHelper::EventConfig::Describe(engine::Descriptor<EventConfig>& d) {
    d.Fields<&EventConfig::key, &EventConfig::event>();
}

}  // namespace client
