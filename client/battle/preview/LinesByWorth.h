#pragma once

#include <cstdint>
#include <vector>

namespace client {

/// A battle's lines, grouped by how many points they are worth. Within each group, the lines keep their
/// order.
struct LinesByWorth {
    using Lines = std::vector<std::int32_t>;

    explicit LinesByWorth(const Lines& lines);

    Lines three;
    Lines two;
    /// Lines that are worth one point, or an unusual value that the server has set up.
    Lines others;
    bool areOthersWorthOne = true;
};

}  // namespace client
