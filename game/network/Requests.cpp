/*
 * Supplies the functions that the table of requests uses as `write` steps. Those in `Written`
 * change the caller's value, while those in `Device` mostly ignore it and look one up. They run
 * each time a message is created, so the results follow the current state of the device.
 */
#include "game/network/Requests.h"

#include "framework/core/DeviceInfo.h"
#include "framework/core/FindService.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/notifications/INotificationScheduler.h"
#include "game/localdata/LocalDataManager.h"

namespace game::Requests {

using framework::Json;

namespace {

framework::ServiceLocator* Services() {
    // Null until the services are initialized. Callers must check it and use a fallback.
    return framework::Services::Initialized() ? framework::Services::Core() : nullptr;
}

}  // namespace

namespace Written {

Json AsText(const Json& value) {
    return framework::Converter::ToText(value).value_or("");
}

Json UnlessEmpty(const Json& value) {
    const std::string* const text = value.AsText();
    // Text is tested by length and other values as an integer, so the string "0" is kept but the
    // number 0 becomes null.
    const bool isEmpty = text ? text->empty() : value.AsInteger<int>() == 0;
    return isEmpty ? Json() : value;
}

Json UnlessNone(const Json& value) {
    // Enums reach this function already written as names, so None has to be compared by its name
    // too.
    return value == Json(engine::EnumName(model::RollSlotType::None)) ? Json() : value;
}

Json AfterDeviceName(const Json& value) {
    const std::string* const text = value.AsText();
    const std::string device = Services() ? Services()->DeviceInfo().Name() : "";
    return device + ": " + (text ? *text : "");
}

}  // namespace Written

namespace Device {

Json Nothing(const Json&) {
    return "";
}

Json UtcOffset(const Json&) {
    const std::int64_t now = Services() ? Services()->UnixTimeProvider().GetUnixTimeSeconds() : 0;
    // Local time minus UTC, both in seconds, gives the offset: 19800 / 60 = 330 for UTC+05:30.
    return (framework::TimeUtils::TimestampToDateTime(now).time_since_epoch().count() - now) / 60;
}

Json CountryCode(const Json&) {
    return Services() ? UnlessEmpty(Services()->DeviceInfo().Locale()->CountryCode()) : Json();
}

Json Language(const Json&) {
    auto* const localData = framework::FindService<LocalDataManager>();
    return localData ? Json(localData->preferredLanguage.Get()) : Json();
}

Json Id(const Json&) {
    return Services() ? Json(Services()->DeviceInfo().DeviceId()) : Json();
}

Json Model(const Json&) {
    return Services() ? Json(Services()->DeviceInfo().Model()) : Json();
}

Json LaunchSource(const Json& isIncluded) {
    // The flag arrives as 1 or 0, and 0 gives null before the notification service is looked up.
    if (isIncluded.AsInteger<int>() == 0) return {};
    const auto* const notifications = framework::FindService<framework::INotificationScheduler>();
    return notifications && !notifications->AppStartNotificationId().empty() ? "notification" : "normal";
}

}  // namespace Device
}  // namespace game::Requests
