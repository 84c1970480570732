/*
 * Runs a game server in a process of its own until it gets SIGINT or SIGTERM. The command line is
 * read in pairs of a name and a value, and each pair changes one field of the options before the
 * server is built from them. Once the server exists, the guest may get a welcome, and the address
 * to connect to goes to standard output. Problems go to standard error.
 */
#include <boost/asio.hpp>
#include <boost/asio/signal_set.hpp>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>
#include <string>

#include "server/GameServer.h"

namespace {

constexpr const char* HELP = R"(The stand-in game server. It listens on this machine only.

  --port N      the port, 8701 by default; 0 takes any free one
  --seed N      with --bustle 0, the same seed gives the same dice and tokens at every start
  --guest ID    new devices and unknown tokens play as this player (1001 is Wren of the Night Owls)
  --wren A,B    signing in with one of these accounts, such as google:wren, logs in as Wren. Other devices start as
                new players, with the tutorial
  --bustle N    how active the townsfolk are: 1, the default, is as active as real people, 10 is ten times as active,
                and 0 switches them off
  --files DIR   offers the files below this folder for download, by quality (DIR/.../100/NAME_MD5.png)
)";

/// Gives the player a new day and the rewards of a season, as if they had been away for a while.
void Welcome(server::World& world, std::int64_t guest) {
    server::Player& player = world.Enter(guest);
    world.Happen("newday", player);
    for (const std::int64_t layout : {7, 8}) world.Happen("gift", player, layout);
}

}  // namespace

int main(int argc, char** argv) {
    server::GameServer::Options options{.world = {.bustle = 1}, .port = 8701};
    const std::map<std::string, std::function<void(const std::string&)>> settings = {
        {"--port", [&](const auto& value) { options.port = static_cast<std::uint16_t>(std::stoul(value)); }},
        {"--seed",
         [&](const auto& value) { options.world.seed = static_cast<std::uint32_t>(std::stoul(value)); }},
        {"--guest", [&](const auto& value) { options.world.guest = std::stoll(value); }},
        {"--wren",
         [&](const auto& value) {
             // The tutorial is switched on even if the list is empty, since the loop then adds no
             // account. "A,B" adds two.
             options.world.hasTutorial = true;
             std::istringstream accounts(value);
             for (std::string account; std::getline(accounts, account, ',');)
                 options.world.wrensAccounts.insert(account);
         }},
        {"--bustle", [&](const auto& value) { options.world.bustle = std::stod(value); }},
        {"--files", [&](const auto& value) { options.world.files = value; }}};
    try {
        for (int i = 1; i < argc; i += 2) {
            const auto setting = settings.find(argv[i]);
            // Each name needs a value. With "--port 9000 --seed", i is 3 and argc is 4 at
            // "--seed", so the help appears and the exit code is 2.
            if (setting == settings.end() || i + 1 == argc) {
                std::cerr << HELP;
                return 2;
            }
            setting->second(argv[i + 1]);
        }
        server::GameServer server(options);
        const std::int64_t guest = options.world.guest;
        // Without townsfolk the guest gets no new day or gifts and starts with the world as the
        // server built it.
        if (guest != 0 && options.world.bustle > 0)
            server.With([guest](server::World& world) { Welcome(world, guest); });
        // std::endl flushes, so a program that reads this through a pipe gets the address at once.
        std::cout << server.WebSocketUrl() << std::endl;
        boost::asio::io_context context;
        boost::asio::signal_set signals(context, SIGINT, SIGTERM);
        // The handler can be empty: run() returns when this wait, its only work, has ended.
        signals.async_wait([](const auto&, int) {});
        context.run();
        return 0;
    } catch (const boost::system::system_error& problem) {
        std::cerr << "tarnwick-server: can't listen on port " << options.port << ": "
                  << problem.code().message() << "\n";
        return 1;
    } catch (const std::exception& problem) {
        // Values that std::stoul and its relatives can't read, such as "--port abc", also end up
        // here.
        std::cerr << "tarnwick-server: " << problem.what() << "\n";
        return 1;
    }
}
