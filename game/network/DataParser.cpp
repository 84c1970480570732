/*
 * Splits a frame from the server into its updates and reads each one into a tree of its own.
 */
#include "game/network/DataParser.h"

#include "framework/core/SecretMask.h"
#include "framework/databinding/Root.h"
#include "framework/websockets/SplitMessages.h"
#include "game/model/Root.h"

namespace game {

using framework::MaskSecrets;

model::NetworkResponse DataParser::Parse(std::string_view frame) const {
    model::NetworkResponse response;
    for (const std::string_view update : framework::SplitMessages(frame, SEPARATOR)) {
        // The `try` is inside the loop, so a malformed update costs only itself: if the second of
        // three fails, the first and third are still returned.
        try {
            if (auto root = framework::ReadTree<model::Root>(update)) {
                response.dataUpdates.push_back(std::move(root));
            } else {
                _logger->Error("cannot parse data", {MaskSecrets(update)});
            }
        } catch (const std::exception& e) {
            _logger->Error("error parsing json: \n" + MaskSecrets(e.what()), {MaskSecrets(update)});
        }
    }
    return response;
}

}  // namespace game
