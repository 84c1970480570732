#pragma once

#include "framework/core/Priority.h"
#include "framework/localdata/StoredValue.h"

namespace framework {

/// An error record. It is stored on the device until it has been sent.
struct ErrorInfo {
    std::string platform;
    /// Unix seconds.
    std::string timestamp;
    std::string message;
    Priority priority = Priority::Error;
    /// Identifies the error: all its occurrences have the same value.
    std::string crc;
    /// The last part of the log.
    std::optional<std::string> logs;
    std::string userId;
    /// Set only for sending, never written to a file.
    std::string userToken;
    std::string deviceType;
    std::string deviceId;
    std::string gameVersion;
    /// The device's memory in gigabytes.
    std::string quality;
    bool isAnr = false;
    /// The whole log as a zip archive in Base64.
    std::optional<std::string> fullLogsCompressed;
    OrderedMap<std::string, std::string> userData;

    static constexpr std::tuple MEMBERS{std::pair("Platform", &ErrorInfo::platform),
                                        std::pair("Timestamp", &ErrorInfo::timestamp),
                                        std::pair("Message", &ErrorInfo::message),
                                        std::pair("Priority", &ErrorInfo::priority),
                                        std::pair("Crc", &ErrorInfo::crc),
                                        std::pair("Logs", &ErrorInfo::logs),
                                        std::pair("UserId", &ErrorInfo::userId),
                                        std::pair("UserToken", &ErrorInfo::userToken),
                                        std::pair("DeviceType", &ErrorInfo::deviceType),
                                        std::pair("DeviceId", &ErrorInfo::deviceId),
                                        std::pair("GameVersion", &ErrorInfo::gameVersion),
                                        std::pair("Quality", &ErrorInfo::quality),
                                        std::pair("IsAnr", &ErrorInfo::isAnr),
                                        std::pair("FullLogsCompressed", &ErrorInfo::fullLogsCompressed),
                                        std::pair("UserData", &ErrorInfo::userData)};
};

}  // namespace framework
