/*
 * Starts the game in a window, or saves pictures of its panels, depending on the command line. The
 * exit code is 0 on success, 1 if an exception ends the program and 2 if the arguments are wrong.
 */
#include <exception>
#include <iostream>
#include <string_view>

#include "client/app/ClientApp.h"
#include "client/app/Pictures.h"

namespace {

constexpr std::string_view USAGE =
    "Usage: tarnwick [--shots DIR [PANEL...]]\n"
    "\n"
    "Opens the game in a window.\n"
    "  --shots DIR  saves screenshots of all panels, or only of those that are named, and quits.\n"
    "               Example: --shots pictures Shop Main-reward\n"
    "               Needs a server, which ./play --shots starts, but no display.\n"
    "  --help       shows this text\n";

int Play() {
    // The proportions of a phone, in a size that fits on a Full HD screen.
    client::ClientApp({.title = GAME_NAME, .width = 576, .height = 1024, .icon = ICON}).GetEngine().Run();
    return 0;
}

int Run(int count, char** arguments) {
    // The count includes the program's name, so 1 means that there are no options.
    if (count == 1) return Play();
    const std::string_view option = arguments[1];
    if (option == "--help" && count == 2) {
        std::cout << USAGE;
        return 0;
    }
    if (option == "--shots" && count >= 3) {
        // With only a directory given, the list of panels is empty, which stands for all of them.
        client::SavePictures(arguments[2], {arguments + 3, arguments + count});
        return 0;
    }
    // Wrong arguments print the help as an error, so that it doesn't mix with regular output.
    std::cerr << USAGE;
    return 2;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        return Run(count, arguments);
    } catch (const std::exception& failure) {
        std::cerr << "tarnwick: " << failure.what() << '\n';
        return 1;
    }
}
