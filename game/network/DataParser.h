#pragma once

#include <memory>
#include <string_view>

#include "framework/core/ILogger.h"
#include "game/model/NetworkResponse.h"

namespace game {

/// Reads what the server sends, on a background thread.
class DataParser {
public:
    /// Stands after each update of a frame.
    static constexpr std::string_view SEPARATOR{"\0\n", 2};

    explicit DataParser(std::shared_ptr<framework::ILogger> logger) : _logger(std::move(logger)) {}

    /// An update that can't be read is logged and left out.
    model::NetworkResponse Parse(std::string_view frame) const;

private:
    const std::shared_ptr<framework::ILogger> _logger;
};

}  // namespace game
