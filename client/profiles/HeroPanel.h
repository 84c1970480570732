/*
 * Declares the player's own profile panel, in which opening the panel and Player events share one
 * private Setup. Selecting the message field shows a character counter, and the end of the edit
 * hides it again.
 */
#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/GamePanel.h"
#include "client/heroes/UserAvatar.h"
#include "engine/canvas/InputField.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// The player's own profile, with a message for other players.
class HeroPanel final : public GamePanel, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<HeroPanel>& d);

    PanelType Type() const override { return PanelType::Hero; }

    void ChangeMessage() { _inputField->ActivateInputField(); }
    void OpenHistory();

    // Called by the input field for the message.
    void OnMessageSelected() { _characterLimitText->Owner().SetActive(true); }
    void OnMessageChanged(std::string text);
    // Hides the counter and passes the text on as the new message, without comparing it with the
    // old one.
    void OnMessageEnded(std::string text);

    void OnEvent(const game::model::Player& player) override { Setup(&player); }

private:
    void OnEnable() override;
    void OnDisable() override;

    // Accepts null, and leaves the input field alone while the player is writing in it.
    void Setup(const game::model::Player* player);

    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _userName;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<engine::InputField> _inputField;
    // Gets two values: the number of characters written and the limit of the input field.
    engine::Ref<framework::TextSetter> _characterLimitText;
};

}  // namespace client
