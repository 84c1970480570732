#pragma once

#include <functional>

#include "client/banners/GuildBanner.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/UserAvatar.h"
#include "engine/canvas/PointerEvents.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Chat.h"

namespace client {

/// Shows one chat message of any type. Tapping a link in its text opens the link; other taps open or close
/// the message's menu, if it has one.
class ChatSlot : public engine::Component, public engine::IPointerClick {
public:
    using EntryPtr = std::shared_ptr<const game::model::ChatEntry>;
    using TranslatedPtr = std::shared_ptr<const game::model::TranslatedChatEntry>;

    static void Describe(engine::Descriptor<ChatSlot>& d);

    /// `beforeOpenMenu` is called before the menu of this message opens. Without an `entry`, name and text
    /// are empty.
    virtual void Setup(EntryPtr entry, TranslatedPtr translatedEntry, std::int64_t myGuildId,
                       std::function<void()> beforeOpenMenu);

    /// How the message relates to the one before it.
    struct Place {
        /// The day's heading; empty unless this is the first loaded message of its day.
        std::string day;
        /// Whether this is the first message that the player hasn't read.
        bool isFirstNew = false;
        /// Whether to leave out the sender's name, because the same player wrote the previous message shortly
        /// before.
        bool continuesPrevious = false;
    };
    void SetPlace(const Place& place);

    const EntryPtr& Entry() const { return _entry; }
    bool IsTranslated() const { return _translatedEntry != nullptr; }

    /// Opens the battle line that the message shares. Does nothing for messages of other types.
    void GoTo();
    /// Copies the original text, not the translation.
    void CopyMessageToClipboard();
    /// Does nothing unless the message's type is `Normal`, as only such messages have a menu.
    void OpenCopyMenu();
    void HideMenus();
    void Translate();

    void OnPointerClick(engine::PointerEvent& event) override;
    bool Takes(const engine::Tap& tap) const override { return tap.MayBeFor(Owner(), _newSince); }

protected:
    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    game::model::ChatMessageType Type() const;
    static void SetState(const SwitchRef& target, int state) {
        if (target) target->SetState(state);
    }

private:
    void OnEnable() override;

    std::int64_t SenderId() const;
    std::string Text() const;
    void ShowType();
    void ShowLineInfo();
    void ShowCritInfo();
    void ShowSender();
    void UpdateTime();

    engine::Ref<engine::Label> _message;
    engine::Ref<engine::Label> _sender;
    engine::Ref<LastOnlineTimeIndicator> _time;
    /// 0 for normal messages by other players, 1 for the player's own, higher values for the other types. See
    /// `ShowType`.
    SwitchRef _messageTypeSwitch;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::TextSetter> _critInfo;
    engine::Ref<GuildBanner> _critGuildBanner;
    std::vector<SwitchRef> _shields;
    engine::Ref<framework::TextSetter> _lineInfo;
    engine::Ref<GuildBanner> _lineGuildBanner;
    SwitchRef _copyMenuSwitch;
    engine::Ref<engine::Label> _translatedMessage;
    SwitchRef _isTranslatedSwitch;
    /// Whether the sender's name and picture are shown.
    SwitchRef _senderSwitch;
    engine::Ref<engine::Label> _day;
    SwitchRef _hasDay;
    SwitchRef _isFirstNew;

    EntryPtr _entry;
    TranslatedPtr _translatedEntry;
    std::int64_t _timestamp = 0;
    bool _continuesPrevious = false;
    /// When the slot was last enabled, in real time.
    double _newSince = 0;
    std::function<void()> _beforeOpenMenu;
};

}  // namespace client
