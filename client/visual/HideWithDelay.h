#pragma once

#include "engine/data/Descriptor.h"

namespace client {

/// Hides its object so many milliseconds after it was shown, or at once. Unlike CloseWithDelay it counts on
/// while the object is away.
class HideWithDelay final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HideWithDelay>& d);

private:
    void OnEnable() override;
    void HideOwner();

    int _delayMilliseconds = 0;
};

}  // namespace client
