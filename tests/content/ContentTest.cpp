#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "client/app/ClientApp.h"
#include "client/core/GamePanel.h"
#include "engine/core/Log.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
#include "engine/data/Template.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/ui/PanelsPrefabSettings.h"

namespace client {
namespace {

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
    EXPECT_TRUE(errors.empty()) << errors.size() << " errors, reported above";
}

/// Longer ones can't be compared side by side.
TEST(Content, KeepsItsLinesShort) {
    constexpr int MAX_LENGTH = 160;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".json" || entry.path().parent_path() == "content") continue;
        std::ifstream file(entry.path());
        std::string line;
        for (int number = 1; std::getline(file, line); ++number)
            EXPECT_LT(engine::CountCharacters(line), MAX_LENGTH) << entry.path().string() << ':' << number;
    }
}

TEST(Content, APanelsFileIsNamedAfterItsType) {
    ClientApp app({.headless = true});
    auto& resources = app.GetEngine().Get<engine::Resources>();
    for (const auto& file : std::filesystem::directory_iterator("content/panels")) {
        const std::string name = file.path().stem();
        const auto panel = resources.Load<engine::Template>("panels/" + name);
        const auto* const component = panel->Root().Get<GamePanel>();
        ASSERT_TRUE(component) << name << " has no panel";
        EXPECT_EQ(name, framework::ToTemplateName(engine::EnumName(component->Type())));
    }
}

}  // namespace
}  // namespace client
