/*
 * Cuts a frame into views of its own characters, which must outlive the result.
 */
#include "framework/websockets/SplitMessages.h"

#include <algorithm>

namespace framework {

std::vector<std::string_view> SplitMessages(std::string_view frame, std::string_view separator) {
    std::vector<std::string_view> messages;
    while (!frame.empty()) {
        const std::size_t end =
            separator.empty() ? frame.size() : std::min(frame.find(separator), frame.size());
        if (end > 0) messages.push_back(frame.substr(0, end));
        // The last message may have no separator after it, hence the limit.
        frame.remove_prefix(std::min(end + separator.size(), frame.size()));
    }
    return messages;
}

}  // namespace framework
