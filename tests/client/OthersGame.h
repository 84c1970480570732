#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

#include "tests/program/TestProcess.h"

namespace client {

/// Lets two players' games on one machine exchange messages: each message is the name of a file in this
/// folder.
class Board {
public:
    static constexpr const char* VARIABLE = "TWO_PLAYERS_BOARD";

    explicit Board(std::filesystem::path folder) : _folder(std::move(folder)) {
        std::filesystem::create_directories(_folder);
    }

    /// Returns the board of the process that started this one.
    static Board OfTheOther() { return Board(std::getenv(VARIABLE)); }

    const std::filesystem::path& Folder() const { return _folder; }
    bool Says(const std::string& what) const { return std::filesystem::exists(_folder / what); }
    void Say(const std::string& what) const { std::ofstream(_folder / what).flush(); }
    /// Removes the message. False if there was none.
    bool TakeBack(const std::string& what) const { return std::filesystem::remove(_folder / what); }

private:
    std::filesystem::path _folder;
};

/// Another player's game in a separate process. It runs a disabled test of this program, which reads the
/// game's settings from the board's folder.
class OthersGame : public tests::TestProcess {
public:
    OthersGame(const Board& board, const std::string& test)
        : TestProcess(test, {Board::VARIABLE + ("=" + board.Folder().string())}) {}
};

}  // namespace client
