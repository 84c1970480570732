#include <gtest/gtest.h>

#include "client/app/ClientApp.h"
#include "engine/core/Log.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"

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

}  // namespace
}  // namespace client
