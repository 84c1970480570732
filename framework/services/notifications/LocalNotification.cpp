/*
 * Builds the translation tags of a notification from its type.
 */
#include "framework/services/notifications/LocalNotification.h"

namespace framework {
namespace {

std::string TagFor(std::string_view prefix, const std::string& type) {
    std::string tag(prefix);
    // Changes only the letters a to z: the type "daily_1" gives the title tag
    // "T_NOTIFICATION_TITLE_DAILY_1".
    for (const char c : type) tag += c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
    return tag;
}

}  // namespace

std::string LocalNotification::TitleTag() const {
    return TagFor("T_NOTIFICATION_TITLE_", Type());
}

std::string LocalNotification::MessageTag() const {
    return TagFor("T_NOTIFICATION_MESSAGE_", Type());
}

}  // namespace framework
