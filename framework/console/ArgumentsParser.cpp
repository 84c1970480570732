/*
 * Matches typed words to a command's parameters by position, after checking their number. The
 * first word that can't be converted ends the parsing and empties `parsed`, so a caller never gets
 * only some of the values.
 */
#include "framework/console/ArgumentsParser.h"

#include <algorithm>

#include "framework/core/Format.h"

namespace framework {

bool ArgumentsParser::Parse(std::span<const std::string> args, std::span<const CommandArg> argsDefinition,
                            std::vector<Json>& parsed, std::string& error) {
    parsed.clear();
    error.clear();
    const auto required =
        static_cast<std::size_t>(std::ranges::count(argsDefinition, true, &CommandArg::isRequired));
    // With one required and one optional parameter, 1 or 2 words pass, while 0 or 3 are an error.
    if (args.size() < required || args.size() > argsDefinition.size()) {
        error = SafeFormat("wrong number of arguments, expected {0}, current {1}", argsDefinition.size(),
                           args.size());
        return false;
    }
    for (std::size_t i = 0; i < args.size(); ++i) {
        const CommandArg& definition = argsDefinition[i];
        parsed.push_back(definition.convert ? definition.convert(args[i]) : Json(args[i]));
        // Null is how a converter reports a word that it can't convert.
        if (!parsed.back().IsNull()) continue;
        parsed.clear();
        error = "wrong argument " + definition.name + ": " + args[i] + "\n" + definition.description;
        return false;
    }
    return true;
}

}  // namespace framework
