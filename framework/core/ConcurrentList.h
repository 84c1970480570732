/*
 * Wraps a vector in a `LockedObject` and does all work on it in lambdas that the wrapper runs.
 * Reads and searches return their result through `Get`, while plain changes go through `Invoke`. A
 * sequence of calls isn't atomic: an index from `IndexOf` or `Count` may be outdated by the next
 * call if other threads change the list.
 */
#pragma once

#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <utility>
#include <vector>

#include "framework/core/LockedObject.h"

namespace framework {

/// A thread-safe list. Each operation is atomic. An index outside the list throws `std::out_of_range`.
template <class T>
class ConcurrentList {
public:
    ConcurrentList() = default;
    explicit ConcurrentList(std::vector<T> items) : _object(std::move(items)) {}

    std::size_t Count() const {
        return _object.Get([](const auto& list) { return list.size(); });
    }
    T Get(std::size_t index) const {
        return _object.Get([&](const auto& list) { return list.at(index); });
    }
    // `at` checks the range here and in `Get`, so neither needs `Require`.
    void Set(std::size_t index, T item) {
        _object.Invoke([&](auto& list) { list.at(index) = std::move(item); });
    }
    /// Returns -1 if the item isn't in the list.
    int IndexOf(const T& item) const {
        return _object.Get([&](const auto& list) {
            const auto found = std::find(list.begin(), list.end(), item);
            return found == list.end() ? -1 : static_cast<int>(found - list.begin());
        });
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

    void Add(T item) {
        _object.Invoke([&](auto& list) { list.push_back(std::move(item)); });
    }
    void Insert(std::size_t index, T item) {
        _object.Invoke([&](auto& list) {
            // Tested inside the lambda because the size may change until then, and `insert` itself
            // checks nothing. An index equal to the size appends: with 3 items, 3 is accepted and
            // 4 throws.
            Require(index <= list.size());
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(index), std::move(item));
        });
    }
    /// Removes the first element that equals `item`. Returns whether there was one.
    bool Remove(const T& item) {
        // Goes through `Get` although it changes the list, because it needs the lambda's result.
        // Search and erasure share one lambda, so `found` can't become invalid in between.
        return _object.Get([&](auto& list) {
            const auto found = std::find(list.begin(), list.end(), item);
            if (found == list.end()) return false;
            list.erase(found);
            return true;
        });
    }
    void RemoveAt(std::size_t index) { RemoveRange(index, 1); }
    void RemoveRange(std::size_t startIndex, std::size_t length) {
        _object.Invoke([&](auto& list) {
            // The first test keeps the unsigned subtraction from wrapping, and subtracting avoids
            // the overflow that `startIndex + length` could have. With 5 items and start 3, length
            // 2 passes and length 3 throws.
            Require(startIndex <= list.size() && length <= list.size() - startIndex);
            const auto first = list.begin() + static_cast<std::ptrdiff_t>(startIndex);
            list.erase(first, first + static_cast<std::ptrdiff_t>(length));
        });
    }
    void Clear() {
        _object.Invoke([](auto& list) { list.clear(); });
    }

    /// Returns a copy of the list, for iterating while other threads change the original.
    std::vector<T> CopyToArray() const {
        return _object.Get([](const auto& list) { return list; });
    }

private:
    static void Require(bool inRange) {
        if (!inRange) throw std::out_of_range("ConcurrentList: index outside the list");
    }

    LockedObject<std::vector<T>> _object;
};

}  // namespace framework
