#pragma once

#include "framework/ui/TabsViewConstant.h"

namespace framework {

/// A tab view that shows one page at a time, all in the same place.
class TabsViewConstantNoScroll : public TabsViewConstant {
public:
    static void Describe(engine::Descriptor<TabsViewConstantNoScroll>& d) { d.Base<TabsViewConstant>(); }

private:
    bool TrySwitchToTabInternal(int index, bool instant) override;
};

}  // namespace framework
