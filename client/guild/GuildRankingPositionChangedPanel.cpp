/*
 * Animates a change of rank as one row gliding over the list of the other members. Setup draws the
 * old ranking, with the player's row placed over an open gap. PlayAnimation, started by OnEnable,
 * then renumbers the rows, opens the gap at the new position while the old one closes, and moves
 * the row across. The player's row takes its place from the markers, not from the member slots.
 * Setup must have stored the positions and members before the routine goes on after its first
 * frame.
 */
#include "client/guild/GuildRankingPositionChangedPanel.h"

#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/ui/ScrollTools.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"

namespace client {

using game::model::GuildMember;

namespace {

constexpr float GAP_HEIGHT = 85;
/// How long players can look for themselves in the list before their row moves.
constexpr float SECONDS_BEFORE_MOVE = 0.6f;
constexpr float GAP_SECONDS = 0.5f;
// Longer than GAP_SECONDS, so the row still glides for 0.5 seconds after the gaps have settled.
constexpr float MOVE_SECONDS = 1;

}  // namespace

void GuildRankingPositionChangedPanel::Describe(engine::Descriptor<GuildRankingPositionChangedPanel>& d) {
    using Panel = GuildRankingPositionChangedPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_guildBanner, &Panel::_guildName, &Panel::_playerSlot,
                     &Panel::_oldPositionMarker, &Panel::_newPositionMarker, &Panel::_scroll, &Panel::_snap,
                     &Panel::_slots>();
}

void GuildRankingPositionChangedPanel::Setup(const GuildRankingPositionChangedPanelConfig& config) {
    _oldPosition = config.oldPosition;
    _newPosition = config.newPosition;
    const auto guild = FindGuild(MyGuildId());
    _guildBanner->ShowGuild(guild.get());
    _guildName->SetText(NameOf(guild.get()));
    FindMembers();

    // Stop tweens of an earlier run, which would go on changing the gaps and the row set up below.
    // MovePlayer ties its tween to the panel, hence `this`.
    for (const engine::Object* const moving : std::initializer_list<const engine::Object*>{
             this, _oldPositionMarker.Get(), _newPositionMarker.Get()})
        engine::tween::KillAll(*moving);
    ShowMembers(_oldPosition, false);
    _playerSlot->Setup(_playerMember.get(), _oldPosition, Change::None);
    // PlayAnimation switches this marker off at its end, so a repeated Setup has to bring it back.
    _oldPositionMarker->Owner().SetActive(true);
    OrderMarkers();
    SetupPlayerOnOldPosition();
}

void GuildRankingPositionChangedPanel::OnEnable() {
    StartRoutine(PlayAnimation());
}

void GuildRankingPositionChangedPanel::FindMembers() {
    const auto guild = FindGuild(MyGuildId());
    _members.clear();
    if (guild && guild->members) _members = guild->members->GetMembers();
    const auto player = std::ranges::find(_members, MyId(), &GuildMember::id);
    // Null if the player isn't in the list; the erase below then removes nothing.
    _playerMember = player == _members.end() ? nullptr : *player;
    std::erase(_members, _playerMember);
}

void GuildRankingPositionChangedPanel::ShowMembers(int freePosition, bool marksPassed) {
    const auto setup = [&](GuildRankingPositionSlot& slot, int i) {
        // Skip the free position: if it is 3, the indexes 0, 1 and 2 become the positions 1, 2 and
        // 4.
        const int position = i + 1 + (i + 1 >= freePosition);
        // After a rise from 5 to 2, this marks positions 3 to 5. After a fall the range is empty,
        // so no row is marked.
        const bool wasPassed = marksPassed && position >= _newPosition && position <= _oldPosition;
        slot.Setup(_members[static_cast<std::size_t>(i)].get(), position,
                   wasPassed ? Change::Down : Change::None);
    };
    _slots->RebuildSlots<GuildRankingPositionSlot>(static_cast<int>(_members.size()), setup);
    // Draw the player's row in front of the rows that it passes.
    _playerSlot->Owner().SetAsLastSibling();
}

void GuildRankingPositionChangedPanel::OrderMarkers() {
    const bool isUp = _newPosition < _oldPosition;
    engine::Node& upper = (isUp ? _newPositionMarker : _oldPositionMarker)->Owner();
    engine::Node& lower = (isUp ? _oldPositionMarker : _newPositionMarker)->Owner();
    // Move the upper marker to the top first. If it were below the lower marker, moving it up would shift the
    // lower one.
    upper.SetSiblingIndex(0);
    // The upper marker counts as one of the nodes before this one. For positions 2 and 5, the
    // lower marker gets index 5, behind four rows and the upper marker, which then goes to index
    // 1, behind one row.
    lower.SetSiblingIndex(std::max(_oldPosition, _newPosition));
    upper.SetSiblingIndex(std::max(0, std::min(_oldPosition, _newPosition) - 1));
}

void GuildRankingPositionChangedPanel::SetupPlayerOnOldPosition() {
    _oldPositionMarker->SetPreferredSize(1, GAP_HEIGHT);
    _newPositionMarker->SetPreferredSize(1, 0);
    // The marker's position is read next, so the layout must already reflect the new gap sizes.
    engine::layout::RebuildNow(Owner());
    _playerSlot->Owner().SetLocalPosition(_oldPositionMarker->Owner().LocalPosition());
    ScrollToPlayer();
}

engine::Routine GuildRankingPositionChangedPanel::PlayAnimation() {
    co_await engine::NextFrame();
    SetupPlayerOnOldPosition();
    co_await engine::Seconds(SECONDS_BEFORE_MOVE);
    ShowMembers(_newPosition, true);
    _playerSlot->Setup(_playerMember.get(), _newPosition,
                       _newPosition < _oldPosition ? Change::Up : Change::Down);
    engine::tween::PreferredSize(*_newPositionMarker, {0, GAP_HEIGHT}, GAP_SECONDS);
    engine::tween::PreferredSize(*_oldPositionMarker, {0, 0}, GAP_SECONDS);
    MovePlayer();
    co_await engine::Seconds(GAP_SECONDS);
    _oldPositionMarker->Owner().SetActive(false);
}

void GuildRankingPositionChangedPanel::MovePlayer() {
    // Read the new gap's position in each frame: it can move while this gap opens and the old one closes.
    const auto show = [this, start = _playerSlot->Owner().LocalPosition()](float way) {
        const engine::Vec3 end = _newPositionMarker->Owner().LocalPosition();
        // Because `way` ends at 1, the row lands exactly on the marker, even if `end` has shifted
        // since the first frame.
        _playerSlot->Owner().SetLocalPosition(start + (end - start) * way);
        ScrollToPlayer();
    };
    engine::tween::Value<float>(
        *this, [] { return 0.0f; }, show, 1, MOVE_SECONDS)
        .SetEase(engine::Ease::InOutCubic);
}

void GuildRankingPositionChangedPanel::ScrollToPlayer() {
    const float center = framework::ScrollTools::GetVerticalCenter(_scroll.Get(), &_playerSlot->Owner());
    _snap->SnapVertical(center, true);
}

}  // namespace client
