#pragma once

/// The link between the player's account and Facebook, and the friends there who also play the game.
namespace client::FacebookConnection {

/// Whether the player is signed in to Facebook on this device and the server knows about a linked account.
bool IsLinked();
/// Requests the friends who also play, if the accounts are linked. Until the server has received the player's
/// list of friends in this run of the game, the request also contains that list.
void GetFriends();

}  // namespace client::FacebookConnection
