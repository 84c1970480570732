/*
 * Tests audio from the playback of events down to the mixing of single samples. Tests of events
 * write small sound and JSON files, move the engine's clock by hand and check what is still
 * playing, so they don't wait for real time. Tests of devices let SDL write its output into a pipe
 * and read the samples back, which shows what a player would hear. There, the level of a sound
 * identifies it or the position within it. The last tests drive the mixer and the reader directly,
 * without a device, and look for jumps between neighbouring samples, which would be audible as
 * clicks.
 */
#include <SDL_audio.h>
#include <SDL_hints.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <thread>

#include "engine/audio/Audio.h"

#include "engine/audio/AudioEmitter.h"
#include "engine/audio/AudioRegistration.h"
#include "tests/engine/data/DataFixture.h"

namespace engine {
namespace {

/// Returns a mono WAV file. Its level is constant, or rises steadily by `rise`.
std::string MakeWav(double seconds, int level, std::uint32_t rate = Sound::RATE, std::uint32_t rise = 0) {
    const auto count = static_cast<std::uint32_t>(seconds * rate);
    std::string bytes;
    // Writes the lowest byte first, as WAV requires: 8000 is 0x1F40 and becomes 0x40, 0x1F.
    const auto put = [&](std::uint32_t value, int size) {
        for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> (8 * i) & 0xFF);
    };
    bytes += "RIFF";
    // The size of all that follows this field: 4 bytes for "WAVE", 24 for the format chunk, 8 for
    // the header of the data chunk, and 2 for each sample.
    put(36 + count * 2, 4);
    bytes += "WAVEfmt ";
    for (const auto& [value, size] :
         {std::pair{16u, 4}, {1u, 2}, {1u, 2}, {rate, 4}, {rate * 2, 4}, {2u, 2}, {16u, 2}})
        put(value, size);
    bytes += "data";
    put(count * 2, 4);
    // Multiplies before it divides, or the integer division would always give 0. The product must
    // fit into 32 bits: a rise of 16000 over 4 seconds at 44100 Hz reaches about 2.8 billion,
    // below the limit of 4.29 billion.
    for (std::uint32_t i = 0; i < count; ++i) put(static_cast<std::uint32_t>(level) + rise * i / count, 2);
    return bytes;
}

/// The parameter is the host's audio driver: SDL's dummy driver, or one that doesn't exist.
class AudioTest : public DataFixture, public testing::WithParamInterface<const char*> {
protected:
    AudioTest() {
        // Must come before `audio` is created. The override priority wins over an SDL_AUDIODRIVER
        // variable in the environment.
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, GetParam(), SDL_HINT_OVERRIDE);
        RegisterAudio(types);
        Write("sounds/short.wav", MakeWav(0.5, 8000));
        Write("sounds/long.wav", MakeWav(1, 8000));
        Write("audio/mix.json", R"({"asset": "AudioMix",
            "groups": [{"name": "master"}, {"name": "music", "parent": "master"}],
            "parameters": [{"name": "danger"}, {"name": "slow", "seekSpeed": 2}]})");
        Write("audio/short.json", R"({"asset": "AudioEvent", "sounds": ["sounds/short"]})");
        Write("audio/loop.json",
              R"({"asset": "AudioEvent", "sounds": ["sounds/short", "sounds/long"], "loops": true,
            "group": "music"})");
        // `danger` chooses between the short and the long sound, while `slow` raises the pitch
        // from 1 to 2.
        Write("audio/danger.json", R"({"asset": "AudioEvent", "sounds": ["sounds/short", "sounds/long"],
            "choice": "danger", "controls": [{"parameter": "slow", "pitch": [[0, 1], [1, 2]]}]})");
        audio.emplace(engine, *resources, folder / "built", false);
        engine.Step();
    }
    ~AudioTest() override {
        // The emitters must go first, while `audio` still exists: members are destroyed only after
        // this body.
        engine.GetScene().DestroyAll();
        SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    }

    // Moves the clock and then runs one engine step, so that the step sees the new time.
    void Frame(double seconds) {
        time.Advance(seconds);
        engine.Step();
    }

    // `fields` is the inside of the emitter's JSON object. The counter gives each emitter a
    // template file of its own.
    AudioEmitter& AddEmitter(const std::string& fields) {
        const std::string name = "emitter" + std::to_string(_count++);
        Write(name + ".json", R"({"AudioEmitter": {)" + fields + "}}");
        return *Instantiate(*resources->Load<Template>(name)).Get<AudioEmitter>();
    }

    // Optional, so that the constructor can set the driver and write the files before it creates
    // this.
    std::optional<Audio> audio;

private:
    int _count = 0;
};

// Runs each test of this fixture twice. The expectations are the same for both drivers, so
// playback must keep its timing even if no device can be opened.
INSTANTIATE_TEST_SUITE_P(Drivers, AudioTest, testing::Values("dummy", "missing"));

TEST_P(AudioTest, PlaybackFollowsTheEnginesClock) {
    AudioEmitter& once = AddEmitter(R"("event": "short", "play": "awake")");
    AudioEmitter& loop = AddEmitter(R"("event": "loop", "play": "start", "stop": "disable")");
    Frame(0);
    EXPECT_TRUE(once.IsPlaying());
    Frame(0.4);
    EXPECT_TRUE(once.IsPlaying());

    // The short sound has played 0.4 of its 0.5 seconds. Neither the 5 seconds during the pause
    // nor the 60 seconds of the first frame after it may use up the rest.
    engine.NotifyPause(true);
    Frame(5);
    engine.NotifyPause(false);
    Frame(60);
    EXPECT_TRUE(once.IsPlaying()) << "time while paused must not count";

    // Now 0.4 + 0.2 = 0.6 seconds have counted, which is more than the sound's 0.5.
    Frame(0.2);
    EXPECT_FALSE(once.IsPlaying());
    EXPECT_TRUE(loop.IsPlaying());
    // No frame runs before the next check, so disabling the emitter must stop the loop at once.
    loop.SetEnabled(false);
    EXPECT_FALSE(loop.IsPlaying());
    once.Play();
    EXPECT_TRUE(once.IsPlaying());
}

TEST_P(AudioTest, NewEventNameTakesEffectOnlyAfterTheEventIsLookedUpAgain) {
    AudioEmitter& emitter = AddEmitter(R"("event": "short")");
    emitter.Play();
    // The emitter keeps the event it found for the first `Play`, so the unknown name does no harm
    // until `ResetDescription` makes it look again.
    emitter.SetEventName("absent");
    EXPECT_NO_THROW(emitter.Play());
    emitter.ResetDescription();
    EXPECT_THROW(emitter.Play(), AudioError);
}

TEST_P(AudioTest, ParametersChooseSoundsAndControlPitch) {
    EXPECT_FALSE(audio->FindParameter("absent"));
    EXPECT_EQ(audio->SetParameter(7, 1), AudioResult::UnknownParameter);
    EXPECT_EQ(audio->SetParameter(audio->FindParameter("danger")->id, 1), AudioResult::Ok);
    AudioEmitter& emitter = AddEmitter(R"("event": "danger")");
    emitter.Play();
    Frame(0);
    // The short sound would be over after 0.5 seconds, so a sound that still plays after 0.6 must
    // be the long one.
    Frame(0.6);
    EXPECT_TRUE(emitter.IsPlaying()) << "must play the long sound";

    // The long sound has 0.4 seconds left. A sudden jump to pitch 2 would use them up in the next
    // two frames of 0.1 seconds, while an unchanged pitch of 1 would leave 0.05 seconds after all
    // three frames. So both checks pass only if the pitch rises over time.
    EXPECT_EQ(audio->SetParameter(audio->FindParameter("slow")->id, 1), AudioResult::Ok);
    Frame(0.1);
    Frame(0.1);
    EXPECT_TRUE(emitter.IsPlaying()) << "the pitch must change gradually";
    Frame(0.15);
    EXPECT_FALSE(emitter.IsPlaying());
}

TEST_P(AudioTest, VolumeOfAGroupIncludesItsParents) {
    EXPECT_EQ(audio->FindGroup("absent"), nullptr);
    audio->FindGroup("master")->volume = 0.5f;
    audio->FindGroup("music")->volume = 0.5f;
    // 0.5 of the group itself times 0.5 of its parent.
    EXPECT_FLOAT_EQ(audio->VolumeOf("music"), 0.25f);
    EXPECT_FLOAT_EQ(audio->VolumeOf("master"), 0.5f);
}

TEST_P(AudioTest, RandomChoiceNeverRepeatsTheLastSound) {
    Write("audio/three.json",
          R"({"asset": "AudioEvent", "sounds": ["sounds/short", "sounds/long", "sounds/short"]})");
    AudioEventDescription& event = *audio->GetEvent("three");
    std::array<int, 3> counts{};
    // Compares positions in the list, not files: the first and the third sound share a file but
    // count as different. If both permitted sounds are equally likely each time, the chance that
    // one of the three never plays in 60 rounds is 1 in 2 to the power of 58.
    for (int i = 0, last = -1; i < 60; ++i) {
        audio->Play(event);
        EXPECT_NE(event.lastSound, last);
        last = event.lastSound;
        ++counts[static_cast<std::size_t>(last)];
    }
    for (const int count : counts) EXPECT_GT(count, 0);
}

TEST_P(AudioTest, SoundsInOrderClimbToTheLastAndStartOverAfterASilence) {
    Write("audio/scale.json", R"({"asset": "AudioEvent", "inOrder": true,
        "sounds": ["sounds/short", "sounds/short", "sounds/short"]})");
    AudioEventDescription& scale = *audio->GetEvent("scale");
    AudioEventDescription& other = *audio->GetEvent("short");
    std::vector<int> played;
    // Each sound lasts 0.5 seconds. After a pause of 0.3 the previous one is still playing, so the
    // index climbs and then stays at 2. After 0.6 it has ended, and the index returns to 0.
    for (const double pause : {0.0, 0.3, 0.3, 0.3, 0.6, 0.3}) {
        Frame(pause);
        const auto first = audio->Play(scale);
        // Another event in between must not keep the second `Play` of the scale from returning the
        // playback that started in this frame.
        audio->Play(other);
        EXPECT_EQ(audio->Play(scale), first) << "equal sounds that start together would be too loud";
        played.push_back(scale.lastSound);
    }
    EXPECT_EQ(played, (std::vector{0, 1, 2, 2, 0, 1}));
}

/// A sound device that can be lost and takes long to open, like that of a sound server that restarts: SDL's
/// disk driver writes the samples into a pipe, and can't open it until the test reads from it.
class SlowDeviceTest : public DataFixture {
protected:
    SlowDeviceTest() {
        // Writing to a pipe that nobody reads raises SIGPIPE, which would end the test program.
        // When it is ignored, the write just fails, and the device is lost.
        std::signal(SIGPIPE, SIG_IGN);
        // Nothing has been written yet that would create the folder, and mkfifo doesn't create it.
        std::filesystem::create_directories(folder);
        mkfifo(_pipe.c_str(), 0600);
        setenv("SDL_DISKAUDIOFILE", _pipe.c_str(), 1);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "disk", SDL_HINT_OVERRIDE);
        // Opening a pipe for writing blocks until it has a reader, so the tests start with one.
        Listen();
    }
    ~SlowDeviceTest() override { SDL_ResetHint(SDL_HINT_AUDIODRIVER); }

    // Without O_NONBLOCK, this would wait for a writer, and reads from an empty pipe would block
    // too.
    void Listen() { _reader = open(_pipe.c_str(), O_RDONLY | O_NONBLOCK); }
    // Closes the only reader, so that the driver's next write fails. This also wakes a writer that
    // is waiting because the pipe is full.
    void StopListening() { close(_reader); }

    // Returns one sample of one channel, as left and right alternate. Waits for as long as the
    // pipe is empty, so it never returns if no device writes.
    float HearNext() {
        float sample = 0;
        while (read(_reader, &sample, sizeof sample) != sizeof sample) std::this_thread::yield();
        return sample;
    }
    /// Returns the next sample that isn't silent.
    float Hear() {
        float sample = 0;
        while (sample == 0) sample = HearNext();
        return sample;
    }
    /// Listens for `seconds` and returns the last sample.
    float HearFor(double seconds) {
        // There are two samples per frame, so 0.5 seconds take `Sound::RATE` samples. The loop
        // reads all but the last.
        for (int i = static_cast<int>(seconds * 2 * Sound::RATE); i > 1; --i) HearNext();
        return HearNext();
    }

    // Keeps stepping the engine in real time, without moving its clock, until SDL reports this
    // driver. The name is null while SDL has no driver.
    void StepUntilDriverIs(std::string_view driver) {
        const char* current = nullptr;
        while (!current || current != driver) {
            engine.Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            current = SDL_GetCurrentAudioDriver();
        }
    }

private:
    const std::filesystem::path _pipe = folder / "speakers";
    int _reader = -1;
};

TEST_F(SlowDeviceTest, SoundsThatEndWhileTheDeviceOpensAreNotPlayedLater) {
    RegisterAudio(types);
    Write("sound.wav", MakeWav(0.5, 8000));
    Write("audio/once.json", R"({"asset": "AudioEvent", "sounds": ["sound"]})");
    Write("audio/loop.json", R"({"asset": "AudioEvent", "sounds": ["sound"], "loops": true})");
    Audio audio(engine, *resources, folder, false);
    audio.Play(*audio.GetEvent("loop"));

    // Without a reader the device is lost, and the dummy driver takes over. When the disk driver
    // is back, it is stuck opening the pipe, which is the state this test needs.
    StopListening();
    StepUntilDriverIs("dummy");
    StepUntilDriverIs("disk");
    for (int i = 0; i < 10; ++i) {
        audio.Play(*audio.GetEvent("once"));
        const auto stopped = audio.Play(*audio.GetEvent("loop"));
        engine.Step();
        stopped->Stop();
        // Longer than the 0.5 seconds of the sound, so each `once` ends before the device is open.
        time.Advance(0.6);
        engine.Step();
    }
    Listen();
    // Sounds that play together add up: a second one would give about 0.49 instead of 0.24.
    EXPECT_NEAR(Hear(), 8000 / 32768.0, 1e-3) << "only the first loop is still playing";
    StopListening();
}

/// The sound gets louder and louder, so that its level shows which part of it is playing.
class LoopTest : public SlowDeviceTest {
protected:
    LoopTest() {
        RegisterAudio(types);
        Write("sound.wav", MakeWav(4, 4000, Sound::RATE, 16000));
    }
    // The level rises by 16000 in 4 seconds, so by 4000 each second: after 0.5 seconds it is 6000
    // / 32768. Holds for the first round of the loop only.
    static float LevelAt(double seconds) { return static_cast<float>((4000 + 4000 * seconds) / 32768); }
    void StopAndWaitForSilence(AudioPlayback& playback) {
        playback.Stop();
        engine.Step();
        engine.Step();
        // Also empties the pipe of old samples, which the next `Hear` would take for the new
        // sound. The sound starts at a level of 4000, so a 0 can only be silence.
        while (HearNext() != 0) {
        }
    }
};

TEST_F(LoopTest, OnlyLoopsThatResumeContinueWhereTheyWereStopped) {
    Write("audio/mix.json", R"({"asset": "AudioMix", "parameters": [{"name": "danger"}]})");
    Audio audio(engine, *resources, folder, false);
    struct Case {
        std::string name;
        std::string fields;
        bool continues;
    };
    // Only the first case both loops and resumes without a parameter that chooses the sound. Each
    // of the others breaks one of these conditions and must start from the beginning.
    for (const auto& [name, fields, continues] :
         {Case{"music", R"("loops": true, "resumes": true)", true},
          {"loop", R"("loops": true)", false},
          {"chosen", R"("loops": true, "resumes": true, "choice": "danger")", false},
          {"once", R"("resumes": true)", false}}) {
        SCOPED_TRACE(name);
        Write("audio/" + name + ".json", R"({"asset": "AudioEvent", "sounds": ["sound"], )" + fields + "}");
        const auto event = audio.GetEvent(name);
        const auto first = audio.Play(*event);
        Hear();
        // The tolerance of 0.002 corresponds to about 0.016 seconds of the sound.
        EXPECT_NEAR(HearFor(0.5), LevelAt(0.5), 2e-3);
        StopAndWaitForSilence(*first);

        const auto second = audio.Play(*event);
        Hear();
        // A loop that continues has reached at least 0.5 + 0.2 = 0.7 seconds, plus whatever played
        // until it was silent, so the check sets only a lower limit. A new start is at 0.2.
        const float level = HearFor(0.2);
        if (continues)
            EXPECT_GT(level, LevelAt(0.69));
        else
            EXPECT_NEAR(level, LevelAt(0.2), 2e-3);
        StopAndWaitForSilence(*second);
    }
    StopListening();
}

TEST_F(LoopTest, ResumingDuringTheFadeOutContinuesTheSameSound) {
    Write("audio/music.json",
          R"({"asset": "AudioEvent", "sounds": ["sound"], "loops": true, "resumes": true, "fadeOut": 1})");
    Audio audio(engine, *resources, folder, false);
    const auto first = audio.Play(*audio.GetEvent("music"));
    Hear();
    HearFor(0.2);
    engine.Step();
    first->Stop();
    // Half of the fade-out of 1 second, so the sound is still playing when the event is played
    // again.
    time.Advance(0.5);
    engine.Step();
    const auto second = audio.Play(*audio.GetEvent("music"));
    // The old playback has been replaced, so stopping it once more must not affect the new one.
    first->Stop();
    engine.Step();
    engine.Step();
    // 0.2 seconds heard before and 0.5 now. The clock's 0.5 seconds don't count, because the
    // position depends on the samples written to the pipe.
    EXPECT_NEAR(HearFor(0.5), LevelAt(0.7), 2e-3);
    EXPECT_TRUE(second->IsPlaying());
    StopListening();
}

using SoundFileTest = DataFixture;

TEST_F(SoundFileTest, ConvertsSampleRateWithoutChangingLengthOrLevel) {
    Write("low.wav", MakeWav(0.5, 8000, 22050));
    const auto sound = AudioDevice::ReadSound(folder / "low.wav");
    EXPECT_EQ(sound->frameCount, Sound::RATE / 2);
    ASSERT_EQ(sound->samples.size(), Sound::RATE);
    // The left and right samples of the frame in the middle, away from the edges, where the
    // conversion might distort the level.
    for (const std::size_t middle : {22050, 22051}) EXPECT_NEAR(sound->samples[middle], 8000 / 32768.0, 1e-3);
}

TEST_F(SoundFileTest, IgnoresAnIncompleteFrameAtTheEnd) {
    // The position of the channel count in the header: 4 + 4 + 8 + 4 + 2 bytes come before it.
    constexpr std::size_t CHANNELS = 22;
    std::string recording = MakeWav(0.25, 8000);
    // Declares the mono samples to be stereo. Their number, 11025, is odd, so the last has no
    // partner, and 5512 frames or 11024 samples remain.
    recording[CHANNELS] = 2;
    Write("odd.wav", recording);
    EXPECT_EQ(AudioDevice::ReadSound(folder / "odd.wav")->samples.size(), 11024);
}

TEST_F(SoundFileTest, ErrorNamesTheUnreadableFile) {
    for (const std::string name : {"broken.wav", "broken.ogg"}) {
        Write(name, "no sound");
        try {
            AudioDevice::ReadSound(folder / name);
            // Reached only if no error was thrown.
            ADD_FAILURE() << name;
        } catch (const DataError& failure) {
            EXPECT_TRUE(std::string(failure.what()).starts_with((folder / name).string() + ": "));
        }
    }
}

TEST(Mixer, LoopsPausesAndEndsWithoutClicks) {
    const auto sound = std::make_shared<Sound>();
    // Only 30 frames, so that one block of 1000 passes the end of the loop many times. The level
    // is constant, so any step comes from the mixer. The pitch of 1.3 makes it read between
    // frames, also across that end.
    sound->samples.assign(2 * 30, 0.5f);
    const auto voice = std::make_shared<Voice>(SoundReader::Sounds{sound}, true);
    voice->level = 1;
    voice->pitch = 1.3f;
    Mixer mixer;
    mixer.Add(voice);
    std::vector<float> output(2 * 1000);
    // Mixes the next block and returns the greatest difference between neighbouring samples.
    // `last` survives from call to call, so that a jump between two blocks counts too.
    auto greatestStep = [&, last = 0.5f]() mutable {
        mixer.Mix(output);
        float step = 0;
        for (const float sample : output)
            step = std::max(step, std::abs(sample - std::exchange(last, sample)));
        return step;
    };

    EXPECT_LT(greatestStep(), 1e-5f) << "the loop has a gap";
    mixer.SetPaused(true);
    EXPECT_LT(greatestStep(), 0.002f);
    // The first block after the pause contains the fade-out. From here on, the output must be
    // silent and the voice must keep its position.
    const double share = voice->share;
    EXPECT_LT(greatestStep(), 0.002f);
    EXPECT_EQ(output.front(), 0);
    EXPECT_EQ(voice->share, share);
    mixer.SetPaused(false);
    EXPECT_LT(greatestStep(), 0.002f);
    EXPECT_NEAR(output.back(), 0.5f, 1e-3f);

    voice->isEnding = true;
    // With steps below 0.002, the fade from 0.5 to 0 takes at least 250 of the block's 1000
    // frames.
    EXPECT_LT(greatestStep(), 0.002f);
    EXPECT_NEAR(output.back(), 0, 1e-3f);
    EXPECT_TRUE(voice->isDone);

    // Simulate a voice that was stopped while no device was open, before it could fade out.
    voice->level = 1;
    // The last output was close to 0, so a voice that came back at full level would cause a step
    // of about 0.5.
    mixer.Add(voice);
    EXPECT_LT(greatestStep(), 0.002f) << "a resumed voice starts from silence";
}

TEST(SoundReader, LoopSwitchesRecordingsWithoutClicks) {
    const auto sound = [](float level) {
        auto made = std::make_shared<Sound>();
        made->samples.assign(2 * 3000, level);
        return made;
    };
    // A hard cut between the two recordings would be a step of 1.
    SoundReader reader({sound(0.5f), sound(-0.5f)}, true);
    SoundReader::Frame frame{};
    float last = 0.5f;
    float greatestStep = 0;
    for (int round = 0; round < 4; ++round) {
        for (int i = 0; i < 3000; ++i) {
            ASSERT_TRUE(reader.Next(frame));
            greatestStep = std::max(greatestStep, std::abs(frame[0] - std::exchange(last, frame[0])));
        }
        // The change must be complete by the end of each round of 3000 frames, and it must not
        // shift the rounds. The steps are measured on the left channel and the final level on the
        // right, so both are covered.
        EXPECT_EQ(frame[1], round % 2 == 0 ? 0.5f : -0.5f);
    }
    EXPECT_LT(greatestStep, 0.002f);
}

}  // namespace
}  // namespace engine
