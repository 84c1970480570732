#pragma once

#include "client/account/NamePanel.h"

namespace client {

/// New players choose their name here. They can't leave without one.
class ChangePlayerNamePanel final : public NamePanel {
public:
    static void Describe(engine::Descriptor<ChangePlayerNamePanel>& d);

    PanelType Type() const override { return PanelType::ChangePlayerName; }

    void ChangeName();

private:
    /// The answer about what stands there may have got lost with the panel's last showing.
    void OnEnable() override { CheckInputName(Input().Text()); }
};

}  // namespace client
