/*
 * Translates a scheduled notification between its struct and the keyed record in the settings, and
 * into text for the log. `Write` and `Read` must use the same keys, otherwise a value is lost
 * between saving and loading.
 */
#include "framework/services/notifications/NotificationData.h"

#include "framework/core/Converter.h"
#include "framework/core/Format.h"
#include "framework/localdata/StoredValue.h"

namespace framework {

NotificationData NotificationData::Read(const Record& record) {
    // If the key is absent, the field keeps the default from the struct, so an incomplete record
    // can still be read. The type to convert to is taken from the field itself.
    const auto read = [&](std::string_view key, auto& value) {
        using Value = std::remove_reference_t<decltype(value)>;
        if (const Json* const found = record.Find(key)) value = Converter::ConvertToObject<Value>(*found);
    };
    NotificationData data;
    read("BadgeNumber", data.badgeNumber);
    // Stored in UTC: local times are ambiguous in autumn, when the clocks go back.
    DateTime fireDate;
    read("FireDate", fireDate);
    data.fireDate = std::chrono::sys_seconds(fireDate.time_since_epoch());
    read("IncreaseBadge", data.increaseBadge);
    read("Message", data.message);
    read("Title", data.title);
    read("Type", data.type);
    return data;
}

NotificationData::Record NotificationData::Write() const {
    return {{"BadgeNumber", badgeNumber},
            {"FireDate", ToText(DateTime(fireDate.time_since_epoch()))},
            {"IncreaseBadge", increaseBadge},
            {"Message", message},
            {"Title", title},
            {"Type", type}};
}

// Goes through the stored form, so the text shows the same keys and values as the settings.
std::string NotificationData::ToString() const {
    return StoredValue::Write(Write()).Write(2);
}

}  // namespace framework
