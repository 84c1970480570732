#pragma once

#include <cstddef>
#include <mutex>
#include <utility>
#include <vector>

namespace framework {

/// A thread-safe ring buffer for the latest `size` elements: when it is full, a new element replaces the
/// oldest one. `Pop` and `GetLast` return `T{}` if the buffer is empty.
template <class T>
class ConcurrentCircularBuffer {
public:
    explicit ConcurrentCircularBuffer(std::size_t size) : _buffer(size + 1) {}

    void Push(T element) {
        const std::lock_guard lock(_sync);
        _buffer[_head] = std::move(element);
        _head = Slot(_head + 1);
        if (_head == _tail) _tail = Slot(_tail + 1);
    }
    /// Removes and returns the oldest element.
    T Pop() {
        const std::lock_guard lock(_sync);
        if (_tail == _head) return T{};
        const std::size_t oldest = std::exchange(_tail, Slot(_tail + 1));
        return _buffer[oldest];
    }

    /// Returns the newest element without removing it.
    T GetLast() const {
        const std::lock_guard lock(_sync);
        return _tail == _head ? T{} : _buffer[Slot(_head + _buffer.size() - 1)];
    }
    /// Returns an element without removing it. Index 0 is the oldest one; `index` must be less than
    /// `Count()`.
    T Get(std::size_t index) const {
        const std::lock_guard lock(_sync);
        return _tail == _head ? T{} : _buffer[Slot(_tail + index)];
    }
    /// Returns the content of the slot that the next `Push` will overwrite.
    T GetNext() const {
        const std::lock_guard lock(_sync);
        return _buffer[_head];
    }
    /// Calls `action` for each element, oldest first.
    template <class Action>
    void ForEach(Action&& action) const {
        const std::lock_guard lock(_sync);
        for (std::size_t index = 0; index < Count(); ++index) action(Get(index));
    }

    std::size_t Count() const {
        const std::lock_guard lock(_sync);
        return Slot(_head + _buffer.size() - _tail);
    }
    std::size_t Size() const { return _buffer.size() - 1; }
    bool IsFull() const { return Count() == Size(); }
    bool ContainsData() const { return Count() > 0; }

    void Clear() {
        const std::lock_guard lock(_sync);
        _buffer.assign(_buffer.size(), T{});
        _tail = _head = 0;
    }
    /// Empties the buffer, but keeps the old elements in memory until they are overwritten.
    void Reset() {
        const std::lock_guard lock(_sync);
        _tail = _head = 0;
    }

private:
    std::size_t Slot(std::size_t place) const { return place % _buffer.size(); }

    mutable std::recursive_mutex _sync;
    /// Has one slot more than the capacity, so that a full buffer can be told from an empty one.
    std::vector<T> _buffer;
    std::size_t _tail = 0;
    std::size_t _head = 0;
};

}  // namespace framework
