#pragma once

/// The player's friends elsewhere, as far as they concern the game.
namespace client::FacebookConnection {

/// Whether the player is signed in there on this device, and that account is linked to the player's own.
bool IsLinked();
/// Tells the server who the friends are, once in a run; it answers with those who play.
void GetFriends();

}  // namespace client::FacebookConnection
