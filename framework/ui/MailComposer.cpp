/*
 * Composes a support email and opens it through a mailto link. SendToSupport takes the address and
 * the subject format from the settings, puts the text from UserInfo into the body and passes
 * everything to SendMail, which escapes subject and body and hands the link to the platform. No
 * state is kept between calls. SendToSupport needs both the settings and initialized services,
 * otherwise it opens nothing.
 */
#include "framework/ui/MailComposer.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/core/TimeUtils.h"
#include "framework/ui/GeneralSettings.h"
#include "platform/system/ISystem.h"

namespace framework::MailComposer {
namespace {

/// Formats a date such as 12/21/2026 04:40:12, in the same way in all countries.
std::string DateText(DateTime time) {
    // Rounding down instead of towards zero keeps the time of day from being negative, even before
    // 1970: -1 second falls on 12/31/1969 and leaves 23:59:59.
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);
    return SafeFormat("{0:00}/{1:00}/{2:0000} {3:00}:{4:00}:{5:00}", static_cast<unsigned>(date.month()),
                      static_cast<unsigned>(date.day()), static_cast<int>(date.year()), clock.hours().count(),
                      clock.minutes().count(), clock.seconds().count());
}

}  // namespace

void SendToSupport(const std::optional<std::string>& gameVersion, const std::optional<std::string>& playerId,
                   const std::optional<std::string>& playerName,
                   const std::optional<std::string>& storeCountryCode) {
    const auto settings = GeneralSettings::Get();
    if (!settings) return;
    const std::optional<std::string> info = UserInfo(gameVersion, playerId, playerName, storeCountryCode);
    // UserInfo has already logged the error, so nothing is reported here.
    if (!info) return;
    const std::string& productName = engine::Engine::Current().Config().productName;
    SendMail(settings->supportMail, SafeFormat(settings->supportTopicFormat, productName), "\n\n\n" + *info);
}

std::optional<std::string> UserInfo(const std::optional<std::string>& gameVersion,
                                    const std::optional<std::string>& playerId,
                                    const std::optional<std::string>& playerName,
                                    const std::optional<std::string>& storeCountryCode) {
    // This has to come before Core() is dereferenced below.
    if (!Services::Initialized()) {
        engine::log::Error("cannot send mail, device info is missing");
        return std::nullopt;
    }
    const ServiceLocator& services = *Services::Core();
    const DeviceInfo& device = services.DeviceInfo();
    const auto locale = device.Locale();
    // Read once, so that both time lines describe the same second.
    const std::int64_t now = services.UnixTimeProvider().GetUnixTimeSeconds();
    const auto* const system = engine::Engine::Current().Find<platform::ISystem>();
    const auto reachability =
        system ? system->GetReachability() : platform::NetworkReachability::NotReachable;

    // The order here is the order in the mail. A missing argument or locale leaves the value empty
    // but keeps the line, so the number of entries is always the same.
    const std::pair<std::string_view, std::string> lines[] = {
        {"----- DO NOT DELETE -----", ""},
        {"Time: ", DateText(TimeUtils::TimestampToDateTime(now))},
        {"Time UTC: ", DateText(DateTime(std::chrono::seconds(now)))},
        {"Version: ", gameVersion.value_or("")},
        {"Player ID: ", playerId.value_or("")},
        {"Player name: ", playerName.value_or("")},
        {"Device: ", device.Model()},
        {"Device ID: ", device.DeviceId()},
        {"System: ", device.OperatingSystem()},
        {"Memory: ", std::to_string(device.PhysicalMemoryMB())},
        {"Graphics: ", device.GraphicsDeviceName()},
        {"Store: ", storeCountryCode.value_or("")},
        {"Language: ", locale ? locale->LanguageCode() : ""},
        {"Country: ", locale ? locale->CountryCode() : ""},
        {"Network type: ", std::string(engine::EnumName(reachability))},
        {"-------------------------", ""}};
    std::string info;
    for (const auto& [prefix, value] : lines) info.append(prefix).append(value).append("\n");
    return info;
}

// `mail` goes into the link unchanged, so it must already be valid there. Title and body are
// escaped, since a plain & in them would start a new field.
void SendMail(const std::string& mail, std::string_view title, std::string_view body) {
    std::string link("mailto:");
    link.append(mail).append("?subject=").append(EscapeText(title));
    link.append("&body=").append(EscapeText(body));
    if (Logger* const log = Services::Log()) log->Info("sending mail:\n" + link);
    if (auto* const system = engine::Engine::Current().Find<platform::ISystem>()) system->OpenAddress(link);
}

// Works byte by byte, so a UTF-8 character outside ASCII becomes several escapes. A line break
// becomes %0A.
std::string EscapeText(std::string_view text) {
    constexpr std::string_view PLAIN = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text) {
        if (PLAIN.find(c) != std::string_view::npos) {
            escaped += c;
            continue;
        }
        // A char may be signed, and a negative value would give indexes outside DIGITS. As an
        // unsigned byte, 0xC3 is 195: 195 / 16 = 12 gives C and 195 % 16 = 3 gives 3, so the
        // result is %C3.
        const auto byte = static_cast<unsigned char>(c);
        escaped += '%';
        escaped += DIGITS[byte / 16u];
        escaped += DIGITS[byte % 16u];
    }
    return escaped;
}

}  // namespace framework::MailComposer
