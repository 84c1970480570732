#pragma once

#include "framework/core/Priority.h"
#include "framework/localdata/StoredValue.h"

namespace framework {

/// One error, as it lies on the device until it is sent.
struct ErrorInfo {
    std::string platform;
    /// Unix seconds.
    std::string timestamp;
    std::string message;
    Priority priority = Priority::Error;
    /// The same for all occurrences of the error.
    std::string crc;
    /// The end of the log.
    std::optional<std::string> logs;
    std::string userId;
    /// Only known while it is sent: no file has it.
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
