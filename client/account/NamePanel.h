#pragma once

#include "client/core/GamePanel.h"
#include "engine/canvas/InputField.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Invitations.h"

namespace client {

/// Base class of panels in which the player types a name. The button is disabled while the server checks a
/// new name, and stays disabled if the player can't have this name.
class NamePanel : public GamePanel, public framework::Listens<game::model::CheckName> {
public:
    static void Describe(engine::Descriptor<NamePanel>& d);

    void CheckInputName(std::string value);

    void OnEvent(const game::model::CheckName& answer) override {
        // Ignore the event that follows when an earlier result is cleared: it has no value.
        if (answer.Value()) ShowAnswer();
    }

protected:
    /// The player's current name, which needs no check.
    static std::string OwnName();
    /// The field's text when it last changed. Empty after `ForgetName`.
    const std::string& LastCheckedName() const { return _lastCheckedName; }
    engine::InputField& Input() const { return *_inputField; }
    /// Does nothing if the field is empty. `onFinish` receives whether the player now has this name.
    void SendName(std::function<void(bool)> onFinish) const;
    /// Empties the field, so that a name from the last time the panel was open isn't sent.
    void ForgetName();
    void ShowLength();

private:
    void Awake() override { Listen(this); }
    void ShowAnswer();

    engine::Ref<engine::InputField> _inputField;
    engine::Ref<framework::TextSetter> _characterLimitText;
    engine::Ref<framework::MultiSwitch> _nameAvailable;
    engine::Ref<framework::MultiSwitch> _button;
    engine::Ref<engine::Label> _errorMessage;
    std::string _lastCheckedName;
    /// The name for which the latest check was requested.
    std::string _requestedName;
};

}  // namespace client
