/*
 * Provides the log in the forms that reports need: the last characters as text, and the whole log
 * as a zip archive. Lengths are counted in UTF-8 characters, so that a cut never splits one.
 */
#include "framework/services/errors/LogsReader.h"

#include "framework/core/Packer.h"
#include "platform/keystore/Base64.h"

namespace framework {
namespace {

std::vector<std::uint8_t> Zip(std::string_view log) {
    return Packer::CreateZip("log.txt", log, Packer::CompressionLevel::Optimal);
}

}  // namespace

LogsReader::LogsReader(ILogReader& logReader, const IDevTools& devTools, bool attachFullLogs,
                       int maxLogSizeBytes)
    : _logReader(logReader),
      _devTools(devTools),
      _attachFullLogs(attachFullLogs),
      _maxLogSize(maxLogSizeBytes) {}

LogsReader::Logs LogsReader::GetLogs() const {
    if (!_attachFullLogs || !_devTools.Enabled())
        return {.last = GetLastLogs(), .fullZippedBase64 = std::nullopt};
    // One read serves both results, so the tail and the archive show the same state of the log.
    const std::optional<std::string> log = _logReader.ReadCurrent();
    if (!log) return {};
    Logs logs{.last = GetTail(*log), .fullZippedBase64 = std::nullopt};
    const std::vector<std::uint8_t> zip = Zip(*log);
    logs.fullZippedBase64 = platform::Base64::Encode({reinterpret_cast<const char*>(zip.data()), zip.size()});
    return logs;
}

std::optional<std::string> LogsReader::GetLastLogs() const {
    // A UTF-8 character has up to 4 bytes, so a limit of 16384 characters needs the last 65536
    // bytes. This may start inside a character, but `GetTail` then cuts that part off.
    constexpr std::size_t LONGEST_CHARACTER = 4;
    const std::optional<std::string> log =
        _logReader.ReadEndOfCurrent(LONGEST_CHARACTER * static_cast<std::size_t>(_maxLogSize));
    return log ? std::optional(GetTail(*log)) : std::nullopt;
}

std::vector<std::uint8_t> LogsReader::GetFullLogsCompressed() const {
    if (_devTools.Enabled()) return {};
    const std::optional<std::string> log = _logReader.ReadCurrent();
    return log ? Zip(*log) : std::vector<std::uint8_t>();
}

std::string LogsReader::GetTail(const std::string& log) const {
    std::size_t start = log.size();
    for (int characters = 0; start > 0 && characters < _maxLogSize; ++characters) {
        // Steps back over continuation bytes (binary 10xxxxxx) to the first byte of a character.
        // With a limit of 2, "aéb" gives "éb", which is 3 bytes.
        do --start;
        while (start > 0 && (log[start] & 0xC0) == 0x80);
    }
    return log.substr(start);
}

}  // namespace framework
