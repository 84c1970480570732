#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Opens the player's mail app with a prepared email.
namespace framework::MailComposer {

/// Opens an email to the game's support team that contains information about the player and the device. Each
/// argument may be missing.
void SendToSupport(const std::optional<std::string>& gameVersion, const std::optional<std::string>& playerId,
                   const std::optional<std::string>& playerName,
                   const std::optional<std::string>& storeCountryCode);

/// Returns the information for support emails, one item per line. Nothing, with an error in the log, if the
/// services aren't available.
std::optional<std::string> UserInfo(const std::optional<std::string>& gameVersion,
                                    const std::optional<std::string>& playerId,
                                    const std::optional<std::string>& playerName,
                                    const std::optional<std::string>& storeCountryCode);

void SendMail(const std::string& mail, std::string_view title, std::string_view body);

/// Percent-encodes a string for use in a URL: everything except ASCII letters, digits and -_.~.
std::string EscapeText(std::string_view text);

}  // namespace framework::MailComposer
