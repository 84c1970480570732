/*
 * Defines a small tree of nodes for the databinding tests. Each node class lists its fields in
 * Describe, which ties JSON names or list positions to members. Tree is the root and joins single
 * nodes, a leaf, arrays and maps, so that one reply can exercise them together.
 */
#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/Primitive.h"
#include "framework/databinding/Root.h"

namespace framework::test {

// The tests compare slots as numbers: None is 0, Armor is 1 and Hair is 2.
enum class Slot : std::int32_t { None, Armor, Hair };

}  // namespace framework::test

namespace engine {
// A specialization must stand in the template's namespace and come before its first use, hence the
// break between the two halves of the test namespace.
template <>
struct EnumNames<framework::test::Slot> {
    static constexpr std::pair<std::string_view, framework::test::Slot> VALUES[] = {
        {"None", framework::test::Slot::None},
        {"Armor", framework::test::Slot::Armor},
        {"Hair", framework::test::Slot::Hair}};
};
}  // namespace engine

namespace framework::test {

/// Sent as the list [attacker, opponent].
class Duel : public NodeOf<Duel> {
public:
    static void Describe(NodeTable& table) {
        // Items have no names, so the order of these calls is the order in the list: [1,2] sets
        // attacker 1 and opponent 2.
        table.AddItem(&Duel::attacker);
        table.AddItem(&Duel::opponent);
    }

    std::int64_t attacker = 0;
    std::int64_t opponent = 0;
};

class Hero : public NodeOf<Hero> {
public:
    static void Describe(NodeTable& table) {
        table.Add("id", &Hero::id);
        table.Add("nm", &Hero::name);
        table.Add("xp", &Hero::xp);
        table.Add("slot", &Hero::slot);
        table.Add("Title", &Hero::title);
        table.Add("wins", &Hero::wins);
        // Once set to 90, this stays 90 when a later reply leaves it out, unlike wins, which
        // returns to 0.
        table.Add("expires", &Hero::expires).KeepFirstValue();
        // Has no JSON name. A merge sets it back to false.
        table.AddClientSide(&Hero::isSeen);
        table.Add("duel", &Hero::duel);
    }

    Leaf<std::int64_t> id;
    Leaf<Text> name;
    // Also remembers the value before the last merge: after 10 and then 12, Previous gives 10.
    BufferedLeaf<std::int64_t> xp;
    Leaf<Slot> slot;
    Text title;
    std::int64_t wins = 0;
    std::int64_t expires = 0;
    bool isSeen = false;
    std::shared_ptr<Duel> duel;
    // Counts merges into an existing node. It is still 0 after the reply that creates the hero.
    int updates = 0;

protected:
    void OnUpdate() override { ++updates; }
};

// Has the fields of Hero as well. Being a class of its own, it isn't merged into a live plain
// Hero.
class Boss : public NodeOf<Boss, Hero> {
public:
    static void Describe(NodeTable& table) { table.Add("rage", &Boss::rage); }

    Leaf<std::int32_t> rage;
};

class Guilds : public Map<std::int64_t, Hero> {
public:
    Guilds() { UseLastUpdatedFields(); }
};
class Fighters : public MapFromArray<std::int64_t, Hero> {
protected:
    // The elements arrive without keys, so the id serves as one: [{"id":8}] becomes the entry 8,
    // and elements with equal ids share an entry.
    std::int64_t GetKey(const Hero& hero) const override { return ValueOf(hero.id); }
};
class Realm : public NodeOf<Realm> {
public:
    static void Describe(NodeTable& table) { table.Add("guilds", &Realm::guilds); }

    std::shared_ptr<Guilds> guilds;
};
class Realms : public Map<std::int64_t, Realm> {};
class Texts : public Map<std::string, Text> {};
class Heroes : public Array<Hero> {};
class Timestamp : public Primitive<std::int64_t> {};

class Tree : public NodeOf<Tree, Root> {
public:
    static void Describe(NodeTable& table) {
        table.Add("player", &Tree::player);
        table.Add("boss", &Tree::boss);
        table.Add("ts", &Tree::timestamp);
        table.Add("online", &Tree::online);
        table.Add("heroes", &Tree::heroes);
        table.Add("guilds", &Tree::guilds);
        table.Add("realms", &Tree::realms);
        table.Add("fighters", &Tree::fighters);
        table.Add("texts", &Tree::texts);
    }

    std::shared_ptr<Hero> player;
    std::shared_ptr<Boss> boss;
    std::shared_ptr<Timestamp> timestamp;
    std::shared_ptr<Array<std::int64_t>> online;
    std::shared_ptr<Heroes> heroes;
    std::shared_ptr<Guilds> guilds;
    std::shared_ptr<Realms> realms;
    std::shared_ptr<Fighters> fighters;
    std::shared_ptr<Texts> texts;
};

}  // namespace framework::test
