#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

#include "tests/program/TestProcess.h"

namespace client {

/// Lets two players' games on one machine exchange messages: each message is the name of a file in a shared
/// folder.
class Board {
public:
    static constexpr const char* VARIABLE = "TWO_PLAYERS_BOARD";

    explicit Board(std::filesystem::path folder) : _folder(std::move(folder)) {
        std::filesystem::create_directories(_folder);
    }

    /// Returns the board of the process that started this one.
    static Board OfParentProcess() { return Board(std::getenv(VARIABLE)); }

    const std::filesystem::path& Folder() const { return _folder; }
    bool Has(const std::string& message) const { return std::filesystem::exists(_folder / message); }
    void Post(const std::string& message) const { std::ofstream(_folder / message).flush(); }
    /// Removes the message. False if there was none.
    bool Remove(const std::string& message) const { return std::filesystem::remove(_folder / message); }

private:
    std::filesystem::path _folder;
};

/// Another player's game in a separate process. It runs a disabled test of this program, which reads the
/// game's settings from the board's folder.
class OtherPlayersGame : public tests::TestProcess {
public:
    OtherPlayersGame(const Board& board, const std::string& test)
        : TestProcess(test, {Board::VARIABLE + ("=" + board.Folder().string())}) {}
};

}  // namespace client
