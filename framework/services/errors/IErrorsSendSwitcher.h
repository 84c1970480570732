#pragma once

#include "framework/core/ICustomService.h"

namespace framework {

/// Decides whether reports leave the device.
class IErrorsSendSwitcher : public ICustomService {
public:
    virtual bool SendErrors() const = 0;
    virtual void SetSendErrors(bool isSending) = 0;
};

}  // namespace framework
