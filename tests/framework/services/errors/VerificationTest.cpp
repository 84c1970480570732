/*
 * Checks how VerificationUtils prepares an error line and decides whether it is worth recording.
 * Verify returns the cleared message together with a digest of a further reduced text, or nothing
 * if the error is ignored or has been seen before. The object remembers what it has seen, so every
 * case needs a digest of its own.
 */
#include "framework/core/Crypto.h"
#include "framework/services/errors/VerificationUtils.h"
#include "tests/framework/core/RecordingLogger.h"

namespace framework {
namespace {

TEST(Verification, IgnoresTimesAndNumbersWhenComparingErrors) {
    ErrorLoggerSettings settings;
    // Two rounds strip two pairs of brackets: "<<<x>>>" becomes "<<x>>" and then "<x>". The last
    // pattern doesn't compile and must not keep the others from working.
    settings.clearRegexes = {{.pattern = "<(\\w*)>", .replacement = "$1", .executeMultipleTimes = 2},
                             // Without a time limit, this would take forever on a string that nearly matches.
                             {.pattern = "(a+)+b", .replacement = "c"},
                             {.pattern = "(", .replacement = "not a valid pattern"}};
    RecordingLogger logger;
    VerificationUtils verification(logger, settings);
    // Up to three numeric blocks are removed from the start, so "[1] [2] [3] [4] four" keeps
    // "[4]", and "[x]" ends the removal early. Level tags disappear anywhere in the line. The
    // digest additionally ignores numbers, so "7 of 12 lost" and "8 of 12 lost" count as the same
    // error.
    const struct {
        std::string_view line;
        std::string_view cleared;
        /// The text that the digest is calculated from.
        std::string_view digested;
    } CASES[] = {
        {"[12.5] [1700000000] [734] [WARNING] [HUB] 7 of 12 lost\n", "[HUB] 7 of 12 lost", "[HUB]  of  lost"},
        {"[1] [2] [3] [4] four", "[4] four", "[] four"},
        {"[-1,5] [x] [5]no blank", "[x] [5]no blank", "[x] []no blank"},
        {"a [ERROR] b [WARNING][EXCEPTION] [", "a  b  [", "a  b  ["},
        {"<<<x>>>", "<x>", "<x>"},
        {"at Run.m__3 (here)\nm__\nend", "at Run.m__3 (here)\nm__\nend", "at Run.\nm__\nend"},
        {"hero_2.bundle is missing", "hero_2.bundle is missing", "hero_.bundle is missing"},
        {"/x/hero-b.v2.bundle: No such file or directory", "/x/hero-b.v2.bundle: No such file or directory",
         "/x/<removed>.bundle: No such file or directory"},
        {"[1.5] [17] [3] [ERROR] \n", "", ""},
    };
    for (const auto& [line, cleared, digested] : CASES) {
        const auto verified = verification.Verify(line);
        ASSERT_TRUE(verified) << line;
        EXPECT_EQ(verified->message, cleared);
        // A line with nothing left after clearing gets an empty digest, not the MD5 of an empty
        // text. It still counts as seen when it comes a second time.
        EXPECT_EQ(verified->crc, digested.empty() ? "" : Crypto::GenerateMd5(digested)) << line;
        EXPECT_FALSE(verification.Verify(line)) << line;
    }
    // Without a final "b", the nested repetition in "(a+)+b" has exponentially many ways to fail.
    // The message must come back unchanged.
    const std::string nearlyMatching(5000, 'a');
    EXPECT_EQ(verification.Verify(nearlyMatching)->message, nearlyMatching);
    // Messages can be this long, because some contain whole call stacks and server replies.
    EXPECT_TRUE(verification.Verify("m__" + std::string(10 << 20, 'x')));
}

TEST(Verification, ErrorsWithIgnoredTextsAreRejected) {
    RecordingLogger logger;
    VerificationUtils verification(logger, {.ignoredErrors = {"unreachable"}});
    EXPECT_FALSE(verification.Verify("network unreachable today"));
    EXPECT_EQ(logger.lines, RecordingLogger::Lines({"neglecting ignored error:\nnetwork unreachable today",
                                                    "neglecting next error:\nnetwork unreachable today"}));
    // The comparison is case-sensitive, so a capital letter is enough to escape the ignored text.
    EXPECT_TRUE(verification.Verify("network Unreachable today"));
}

}  // namespace
}  // namespace framework
