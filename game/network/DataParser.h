#pragma once

#include <memory>
#include <string_view>

#include "framework/core/ILogger.h"
#include "game/model/NetworkResponse.h"

namespace game {

/// Parses the data from the server, off the main thread.
class DataParser {
public:
    /// The separator that follows each update in a frame.
    static constexpr std::string_view SEPARATOR{"\0\n", 2};

    explicit DataParser(std::shared_ptr<framework::ILogger> logger) : _logger(std::move(logger)) {}

    /// Updates that can't be parsed are logged and left out.
    model::NetworkResponse Parse(std::string_view frame) const;

private:
    const std::shared_ptr<framework::ILogger> _logger;
};

}  // namespace game
