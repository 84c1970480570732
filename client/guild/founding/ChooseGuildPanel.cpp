/*
 * Offers guilds from the last search result in a fixed set of slots and asks the server to let the
 * player into the chosen one. OnEnable fills the slots from a result that is already there or else
 * requests one, and its arrival fills them again. A tap runs from the slot's Join to Pick, which
 * stores the id and starts the animation. OnAnimationEnd then sends the request, and a failure
 * leads back to Reset.
 */
#include "client/guild/founding/ChooseGuildPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

/// Removes the first guild with free places from `ids` and returns it. Null if there is none.
std::shared_ptr<game::model::Guild> TakeBest(std::vector<std::int64_t>& ids) {
    const std::int32_t limit = GameServices::Data(&Root::setup, &game::model::Setup::guildMembersCount);
    for (auto id = ids.begin(); id != ids.end(); ++id) {
        const auto guild = FindGuild(*id);
        // A guild with an unknown member count passes as having places. With a limit of 50, 49
        // members pass and 50 do not.
        if (!guild || (guild->membersCount && guild->membersCount->Value() >= limit)) continue;
        // Taking the id out keeps the next slot from getting the same guild. Erasing invalidates
        // the iterator, so the loop must end here.
        ids.erase(id);
        return guild;
    }
    return nullptr;
}

}  // namespace

void ChooseGuildSlot::Describe(engine::Descriptor<ChooseGuildSlot>& d) {
    d.RequiredFields<&ChooseGuildSlot::_guildBanner, &ChooseGuildSlot::_guildName>();
    d.Methods<&ChooseGuildSlot::Join>();
}

void ChooseGuildSlot::Setup(const game::model::Guild* guild, std::function<void(std::int64_t)> onClick) {
    _onClick = std::move(onClick);
    _guildId = guild ? guild->id : 0;
    _guildName->SetText(NameOf(guild));
    _guildBanner->Setup(guild ? guild->banner.get() : nullptr);
}

void ChooseGuildSlot::Join() {
    // An id of 0 marks a slot without a guild.
    if (_guildId != 0 && _onClick) _onClick(_guildId);
}

void ChooseGuildPanel::Describe(engine::Descriptor<ChooseGuildPanel>& d) {
    using Panel = ChooseGuildPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_slots, &Panel::_animator, &Panel::_blocker, &Panel::_tutorialTag>();
    d.Methods<&Panel::OnAnimationEnd>();
}

void ChooseGuildPanel::OnAnimationEnd() {
    auto* const game = GameServices::Gameplay();
    if (_guildToJoin == 0 || !game) return;
    const auto finish = [this](bool success) { success ? _tutorialTag->OnClick() : Reset(); };
    // A lost answer leaves the outcome open, so membership decides: being in the picked guild by
    // now counts as success. The id is copied because Reset clears the field.
    const auto onLost = [finish, id = _guildToJoin] { finish(MyGuildId() == id); };
    game->guildActions.JoinGuild(
        _guildToJoin, {}, game->Await(framework::Bind(this, finish), framework::Bind(this, onLost)), true);
}

void ChooseGuildPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.GuildsSearch(
            "", GameServices::Data(&Root::player, &game::model::Player::countryCode).value_or(""));
}

void ChooseGuildPanel::OnEnable() {
    Listen(this);
    Reset();
    ShowGuilds();
    if (!GameServices::Data(&Root::guildSearchResult)) RequestRefreshedData();
}

void ChooseGuildPanel::ShowGuilds() {
    const auto* const result = GameServices::Data(&Root::guildSearchResult);
    // Works on a copy, because TakeBest erases ids and the search result must stay whole for the
    // next call.
    auto ids = result ? result->Value() : std::vector<std::int64_t>();
    for (const auto& slot : _slots) {
        const auto guild = TakeBest(ids);
        slot->Setup(guild.get(), framework::Bind<&ChooseGuildPanel::Pick>(this));
        // Slots beyond the number of suitable guilds are hidden.
        slot->Owner().SetActive(guild != nullptr);
    }
}

void ChooseGuildPanel::Pick(std::int64_t guildId) {
    _guildToJoin = guildId;
    _blocker->SetState(1);
    _animator->SetTrigger("close");
}

void ChooseGuildPanel::Reset() {
    _guildToJoin = 0;
    _blocker->SetState(0);
    // Puts the animated parts back to where they started.
    _animator->Rebind();
}

}  // namespace client
