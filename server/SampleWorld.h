#pragma once

#include <cstdint>
#include <string_view>

#include "engine/data/Json.h"

namespace server {

/// Returns the town of Tarnwick on a sample evening, in the form of the state tree, as the player Wren of the
/// Night Owls sees it after the login. `now` is the server's time in seconds; in the files, "@now-3600" is an
/// hour earlier. `http` replaces "@http" at the beginning of addresses.
engine::Json SampleWorld(std::int64_t now, std::string_view http = "http://127.0.0.1");

/// Returns one file of `server/world`. Some of them aren't part of the sample world, such as "newcomer",
/// "smalltalk", "pictures", and "replies", which has examples of nodes from responses and notices.
engine::Json SamplePart(std::string_view name, std::int64_t now, std::string_view http = "http://127.0.0.1");

}  // namespace server
