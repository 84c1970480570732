#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Writes mails in the player's mail program.
namespace framework::MailComposer {

/// To the game's makers, with what they need to know about the player and the device. Texts may be missing.
void SendToSupport(const std::optional<std::string>& gameVersion, const std::optional<std::string>& playerId,
                   const std::optional<std::string>& playerName,
                   const std::optional<std::string>& storeCountryCode);

/// Those facts, line by line. Nothing, with an error, without the services.
std::optional<std::string> UserInfo(const std::optional<std::string>& gameVersion,
                                    const std::optional<std::string>& playerId,
                                    const std::optional<std::string>& playerName,
                                    const std::optional<std::string>& storeCountryCode);

void SendMail(const std::string& mail, std::string_view title, std::string_view body);

/// For a part of an address: all but plain letters, digits and -_.~ in percent form.
std::string EscapeText(std::string_view text);

}  // namespace framework::MailComposer
