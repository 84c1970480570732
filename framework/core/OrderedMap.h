#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <list>
#include <string>
#include <string_view>
#include <unordered_set>
#include <utility>
#include <vector>

namespace framework {

/// A hash map that keeps the order in which its keys were added. Entries keep their place in memory until
/// they are removed, and removing one doesn't invalidate iterators to the others.
template <class TKey, class TValue>
class OrderedMap {
public:
    using Entry = std::pair<const TKey, TValue>;
    /// The type of keys in lookups, which avoids copying strings.
    using KeyView = std::conditional_t<std::is_same_v<TKey, std::string>, std::string_view, TKey>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const auto& [key, value] : entries) Set(key, value);
    }
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) Set(key, value);
    }
    OrderedMap(OrderedMap&& other) noexcept { Swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        Swap(other);
        return *this;
    }

    std::size_t Count() const { return _entries.size(); }
    bool IsEmpty() const { return _entries.empty(); }
    bool Contains(const KeyView& key) const { return _index.contains(key); }

    TValue* Find(const KeyView& key) {
        const auto found = _index.find(key);
        return found == _index.end() ? nullptr : &(*found)->second;
    }
    const TValue* Find(const KeyView& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

    /// Adds an entry, or changes the value of an existing one, which keeps its position.
    TValue& Set(TKey key, TValue value) {
        _entries.emplace_back(std::move(key), std::move(value));
        const auto [known, isNew] = _index.insert(std::prev(_entries.end()));
        if (isNew) return _entries.back().second;
        TValue& current = (*known)->second = std::move(_entries.back().second);
        _entries.pop_back();
        return current;
    }
    bool Remove(const KeyView& key) {
        const auto found = _index.find(key);
        if (found == _index.end()) return false;
        const auto place = *found;
        _index.erase(found);
        _entries.erase(place);
        return true;
    }
    /// Removes all entries for which `match` returns true. `match` takes a key and its value, and may itself
    /// change the map.
    template <class Match>
    void RemoveAll(Match&& match) {
        std::vector<TKey> keys;
        keys.reserve(Count());
        for (const auto& [key, value] : _entries) keys.push_back(key);
        for (const TKey& key : keys)
            if (TValue* value = Find(key); value && match(key, *value)) Remove(key);
    }
    void Clear() {
        _index.clear();
        _entries.clear();
    }

    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    using Place = typename std::list<Entry>::iterator;

    /// Like `Equal`, accepts both list iterators and keys, so that a key can be looked up directly.
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(const KeyView& key) const { return std::hash<KeyView>()(key); }
        std::size_t operator()(const Place& place) const { return (*this)(place->first); }
    };
    struct Equal {
        using is_transparent = void;
        static KeyView KeyOf(const KeyView& key) { return key; }
        static KeyView KeyOf(const Place& place) { return place->first; }
        bool operator()(const auto& a, const auto& b) const { return KeyOf(a) == KeyOf(b); }
    };

    void Swap(OrderedMap& other) noexcept {
        _entries.swap(other._entries);
        _index.swap(other._index);
    }

    std::list<Entry> _entries;
    std::unordered_set<Place, Hash, Equal> _index;
};

}  // namespace framework
