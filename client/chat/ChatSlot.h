#pragma once

#include <functional>

#include "client/banners/GuildBanner.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/UserAvatar.h"
#include "engine/canvas/PointerEvents.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Chat.h"

namespace client {

/// One message of a chat, whatever kind it is. Taps on its text open links, or else its menu.
class ChatSlot : public engine::Component, public engine::IPointerClick {
public:
    using EntryPtr = std::shared_ptr<const game::model::ChatEntry>;
    using TranslatedPtr = std::shared_ptr<const game::model::TranslatedChatEntry>;

    static void Describe(engine::Descriptor<ChatSlot>& d);

    /// The action is called before a menu of this message opens. Without a message all is empty.
    virtual void Setup(EntryPtr entry, TranslatedPtr translatedEntry, std::int64_t myGuildId,
                       std::function<void()> beforeOpenMenu);

    /// How the message goes with the one before it.
    struct Place {
        /// Set where another day begins.
        std::string day;
        /// The first one that the player hasn't read.
        bool isFirstNew = false;
        /// Said by the same player in one go.
        bool goesOn = false;
    };
    void SetPlace(const Place& place);

    const EntryPtr& Entry() const { return _entry; }
    bool IsTranslated() const { return _translatedEntry != nullptr; }

    /// To the line that the message shares.
    void GoTo();
    /// As it was written.
    void CopyMessageToClipboard();
    /// Only what players say has a menu.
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
    /// 0 for what others say, 1 for the player's own; then by the type.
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
    /// Whether name and picture of the sender show.
    SwitchRef _senderSwitch;
    engine::Ref<engine::Label> _day;
    SwitchRef _hasDay;
    SwitchRef _isFirstNew;

    EntryPtr _entry;
    TranslatedPtr _translatedEntry;
    std::int64_t _timestamp = 0;
    bool _goesOn = false;
    /// In real time.
    double _newSince = 0;
    std::function<void()> _beforeOpenMenu;
};

}  // namespace client
