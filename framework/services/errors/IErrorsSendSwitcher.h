#pragma once

#include "framework/core/ICustomService.h"

namespace framework {

/// Switches the sending of error reports on and off.
class IErrorsSendSwitcher : public ICustomService {
public:
    virtual bool SendErrors() const = 0;
    virtual void SetSendErrors(bool isSending) = 0;
};

}  // namespace framework
