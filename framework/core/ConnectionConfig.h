#pragma once

namespace engine {
template <class T>
class Descriptor;
}

namespace framework {

/// How hard outgoing messages are deflated: the levels of zlib.
enum class CompressionLevel {
    None = 0,
    Level0 = 0,
    BestSpeed = 1,
    Level1 = 1,
    Level2 = 2,
    Level3 = 3,
    Level4 = 4,
    Level5 = 5,
    Default = 6,
    Level6 = 6,
    Level7 = 7,
    Level8 = 8,
    BestCompression = 9,
    Level9 = 9,
};

/// The settings of one server connection. The client hands them to the transport.
struct ConnectionConfig {
    static void Describe(engine::Descriptor<ConnectionConfig>& d);

    int connectionTimeoutSec = 20;
    /// For the whole of the upgrade request.
    int timeoutSec = 60;
    int maxRetries = 1;
    bool startPingThread = false;
    int pingFrequencySec = 1;
    /// Counts only while the ping thread runs: without pings a quiet connection is no sign of a dead one.
    int closeAfterNoMessageSec = 2;
    CompressionLevel compressionLevel = CompressionLevel::Default;
    /// In bytes; shorter messages go out as they are.
    int minDataLengthToCompress = 256;
};

}  // namespace framework
