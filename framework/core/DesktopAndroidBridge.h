#pragma once

#include "framework/core/IAndroidBridge.h"

namespace framework {

/// Replaces the phone's system classes on a desktop computer. Supports only the locale and the time zone,
/// which it reads from the computer's settings.
class DesktopAndroidBridge final : public IAndroidBridge {
public:
    std::unique_ptr<IAndroidObject> CallStatic(std::string_view className, std::string_view method) override;
};

}  // namespace framework
