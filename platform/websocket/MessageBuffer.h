#pragma once

#include <boost/beast/core/flat_buffer.hpp>
#include <cstddef>

namespace platform {

/// The buffer into which Beast reads WebSocket messages. If a buffer is full at the end of a compressed
/// message, Beast misreads that end and the connection is lost. This buffer therefore always has more space
/// than one read can fill.
class MessageBuffer : public boost::beast::flat_buffer {
public:
    /// Provides 4 MB, which is more than one read can fill: a read takes at most two network buffers of 1.5
    /// KB, and deflate expands a byte to at most 1032 bytes. Only the memory that a read fills is actually
    /// used.
    mutable_buffers_type prepare(std::size_t /*leastSize*/) { return basic_flat_buffer::prepare(4u << 20); }
};

}  // namespace platform
