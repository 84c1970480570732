/*
 * Gives players what they earn, buy or receive as gifts, and takes payments from them. GiveReward
 * is the centre: it splits a reward tree into items, currencies, experience and attack points, and
 * GiveOnce and GiveOffer end in it. The player's state is the tree player.own, which Change
 * updates, so later steps read what earlier ones stored. Gifts carry rewards in numbered slots,
 * which Pack fills and RewardOf reads back. BeginDay and RefillEnergy catch up on the time that
 * has passed since they last took effect.
 */
#include <algorithm>
#include <limits>

#include "server/SampleWorld.h"
#include "server/World.h"

namespace server {

namespace {

constexpr std::int64_t DAY = 86400;

/// The keys in rewards that correspond to the types in gifts. The types are numbered as on the wire.
constexpr std::array KINDS = {"", "xp", "en", "score", "xp", "en", "score", "", "", "", "spass_pts", "gems"};
constexpr std::pair<const char*, const char*> AMOUNTS[] = {
    {"type", "cnt"}, {"type2", "cnt2"}, {"type3", "cnt3"}};

/// Writes a reward into a gift, which can hold up to three amounts and two items.
void Pack(Json& gift, const Json& reward) {
    auto place = std::begin(AMOUNTS);
    // Several types share a key in KINDS, so one number per key is enough here. A reward of 5 "en"
    // and 2 "gems" becomes type 2 with cnt 5 and type2 11 with cnt2 2.
    for (const std::size_t kind : {1, 2, 3, 10, 11}) {
        const Json* amount = reward.Find(KINDS[kind]);
        // Once the three slots are full, further amounts are dropped, so the order of the kinds
        // above decides which ones survive.
        if (!amount || place == std::end(AMOUNTS)) continue;
        gift.Set(place->first, kind);
        gift.Set(place->second, *amount);
        ++place;
    }
    std::vector<Json> skins = At(reward, {"skins"}).Items();
    // The single item goes in front of the list, so it keeps its place when only two fit.
    if (const Json* skin = reward.Find("skin")) skins.insert(skins.begin(), *skin);
    for (std::size_t i = 0; i < std::min<std::size_t>(2, skins.size()); ++i) {
        gift.Set("skin" + std::to_string(i + 1), skins[i]);
    }
}

}  // namespace

// Takes the reward by value because energy for duplicate items is added to it. Returns just that
// extra energy, which is already credited, so callers may show it but must not give it again.
std::int64_t World::GiveReward(Player& player, Json reward) {
    const auto amount = [&](const char* name) { return Value(reward, name); };
    std::int64_t fromDuplicates = 0;
    for (const auto& [skin, count] :
         {std::pair("skin", "c1"), {"skin2", "c2"}, {"skin3", "c3"}, {"skin4", "c4"}, {"skin1", ""}}) {
        if (amount(skin) > 0)
            fromDuplicates += GiveSkin(player, amount(skin), std::max<std::int64_t>(1, amount(count)));
    }
    for (const Json& skin : At(reward, {"skins"}).Items())
        fromDuplicates += GiveSkin(player, Number(skin), 1);
    if (fromDuplicates > 0) reward.Set("en", amount("en") + fromDuplicates);

    const Json& own = At(player.own, {"player"});
    Json update = Json::Object();
    // The update carries new totals, not increments. Missing, zero and negative amounts leave a
    // value alone.
    for (const char* key : {"en", "gems", "sh"}) {
        if (amount(key) > 0) update.Set(key, Value(own, key) + amount(key));
    }
    // The number of shields must fit into 32 bits. Otherwise clients reject every response that contains this
    // player's profile, including those to logins.
    constexpr std::int64_t MOST_SHIELDS = std::numeric_limits<std::int32_t>::max();
    if (Value(update, "sh") > MOST_SHIELDS) update.Set("sh", MOST_SHIELDS);
    if (amount("spass_pts") > 0) {
        const std::int64_t points = Number(At(own, {"spass", "pts"})) + amount("spass_pts");
        update.Set("spass", Json::Object({{"pts", points}, {"ptsrank", points}}));
    }
    if (amount("pass") > 0) update.Set("spass", Json::Object({{"ex", At(_common, {"season", "s_end"})}}));
    if (!update.Members().empty()) Change(player, Json::Object({{"player", update}}));

    if (amount("spass_pts") > 0) _calendar.RankPlayers();

    // Must follow the change above: a level-up adds its bonus to the stored energy and gems, and
    // the totals computed earlier would overwrite it. The percentage refers to the level the
    // player has before this experience arrives.
    AddXp(player, amount("xp") + XpOfPercent(player, At(reward, {"xp_pct"})));

    player.attackPoints += amount("score");
    UseAttackPoints(player);
    return fromDuplicates;
}

// Turns saved attack points into score. When no battle is found, it returns without clearing them,
// so they wait for a later call.
void World::UseAttackPoints(Player& player) {
    if (player.attackPoints == 0) return;
    auto [battle, line] = CurrentLine(GuildOf(player));
    // Between battles, these points count for the next one.
    if (battle == 0) battle = _calendar.BattleOf(GuildOf(player));
    if (battle == 0) return;
    // The points count for the player's own line, unless it is over, because players use them on that line's
    // screen, even before its turn.
    const Json& lines = At(_common, {"battle_log", std::to_string(battle), "fighters"});
    for (const auto& [number, fighters] : lines.Members()) {
        const Json* const fighter = FindThing(fighters, player.id);
        if (fighter && Value(*fighter, "ow") == 1) line = std::max(line, Number(Json(number)));
    }
    // The exchange empties the store before AddScore runs, so the same points can't count twice.
    AddScore(battle, line, player.id, std::exchange(player.attackPoints, 0));
}

// Numbers start at 1, so number 3 tests the bit with value 4. They must stay within 1 to 64, or
// the shift is undefined.
bool World::HasReceived(const Player& player, Path mask, std::int64_t number) {
    return (Number(At(player.own, mask)) >> (number - 1) & 1) == 1;
}

// Doesn't check whether the reward was given before; callers need to ask HasReceived first. The
// mark is stored before the reward: mask 1 with number 3 becomes 5.
void World::GiveOnce(Player& player, Path mask, std::int64_t number, const Json& reward) {
    Change(player, Nested(mask, Number(At(player.own, mask)) | std::int64_t{1} << (number - 1)));
    GiveReward(player, reward);
}

// One copy is enough only for items whose "t" is at most LAST_WORN. Other items can pile up, and
// an unknown item is never enough.
bool World::HasEnough(const Player& player, std::int64_t skin) const {
    const Json* const item = FindThing(At(_common, {"static_skins"}), skin);
    const bool isWorn = item && Value(*item, "t") <= LAST_WORN;
    return isWorn && Number(At(player.own, {"player_skins", std::to_string(skin), "c"})) > 0;
}

std::int64_t World::GiveSkin(Player& player, std::int64_t id, std::int64_t amount) {
    // A duplicate brings energy by rarity, whatever the amount: "q" 3 gives 15. The lookup can't
    // fail here, because HasEnough is true only for an item that is in the list.
    if (HasEnough(player, id)) return 5 * Value(*FindThing(At(_common, {"static_skins"}), id), "q");
    AddSkin(player, id, amount);
    return 0;
}

void World::Spend(Player& player, std::string_view what, std::int64_t amount) {
    const std::int64_t left = player.Number(what) - amount;
    // Refusing negative amounts keeps a payment from adding to the balance. The exception leaves
    // before anything has changed.
    if (left < 0 || amount < 0)
        throw Refusal("You don't have enough " + std::string(what == "en" ? "energy" : what) + ".");
    if (amount > 0) Change(player, Nested({"player", what}, left));
}

void World::TakeSkins(Player& player, std::int64_t id, std::int64_t amount) {
    if (Number(At(player.own, {"player_skins", std::to_string(id), "c"})) < amount) {
        throw Refusal("You don't have enough of this item.");
    }
    AddSkin(player, id, -amount);
}

void World::CheckOffer(const Player& player, std::int64_t id) const {
    const Json& offer = At(player.own, {"offers", std::to_string(id)});
    if (offer.IsNull()) throw Refusal("This offer doesn't exist.");
    // An "exp" of 0 means no end, and a "lim" of 0 below means no limit. An offer is already over
    // in the second that "exp" names.
    if (Value(offer, "exp") > 0 && Value(offer, "exp") <= Now()) throw Refusal("This offer is over.");
    if (Value(offer, "lim") > 0 && Value(offer, "cnt") >= Value(offer, "lim"))
        throw Refusal("You can't buy this again.");
}

void World::GiveOffer(Player& player, std::int64_t id) {
    // Copied, because the changes below modify the tree it comes from. CheckOffer isn't called
    // here, so a purchase that is already paid for can still be delivered after the offer has
    // ended.
    const Json offer = At(player.own, {"offers", std::to_string(id)});
    Change(player, Nested({"offers", std::to_string(id), "cnt"}, Value(offer, "cnt") + 1));
    GiveReward(player, At(offer, {"rw"}));
    const Json links = At(SamplePart("store", Now()), {"chain", std::to_string(id)});
    for (const auto& [key, next] : links.Members()) {
        Json link = next;
        // All offers of a chain end at the same time.
        link.Set("exp", At(offer, {"exp"}));
        Change(player, Nested({"offers", key}, link));
    }
}

void World::AddGift(std::int64_t playerId, Json gift) {
    Player* player = FindPlayer(playerId);
    if (!player) return;
    Json reward = At(gift, {"reward"});
    gift.Remove("reward");
    // Gifts can't contain a percentage of a level, only experience.
    if (const Json* percent = reward.Find("xp_pct")) {
        reward.Set("xp", Value(reward, "xp") + XpOfPercent(*player, *percent));
    }
    Pack(gift, reward);
    // Raises the counter to the highest stored number, so that a new gift doesn't overwrite an old
    // one: with gifts 4 and 7 and a counter of 0, the new gift is 8.
    for (const auto& [key, known] : At(player->own, {"gifts"}).Members()) {
        player->lastGift = std::max(player->lastGift, Number(Json(key)));
    }
    gift.Set("ts", Now());
    if (!gift.Find("expts")) gift.Set("expts", Now() + 3 * DAY);
    if (const Json* sender = gift.Find("sender")) SendProfile(*player, Number(*sender));
    Change(*player, Nested({"gifts", std::to_string(++player->lastGift)}, std::move(gift)));
}

Json World::RewardOf(const Json& gift) {
    Json reward = Json::Object();
    for (const auto& [type, count] : AMOUNTS) {
        // A negative type becomes a huge number in this cast and fails the range check below like
        // any other unknown type.
        const auto kind = static_cast<std::size_t>(Value(gift, type));
        const std::string_view name = kind < KINDS.size() ? KINDS[kind] : "";
        // Adds up, because different types can mean the same key: 5 of type 2 and 3 of type 5 give
        // 8 "en".
        if (!name.empty()) reward.Set(name, Value(reward, name) + Value(gift, count));
    }
    Copy(gift, {"skin1", "skin2"}, reward);
    return reward;
}

void World::BeginDay(Player& player) {
    const std::int64_t next = player.Number("nj_ts");
    if (Now() < next) return;
    // Counts the missed days and moves the start past now in one step, keeping its time of day. If
    // the start was two days and five seconds ago, days is 3 and the next start lies almost a day
    // ahead. However long the absence, the daily values are reset once.
    const std::int64_t days = (Now() - next) / DAY + 1;
    Change(player,
           Json::Object(
               {{"player",
                 Json::Object({{"nj_ts", next + days * DAY}, {"dailyreward_tkn", false}, {"en_skir", 1}})}}));
    const Json offers = At(player.own, {"offers"});
    const Json chain = At(SamplePart("store", Now()), {"chain"});
    for (auto [id, offer] : offers.Members()) {
        const std::int64_t end = Value(offer, "exp");
        const bool isOver = end != 0 && end <= Now();
        if (!isOver && Text(At(offer, {"typ"})) != "DailyFree") continue;
        // AddSkin ends the offers for an item the player now owns; without this line they would be
        // renewed here.
        if (HasEnough(player, Number(At(offer, {"rw", "skin"})))) continue;
        const auto comesLater = [&id](const Json::Member& link) { return link.value.Find(id) != nullptr; };
        // An offer that follows another in a chain is withdrawn instead of renewed. GiveOffer puts
        // it back when its predecessor is bought again.
        if (std::ranges::any_of(chain.Members(), comesLater)) {
            Change(player, Nested({"offers", id, "del"}, 1));
            continue;
        }
        offer.Set("cnt", 0);
        if (isOver) offer.Set("exp", Now() + 2 * DAY);
        const bool isFlash = isOver && Text(At(offer, {"typ"})).starts_with("Flash");
        if (isFlash) offer.Set("prm", 0);
        // Send the whole offer, because the client may not have it yet.
        Change(player, Nested({"offers", id}, offer));
        // The client opens a flash offer with "prm" automatically. Only the response to the next `getoffers`
        // contains this value. Otherwise the offer would open now, and once more at the next start.
        if (isFlash) MutableAt(player.own, {"offers", id, "prm"}) = 1;
    }
    Json gifts = At(player.own, {"gifts"});
    const Json kept = gifts;
    // Loops over a copy, because removing entries from the tree being walked would disturb the
    // loop.
    for (const auto& [id, gift] : kept.Members()) {
        // Clients remove expired gifts themselves.
        if (Value(gift, "expts") <= Now()) gifts.Remove(id);
    }
    player.own.Set("gifts", gifts);
}

void World::RefillEnergy(Player& player) {
    const Json& own = At(player.own, {"player"});
    const bool hasPass = Number(At(own, {"spass", "ex"})) > Now();
    const std::int64_t interval = Number(At(_common, {"setup", hasPass ? "rate_en_pass" : "rate_en"}));
    // Without an interval, energy isn't refilled over time.
    if (interval <= 0) return;
    const std::int64_t since = Value(own, "en_ts");
    const std::int64_t energy = Value(own, "en");
    // Only whole intervals count, and "en_ts" advances by just those. With an interval of 300 and
    // 650 seconds passed, the player gets 2 points and the other 50 seconds count towards the
    // next.
    const std::int64_t points = (Now() - since) / interval;
    if (points <= 0) return;
    // Energy above the maximum, for example from rewards, is kept rather than cut down; it just
    // doesn't grow.
    const std::int64_t full = std::max(energy, Number(At(_common, {"setup", "max_en"})));
    Change(player, Json::Object({{"player", Json::Object({{"en", std::min(full, energy + points)},
                                                          {"en_ts", since + points * interval}})}}));
}

std::int64_t World::XpOfPercent(const Player& player, const Json& percent) {
    const Json& own = At(player.own, {"player"});
    const auto span = static_cast<double>(Value(own, "xp1") - Value(own, "xp0"));
    // Rounds towards zero: 10 percent of a level from 100 to 250 is 15. A percentage that isn't a
    // number counts as 0.
    return static_cast<std::int64_t>(span * percent.AsFloat().value_or(0) / 100);
}

void World::AddXp(Player& player, std::int64_t amount) {
    if (amount <= 0) return;
    const Json& own = At(player.own, {"player"});
    const std::int64_t before = Value(own, "lvl");
    const std::int64_t xp = Value(own, "xp") + amount;
    std::int64_t level = before;
    while (xp >= FirstXpOf(level + 1)) ++level;
    if (level == before) return Change(player, Nested({"player", "xp"}, xp));

    // Pays for every level gained at once: going from 4 to 6 brings 20 energy and 10 gems.
    const std::int64_t energy = 10 * (level - before);
    const std::int64_t gems = 5 * (level - before);
    Json update = Json::Object({{"player", Json::Object({{"xp", xp},
                                                         {"lvl", level},
                                                         {"lvlup_ts", Now()},
                                                         {"xp0", FirstXpOf(level)},
                                                         {"xp1", FirstXpOf(level + 1)},
                                                         {"en", Value(own, "en") + energy},
                                                         {"gems", Value(own, "gems") + gems}})}});
    // Stored before "levelup_rewards" is added, so that this key reaches the client but not the
    // saved state. Change isn't used for that reason.
    Merge(player.own, update);
    // Send the rewards in the same update as the new level. The client holds back what that update adds until
    // it has presented the new level.
    update.Set("levelup_rewards",
               Json::Object({{"en", energy},
                             {"gems", gems},
                             {"attack", Json::List({StrengthOf(before), StrengthOf(level)})},
                             {"crit", Json::List({2 * StrengthOf(before), 2 * StrengthOf(level)})}}));
    SendUpdate(player, update);
    ShowMember(player);
}

// The amount may be negative, as TakeSkins uses it. The client gets the new total.
void World::AddSkin(Player& player, std::int64_t id, std::int64_t amount) {
    const std::string key = std::to_string(id);
    const std::int64_t owned = Number(At(player.own, {"player_skins", key, "c"}));
    Change(player, Nested({"player_skins", key}, Json::Object({{"id", id}, {"c", owned + amount}})));
    if (!HasEnough(player, id)) return;
    // End offers for this item: buying it again would only bring a little energy.
    const Json offers = At(player.own, {"offers"});
    for (auto [number, offer] : offers.Members()) {
        if (Number(At(offer, {"rw", "skin"})) != id) continue;
        // CheckOffer refuses an offer whose end equals the current time, so this takes effect at
        // once.
        offer.Set("exp", Now());
        Change(player, Nested({"offers", number}, offer));
    }
}

}  // namespace server
