/*
 * Fills a mailbox slot from a gift and carries the gift through to its collection. Setup stores
 * the gift and redraws every part from it, with neutral values if there is none, so the same slot
 * can serve one gift after another. Collect either goes ahead at once or opens a panel first, and
 * both ways end in CollectGift. When the time runs out, Expire hides the slot and has expired
 * gifts removed from the data.
 */
#include "client/gifts/GiftSlot.h"

#include <utility>

#include "client/core/BattlePreviewConfigs.h"
#include "client/core/HeldValues.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "framework/ui/CloseGap.h"
#include "framework/ui/TimeFormatter.h"
#include "game/actions/Gameplay.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

using framework::TimeFormatter::SECONDS_PER_DAY;
using game::model::Gift;

namespace {

/// Returns the tag of the title that some kinds of gifts show instead of the sender's name. Empty for the
/// others.
std::string_view TitleTagOf(Gift::Group group) {
    if (group == Gift::Group::Facebook) return "T_GIFT_TITLE_FACEBOOK";
    return group == Gift::Group::XpProtect ? "T_GIFT_TITLE_GOLD_PROTECTION" : "";
}

/// Whether the player must confirm that attack points are used. In the game's second variant, they are used
/// without a question.
bool AsksBeforeUse() {
    return GameServices::GameName() == GameServices::GameCodeName::Tarnwick;
}

void ShowSkin(SkinSlot& slot, framework::MultiSwitch& isThere, std::uint64_t id) {
    const game::model::SkinItemConfig skin(id, 1);
    slot.Setup(&skin);
    // An id of 0 means that there is no skin, so the switch goes to state 0.
    isThere.SetState(id != 0);
}

}  // namespace

void GiftSlot::Describe(engine::Descriptor<GiftSlot>& d) {
    using Slot = GiftSlot;
    d.RequiredFields<&Slot::_giftGroup, &Slot::_senderName, &Slot::_userAvatar, &Slot::_reward1,
                     &Slot::_reward2, &Slot::_reward3, &Slot::_skin1, &Slot::_skin2, &Slot::_skin1Switch,
                     &Slot::_skin2Switch, &Slot::_guildBanner1, &Slot::_guildBanner2, &Slot::_score1,
                     &Slot::_score2, &Slot::_battleResult, &Slot::_useSwitch, &Slot::_collect, &Slot::_time,
                     &Slot::_timeLeft, &Slot::_willExpireSoonSwitch, &Slot::_rewardsInitialPosition>();
    d.Methods<&Slot::Collect, &Slot::HideMe>();
}

void GiftSlot::Setup(std::shared_ptr<const Gift> gift) {
    // Another gift in the same slot means that the list has moved. If the new one is later, say
    // 200 after 100, it pushed the old one away; if not, and the old one was collected, the rest
    // moves up. The test needs the old gift, its time and its flag, so it must come before they
    // are overwritten.
    if (gift && _gift && gift->id != _gift->id) {
        if (gift->timestamp > _timestamp)
            framework::FillGap(Owner());
        else if (_collected)
            framework::CloseGap(Owner());
    }
    _gift = std::move(gift);
    _timestamp = _gift ? _gift->timestamp : 0;
    engine::Button::SetDecision(Owner(), {_gift ? _gift->id : 0});
    _collected = false;
    _giftGroup->SetState(_gift ? _gift->GetGroup() : Gift::Group::None);
    ShowSender();
    ShowContent();
    ShowBattle();
    const bool isUrgent = _gift && _gift->HasRewardToClaim() &&
                          _gift->SecondsToExpire(GameServices::GetCurrentTimestamp()) < SECONDS_PER_DAY;
    _willExpireSoonSwitch->SetState(isUrgent);
    SetUpTimers();
}

void GiftSlot::Collect() {
    if (!_gift) return;
    // A gift can expire while it is on display, so the time is checked again at the tap. Gifts
    // without an end skip the check.
    if (_gift->HasEnd() && _gift->SecondsToExpire(GameServices::GetCurrentTimestamp()) <= 0)
        return game::model::RaiseEvent<game::model::ErrorEventData>("Gift already expired");
    // The position is taken now, because the slot may have moved or been hidden by the time the
    // player confirms.
    const engine::Vec2 start = engine::View::Main().ToScreen(_rewardsInitialPosition->WorldPosition());
    const auto collect = [slot = engine::Ref<GiftSlot>(this), id = _gift->id, start] {
        CollectGift(slot, id, start);
    };
    if (_gift->HasAttackPoints() && AsksBeforeUse())
        return PanelsManager::Show(PanelType::UseAttackPointsPanel, UseAttackPointsPanelConfig{collect});
    const Gift::Group group = _gift->GetGroup();
    // Normal and Facebook gifts are collected at once. A battle gift first shows its result and
    // rewards, and is collected when that panel closes. For other groups, a tap does nothing.
    if (group == Gift::Group::Normal || group == Gift::Group::Facebook) return collect();
    if (group != Gift::Group::Battle) return;
    PanelsManager::Show(
        PanelType::BattleRewards,
        BattleRewardsPanelConfig{
            .onClose = collect,
            .guildId1 = _gift->guildId1,
            .guildId2 = _gift->guildId2,
            .score1 = _gift->score1,
            .score2 = _gift->score2,
            .rewards = _gift->details ? _gift->details->GetAll() : game::model::GiftDetails::Rewards()});
}

void GiftSlot::HideMe() {
    framework::CloseGap(Owner());
    Owner().SetActive(false);
}

void GiftSlot::ShowSender() {
    // Gifts with a title of their own return early, so no profile is looked up or requested for
    // them.
    const std::string_view title = TitleTagOf(_gift ? _gift->GetGroup() : Gift::Group::None);
    if (!title.empty()) {
        auto* const texts = GameServices::Localization();
        _senderName->SetText(texts ? texts->Translate(title) : "");
        return _userAvatar->Clear();
    }
    const std::int64_t sender = _gift ? ValueOf(_gift->senderId) : 0;
    const Person person = FindPerson(sender);
    _senderName->SetText(person.name);
    _userAvatar->Setup(sender, {.countryFlag = true});
    // A known name ends the method without touching the field. Otherwise the sender is noted, and
    // a repeat stops here: for sender 42, the first call stores 42 and requests the profile, the
    // next one finds 42 and returns.
    if (!person.name.empty() || std::exchange(_requestedSender, sender) == sender) return;
    // The request needs no callback, because all slots are set up again when the profile arrives.
    const auto isNeeded = [this, sender] {
        // This turns false once the name is known, the slot has requested another sender, or
        // OnDisable has reset the field to 0.
        return _requestedSender == sender && FindPerson(sender).name.empty();
    };
    RequestProfileInBackground(sender, framework::Bind(this, isNeeded));
}

void GiftSlot::ShowContent() const {
    // Pointers to members let the three pairs of type and amount share this code.
    const auto show = [this](GiftRewardSlot& slot, auto type, auto amount) {
        slot.Setup(_gift ? ValueOf((*_gift).*type) : game::model::GiftType::None,
                   _gift ? ValueOf((*_gift).*amount) : 0);
    };
    show(*_reward1, &Gift::type, &Gift::amount);
    show(*_reward2, &Gift::type2, &Gift::amount2);
    show(*_reward3, &Gift::type3, &Gift::amount3);
    ShowSkin(*_skin1, *_skin1Switch, _gift ? ValueOf(_gift->skin1) : 0);
    ShowSkin(*_skin2, *_skin2Switch, _gift ? ValueOf(_gift->skin2) : 0);
    const bool isUsed = _gift && _gift->HasAttackPoints();
    _useSwitch->SetState(isUsed);
    using enum engine::Button::Commits;
    // Only a tap that uses attack points without a question gets `Once`; where a panel asks first,
    // the tap itself is still harmless to repeat.
    _collect->SetCommits(isUsed && !AsksBeforeUse() ? Once : Lightly);
}

void GiftSlot::ShowBattle() const {
    _guildBanner1->Setup(_gift ? _gift->guildId1 : 0);
    _guildBanner2->Setup(_gift ? _gift->guildId2 : 0);
    _score1->SetText(std::to_string(_gift ? _gift->score1 : 0));
    _score2->SetText(std::to_string(_gift ? _gift->score2 : 0));
    _battleResult->SetState(_gift && _gift->GetBattleResult(MyGuildId()));
}

void GiftSlot::SetUpTimers() {
    // A timer left from the previous gift must stop first, or its end would hide the new gift. A
    // new one starts only if some time is left, but less than a day: with 3600 seconds it runs,
    // with 0 it doesn't.
    _timeLeft->StopAndHideTimer();
    const std::int64_t left = _gift ? _gift->SecondsToExpire(GameServices::GetCurrentTimestamp()) : 0;
    if (_gift && _gift->HasRewardToClaim() && left > 0 && left < SECONDS_PER_DAY)
        _timeLeft->SetTimer(GameServices::GetCurrentTimestamp, _gift->EndTimestamp(),
                            framework::Bind<&GiftSlot::Expire>(this));
    _time->Setup(_gift ? std::optional(_timestamp) : std::nullopt);
}

void GiftSlot::Expire() {
    HideMe();
    // Update the panel as well, because the mailbox may be empty now.
    const auto* const data = GameServices::Data();
    // The event is raised only if something was removed, which spares its listeners a needless
    // update.
    if (data && data->gifts && data->gifts->RemoveExpired(GameServices::GetCurrentTimestamp()))
        game::model::RaiseEvent(data->gifts);
}

void GiftSlot::CollectGift(const engine::Ref<GiftSlot>& slot, std::int64_t giftId, engine::Vec2 start) {
    auto* const game = GameServices::Gameplay();
    const bool isShown = slot && slot->_gift && slot->_gift->id == giftId;
    // The flag prevents a second request from a double tap: the first call finds false and sets
    // it, the next finds true and returns. If the slot shows another gift by now, the flag belongs
    // to that one and is left alone, and the old gift is still collected by its id. The game is
    // tested first, so that the flag isn't set when no request can be made.
    if (!game || (isShown && std::exchange(slot->_collected, true))) return;
    game->guildActions.CollectGift(giftId, HeldValues::FlyInIfGiven(start));
}

}  // namespace client
