#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <numeric>
#include <random>
#include <regex>
#include <set>

#include "client/app/ClientApp.h"
#include "client/core/GamePanel.h"
#include "engine/audio/AudioEvent.h"
#include "engine/audio/Mixer.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
#include "engine/data/Template.h"
#include "engine/render/Bundle.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/core/StringExtensions.h"
#include "server/PictureFolder.h"
#include "tests/driver/Driver.h"
#include "tests/program/TestVariable.h"

namespace client {
namespace {

/// Makes the game store its files in a separate folder during these tests, so that they don't mix with the
/// user's own.
const tests::TestVariable STATE("XDG_STATE_HOME", STATE_FOLDER);

TEST(Content, LoadsWithoutErrors) {
    std::vector<std::string> errors;
    const int listener = engine::log::AddMainThreadListener([&](const engine::log::Message& message) {
        if (message.kind != engine::LogKind::Log) errors.push_back(message.text);
    });
    {
        ClientApp app({.headless = true});
        engine::CheckContent(app.GetEngine().Get<engine::Resources>());
    }
    engine::log::RemoveListener(listener);
    EXPECT_TRUE(errors.empty()) << errors.size() << " errors, the first: " << errors.front();
}

engine::Json ReadJson(const std::filesystem::path& file) {
    return engine::Json::Parse(engine::ReadFile(file).value(), file.string());
}

std::string NameIn(const engine::Json& json) {
    return json.AsText() ? *json.AsText() : json.Write();
}

/// Calls `check` with each line of the JSON files in the folders below `content`, and with its place, such as
/// "content/panels/shop.json:12".
void ForEachLine(const std::function<void(const std::string& line, const std::string& place)>& check) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".json" || entry.path().parent_path() == "content") continue;
        std::ifstream file(entry.path());
        std::string line;
        for (int number = 1; std::getline(file, line); ++number)
            check(line, entry.path().string() + ':' + std::to_string(number));
    }
}

/// Keeps lines short enough for comparing two versions side by side.
TEST(Content, LinesHaveFewerThan160Characters) {
    constexpr int MAX_LENGTH = 160;
    ForEachLine([&](const std::string& line, const std::string& place) {
        EXPECT_LT(engine::CountCharacters(line), MAX_LENGTH) << place;
    });
}

/// Returns the tags of all texts in the game's own file, in the order of the file.
std::vector<std::string> TagsOfTexts() {
    const std::string text = engine::ReadFile("content/qx_translations.json").value();
    const std::regex entry(R"tag("([^"]+)": *\{)tag");
    return {std::sregex_token_iterator(text.begin(), text.end(), entry, 1), std::sregex_token_iterator()};
}

/// After merging two branches, the file of texts may have two lines with the same tag, of which only the
/// second would count.
TEST(Content, TextTagsAreUnique) {
    std::set<std::string> tags;
    for (const std::string& tag : TagsOfTexts()) EXPECT_TRUE(tags.insert(tag).second) << tag;
    EXPECT_FALSE(tags.empty());
}

/// Without its placeholder, a number would be missing on the screen. Without a translation, players would see
/// English.
TEST(Content, TextsHaveAllLanguagesAndPlaceholders) {
    using Strings = std::multiset<std::string>;
    const std::regex mark(R"(\{[^}]*\}|<[^>]*>)");
    const engine::Json own = ReadJson("content/qx_translations.json");
    const engine::Json server = ReadJson("server/world/settings.json");
    Strings languages;
    for (const auto& [language, text] : own.Members().front().value.Members()) languages.insert(language);
    for (const engine::Json* const texts : {&own, server.Find("static_clientstrings")}) {
        for (const auto& [tag, translations] : texts->Members()) {
            Strings present;
            Strings marks;
            for (const auto& [language, text] : translations.Members()) {
                const std::string words = NameIn(text);
                const Strings found(std::sregex_token_iterator(words.begin(), words.end(), mark), {});
                if (present.empty()) marks = found;
                EXPECT_EQ(found, marks) << text.Place() << ": " << tag << " in " << language;
                present.insert(language);
            }
            EXPECT_EQ(present, languages) << translations.Place() << ": " << tag;
        }
    }
}

/// A mistyped tag would appear on the screen as it is. Some tags in templates are only prefixes, such as
/// T_BATTLEGROUND, to which code adds a number.
TEST(Content, TextTagsInTemplatesExist) {
    const std::vector<std::string> all = TagsOfTexts();
    const std::set<std::string> tags(all.begin(), all.end());
    const std::regex tag(R"tag("([A-Z]+_[A-Z0-9_]+)")tag");
    ForEachLine([&](const std::string& line, const std::string& place) {
        for (std::sregex_iterator found(line.begin(), line.end(), tag), end; found != end; ++found)
            EXPECT_TRUE(tags.contains(found->str(1)) || tags.contains(found->str(1) + "_1"))
                << place << ": no text for " << found->str();
    });
}

/// One kind of reference in the data: the places where it occurs, such as "/offers/7/rw/skin", and the names
/// or ids that exist.
struct Reference {
    std::regex place;
    const char* what;
    std::set<std::string> known;
};

void ExpectKnown(const engine::Json& json, const std::vector<Reference>& references,
                 const std::string& place = "") {
    for (const engine::Json& item : json.Items()) ExpectKnown(item, references, place);
    for (const auto& [name, value] : json.Members()) ExpectKnown(value, references, place + '/' + name);
    if (!json.AsText() && !json.IsNumber()) return;
    const std::string name = NameIn(json);
    // An empty string or 0 refers to nothing.
    if (name.empty() || name == "0") return;
    for (const Reference& reference : references)
        if (std::regex_search(place, reference.place))
            EXPECT_TRUE(reference.known.contains(name))
                << json.Place() << ": there is no " << reference.what << ' ' << name;
}

/// A sound without a group would be audible even if the player has turned sounds off.
TEST(Content, SoundsAndTheirGroupsExist) {
    const engine::Json mix = ReadJson("content/audio/mix.json");
    std::set<std::string> groups;
    for (const engine::Json& group : mix.Find("groups")->Items()) groups.insert(NameIn(*group.Find("name")));
    std::set<std::string> events;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/audio")) {
        if (!file.is_regular_file() || file.path().stem() == "mix") continue;
        events.insert(file.path().lexically_relative("content/audio").replace_extension().string());
        const engine::Json event = ReadJson(file.path());
        const engine::Json* const group = event.Find("group");
        EXPECT_TRUE(group && groups.contains(NameIn(*group)))
            << file.path() << " has no group that audio/mix.json defines";
    }
    const std::vector<Reference> references = {
        {std::regex("/(AudioEmitter/event|EventName|_mainMusic)$"), "sound", events}};
    for (const auto& file : std::filesystem::recursive_directory_iterator("content"))
        if (file.path().extension() == ".json") ExpectKnown(ReadJson(file.path()), references);
}

/// Returns the ids of a list's elements, and checks that no id occurs twice.
std::set<std::string> IdsOf(const engine::Json& list) {
    std::set<std::string> ids;
    for (const engine::Json& item : list.Items())
        EXPECT_TRUE(ids.insert(NameIn(*item.Find("id"))).second) << item.Place() << ": duplicate id";
    return ids;
}

/// With unknown ids, heroes would wear the wrong clothes, rewards would be invisible, and offers would have
/// no price.
TEST(Content, ReferencesInServerDataExist) {
    const engine::Json numbers = ReadJson("server/world/pictures.json");
    std::set<std::string> pictures;
    for (const auto& [name, number] : numbers.Members()) pictures.insert(number.Write());
    const engine::Json catalogue = ReadJson("server/world/catalogue.json");
    std::set<std::string> items = IdsOf(*catalogue.Find("static_skins"));
    // The last number of a look isn't an item but the gender, which is 1 for women.
    items.insert("1");
    const engine::Json settings = ReadJson("server/world/settings.json");
    const std::vector<std::string> own = TagsOfTexts();
    std::set<std::string> tags(own.begin(), own.end());
    for (const auto& [tag, text] : settings.Find("static_clientstrings")->Members()) tags.insert(tag);
    const std::vector<Reference> references = {
        {std::regex("/(t1|hk)$"), "text", tags},
        {std::regex("/(f[mfi]|ffi|a[1-6]|i[1-4]|a[smb]|bg/.|[gp]_tr|c_key|static_bossevents/[ipl])$"),
         "picture", pictures},
        {std::regex("/(skin[s12]?|eskin|fea|prv_skins|horse/id|player_skins/.*/id)$"), "item", items},
        {std::regex("/season/chests/id$"), "chest", IdsOf(*catalogue.Find("static_chests"))},
        {std::regex("/(boss_events/id|eid)$"), "boss", IdsOf(*catalogue.Find("static_bossevents"))},
        {std::regex("/pid$"), "product", IdsOf(*ReadJson("content/settings/store.json").Find("products"))},
        {std::regex("/pid$"), "price", IdsOf(*ReadJson("content/settings/host_store.json").Find("products"))},
    };
    for (const auto& file : std::filesystem::directory_iterator("server/world"))
        if (file.path().extension() == ".json") ExpectKnown(ReadJson(file.path()), references);
}

TEST(Content, PanelFilesAreNamedAfterThePanelType) {
    ClientApp app({.headless = true});
    auto& resources = app.GetEngine().Get<engine::Resources>();
    for (const auto& file : std::filesystem::directory_iterator("content/panels")) {
        const std::string name = file.path().stem();
        const auto panel = resources.Load<engine::Template>("panels/" + name);
        ASSERT_TRUE(panel) << file.path();
        const auto* const component = panel->Root().Get<GamePanel>();
        ASSERT_TRUE(component) << name << " has no panel component";
        EXPECT_EQ(name, framework::StringExtensions::ToUnderscore(engine::EnumName(component->Type())));
    }
}

/// Compression could change the sound at both ends, which would then click at every repetition.
TEST(Content, MusicRepeatsWithoutAnAudibleClick) {
    ClientApp app({.headless = true});
    auto& resources = app.GetEngine().Get<engine::Resources>();
    for (const auto& file : std::filesystem::directory_iterator("content/audio/music")) {
        const auto event = resources.Load<engine::AudioEvent>("audio/music/" + file.path().stem().string());
        engine::SoundReader reader(event->sounds, true);
        std::array<float, 3> last{};
        const auto greatestBend = [&](std::size_t frames) {
            float greatest = 0;
            engine::SoundReader::Frame frame{};
            for (; frames > 0 && reader.Next(frame); --frames) {
                last = {last[1], last[2], frame[0]};
                greatest = std::max(greatest, std::abs(last[0] - 2 * last[1] + last[2]));
            }
            return greatest;
        };
        greatestBend(2);
        for (const auto& sound : event->sounds) {
            const float within = greatestBend(sound->frameCount - 2);
            EXPECT_GT(within, 0);
            EXPECT_LT(greatestBend(2), within / 4) << "at the end of a piece in " << file.path();
        }
    }
}

/// The sound `gain` plays whenever an icon arrives at a counter. A reward can send 14 icons to each of three
/// counters at the same time, 28 per second to each.
TEST(Content, RewardSoundsAreQuieterThanLevelUp) {
    constexpr std::size_t STEP_SAMPLES = 2 * engine::Sound::RATE / 28;
    constexpr std::size_t WINDOW_STEPS = 13;
    ClientApp app({.headless = true});
    auto& resources = app.GetEngine().Get<engine::Resources>();
    const auto loudness = [&](const std::string& name, std::size_t counters = 1, std::size_t icons = 1) {
        const auto event = resources.Load<engine::AudioEvent>("audio/" + name);
        std::mt19937 random;
        std::uniform_real_distribution<float> variation(-event->pitchVariation, event->pitchVariation);
        engine::Mixer mixer;
        std::vector<float> samples(STEP_SAMPLES);
        std::array<std::array<double, 4>, 2> sides{};
        std::vector<double> powers(WINDOW_STEPS);
        double loudest = 0;
        for (std::size_t step = 0; step < 90; ++step) {
            for (std::size_t i = 0; i < counters && step < icons; ++i) {
                const auto& sound = event->sounds[std::min(step, event->sounds.size() - 1)];
                const auto voice = std::make_shared<engine::Voice>(engine::SoundReader::Sounds{sound}, false);
                voice->volume = voice->level = event->volume;
                voice->pitch = event->pitch * (1 + variation(random));
                mixer.Add(voice);
            }
            mixer.Mix(samples);
            double& power = powers[step % WINDOW_STEPS] = 0;
            for (std::size_t i = 0; i < samples.size(); ++i) {
                // High sounds count more, because ears are more sensitive to them.
                auto& [x1, x2, y1, y2] = sides[i % 2];
                const double x = samples[i];
                const double y = 1.5308 * x - 2.651 * x1 + 1.1691 * x2 + 1.6637 * y1 - 0.7126 * y2;
                sides[i % 2] = {x, x1, y, y1};
                power += y * y;
            }
            loudest = std::max(loudest, std::accumulate(powers.begin(), powers.end(), 0.0));
        }
        return loudest;
    };
    const double newLevel = loudness("level_up");
    for (const char* const reward :
         {"reward", "win", "dice_win", "legendary", "chest_open", "chest_open_many"})
        EXPECT_LT(loudness(reward), newLevel) << reward;
    EXPECT_LT(loudness("gain", 3, 14), newLevel);
}

/// Opens each bundle of the highest quality as the game does after downloading it.
TEST(DeliveredFiles, BundlesLoadWithoutErrors) {
    std::vector<std::string> errors;
    const int listener = engine::log::AddMainThreadListener([&](const engine::log::Message& message) {
        if (message.kind != engine::LogKind::Log) errors.push_back(message.text);
    });
    {
        // Don't load the first scene, because it would try to connect to the game's server.
        engine::Driver driver({.registerTypes = ClientApp::RegisterTypes});
        int count = 0;
        for (const auto& file : std::filesystem::directory_iterator(DELIVERY_FOLDER "/server/100")) {
            if (!file.path().extension().string().ends_with(engine::BUNDLE_EXTENSION)) continue;
            const engine::BundleLoading loading = engine::OpenBundle(file.path());
            while (!loading.IsDone()) driver.Step();
            ASSERT_TRUE(loading.Get()) << file.path();
            EXPECT_EQ(loading.Get()->LoadAll().size(), loading.Get()->Objects().size()) << file.path();
            ++count;
        }
        EXPECT_GT(count, 0);
    }
    engine::log::RemoveListener(listener);
    EXPECT_TRUE(errors.empty()) << errors.size() << " errors, the first: " << errors.front();
}

/// The game finds its shipped files by the names in the server's list. If the server listed one under another
/// name, the game would download it although it already has it.
TEST(DeliveredFiles, ServerListsAllFilesThatShip) {
    server::PictureFolder offered(DELIVERY_FOLDER "/server");
    const auto list = engine::ReadFile(DELIVERY_FOLDER "/package/bundles_included.json");
    ASSERT_TRUE(list);
    const engine::Json shipped = engine::Json::Parse(*list);
    EXPECT_FALSE(shipped.Items().empty());
    for (const engine::Json& file : shipped.Items()) {
        const engine::Json all = offered.List(*file.Find("Quality")->AsInteger<int>());
        EXPECT_TRUE(std::ranges::any_of(all.Items(), [&](const engine::Json& entry) {
            return entry.Items()[0] == *file.Find("Id") && entry.Items()[2] == *file.Find("FileName");
        })) << file.Write();
        EXPECT_TRUE(std::filesystem::exists(DELIVERY_FOLDER "/package/bundles_included/" +
                                            *file.Find("FileName")->AsText()));
    }
}

}  // namespace
}  // namespace client
