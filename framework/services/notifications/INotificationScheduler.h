#pragma once

#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// The notifications that this device shows at set times.
class INotificationScheduler : public ICustomService {
public:
    /// The one whose tap started the app; empty when it was started otherwise.
    virtual const std::string& AppStartNotificationId() const = 0;
};

}  // namespace framework
