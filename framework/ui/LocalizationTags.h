#pragma once

#include <string_view>

/// The translation tags that `TimeFormatter` uses. In the translations of the formats and plurals, {0} stands
/// for the number.
namespace framework::LocalizationTags {

constexpr std::string_view NOW = "T_NOW";
constexpr std::string_view AGO = "T_AGO";

constexpr std::string_view GENERIC_DAYS_FORMAT = "GENERIC_DAYS_FORMAT";
constexpr std::string_view GENERIC_HOURS_FORMAT = "GENERIC_HOURS_FORMAT";
constexpr std::string_view GENERIC_MINUTES_FORMAT = "GENERIC_MINUTES_FORMAT";
constexpr std::string_view GENERIC_SECONDS_FORMAT = "GENERIC_SECONDS_FORMAT";

constexpr std::string_view YEARS = "T_YEARS";
constexpr std::string_view YEAR = "T_YEAR";
constexpr std::string_view MONTHS = "T_MONTHS";
constexpr std::string_view MONTH = "T_MONTH";
constexpr std::string_view DAYS = "T_DAYS";
constexpr std::string_view DAY = "T_DAY";
constexpr std::string_view HOURS = "T_HOURS";
constexpr std::string_view HOUR = "T_HOUR";
constexpr std::string_view MINUTES = "T_MINUTES";
constexpr std::string_view MINUTE = "T_MINUTE";

}  // namespace framework::LocalizationTags
