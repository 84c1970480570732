#pragma once

#include "client/account/NamePanel.h"

namespace client {

/// Lets new players choose their name. They can't close the panel without one.
class ChangePlayerNamePanel final : public NamePanel {
public:
    static void Describe(engine::Descriptor<ChangePlayerNamePanel>& d);

    PanelType Type() const override { return PanelType::ChangePlayerName; }

    void ChangeName();

private:
    /// Checks the entered name again, because its check may have been dropped when the panel was closed.
    void OnEnable() override { CheckInputName(Input().Text()); }
};

}  // namespace client
