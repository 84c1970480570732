/*
 * Answers questions about the game's notification types by going through their definitions. Calls
 * that name a type look it up with Find, and an unknown type is no error: it counts as disabled by
 * default, and rescheduling it does nothing.
 */
#include "framework/services/notifications/GameNotifications.h"

#include <algorithm>

namespace framework {

OrderedMap<std::string, NotificationText> GameNotifications::Messages() const {
    OrderedMap<std::string, NotificationText> messages;
    // Translates anew on each call, so a changed language shows up the next time.
    for (const auto& definition : _definitions)
        messages.Set(definition->Type(),
                     {_translate(definition->TitleTag()), _translate(definition->MessageTag())});
    return messages;
}

std::vector<std::string> GameNotifications::TypesWithApplicationBadge() const {
    std::vector<std::string> types;
    for (const auto& definition : _definitions)
        if (definition->BadgeNumberIncrease()) types.push_back(definition->Type());
    return types;
}

void GameNotifications::Reschedule(std::string_view type) {
    if (LocalNotification* const definition = Find(type)) definition->Refresh();
}

bool GameNotifications::IsEnabledByDefault(std::string_view type) const {
    const LocalNotification* const definition = Find(type);
    return definition && definition->InitiallyEnabled();
}

// Returns the first definition of this type or null. The definition still belongs to
// `_definitions`, so callers mustn't delete it.
LocalNotification* GameNotifications::Find(std::string_view type) const {
    const auto found = std::ranges::find_if(
        _definitions, [&](const auto& definition) { return definition->Type() == type; });
    return found == _definitions.end() ? nullptr : found->get();
}

}  // namespace framework
