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
    void OnEnable() override { ShowLength(); }
};

}  // namespace client
