#pragma once

#include <cstdint>
#include <vector>

namespace client {

/// A battle's lines by how many points they are worth, each kind in the order in which they came.
struct LinesByWorth {
    using Lines = std::vector<std::int32_t>;

    explicit LinesByWorth(const Lines& lines);

    Lines three;
    Lines two;
    /// Worth one point, unless the server has set up something else.
    Lines others;
    bool areOthersWorthOne = true;
};

}  // namespace client
