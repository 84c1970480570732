#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// The player went to another tab of a panel.
template <class TPanelType>
struct TabSwitchedDataSet final : IEventData {
    TabSwitchedDataSet(TPanelType type, int index) : panelType(type), tabIndex(index) {}

    const TPanelType panelType;
    const int tabIndex;
};

}  // namespace framework
