/*
 * Runs a Shell built on the services of ServicesFixture and checks what it prints, completes,
 * remembers and hides. Restart wires a Console to a ConsoleOutput whose callback appends to
 * printed, then registers four small commands. Run and Complete clear printed first, so a test
 * sees the output of one line at a time. The history goes through the locator's file storage,
 * which Restart leaves in place, so a rebuilt console can read what the previous one wrote.
 */
#include <fstream>

#include "framework/console/CommandTable.h"
#include "framework/console/Console.h"
#include "framework/console/ConsoleOutput.h"
#include "framework/console/UserInputSplitter.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

enum class Size { Small = 1, Large = 2 };

}  // namespace
}  // namespace framework

// A specialization has to stand in a namespace that encloses the template, so the framework
// namespaces are closed before it and reopened after it. The shell needs these names to read an
// argument such as "large" as a Size.
template <>
struct engine::EnumNames<framework::Size> {
    static constexpr std::pair<std::string_view, framework::Size> VALUES[] = {
        {"Small", framework::Size::Small}, {"Large", framework::Size::Large}};
};

namespace framework {
namespace {

// The size is printed as its number and a missing topping as nothing, so "shop.order 2 large"
// gives "2 2 " with a space at the end.
std::string Order(std::int32_t count, Size size, const std::optional<std::string>& topping) {
    return SafeFormat("{0} {1} {2}", count, static_cast<int>(size), topping);
}
bool IsOpen() {
    return true;
}
// It returns nothing, so a successful login prints nothing, not even a line break.
void Login(const std::string&, const std::optional<std::string>&) {}
std::string Repeat(const std::string& text) {
    return text;
}

class ShellTest : public ServicesFixture {
protected:
    static constexpr const char* KEY = "9f3a1c77d0b2e84455aa01fe6c7d8e9f";

    // Create has to come before Restart, which already uses the locator.
    ShellTest() {
        Create();
        Restart();
    }

    // Replaces the console and its output but keeps the locator, which is how the tests imitate a
    // new start of the program.
    void Restart() {
        // The console was built from *output, so it has to go before emplace destroys the old
        // output.
        console.reset();
        // The "! " in front of errors lets the expected texts tell an error from ordinary output.
        output.emplace(locator->Logger(), nullptr, [this](Priority priority, const std::string& text) {
            printed += (priority == Priority::Error ? "! " : "") + text;
        });
        console.emplace(locator->Logger(), *output, &locator->FileStorage());
        // A new console knows only its own help and search, so the commands are added after each
        // restart. The table's prefix is joined to each name: "shop." and "order" become
        // "shop.order".
        Shell().CommandGatherer().AddCommands(
            CommandTable("shop.", {{"order", Order, {"count", "size", "topping"}}, {"open", IsOpen}}));
        Shell().CommandGatherer().AddCommands(
            CommandTable("", {{"login", Login, {"token", "comment"}}, {"repeat", Repeat, {"text"}}}));
    }

    framework::Shell& Shell() { return *console->Shell(); }
    std::string Run(std::string_view line) {
        printed.clear();
        Shell().Execute(line);
        return printed;
    }
    // Returns the completed line. Candidates, if there are several, end up in printed instead.
    std::string Complete(std::string_view line) {
        printed.clear();
        return Shell().AutoComplete(line);
    }
    std::string HistoryFile() { return locator->FileStorage().LoadFile("vorlith/console/history"); }

    std::string printed;
    // Members are destroyed in reverse order, so the console goes first, then the output it uses,
    // then the text that the output's callback writes to. Keep this order of declaration.
    std::optional<ConsoleOutput> output;
    std::optional<Console> console;
};

TEST_F(ShellTest, SplitsLineAtSpacesOutsideQuotes) {
    using Words = std::vector<std::string>;
    // Runs of spaces count as one separator, and "" is the way to pass an empty word. With an odd
    // number of quotes the line is not split at all and keeps its quote.
    const std::pair<std::string_view, Words> cases[] = {
        {"", {}},
        {"   ", {}},
        {R"(say  "two words" twice )", {"say", "two words", "twice"}},
        {R"(say "")", {"say", ""}},
        {R"(an "odd number)", {R"(an "odd number)"}},
    };
    for (const auto& [line, words] : cases) EXPECT_EQ(UserInputSplitter::Split(line), words) << line;
}

TEST_F(ShellTest, RunsCommandsAndExplainsInvalidLines) {
    // Since topping is optional, shop.order accepts two or three arguments, but the error for a
    // wrong number names the full three. Size names match in any case. A name that fits several
    // commands, such as "shop", lists them sorted, although order was registered before open.
    const std::pair<const char*, const char*> cases[] = {
        {"shop.order 2 large", "2 2 \n"},
        {"shop.order 2 Small \"sour cream\"", "2 1 sour cream\n"},
        {"shop.open", "True\n"},
        {"login x", ""},
        {"", ""},
        {"shop.order 2", "! wrong number of arguments, expected 3, current 1"},
        {"shop.open now", "! wrong number of arguments, expected 0, current 1"},
        {"search", "! wrong number of arguments, expected 1, current 0"},
        {"shop.order two large", "! wrong argument count: two\n"},
        {"shop.order 2 huge", "! wrong argument size: huge\n"},
        {"buy all of it", "! command not found: buy all of it"},
        {"shop", "shop.open\nshop.order"},
        // An incomplete name runs nothing.
        {"shop.op", ""},
        {"he", ""},
    };
    for (const auto& [line, expected] : cases) EXPECT_EQ(Run(line), expected) << line;
}

TEST_F(ShellTest, HelpAndSearchDescribeCommands) {
    EXPECT_EQ(Run("help"),
              "number of commands: 6\n\n"
              "help, h, ? - print info about all available commands\n"
              "login - \n"
              "repeat - \n"
              "search, s, ! - searches for text in command name or description\n"
              "shop.open - \n"
              "shop.order - \n");
    EXPECT_EQ(Run("? search"),
              "search, s, ! - searches for text in command name or description\n"
              "usage: search text\n"
              "  text -  text to look for\n");
    // "topping" occurs only as a parameter name and in lower case, so this search has to look at
    // parameters and ignore case.
    EXPECT_EQ(Run("! TOPPING"),
              "shop.order - \n"
              "usage: shop.order count size [topping]\n"
              "  count -  \n"
              "  size -  \n"
              "  topping - (optional) \n");
    EXPECT_EQ(Run("h nothing"), "");
}

TEST_F(ShellTest, CompletesCommandNames) {
    // A single match is completed with a space, ready for arguments. If arguments already follow,
    // they are kept and no second space is added.
    EXPECT_EQ(Complete("he"), "help ");
    EXPECT_EQ(Complete("shop.or 2 large"), "shop.order 2 large");
    EXPECT_EQ(printed, "");
    // Both shop commands match, so the line grows only to their common start "shop.o" and the
    // candidates are printed.
    EXPECT_EQ(Complete("sh"), "shop.o");
    EXPECT_EQ(printed, "shop.open\nshop.order");
    EXPECT_EQ(Complete("unknown"), "unknown");
    EXPECT_EQ(Complete(""), "");
}

TEST_F(ShellTest, DuplicateNamesAndAliasesAreIgnoredWithWarning) {
    // Drops the lines logged during setup, so that the next call returns only the warnings of this
    // test.
    TakeLines();
    ICommandGatherer& commands = Shell().CommandGatherer();
    commands.AddCommands(CommandTable("", {{"repeat", IsOpen}, {"", IsOpen}}));
    // The name h already belongs to help, as the first line of its help text shows.
    commands.AddAlias("help", "h");
    commands.AddAlias("nobody", "n");
    const Lines lines = TakeLines();
    for (const char* const warning : {"trying to add command with name that already exists, neglecting",
                                      "trying to add command without name", "command alias already exists",
                                      "cannot add alias to not existing command"})
        EXPECT_TRUE(std::ranges::any_of(lines, [&](const auto& line) { return line.ends_with(warning); }))
            << warning;
    // The first registration wins: IsOpen would not have echoed the argument.
    EXPECT_EQ(Run("repeat this"), "this\n");
}

TEST_F(ShellTest, HistoryKeepsLatestLinesAfterRestart) {
    for (int i = 0; i < 150; ++i) Run("repeat " + std::to_string(i));
    Run("");
    Restart();
    IHistory& history = Shell().History();
    // Before any move the position is after the newest line, where there is no current line.
    EXPECT_EQ(history.GetCurrent(), std::nullopt);
    history.MoveToPrevious();
    EXPECT_EQ(history.GetCurrent(), "");
    history.MoveToPrevious();
    EXPECT_EQ(history.GetCurrent(), "repeat 149");
    // More moves than there are lines stop at the oldest one. The 100 kept lines are the empty one
    // and the 99 commands from 51 to 149.
    for (int i = 0; i < 200; ++i) history.MoveToPrevious();
    // Only 100 lines are kept, and the empty one after the last line break is one of them.
    EXPECT_EQ(history.GetCurrent(), "repeat 51");
    for (int i = 0; i < 200; ++i) history.MoveToNext();
    EXPECT_EQ(history.GetCurrent(), std::nullopt);
    Run("repeat new");
    // The new line directly follows "repeat 149", so the empty line run before the restart was not
    // written to the file.
    EXPECT_TRUE(HistoryFile().ends_with("repeat 149\nrepeat new\n"));
}

TEST_F(ShellTest, SecretsAreNotPrintedStoredOrLogged) {
    const std::string key = KEY;
    // The key has to be hidden as a proper argument, in quotes, after a misspelled command, alone,
    // inside JSON and in a command that expects a number. The plain word is first used as the
    // token of login and then given to repeat, and must not show up for either, so keep these two
    // in this order.
    const std::string lines[] = {"login " + key,
                                 "login " + key + " hello",
                                 "login \"" + key + "\"",
                                 "logi " + key,
                                 "lgoin " + key,
                                 key,
                                 "repeat " + key,
                                 "repeat {\"id\":\"" + key + "\"}",
                                 "shop.order " + key + " large",
                                 "login some-plain-word",
                                 "repeat some-plain-word"};
    // Collects every place where a secret could surface: masked lines, printed output, the history
    // file and the log. One search at the end then covers them all.
    std::string seen;
    for (const std::string& line : lines) {
        seen += Shell().MaskSecrets(line) + Run(line);
        // Other code that handles the line may log it.
        locator->Logger().Warning("sending " + line);
    }
    seen += HistoryFile() + ReadLog();
    for (const std::string& secret : {key, std::string("some-plain-word")})
        EXPECT_EQ(seen.find(secret), std::string::npos) << seen;
    // Only the token is cut out. The spaces on both sides of it stay, hence two before "hello".
    EXPECT_NE(HistoryFile().find("login  hello\n"), std::string::npos);
    // A long name made of ordinary words must not be mistaken for a secret.
    EXPECT_EQ(Shell().MaskSecrets("repeat armor_night_watch_plate"), "repeat armor_night_watch_plate");
}

}  // namespace
}  // namespace framework
