#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// Deactivates its node some time after it was activated, or at once if the delay is 0. Unlike with
/// `CloseWithDelay`, the time also passes while the node is inactive.
class HideWithDelay final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HideWithDelay>& d);

private:
    void OnEnable() override;
    void HideOwner();

    int _delayMilliseconds = 0;
};

}  // namespace client
