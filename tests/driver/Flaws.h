#pragma once

#include <string>
#include <vector>

namespace engine {

class Node;

/// What a player would complain about in this part of the screen as it is now, one sentence each: texts that
/// are cut, don't fit, are too small or lie on each other, and buttons that are too small for a finger, lie
/// on each other or reach under a notch. A text that ends in an ellipsis is meant to.
std::vector<std::string> FindFlaws(Node& root);

}  // namespace engine
