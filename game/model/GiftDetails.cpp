/*
 * Maps a battle's keyed reward data onto six typed nodes and hands them out as one list in a fixed
 * order.
 */
#include "game/model/GiftDetails.h"

namespace game::model {

void GiftDetailsReward::Describe(framework::NodeTable& table) {
    table.Add("xp", &GiftDetailsReward::xp);
    table.Add("en", &GiftDetailsReward::energy);
    table.Add("spass", &GiftDetailsReward::seasonPoints);
}

bool GiftDetailsReward::HasAnyRewards() const {
    return ValueOf(xp) > 0 || ValueOf(energy) > 0 || ValueOf(seasonPoints) > 0;
}

void GiftDetails::Describe(framework::NodeTable& table) {
    table.Add("Battle", &GiftDetails::battle);
    table.Add("WinBattle", &GiftDetails::winBattle);
    table.Add("Line1st", &GiftDetails::lineFirst);
    table.Add("Line2nd", &GiftDetails::lineSecond);
    table.Add("Tank", &GiftDetails::tank);
    table.Add("Champion", &GiftDetails::champion);
}

// The order matches that of GetAllOrDefaults, so an index means the same achievement in both
// lists.
GiftDetails::Rewards GiftDetails::GetAll() const {
    return {battle, winBattle, lineFirst, lineSecond, tank, champion};
}

GiftDetails::Rewards GiftDetails::GetAllOrDefaults() const {
    // T is the field's own class, not the abstract base, so a placeholder still returns the right
    // TypeTag. It is created anew on each call and isn't stored in the field.
    const auto orDefault = []<class T>(const std::shared_ptr<T>& reward) {
        return reward ? reward : std::make_shared<T>();
    };
    return {orDefault(battle),     orDefault(winBattle), orDefault(lineFirst),
            orDefault(lineSecond), orDefault(tank),      orDefault(champion)};
}

}  // namespace game::model
