/*
 * Registers the console command `tutorial.skip`, which stops the tutorial through the tutorial
 * manager and does nothing if there is no manager.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "framework/console/CommandTable.h"
#include "framework/ui/TutorialManager.h"

namespace client::TutorialCommands {
namespace {

void Skip() {
    if (auto* const tutorials = GameServices::TutorialManager()) tutorials->StopTutorial();
}

}  // namespace

Commands All() {
    return framework::CommandTable("tutorial.", {{"skip", Skip}});
}

}  // namespace client::TutorialCommands
