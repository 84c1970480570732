#include "client/core/PeopleLookup.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"

namespace client {

using game::model::Player;
using game::model::Root;

namespace {

/// Sets a value from `leaf` if it isn't known yet.
template <class TValue, class TLeaf>
void FillIn(TValue& known, const TLeaf& leaf) {
    if (known == TValue()) known = ValueOf(leaf);
}
template <class TLeaf>
void FillIn(std::string& known, const TLeaf& leaf) {
    if (known.empty()) known = ValueOf(leaf).value_or("");
}
void FillInName(Person& known, const framework::Text& name) {
    if (known.name.empty()) known.name = name.value_or("");
}

/// `source` is a player, a guild member or a profile.
template <class TSource>
void FillInDetails(Person& known, const TSource& source) {
    FillIn(known.level, source.level);
    FillIn(known.countryCode, source.countryCode);
    FillIn(known.avatarTimestamp, source.avatarTimestamp);
}

/// Takes the skin from the first source that has one. The mount is that of the first source that isn't null:
/// if this source has no mount, the person has none.
template <class... TSources>
void FillInLook(Person& known, const TSources&... sources) {
    bool isMountKnown = false;
    const auto fillIn = [&](const auto& source) {
        if (!source) return;
        if (!known.skin) known.skin = source->skin;
        if (!std::exchange(isMountKnown, true)) known.mount = source->mount;
    };
    (fillIn(sources), ...);
}

}  // namespace

std::int64_t MyId() {
    return GameServices::Data(&Root::player, &Player::id);
}

std::int64_t MyGuildId() {
    return GameServices::Data(&Root::player, &Player::guildId);
}

Person FindPerson(std::int64_t id) {
    Person person;
    const Root* const data = GameServices::Data();
    if (!data || id == 0) return person;
    const auto me = data->player && ValueOf(data->player->id) == id ? data->player : nullptr;
    const auto guild = data->guilds ? data->guilds->FindGuildByGuildMember(id) : nullptr;
    const auto member = guild ? guild->members->GetMember(id) : nullptr;
    const auto profile = data->playersInfo ? data->playersInfo->GetPlayer(id) : nullptr;
    const auto fighter = data->battleLog ? data->battleLog->GetAnyBattleFighter(id) : nullptr;
    if (me) {
        FillInName(person, ValueOf(me->name));
        FillInDetails(person, *me);
        FillIn(person.message, me->infoMessage);
    } else {
        if (member) {
            FillInName(person, member->Name());
            FillInDetails(person, *member);
        }
        if (profile) {
            FillInName(person, profile->Name());
            FillInDetails(person, *profile);
            FillIn(person.message, profile->infoMessage);
        }
        // 0 means that the member has no picture any more, even if an older profile still has one.
        if (member && member->avatarTimestamp) person.avatarTimestamp = ValueOf(member->avatarTimestamp);
        if (fighter) {
            FillInName(person, fighter->Name());
            FillIn(person.countryCode, fighter->countryCode);
        }
    }
    // The person's own data may be newer than the guild's list of members.
    person.guildId = me && me->guildId             ? ValueOf(me->guildId)
                     : profile && profile->guildId ? ValueOf(profile->guildId)
                     : guild                       ? guild->id
                                                   : 0;
    FillInLook(person, me, member, fighter, profile);
    return person;
}

void RequestProfileInBackground(std::int64_t id, std::function<bool()> isNeeded,
                                std::function<void(bool success)> onAnswer) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto ask = [game, id, isNeeded = std::move(isNeeded)](const game::ResultCallback& onResult) {
        if (isNeeded()) game->playerActions.GetPlayerProfile(id, onResult);
    };
    game->backgroundRequests.Add(ask, std::move(onAnswer));
}

}  // namespace client
