#pragma once

#include <string_view>

namespace engine {

/// Replaces the scene's content by that of "scenes/name"; nodes that are kept across scenes stay. The file's
/// root only groups the new top nodes, which wake together. False, and nothing changes, when the scene can't
/// be loaded.
bool LoadScene(std::string_view name);
/// Adds to what is there.
bool AddScene(std::string_view name);

}  // namespace engine
