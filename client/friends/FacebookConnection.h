#pragma once

/// The link between the player's account and Facebook, and the friends there who also play the game.
namespace client::FacebookConnection {

/// Whether the player is signed in to Facebook on this device and the server knows about a linked account.
bool IsLinked();
/// Requests the friends who also play. Sends the server the player's list of friends, until this has worked
/// once since the game was started.
void GetFriends();

}  // namespace client::FacebookConnection
