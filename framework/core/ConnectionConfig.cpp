#include "framework/core/ConnectionConfig.h"

#include "engine/data/Descriptor.h"

namespace framework {

void ConnectionConfig::Describe(engine::Descriptor<ConnectionConfig>& d) {
    d.Field("connectionTimeoutSec", &ConnectionConfig::connectionTimeoutSec);
    d.Field("timeoutSec", &ConnectionConfig::timeoutSec);
    d.Field("maxRetries", &ConnectionConfig::maxRetries);
    d.Field("startPingThread", &ConnectionConfig::startPingThread);
    d.Field("pingFrequencySec", &ConnectionConfig::pingFrequencySec);
    d.Field("closeAfterNoMessageSec", &ConnectionConfig::closeAfterNoMessageSec);
    d.Field("compressionLevel", &ConnectionConfig::compressionLevel);
    d.Field("minDataLengthToCompress", &ConnectionConfig::minDataLengthToCompress);
}

}  // namespace framework
