/*
 * Checks the text and order of log lines and how the logger and the engine's console exchange
 * messages. The connector passes messages between the two, so the tests look for echoes, repeated
 * lines and handlers that are called again from within themselves. Some checks read the log file,
 * others take the lines collected since the last look.
 */
#include <fstream>

#include "engine/core/Files.h"
#include "engine/core/Node.h"
#include "framework/core/EngineLogsConnector.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

class LoggerTest : public ServicesFixture {
protected:
    // Creating the services here gives each test a ready logger; the reference is valid as long as
    // the locator exists.
    Logger& logger = Create().Logger();
};

TEST_F(LoggerTest, WritesLinesWithTimeFrameAndPriority) {
    tests::ExpectExceptions();
    // Together with the engine step this fixes the line prefix: 12.5 seconds, the clock cut to
    // whole seconds (1767225612), and frame 1.
    time.Advance(12.5);
    engine.Step();
    logger.Info("x");
    // Each wrapper adds its name in brackets, outer one first. The extra details and the stack
    // trace are written as separate lines ahead of the message.
    logger.GetWrapper("A")->GetWrapper("B")->Warning("late", {"first", "second"});
    logger.GetWrapper("A")->Exception(std::make_exception_ptr(std::runtime_error("bad")));
    locator->Tick();
    // A line from another thread carries -1 in place of the frame number.
    std::thread([&] { logger.Info("there"); }).join();

    const std::string log = ReadLog();
    EXPECT_TRUE(log.starts_with("[0] [1767225600] [-1] LOG ")) << log;
    const std::string fields = "\n[12.5] [1767225612] [1] ";
    EXPECT_NE(log.find(fields + "x" + fields + "WARNING INFO: first" + fields + "WARNING INFO: second" +
                       fields + "Stacktrace:\n"),
              std::string::npos)
        << log;
    EXPECT_NE(log.find(fields + "[WARNING] [A] [B] late\n"), std::string::npos) << log;
    EXPECT_NE(log.find(fields + "[EXCEPTION] std::runtime_error: bad\n"), std::string::npos) << log;
    EXPECT_NE(log.find("\nframework::LoggerWrapper::Warning ("), std::string::npos) << log;
    EXPECT_TRUE(log.ends_with("\n[12.5] [1767225612] [-1] there\n")) << log;
}

TEST_F(LoggerTest, LogsThePathOfTheContextObject) {
    const engine::Node& button = engine.GetScene().Create("Canvas").AddChild("Button");
    logger.Error("torn", &button);
    // The path joins the names from the canvas down with dots and leaves out the scene's root.
    EXPECT_EQ(TakeLines(), (Lines{"Context: Canvas.Button", "Stacktrace", "[ERROR] torn"}));
}

TEST_F(LoggerTest, LoggingInAHandlerDoesNotCallItAgain) {
    tests::ExpectExceptions();
    struct Reporter : WeakTarget {
        void OnLogAdded(const LogData& line) {
            // Lets the handler react only to warnings and worse, so ordinary lines neither log nor
            // throw here.
            if (line.Priority() < Priority::Warning) return;
            log->Error("cannot report");
            throw std::runtime_error("failed to report");
        }
        ILogger* log;
    } reporter;
    // Must be set before subscribing, because the handler uses the pointer without checking it.
    reporter.log = &logger;
    EngineLogsConnector connector(logger);
    logger.LogAdded().Subscribe<&Reporter::OnLogAdded>(&reporter);
    logger.Error("e");
    // The error logged inside the handler and the exception it throws must not start another
    // round. Both are still found in the log file below.
    EXPECT_EQ(TakeLines(), (Lines{"Stacktrace", "[ERROR] e"}));
    const std::string log = ReadLog();
    EXPECT_NE(log.find("[ERROR] cannot report"), std::string::npos);
    EXPECT_NE(log.find("failed to report"), std::string::npos);
}

TEST_F(LoggerTest, MessagesAppearOnceInTheLogAndOnceInTheEngineConsole) {
    tests::ExpectExceptions();
    Lines console;
    // The listener refers to the local list, so it has to be removed before the test ends.
    const int listener =
        engine::log::AddMainThreadListener([&](const auto& message) { console.push_back(message.text); });
    const auto lastInConsole = [&] {
        locator->Tick();
        const std::string last = console.empty() ? "" : console.back();
        console.clear();
        // Cuts off the bracketed prefix by keeping what follows the last "] ". The console must
        // have received a message, since substr throws on an empty text here.
        return last.substr(last.rfind("] ") + 2);
    };
    EngineLogsConnector connector(logger);
    // Written in capitals on purpose: the exception "known: int" below must match regardless of
    // case.
    connector.SetErrorsToHideCallStack({"KNOWN: int"});
    TakeLines();

    logger.Warning("from the log");
    EXPECT_EQ(lastInConsole(), "from the log");
    EXPECT_EQ(TakeLines(), (Lines{"Stacktrace", "[WARNING] from the log"}));
    // Without verbose mode an info line stays out of the console but is still logged.
    logger.SetVerboseMode(false);
    logger.Info("quiet");
    locator->Tick();
    EXPECT_EQ(console, Lines{});
    EXPECT_EQ(TakeLines(), Lines{"quiet"});

    engine::log::Error("from the engine");
    engine::log::Info("news");
    // The plain error from another thread isn't among the expected lines, whereas the exception
    // written on another thread further down is.
    std::thread([] { engine::log::Error("from elsewhere"); }).join();
    EXPECT_EQ(TakeLines(), (Lines{"[ERROR] from the engine", "news"}));

    engine::log::Write(engine::LogKind::Exception, "known: int");
    const Lines hidden = TakeLines();
    // For a hidden call stack a note comes first and the exception follows as its own line; an
    // exception that isn't listed arrives as one entry with more text after its first line.
    ASSERT_EQ(hidden.size(), 2u);
    EXPECT_TRUE(hidden[0].starts_with("EXCEPTION INFO: hidden stacktrace\n"));
    EXPECT_EQ(hidden[1], "[EXCEPTION] known: int");
    std::thread([] { engine::log::Write(engine::LogKind::Exception, "unknown"); }).join();
    const Lines shown = TakeLines();
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_TRUE(shown[0].starts_with("[EXCEPTION] unknown\n"));
    // One more tick must bring nothing, or messages would be circling between the log and the
    // console.
    locator->Tick();
    EXPECT_EQ(TakeLines(), Lines{});
    engine::log::RemoveListener(listener);
}

}  // namespace
}  // namespace framework
