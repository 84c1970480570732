#pragma once

#include "client/core/GamePanel.h"
#include "engine/canvas/InputField.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Invitations.h"

namespace client {

/// Where the player types a name. The server is asked about each one, and the button takes only a name that
/// it found free.
class NamePanel : public GamePanel, public framework::Listens<game::model::CheckName> {
public:
    static void Describe(engine::Descriptor<NamePanel>& d);

    void CheckInputName(std::string value);

    void OnEvent(const game::model::CheckName& answer) override {
        // Else it was about an earlier name.
        if (answer.Value()) ShowAnswer();
    }

protected:
    /// It needs no check.
    static std::string OwnName();
    /// The name that was typed last.
    const std::string& LastCheckedName() const { return _lastCheckedName; }
    engine::InputField& Input() const { return *_inputField; }
    /// Nothing happens without a name. The callback takes whether the player has it now.
    void SendName(std::function<void(bool)> onFinish) const;
    /// For who opens the panel again: only what is typed from now on counts.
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
    /// The one that the server's latest answer is about.
    std::string _askedName;
};

}  // namespace client
