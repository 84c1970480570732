#pragma once

#include "framework/core/IAndroidBridge.h"

namespace framework {

/// Answers for the phone's locale and time zone from the settings of this computer.
class DesktopAndroidBridge final : public IAndroidBridge {
public:
    std::unique_ptr<IAndroidObject> CallStatic(std::string_view className, std::string_view method) override;
};

}  // namespace framework
