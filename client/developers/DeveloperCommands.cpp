/*
 * Joins the commands of nine groups into one list. Each group builds its commands when called, and
 * the order of the groups here is their order in the result.
 */
#include "client/developers/DeveloperCommands.h"

namespace client {

Commands DeveloperCommands() {
    Commands commands;
    for (const auto group : {DevCommands::All, AssetsCommands::All, AudioCommands::All, FacebookCommands::All,
                             NotificationCommands::All, SkinsCommands::All, SocialCommands::All,
                             StoreCommands::All, TutorialCommands::All}) {
        const Commands added = group();
        commands.insert(commands.end(), added.begin(), added.end());
    }
    return commands;
}

}  // namespace client
