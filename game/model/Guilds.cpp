/*
 * Describes guilds, the guilds that the player has left and guild histories, and searches the
 * known guilds for a member. The search goes through the guilds one by one and asks each member
 * list for the id. A guild can be known without its member list, so code that walks over the
 * guilds has to check `members` before using it.
 */
#include "game/model/Guilds.h"

namespace game::model {

void Guild::Describe(framework::NodeTable& table) {
    table.AddClientSide(&Guild::id);
    table.Add("n", &Guild::name);
    table.Add("battles", &Guild::battleIds);
    table.Add("desc", &Guild::description);
    table.Add("p", &Guild::power);
    table.Add("c", &Guild::country);
    table.Add("members", &Guild::members);
    table.Add("m", &Guild::membersCount);
    table.Add("banner", &Guild::banner);
    table.Add("reqlvl", &Guild::reqLevel);
    table.Add("all_msg_ts", &Guild::gmMessageCooldownTs);
    table.Add("pin_exp", &Guild::pinExpiredTs);
    table.Add("pin_msg", &Guild::pinMessage);
    table.Add("div", &Guild::division);
    table.Add("open", &Guild::isOpen);
    table.Add("my_c_cnt", &Guild::membersFromMyCountryCount);
}

GuildType Guild::GuildType() const {
    // Only a value of exactly 0 closes the guild; a missing value or any other number leaves it
    // open.
    return isOpen && isOpen->Value() == 0 ? GuildType::Close : GuildType::Open;
}

Guilds::Guilds() {
    UseLastUpdatedFields();
}

std::vector<std::shared_ptr<Guild>> Guilds::GetAll() const {
    std::vector<std::shared_ptr<Guild>> guilds;
    for (const auto& [id, guild] : Value()) guilds.push_back(guild);
    return guilds;
}

std::shared_ptr<GuildMember> Guilds::FindGuildMember(std::int64_t id) const {
    const auto guild = FindGuildByGuildMember(id);
    // `members` needs no check here, because FindGuildByGuildMember returns only guilds whose list
    // is set and contains the id.
    return guild ? guild->members->GetMember(id) : nullptr;
}

std::shared_ptr<Guild> Guilds::FindGuildByGuildMember(std::int64_t id) const {
    if (id == 0) return nullptr;
    // A guild without a member list can't match, even if the player belongs to it.
    for (const auto& [guildId, guild] : Value())
        if (guild->members && guild->members->Find(id)) return guild;
    return nullptr;
}

// Guilds whose member list is null have nothing to mark and are skipped.
void Guilds::MarkAllGuildMembersDirty() {
    for (const auto& [id, guild] : Value())
        if (guild->members) guild->members->BeginMentions();
}

void GuildLeft::Describe(framework::NodeTable& table) {
    table.Add("id", &GuildLeft::id);
    table.Add("ts", &GuildLeft::timestamp);
}

std::int64_t GuildLeft::BlockEndTimestamp() const {
    constexpr std::int64_t WEEK_IN_SECONDS = 604800;
    // The block lasts seven days: leaving at 1000000 gives an end of 1604800.
    return ValueOf(timestamp) + WEEK_IN_SECONDS;
}

std::shared_ptr<GuildLeft> GuildsLeft::GetBlockedInfo(std::int64_t guildId,
                                                      std::int64_t currentTimestamp) const {
    // The first entry with this id decides, and later ones aren't looked at. The end itself still
    // counts as blocked: with an end of 1604800, the entry is returned at 1604800 and null at
    // 1604801.
    for (const auto& guild : Value()) {
        if (ValueOf(guild->id) != guildId) continue;
        return guild->BlockEndTimestamp() >= currentTimestamp ? guild : nullptr;
    }
    return nullptr;
}

void GuildHistoryTrophy::Describe(framework::NodeTable& table) {
    table.Add("s", &GuildHistoryTrophy::seasonNo);
    table.Add("d", &GuildHistoryTrophy::divisionNo);
}

void GuildHistoryTopPlayer::Describe(framework::NodeTable& table) {
    table.Add("pl", &GuildHistoryTopPlayer::id);
    table.Add("killed", &GuildHistoryTopPlayer::killed);
    table.Add("mvps", &GuildHistoryTopPlayer::mvps);
    table.Add("seasons", &GuildHistoryTopPlayer::seasons);
}

// Both lists start as null, which differs from an empty list, so readers have to check each one
// before use.
void GuildHistory::Describe(framework::NodeTable& table) {
    table.Add("trophies", &GuildHistory::trophies);
    table.Add("top3", &GuildHistory::topPlayers);
}

}  // namespace game::model
