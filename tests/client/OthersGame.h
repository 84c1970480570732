#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

#include "tests/program/TestProcess.h"

namespace client {

/// Where two players' games on one machine meet: each file in this folder says something by its name.
class Board {
public:
    static constexpr const char* VARIABLE = "TWO_PLAYERS_BOARD";

    explicit Board(std::filesystem::path folder) : _folder(std::move(folder)) {
        std::filesystem::create_directories(_folder);
    }

    /// The one of the game that has started this one.
    static Board OfTheOther() { return Board(std::getenv(VARIABLE)); }

    const std::filesystem::path& Folder() const { return _folder; }
    bool Says(const std::string& what) const { return std::filesystem::exists(_folder / what); }
    void Say(const std::string& what) const { std::ofstream(_folder / what).flush(); }
    /// False when it wasn't said.
    bool TakeBack(const std::string& what) const { return std::filesystem::remove(_folder / what); }

private:
    std::filesystem::path _folder;
};

/// Another player's game: a disabled test of the same program, which needs the settings that stand on the
/// board.
class OthersGame : public tests::TestProcess {
public:
    OthersGame(const Board& board, const std::string& test)
        : TestProcess(test, {Board::VARIABLE + ("=" + board.Folder().string())}) {}
};

}  // namespace client
