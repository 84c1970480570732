#pragma once

#include <string_view>

namespace engine {

/// Replaces the scene's content with that of "scenes/NAME", except for nodes that are kept across scenes. The
/// root node in the file is only a group: its children become the new top nodes and wake together. Returns
/// false and changes nothing if the scene can't be loaded.
bool LoadScene(std::string_view name);
/// Adds the content of a scene file to the existing nodes.
bool AddScene(std::string_view name);

}  // namespace engine
