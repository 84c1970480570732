#pragma once

#include <span>
#include <unordered_set>

#include "framework/core/OrderedMap.h"
#include "framework/core/StringExtensions.h"
#include "framework/databinding/Values.h"

namespace framework {

/// A map into which updates merge their entries one by one. Keeps the order in which the keys were added.
template <class TKey, class TValue>
class Map : public Bridge {
public:
    using Element = Values::Held<TValue>;
    using Entries = OrderedMap<TKey, Element>;
    using KeyView = typename Entries::KeyView;
    using Bridge::Update;

    const Entries& Value() const { return _entries; }
    /// Null if the map doesn't contain the key.
    const Element* Find(const KeyView& key) const { return _entries.Find(key); }
    /// Returns an empty value if the map doesn't contain the key; for nodes this is null.
    Element Get(const KeyView& key) const {
        const Element* const found = Find(key);
        return found ? *found : Element();
    }

    bool Update(Entries entries, bool keepDeleted = false) {
        return UpdateBy([&] {
            if (_entries.IsEmpty() && keepDeleted && !UsesLastUpdatedFields()) {
                clearWhenKeysAreDifferentOnce = false;
                _entries = std::move(entries);
                _isLoaded = true;
            } else {
                Merge(entries, keepDeleted);
            }
            return true;
        });
    }
    /// Clears the entry's node before removing it. If `key` is a string, it must not belong to that node,
    /// because it is passed as a view. Numbers are copied.
    void Remove(KeyView key) {
        _unmentioned.erase(TKey(key));
        if constexpr (Values::IS_NODE<Element>)
            if (const Element* const known = _entries.Find(key)) (*known)->Clear();
        _entries.Remove(key);
    }
    void Clear() override {
        _isLoaded = false;
        _unmentioned.clear();
        if constexpr (Values::IS_NODE<Element>)
            for (const auto& [key, value] : _entries) value->Clear();
        _entries.Clear();
    }

    /// Whether the map has been updated since it was last cleared, even if the update was empty or contained
    /// only some of the entries. `DropUnmentioned` counts as an update, too; reading a `MapFromArray`
    /// doesn't.
    bool IsLoaded() const { return _isLoaded; }
    /// Starts recording which entries the following updates mention.
    void BeginMentions() {
        for (const auto& [key, value] : _entries) BeginMentions(key);
    }
    bool IsMentioned(const TKey& key) const { return !_unmentioned.contains(key); }
    bool HasUnmentioned() const { return !_unmentioned.empty(); }
    /// Removes all entries that no update has mentioned since `BeginMentions`, and marks the map as loaded.
    /// Call this once the server has sent the complete list.
    void DropUnmentioned() {
        for (const TKey& key : TakeUnmentioned()) Remove(key);
        OnUpdate();
    }

    void DropDeleted() override {
        if constexpr (Values::IS_NODE<Element>) {
            std::vector<TKey> deleted;
            for (const auto& [key, value] : _entries)
                value->IsDeleted() ? deleted.push_back(key) : value->DropDeleted();
            for (const TKey& key : deleted) _entries.Remove(key);
            std::erase_if(_lastUpdated, [](const auto& updated) { return updated.second->IsDeleted(); });
        }
    }

    /// The entries that the latest update merged or added, with the values as received. Empty unless the
    /// class calls `UseLastUpdatedFields`.
    const std::vector<std::pair<TKey, Element>>& GetLastUpdated() const { return _lastUpdated; }

    /// Anything other than an object is read as an empty map.
    bool Read(engine::JsonReader& reader, bool isNew) override {
        if (reader.Peek() != engine::Json::Kind::Object) {
            reader.Skip();
            _isLoaded = true;
            return true;
        }
        Entries entries;
        reader.EnterObject();
        while (const auto name = reader.NextMember()) {
            TKey key = ReadKey(reader, *name);
            Element value{};
            Values::Read(reader, value);
            if constexpr (Values::IS_NODE<Element>)
                if (!value) continue;
            entries.Set(std::move(key), std::move(value));
        }
        return Update(std::move(entries), isNew);
    }
    engine::Json Write() const override {
        std::vector<engine::Json::Member> members;
        for (const auto& [key, value] : _entries)
            members.push_back({*Converter::ToText(key), Values::Write(value)});
        return engine::Json::Object(std::move(members));
    }

    /// Whether to clear the map before the next update if that has different keys. The update resets this
    /// flag.
    bool clearWhenKeysAreDifferentOnce = false;

protected:
    bool UpdateInternal(const Bridge& other, bool keepDeleted) override {
        const auto* const map = As<Map>(other);
        if (!map) return false;
        if (map != this) Merge(map->_entries, keepDeleted);
        return true;
    }

    void BeginMentions(const TKey& key) { _unmentioned.insert(key); }
    std::unordered_set<TKey> TakeUnmentioned() {
        _isLoaded = true;
        return std::exchange(_unmentioned, {});
    }

    void UpdateElement(const TKey& key, const Element& value, bool keepDeleted) {
        UpdateElement(key, _entries.Find(key), value, keepDeleted);
    }

    void ClearIfKeysAreDifferent(std::span<const TKey> otherKeys) {
        if (!std::exchange(clearWhenKeysAreDifferentOnce, false)) return;
        const std::unordered_set<TKey> others(otherKeys.begin(), otherKeys.end());
        bool isSame = otherKeys.size() == _entries.Count();
        for (const auto& [key, value] : _entries) isSame = isSame && others.contains(key);
        if (!isSame) Clear();
    }

    void ForgetLastUpdated() override { _lastUpdated.clear(); }

private:
    static TKey ReadKey(engine::JsonReader& reader, std::string_view name) {
        if constexpr (std::same_as<TKey, std::string>) {
            return std::string(name);
        } else {
            const auto key = StringExtensions::ParseNumber<TKey>(name);
            if (!key) reader.FailAtLast("this key isn't a number, or it is too large");
            return *key;
        }
    }

    void UpdateElement(const TKey& key, Element* known, const Element& value, bool keepDeleted) {
        _unmentioned.erase(key);
        if (!keepDeleted && Values::IsDeleted(value)) return Remove(key);
        if (!known) {
            if constexpr (Values::IS_NODE<Element>)
                if (!keepDeleted) value->DropDeleted();
            _entries.Set(key, value);
        } else if constexpr (Values::IS_NODE<Element>) {
            (*known)->Update(*value, keepDeleted);
        } else {
            *known = value;
        }
        if (UsesLastUpdatedFields()) _lastUpdated.emplace_back(key, value);
    }

    void Merge(const Entries& entries, bool keepDeleted) {
        if (clearWhenKeysAreDifferentOnce) {
            std::vector<TKey> keys;
            for (const auto& [key, value] : entries) keys.push_back(key);
            ClearIfKeysAreDifferent(keys);
        }
        // Repeated replies usually list their entries in the same order, so trying the next entry first saves
        // most lookups.
        auto next = _entries.begin();
        for (const auto& [key, value] : entries) {
            const bool isNext = next != _entries.end() && next->first == key;
            UpdateElement(key, isNext ? &next++->second : _entries.Find(key), value, keepDeleted);
        }
        _isLoaded = true;
    }

    Entries _entries;
    std::unordered_set<TKey> _unmentioned;
    bool _isLoaded = false;
    std::vector<std::pair<TKey, Element>> _lastUpdated;
};

/// A map that the server sends as a list. `GetKey` returns the key of each value.
template <class TKey, class TValue>
class MapFromArray : public Map<TKey, TValue> {
public:
    using Base = Map<TKey, TValue>;
    using Element = typename Base::Element;
    using Bridge::Update;

    bool Update(const std::vector<Element>& elements, bool keepDeleted = false) {
        return this->UpdateBy([&] {
            if (this->clearWhenKeysAreDifferentOnce) {
                std::vector<TKey> keys;
                for (const Element& element : elements) keys.push_back(GetKey(*element));
                this->ClearIfKeysAreDifferent(keys);
            }
            for (const Element& element : elements)
                this->UpdateElement(GetKey(*element), element, keepDeleted);
            return true;
        });
    }

    /// Anything other than a list is read as an empty map.
    bool Read(engine::JsonReader& reader, bool isNew) override {
        if (reader.Peek() != engine::Json::Kind::List) {
            reader.Skip();
            return true;
        }
        std::vector<Element> elements;
        Values::Read(reader, elements);
        return Update(elements, isNew);
    }

protected:
    MapFromArray() = default;

    bool UpdateInternal(const Bridge& other, bool keepDeleted) override {
        return this->template As<MapFromArray>(other) && Base::UpdateInternal(other, keepDeleted);
    }
    virtual TKey GetKey(const TValue& value) const = 0;
};

}  // namespace framework
