#pragma once

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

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

/// Another player's game in a process of its own, which runs as long as this lives: a disabled test of the
/// same program, whose game needs the settings that stand on the board.
class OthersGame {
public:
    OthersGame(const Board& board, const std::string& test) {
        setenv(Board::VARIABLE, board.Folder().c_str(), 1);
        _process = fork();
        if (_process != 0) return;
        execl("/proc/self/exe", "game", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
              ("--gtest_filter=" + test).c_str(), nullptr);
        _exit(1);
    }
    ~OthersGame() {
        if (_process > 0) Kill();
    }
    OthersGame(const OthersGame&) = delete;
    OthersGame& operator=(const OthersGame&) = delete;

    /// Waits until it has ended by itself.
    bool HasEndedWell() {
        int status = 0;
        const bool isOver = waitpid(std::exchange(_process, 0), &status, 0) > 0;
        return isOver && WIFEXITED(status) && WEXITSTATUS(status) == 0;
    }

private:
    void Kill() const {
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
    }

    pid_t _process;
};

}  // namespace client
