/*
 * Hands the descriptor a pointer to each field of `ConnectionConfig`; a field added to the struct
 * stays unknown to it until it is listed here too.
 */
#include "framework/core/ConnectionConfig.h"

#include "engine/data/Descriptor.h"

namespace framework {

void ConnectionConfig::Describe(engine::Descriptor<ConnectionConfig>& d) {
    d.Fields<&ConnectionConfig::connectionTimeoutSec, &ConnectionConfig::timeoutSec,
             &ConnectionConfig::maxRetries, &ConnectionConfig::startPingThread,
             &ConnectionConfig::pingFrequencySec, &ConnectionConfig::closeAfterNoMessageSec,
             &ConnectionConfig::compressionLevel, &ConnectionConfig::minDataLengthToCompress>();
}

}  // namespace framework
