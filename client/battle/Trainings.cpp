/*
 * Builds the three trainings and answers questions about them by id. They live in one static list
 * of shared pointers, which `Create` replaces as a whole, while anyone who still holds an old
 * training keeps it alive. The lookups go through `Find` and have a fallback for unknown ids.
 * Scores and clocks are changed on the shared objects themselves, so every holder sees the change.
 */
#include "client/battle/Trainings.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Guilds.h"
#include "game/model/ItemConfigs.h"

namespace client {

namespace {

using Fighter = game::model::BattleData::Fighter;

constexpr std::int64_t SKIRMISH_SECONDS = 60;
// Training, guild and fighter ids are looked up separately, so -1 can occur in all three.
constexpr std::int64_t DUMMIES_GUILD = -1;
// The most members per team, apart from the player, that are marked as `lineOwner`.
constexpr int LINE_OWNERS = 2;

std::vector<Trainings::Training>& List() {
    static std::vector<Trainings::Training> list;
    return list;
}

Fighter OwnerOfLine(std::int64_t id, std::string name) {
    return {.id = id, .name = std::move(name), .lineOwner = true};
}

Fighter Dummy(std::int64_t id) {
    auto* const localization = GameServices::Localization();
    return OwnerOfLine(id, localization ? localization->Translate("T_DUMMY") : "");
}

Fighter Me() {
    return OwnerOfLine(MyId(), FindPerson(MyId()).name);
}

Fighter GuildMaster() {
    const auto master = Trainings::GetGuildMaster();
    // If the master is unknown, a nameless fighter with id 0 takes the place, so the team still
    // has two fighters.
    return master ? OwnerOfLine(master->id, master->Name().value_or("")) : OwnerOfLine(0, "");
}

}  // namespace

void Trainings::Create() {
    using namespace game::model;
    // Fields that aren't named keep their defaults, so each training starts at step 1 with nothing
    // displayed. Only the third has a clock, and its teams come from guilds 0 and -1.
    const TrainingData trainings[] = {
        {.id = FIRST_TRAINING,
         .levelUpStepNo = 10,
         .goal = TrainingGoal{std::make_shared<SkinItemConfig>(TRAINING_SWORD, 1), 2000},
         .team1 = {Me()},
         .team2 = {Dummy(-1)}},
        {.id = SECOND_TRAINING,
         .levelUpStepNo = 12,
         .goal = TrainingGoal{std::make_shared<GemItemConfig>(2), 20000},
         .team1 = {Me(), GuildMaster()},
         .team2 = {Dummy(-1), Dummy(-11)}},
        {.id = THIRD_TRAINING,
         .lineIndex = SKIRMISH_LINE,
         .skirmish = std::make_shared<TrainingSkirmish>(SKIRMISH_SECONDS, DUMMIES_GUILD),
         .team1 = CreateFighters(0, {600, 1000}),
         .team2 = CreateFighters(DUMMIES_GUILD, {800, 2000})},
    };
    List().clear();
    for (const TrainingData& training : trainings) List().push_back(std::make_shared<TrainingData>(training));
}

const std::vector<Trainings::Training>& Trainings::Get() {
    return List();
}

// An id of 0 finds nothing, since all trainings have negative ids. Callers can pass it for "no
// battle".
Trainings::Training Trainings::Find(std::int64_t id) {
    const auto found = std::ranges::find(List(), id, [](const Training& training) { return training->id; });
    return found == List().end() ? nullptr : *found;
}

const Fighter* Trainings::GetFighter(std::int64_t battleId, std::int64_t fighterId) {
    const Training training = Find(battleId);
    if (!training) return nullptr;
    for (const auto* const team : {&training->team1, &training->team2}) {
        const auto found = std::ranges::find(*team, fighterId, &Fighter::id);
        // Points into the team's vector, so it is valid only while the training exists and the
        // vector isn't changed.
        if (found != team->end()) return &*found;
    }
    return nullptr;
}

bool Trainings::AchievedGoal(std::int64_t id, bool checkDisplayed) {
    const Training training = Find(id);
    if (!training || !training->goal) return false;
    const std::int64_t score = checkDisplayed ? training->displayedScore : training->CurrentScore();
    // Reaching the goal exactly is enough: 2000 points suffice for the first training.
    return score >= training->goal->points;
}

std::int32_t Trainings::StepNo(std::int64_t id) {
    const Training training = Find(id);
    return training ? training->stepNo : 0;
}

void Trainings::FinishBattle(std::int64_t id) {
    const Training training = Find(id);
    if (training && training->skirmish) training->skirmish->FinishSkirmish();
}

bool Trainings::IsBattleFinished(std::int64_t id) {
    const Training training = Find(id);
    // Without a clock the end is 0, which is long past. Before the start it lies the whole
    // duration ahead, so the battle isn't finished.
    const std::int64_t end = training && training->skirmish ? training->skirmish->EndTimestamp() : 0;
    // Stricter than `HasEnded`: at the end second itself this is still false.
    return end < GameServices::GetCurrentTimestamp();
}

std::shared_ptr<game::model::GuildMember> Trainings::GetGuildMaster() {
    return FindMyGuildMaster();
}

TrainingData::Team Trainings::CreateFighters(std::int64_t guildId, std::pair<int, int> pointsRange) {
    const auto guild = FindGuild(guildId);
    TrainingData::Team fighters;
    if (!guild || !guild->members) return fighters;
    // The distribution includes both ends, hence the -1: {600, 1000} gives 600 to 999. The range
    // must contain at least one number.
    std::uniform_int_distribution points(pointsRange.first, pointsRange.second - 1);
    int ownersLeft = LINE_OWNERS;
    for (const auto& member : guild->members->GetMembers()) {
        const bool isMe = member->id == MyId();
        const std::int64_t score = isMe ? 0 : points(Random());
        fighters.push_back({.id = member->id,
                            .currentScore = score,
                            .previousScore = score,
                            .name = member->Name().value_or(""),
                            .lineOwner = !isMe && ownersLeft-- > 0});
    }
    return fighters;
}

std::mt19937& Trainings::Random() {
    // Seeded on the first call. Callers share this one generator, so each draw continues the same
    // sequence.
    static std::mt19937 random(std::random_device{}());
    return random;
}

}  // namespace client
