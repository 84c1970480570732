#pragma once

#include <cstdint>
#include <string_view>

#include "engine/data/Json.h"

namespace server {

/// The town of Tarnwick on one of its evenings, in the shape of the state tree: what a player finds who logs
/// in as Wren of the Night Owls. `now` is the server's time in seconds; in the files "@now-3600" is an hour
/// earlier. Addresses of pictures begin with `http`, which the files call "@http".
engine::Json SampleWorld(std::int64_t now, std::string_view http = "http://127.0.0.1");

/// One file of `server/world`. Apart from the world stand "replies", with an example of every node that comes
/// only as an answer or a notice, "newcomer", "smalltalk" and "pictures".
engine::Json SamplePart(std::string_view name, std::int64_t now, std::string_view http = "http://127.0.0.1");

}  // namespace server
