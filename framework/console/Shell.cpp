/*
 * Splits a typed line into words, looks up the commands that its first word may mean, and then
 * runs, completes or masks the line. Running first stores the line in the history without its
 * secrets and then reads the original text again, so that the command still gets them. Only a
 * single match is run, after its arguments have been parsed. The shell also adds two commands of
 * its own to the shared gatherer, which describe and search the commands found there.
 */
#include "framework/console/Shell.h"

#include <algorithm>

#include "framework/console/ArgumentsParser.h"
#include "framework/console/HelpGenerator.h"
#include "framework/console/HistoryStorage.h"
#include "framework/console/TypedSecrets.h"
#include "framework/console/UserInputSplitter.h"
#include "framework/core/KnownSecrets.h"
#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

// The file is cut to this many lines only when the shell is created, so it can grow longer during
// a run.
constexpr std::size_t MAX_HISTORY_STORED = 100;

std::string JoinNames(std::span<const CommandPtr> commands) {
    std::string names;
    for (const CommandPtr& command : commands) names += (names.empty() ? "" : "\n") + command->Name();
    return names;
}

// Needs at least one command. The view starts as the first name and can only shrink:
// "game.reconnect" and "game.restart" leave "game.re".
std::string CommonBeginning(std::span<const CommandPtr> commands) {
    std::string_view common = commands.front()->Name();
    for (const CommandPtr& command : commands) {
        const auto differs = std::ranges::mismatch(common, command->Name()).in1;
        common = common.substr(0, static_cast<std::size_t>(differs - common.begin()));
    }
    return std::string(common);
}

// Changes ASCII letters only. All other bytes stay as they are, so a search for them depends on
// their case.
std::string ToLower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return text;
}

// Expects `lowerCaseText` to be in lower case already, since only the command's own texts are
// lowered here. An empty text is found in every command.
bool Mentions(const ICommand& command, const std::string& lowerCaseText) {
    const auto has = [&](const std::string& text) {
        return ToLower(text).find(lowerCaseText) != std::string::npos;
    };
    return has(command.Name()) || has(command.Description()) ||
           std::ranges::any_of(command.Arguments(),
                               [&](const CommandArg& arg) { return has(arg.name) || has(arg.description); });
}

/// Creates a command that takes one string and prints its output itself.
CommandPtr TextCommand(std::string name, std::string description, CommandArg argument,
                       std::function<void(const std::string& text)> run) {
    const auto execute = [run = std::move(run)](std::span<const Json> args) {
        // An optional argument that was left out becomes an empty string, so a plain "help"
        // reaches `PrintHelp` as a request for all commands.
        run(args.empty() ? "" : *args[0].AsText());
        return std::nullopt;
    };
    return std::make_shared<Command>(std::move(name), std::move(description),
                                     std::vector{std::move(argument)}, execute);
}

}  // namespace

Shell::Shell(ILogger& logger, ICommandGatherer& commandGatherer, IConsoleOutput& consoleOutput,
             IFileStorage* fileStorage)
    : _logger(logger.GetWrapper("SHELL")),
      _commandGatherer(commandGatherer),
      _consoleOutput(consoleOutput),
      _history(std::make_unique<HistoryStorage>(fileStorage, MAX_HISTORY_STORED)) {
    _commandGatherer.AddCommand(
        TextCommand("help", "print info about all available commands",
                    {.name = "command", .description = "help for specific command", .isRequired = false},
                    [this](const std::string& command) { PrintHelp(command); }));
    _commandGatherer.AddAlias("help", "h");
    _commandGatherer.AddAlias("help", "?");
    _commandGatherer.AddCommand(TextCommand("search", "searches for text in command name or description",
                                            {.name = "text", .description = "text to look for"},
                                            [this](const std::string& text) { PrintSearch(text); }));
    _commandGatherer.AddAlias("search", "s");
    _commandGatherer.AddAlias("search", "!");
}

void Shell::Execute(std::string_view text) {
    // The history is stored in a file, so remove the secrets. Don't put "***" in their place: a recalled line
    // could then be run by mistake.
    _history.Add(std::string(StringExtensions::Trim(ReplaceSecrets(text, ""))));
    if (text.empty()) return;
    const Line line = Read(text);
    // A line of nothing but spaces gets here: it isn't empty, and yet it has no words.
    if (line.words.empty()) return _logger->Warning("cannot split command string", {std::string(text)});
    if (line.found.empty()) return Print(Priority::Error, "command not found: " + std::string(text));
    if (line.found.size() > 1) return Print(Priority::Info, JoinNames(line.found));
    const ICommand& command = *line.found.front();
    const std::string& name = line.words.front();
    // The lookup goes by the beginning of a name, so "hel" may find "help" alone. That isn't
    // enough to run it.
    if (name == command.Name() || _commandGatherer.IsAlias(command.Name(), name)) Run(command, line.words);
}

std::string Shell::AutoComplete(std::string_view text) {
    const Line line = Read(text);
    if (line.found.empty()) return std::string(text);
    if (line.found.size() > 1) {
        Print(Priority::Info, JoinNames(line.found));
        return CommonBeginning(line.found);
    }
    const std::string& name = line.words.front();
    std::string completed(text);
    // Only the name is replaced, right where it stands, so quotes and arguments survive: if "help"
    // is the only match, "hel foo" becomes "help foo".
    completed.replace(completed.find(name), name.size(), line.found.front()->Name());
    // The space after a lone name lets the first argument be typed at once.
    return line.words.size() > 1 ? completed : completed + " ";
}

std::string Shell::MaskSecrets(std::string_view text) {
    return ReplaceSecrets(text, "***");
}

// `found` is empty whenever `words` is, so a caller that has checked `found` may use the first
// word.
Shell::Line Shell::Read(std::string_view text) {
    Line line{.words = UserInputSplitter::Split(text), .found = {}};
    if (!line.words.empty()) line.found = _commandGatherer.GetCommandStartingWith(line.words.front());
    return line;
}

std::string Shell::ReplaceSecrets(std::string_view text, std::string_view by) {
    const Line line = Read(text);
    const std::vector<std::string> secrets = TypedSecrets::Find(line.words, line.found);
    std::ranges::for_each(secrets, KnownSecrets::Add);
    // Replacing comes before masking. The secrets have just been registered, so masking first
    // could put "***" where an empty `by` should leave nothing.
    return KnownSecrets::Mask(TypedSecrets::Replace(text, secrets, by));
}

void Shell::Run(const ICommand& command, std::span<const std::string> words) {
    std::vector<Json> values;
    std::string error;
    // The first word is the command's name, so `words` must not be empty, and the arguments start
    // at the second word.
    if (!ArgumentsParser::Parse(words.subspan(1), command.Arguments(), values, error))
        return Print(Priority::Error, error);
    if (const ICommand::Result result = command.Execute(values)) Print(Priority::Info, *result + "\n");
}

void Shell::PrintHelp(const std::string& command) {
    const ICommandGatherer::Aliases& aliases = _commandGatherer.GetAllAliases();
    // An empty `command` asks for all commands. Otherwise the beginning of a name or alias is
    // enough, so help may cover several commands at once. If nothing is found, nothing is printed.
    const std::vector<CommandPtr> found = command.empty() ? _commandGatherer.GetAllCommands()
                                                          : _commandGatherer.GetCommandStartingWith(command);
    if (found.empty()) return;
    Print(Priority::Info, found.size() == 1 ? HelpGenerator::Generate(*found.front(), aliases)
                                            : HelpGenerator::Generate(found, aliases));
}

void Shell::PrintSearch(const std::string& search) {
    std::vector<CommandPtr> found = _commandGatherer.GetAllCommands();
    // The searched text is lowered once, when the closure is created, and not again for each
    // command.
    std::erase_if(found,
                  [text = ToLower(search)](const CommandPtr& command) { return !Mentions(*command, text); });
    if (found.empty()) return;
    Print(Priority::Info, found.size() == 1 ? HelpGenerator::Generate(*found.front(), {})
                                            : HelpGenerator::Generate(found, {}));
}

}  // namespace framework
