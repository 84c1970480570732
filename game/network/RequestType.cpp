/*
 * Keeps the list of requests and turns values into messages. Each `RequestType` adds itself to a
 * shared table when constructed. Loosely typed values go through `TryCreate`, which checks and
 * converts them before it calls `Create`; typed calls go to `Create` directly.
 */
#include "game/network/RequestType.h"

#include <ranges>

namespace game {
namespace {

std::vector<const RequestType*>& Table() {
    // Built on first use, so requests that are constructed during static initialization can
    // register whatever the order of the source files.
    static std::vector<const RequestType*> table;
    return table;
}

}  // namespace

std::span<const RequestType* const> RequestType::All() {
    return Table();
}

std::optional<NetworkMessage> RequestType::TryCreate(std::span<const framework::Json> values) const {
    std::vector<framework::Json> converted;
    for (const RequestParameter& parameter : _parameters) {
        if (!parameter.convert) continue;
        // One value is added per convertible parameter, so the size of `converted` is also the
        // index of the next given value. Values missing at the end count as null, and surplus ones
        // are ignored.
        const framework::Json given =
            converted.size() < values.size() ? values[converted.size()] : framework::Json();
        converted.push_back(given.IsNull() ? given : parameter.convert(given));
        const bool isMissing = given.IsNull() && parameter.isOptional;
        // Null passes only if the caller gave null for an optional parameter. A given value that
        // doesn't fit is rejected even there.
        if (converted.back().IsNull() && !isMissing) return std::nullopt;
    }
    return Create(converted);
}

RequestType::RequestType(std::string_view name, RequestGroup group, std::string_view task, bool isBlocking,
                         std::vector<RequestParameter> parameters)
    : _name(name), _group(group), _task(task), _isBlocking(isBlocking), _parameters(std::move(parameters)) {
    // The table keeps this address for good, so the object must live as long as the table is used.
    Table().push_back(this);
}

NetworkMessage RequestType::Create(std::span<const framework::Json> values) const {
    NetworkMessage message(_group, _task, _isBlocking);
    auto next = values.begin();
    for (const RequestParameter& parameter : _parameters) {
        // The iterator isn't checked, so `values` must hold one entry for each parameter with a
        // `convert` function.
        const framework::Json given = parameter.convert ? *next++ : framework::Json();
        message.Add(parameter.key, parameter.write ? parameter.write(given) : given);
    }
    return message;
}

framework::Json RequestValue<std::string_view>::Convert(const framework::Json& value) {
    const std::optional<std::string> text = framework::Converter::ToText(value);
    return text ? framework::Json(*text) : framework::Json();
}

framework::Json ConvertList(const framework::Json& value, bool (*fits)(const framework::Json& piece)) {
    const std::optional<std::string> text = framework::Converter::ToText(value);
    if (!text) return {};
    // "1,x,3" as a list of integers fails at "x", and the whole list is refused.
    for (const auto piece : std::views::split(*text, ','))
        if (!fits(std::string(piece.begin(), piece.end()))) return {};
    return *text;
}

}  // namespace game
