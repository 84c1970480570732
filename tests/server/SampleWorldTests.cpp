#include <gtest/gtest.h>

#include <cctype>
#include <cmath>

#include "framework/databinding/Root.h"
#include "game/model/Root.h"
#include "server/Documents.h"
#include "server/SampleWorld.h"

using engine::Json;

namespace {

constexpr std::int64_t NOW = 1'800'000'000;

/// Finds a member by its name. The tree ignores case when it reads keys, and writes some of them with a
/// capital letter.
const Json* Find(const Json& object, std::string name) {
    const Json* found = object.Find(name);
    if (found || name.empty()) return found;
    name[0] = static_cast<char>(std::toupper(name[0]));
    return object.Find(name);
}

/// Fails for everything that the tree has dropped or changed. If the tree stores a list by key, it writes it
/// as an object.
void ExpectKept(const Json& sent, const Json& kept) {
    if (sent.Is(Json::Kind::Object)) {
        for (const auto& [name, value] : sent.Members()) {
            const Json* member = Find(kept, name);
            ASSERT_TRUE(member) << value.Place() << ": " << name;
            ExpectKept(value, *member);
        }
    } else if (sent.Is(Json::Kind::List) && kept.Is(Json::Kind::Object)) {
        ASSERT_EQ(sent.Items().size(), kept.Members().size()) << sent.Place();
        for (std::size_t i = 0; i < sent.Items().size(); ++i) {
            ExpectKept(sent.Items()[i], kept.Members()[i].value);
        }
    } else if (sent.Is(Json::Kind::List)) {
        ASSERT_EQ(sent.Items().size(), kept.Items().size()) << sent.Place();
        for (std::size_t i = 0; i < sent.Items().size(); ++i) ExpectKept(sent.Items()[i], kept.Items()[i]);
    } else if (sent.IsNumber()) {
        EXPECT_FLOAT_EQ(*sent.AsFloat(), kept.AsFloat().value_or(NAN)) << sent.Place();
    } else {
        EXPECT_EQ(sent, kept) << sent.Place();
    }
}

TEST(SampleWorldTest, StateTreeKeepsAllSampleData) {
    for (Json world : {server::SampleWorld(NOW), server::SamplePart("replies", NOW)}) {
        // The guild of a message's sender is only for the server.
        const Json chat = server::At(world, {"chat"});
        for (const auto& [key, entry] : chat.Members()) server::MutableAt(world, {"chat", key}).Remove("g1");
        const auto tree = framework::ReadTree<game::model::Root>(world.Write());
        ExpectKept(world, tree->Write());
    }
}

}  // namespace
