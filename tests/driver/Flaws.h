#pragma once

#include <string>
#include <vector>

namespace engine {

class Node;

/// Returns what a player would complain about in this part of the screen as it is now, one sentence each:
/// texts that are cut off, don't fit, are too small to read or overlap each other, and buttons or other
/// controls that are too small for a finger, overlap each other or extend beyond the safe area, for example
/// under a notch. Texts that are set to end in an ellipsis may be cut off, and rows of lists may be under the
/// gesture bar as long as the player can scroll them above it.
std::vector<std::string> FindFlaws(Node& root);

}  // namespace engine
