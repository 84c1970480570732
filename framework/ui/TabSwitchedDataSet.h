#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// Raised when a panel has switched to another tab.
template <class TPanelType>
struct TabSwitchedDataSet final : IEventData {
    TabSwitchedDataSet(TPanelType type, int index) : panelType(type), tabIndex(index) {}

    const TPanelType panelType;
    const int tabIndex;
};

}  // namespace framework
