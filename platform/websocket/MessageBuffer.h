#pragma once

#include <boost/beast/core/flat_buffer.hpp>
#include <cstddef>

namespace platform {

/// For Beast to read WebSocket messages into. It misreads the end of a compressed message when its memory is
/// full by then, and the connection is lost: so there is always more room than one read can fill.
class MessageBuffer : public boost::beast::flat_buffer {
public:
    /// A read takes in two network buffers of 1.5 KB at most, each byte of which deflate can make 1032 of.
    /// Only as much memory is ever touched as it brings.
    mutable_buffers_type prepare(std::size_t /*leastSize*/) { return basic_flat_buffer::prepare(4u << 20); }
};

}  // namespace platform
