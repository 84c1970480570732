/*
 * Lets developers query and switch music and sound effects from the console. Each command looks up
 * the audio manager when it runs, so it works with whichever one is registered at that time.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "framework/console/CommandTable.h"
#include "framework/services/audio/IAudioManager.h"

namespace client::AudioCommands {

using framework::IAudioManager;

namespace {

std::string PrintInfo() {
    const auto* const audio = GameServices::GetService<IAudioManager>();
    if (!audio) return "null";
    return framework::SafeFormat("music: {0}\nsound: {1}", audio->MusicEnabled(),
                                 audio->SoundsEffectsEnabled());
}

// Returns the state read back from the manager, not the argument. A false result therefore means
// either that music is off or that there is no audio manager.
bool SwitchMusic(bool enabled) {
    auto* const audio = GameServices::GetService<IAudioManager>();
    if (!audio) return false;
    audio->SetMusicEnabled(enabled);
    return audio->MusicEnabled();
}

bool SwitchSound(bool enabled) {
    auto* const audio = GameServices::GetService<IAudioManager>();
    if (!audio) return false;
    audio->SetSoundsEffectsEnabled(enabled);
    return audio->SoundsEffectsEnabled();
}

}  // namespace

Commands All() {
    return framework::CommandTable(
        "audio.",
        {{"info", PrintInfo}, {"music", SwitchMusic, {"enabled"}}, {"sound", SwitchSound, {"enabled"}}});
}

}  // namespace client::AudioCommands
