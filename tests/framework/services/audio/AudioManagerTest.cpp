/*
 * Runs an audio manager in scenes built from JSON and checks what it plays, stores and logs. The
 * fixture writes each piece of JSON to the test folder and opens it as a node, and the manager
 * takes its settings from a static field that must be filled before the manager is made. Most
 * failures don't reach the caller, so the tests recognise them by counting messages in the log.
 */
#include "framework/services/audio/AudioManager.h"

#include <fstream>

#include "framework/services/audio/PlayAudio.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

class TestManager final : public AudioManager {
public:
    static void Describe(engine::Descriptor<TestManager>& d) { d.Base<AudioManager>(); }

    // Static because the engine creates the manager from JSON, which leaves a test no constructor
    // to pass settings to. The fixture's constructor assigns it anew, so a change made by one test
    // doesn't reach the next.
    inline static AudioSettings settings;

private:
    const AudioSettings& Settings() const override { return settings; }
};

// A resource that no manager has generated, used to reach the handling of unknown resource types.
struct ForeignResource final : IAudioResource {};

void Register(engine::TypeRegistry& types) {
    RegisterUi(types);
    types.Add<TestManager, PlayAudio>();
}

class AudioManagerTest : public UiFixture {
protected:
    AudioManagerTest() : UiFixture(Register) {
        TestManager::settings = {.masterVcaName = "master", .sfxVcaName = "effects", .msxVcaName = "music"};
    }

    engine::Node& Make(std::string_view content) {
        const std::string name = "made" + std::to_string(_made++);
        // The stream is a temporary, so the file is flushed and closed at the end of this
        // statement, before Open needs its content. The counter gives every node its own file:
        // made0.json, made1.json and so on.
        std::ofstream(folder.path / (name + ".json")) << content;
        return Open(name);
    }
    TestManager& MakeManager() {
        return *Make(R"({"AudioEmitter": {}, "TestManager": {"_musicEmitter": "."}})").Get<TestManager>();
    }
    // Steps the driver before searching, so messages that are logged during those steps count too.
    // The search covers the whole log, including messages from earlier parts of the test.
    std::size_t Count(std::string_view text) {
        driver.Step(2);
        std::size_t count = 0;
        for (auto at = log.find(text); at != std::string::npos; at = log.find(text, at + 1)) ++count;
        return count;
    }

private:
    int _made = 0;
};

TEST_F(AudioManagerTest, FailuresAreOnlyLogged) {
    TestManager& manager = MakeManager();
    engine::Node& node = Make(R"({"AudioEmitter": {"event": "absent"}})");
    const engine::Ref<engine::AudioEmitter> emitters[] = {node.Get<engine::AudioEmitter>()};
    // Generating a resource for an unknown event succeeds; the event is only missed when it is
    // played. The result is dereferenced unchecked, so the emitter must be alive here.
    const auto absent = manager.TryGenerateAudioResources(emitters)->front();

    manager.PlaySound(absent.get(), &node);
    manager.PlayMusic(absent.get(), &node);
    manager.StopSound(absent.get(), nullptr);
    manager.PlayMusic("nowhere", nullptr);
    EXPECT_EQ(Count("play sound exception: event not found: absent"), 1u);
    EXPECT_EQ(Count("play music exception: event not found: absent"), 1u);
    EXPECT_EQ(Count("play music exception: event not found: nowhere"), 1u);

    manager.PlaySound(nullptr, nullptr);
    const ForeignResource foreign;
    manager.PlaySound(&foreign, nullptr);
    manager.PlayMusic(&foreign, nullptr);
    manager.StopSound(&foreign, nullptr);
    // The resource outlives its emitter from here on. Playing it must end in a log message, not in
    // access to the destroyed emitter.
    engine::Destroy(node);
    manager.PlaySound(absent.get(), nullptr);
    EXPECT_EQ(Count("cannot play sound"), 4u);
    EXPECT_EQ(Count("play music, unknown audio source"), 1u);
    EXPECT_FALSE(manager.TryGenerateAudioResources(emitters)) << "its emitter has been destroyed";

    manager.TriggerParameter("", 1);
    manager.TriggerParameter("absent", 1);
    manager.TriggerParameter("rewards", std::numeric_limits<float>::infinity());
    EXPECT_EQ(Count("empty parameter"), 1u);
    EXPECT_EQ(Count("cannot find audio parameter: absent"), 1u);
    EXPECT_EQ(Count("failed to set parameter rewards: invalid value"), 1u);
}

TEST_F(AudioManagerTest, SettingsAreStoredEvenWithoutVolumeGroups) {
    TestManager::settings.masterVcaName.clear();
    // Has to be stored before the manager is made. MusicEnabled is still true afterwards, which
    // shows that the stored 0 was ignored because the master name is empty.
    Services::Core()->Preferences().SetInt("fmod_audio_music_enabled", 0);
    TestManager& manager = MakeManager();
    EXPECT_TRUE(manager.MusicEnabled()) << "no preference is read";
    manager.SetSoundsEffectsEnabled(false);
    manager.SetEnabled(false);
    // The default passed here is 1, so a result of 0 proves that the value was really written.
    EXPECT_EQ(Services::Core()->Preferences().GetInt("fmod_audio_sound_enabled", 1), 0);
    EXPECT_EQ(driver.Get<engine::Audio>().VolumeOf("effects"), 1);
}

TEST_F(AudioManagerTest, PlayAudioFollowsTheActivityOfItsNode) {
    constexpr const char* LOOP = R"({
        "AudioEmitter": {"event": "music/home"},
        "PlayAudio": {"_emitters": ["."], "_group": "Music", "_moment": "Enable", "_stopMoment": "Disable"}
    })";
    Make(LOOP);
    EXPECT_EQ(Problems(), "") << "without a manager nothing happens";

    TestManager& manager = MakeManager();
    engine::Node& node = Make(LOOP);
    const auto isPlaying = [&] { return node.Get<engine::AudioEmitter>()->IsPlaying(); };
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(manager.CurrentMusicName(), "music/home");
    // Asks for the current music by name and without a node. It must neither stop nor replace the
    // emitter that is already playing it.
    manager.PlayMusic("music/home", nullptr);
    EXPECT_TRUE(isPlaying()) << "the same music keeps playing";
    node.SetActive(false);
    EXPECT_FALSE(isPlaying());
    node.SetActive(true);
    EXPECT_TRUE(isPlaying());

    // A single null entry is enough for "no sounds attached", even though the first entry refers
    // to an existing emitter.
    engine::Node& broken =
        Make(R"({"AudioEmitter": {"event": "coin"}, "PlayAudio": {"_emitters": [".", null]}})");
    broken.Get<PlayAudio>()->Play();
    broken.Get<PlayAudio>()->Stop();
    EXPECT_EQ(Count("no sounds attached"), 2u);
}

}  // namespace
}  // namespace framework
