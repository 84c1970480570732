/*
 * Stands in for the real translations in tests. Both methods look a tag up in the same public
 * table, so a test can change a text and see the new one at the next call.
 */
#pragma once

#include <map>

#include "framework/core/ILocalization.h"

namespace framework {

/// Translates with a table of texts that tests can change.
class TestLocalization final : public ILocalization {
public:
    // Drops the information whether the tag was found, so an unknown tag simply comes back as its
    // own text.
    std::string Translate(std::string_view tag, std::span<const FormatArgument> args) override {
        std::string result;
        TryTranslate(result, tag, args);
        return result;
    }
    // Writes the result in every case but returns true only if the tag is in the table. A text
    // that can't be formatted with the given arguments still counts as found and is returned with
    // its placeholders.
    bool TryTranslate(std::string& result, std::string_view tag,
                      std::span<const FormatArgument> args) override {
        const auto text = texts.find(tag);
        result =
            text == texts.end() ? std::string(tag) : TryFormat(text->second, args).value_or(text->second);
        return text != texts.end();
    }

    // The comparator std::less<> allows lookups by string_view without building a string first.
    // Placeholders are numbered from 0, so "{0}d" with the argument 3 becomes "3d".
    std::map<std::string, std::string, std::less<>> texts{{"GENERIC_DAYS_FORMAT", "{0}d"},
                                                          {"GENERIC_HOURS_FORMAT", "{0}h"},
                                                          {"GENERIC_MINUTES_FORMAT", "{0}m"},
                                                          {"GENERIC_SECONDS_FORMAT", "{0}s"},
                                                          {"T_NOW", "now"},
                                                          {"T_AGO", "ago"},
                                                          {"T_YEARS", "{0} years"},
                                                          {"T_YEAR", "a year"},
                                                          {"T_MONTHS", "{0} months"},
                                                          {"T_MONTH", "a month"},
                                                          {"T_DAYS", "{0} days"},
                                                          {"T_DAY", "a day"},
                                                          {"T_HOURS", "{0} hours"},
                                                          {"T_HOUR", "an hour"},
                                                          {"T_MINUTES", "{0} minutes"},
                                                          {"T_MINUTE", "a minute"},
                                                          {"PLAYER_GEMS", "You have {0} gems"},
                                                          {"BUTTON_PLAY", "Play"},
                                                          {"SITE", "https://guild.example/news"}};
};

}  // namespace framework
