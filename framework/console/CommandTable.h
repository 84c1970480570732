#pragma once

#include <initializer_list>
#include <string_view>
#include <type_traits>
#include <utility>

#include "framework/console/Command.h"
#include "framework/core/Converter.h"
#include "framework/core/Format.h"

namespace framework {

/// Converts a typed word to a parameter of a command's function. `std::optional` parameters may be omitted.
template <class T>
struct CommandParameter {
    static constexpr bool IS_REQUIRED = true;

    static Json Check(const Json& word) { return Converter::TryConvert<T>(word) ? word : Json(); }
    static T Take(const Json& word) { return Converter::ConvertToObject<T>(word); }
};
template <class T>
struct CommandParameter<std::optional<T>> : CommandParameter<T> {
    static constexpr bool IS_REQUIRED = false;

    static std::optional<T> Take(const Json& word) { return Converter::TryConvert<T>(word); }
};

/// A function that developers can call from the console. Its parameters are the command's arguments, and its
/// return value is printed.
class CommandRow {
public:
    template <class R, class... Parameters>
    CommandRow(std::string_view alias, R (*function)(Parameters...),
               std::initializer_list<std::string_view> names = {})
        : _alias(alias), _execute([function](std::span<const Json> args) {
              return Call(function, args, std::index_sequence_for<Parameters...>());
          }) {
        std::vector<std::string> all(names.begin(), names.end());
        all.resize(sizeof...(Parameters));
        [[maybe_unused]] auto name = all.begin();
        (_arguments.push_back(Argument<std::remove_cvref_t<Parameters>>(*name++)), ...);
    }

    CommandPtr Create(std::string_view prefix) const {
        return std::make_shared<Command>(std::string(prefix) + _alias, "", _arguments, _execute);
    }

private:
    template <class T>
    static CommandArg Argument(const std::string& name) {
        return {.name = name,
                .description = {},
                .isRequired = CommandParameter<T>::IS_REQUIRED,
                .convert = &CommandParameter<T>::Check};
    }

    template <class R, class... Parameters, std::size_t... PLACES>
    static ICommand::Result Call(R (*function)(Parameters...), [[maybe_unused]] std::span<const Json> args,
                                 std::index_sequence<PLACES...>) {
        const auto call = [&] {
            return function(CommandParameter<std::remove_cvref_t<Parameters>>::Take(
                PLACES < args.size() ? args[PLACES] : Json())...);
        };
        if constexpr (std::is_void_v<R>) {
            call();
            return std::nullopt;
        } else if constexpr (std::convertible_to<R, ICommand::Result>) {
            return call();
        } else {
            return ToText(call());
        }
    }

    std::string _alias;
    std::vector<CommandArg> _arguments;
    Command::Delegate _execute;
};

/// Creates the commands of one subject. `prefix` is added to the front of their names:
///
///     CommandTable("audio.", {{"info", Info}, {"music", SwitchMusic, {"enabled"}}})
inline std::vector<CommandPtr> CommandTable(std::string_view prefix, std::initializer_list<CommandRow> rows) {
    std::vector<CommandPtr> commands;
    for (const CommandRow& row : rows) commands.push_back(row.Create(prefix));
    return commands;
}

}  // namespace framework
