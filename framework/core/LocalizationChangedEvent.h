#pragma once

#include <string>
#include <utility>

#include "framework/core/IEventData.h"

namespace framework {

/// Raised when the player has chosen another language or the server has sent new texts.
class LocalizationChangedEvent final : public IEventData {
public:
    explicit LocalizationChangedEvent(std::string language) : _language(std::move(language)) {}

    /// Such as "en".
    const std::string& Language() const { return _language; }

private:
    const std::string _language;
};

}  // namespace framework
