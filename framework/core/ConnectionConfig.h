#pragma once

namespace engine {
template <class T>
class Descriptor;
}

namespace framework {

/// The zlib compression level of outgoing messages.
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

/// The settings of a server connection, which the client passes on to the transport.
struct ConnectionConfig {
    static void Describe(engine::Descriptor<ConnectionConfig>& d);

    int connectionTimeoutSec = 20;
    /// The limit for the whole connection setup, including retries.
    int timeoutSec = 60;
    int maxRetries = 1;
    bool startPingThread = false;
    int pingFrequencySec = 1;
    /// How long nothing may arrive, not even a reply to a ping, before the connection is closed. Applies only
    /// with `startPingThread`: without pings, a quiet connection may still be alive.
    int closeAfterNoMessageSec = 2;
    CompressionLevel compressionLevel = CompressionLevel::Default;
    /// In bytes. Shorter messages are sent uncompressed.
    int minDataLengthToCompress = 256;
};

}  // namespace framework
