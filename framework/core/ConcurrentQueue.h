#pragma once

#include <algorithm>
#include <cstddef>
#include <deque>
#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

namespace framework {

/// A thread-safe first-in, first-out queue. Each operation is atomic. Callbacks run under the lock, so they
/// must not wait for another thread that uses the queue. Predicates must not change the queue.
template <class T>
class ConcurrentQueue {
public:
    std::size_t Count() const {
        const std::lock_guard lock(_syncLock);
        return _queue.size();
    }

    /// Returns the first element and leaves it in the queue. Throws if the queue is empty.
    T Peek() const {
        const std::lock_guard lock(_syncLock);
        if (_queue.empty()) throw std::logic_error("ConcurrentQueue: the queue is empty");
        return _queue.front();
    }
    /// Returns the first element that `predicate` accepts and leaves it in the queue. Returns `T{}` if there
    /// is none.
    template <class Predicate>
    T FirstOrDefault(Predicate&& predicate) const {
        const std::lock_guard lock(_syncLock);
        const auto found = std::find_if(_queue.begin(), _queue.end(), predicate);
        return found == _queue.end() ? T{} : *found;
    }

    void Enqueue(T item) {
        const std::lock_guard lock(_syncLock);
        _queue.push_back(std::move(item));
    }
    void EnqueueFirst(T item) {
        const std::lock_guard lock(_syncLock);
        _queue.push_front(std::move(item));
    }
    /// Inserts the item before the first element that `predicate` accepts, or at the end if there is none.
    template <class Predicate>
    void EnqueueBefore(T item, Predicate&& predicate) {
        const std::lock_guard lock(_syncLock);
        _queue.insert(std::find_if(_queue.begin(), _queue.end(), predicate), std::move(item));
    }

    /// Removes and returns the first element. Returns `T{}` if the queue is empty.
    T Dequeue() {
        T result{};
        TryDequeue(result);
        return result;
    }
    bool TryDequeue(T& result) {
        const std::lock_guard lock(_syncLock);
        if (_queue.empty()) {
            result = T{};
            return false;
        }
        result = std::move(_queue.front());
        _queue.pop_front();
        return true;
    }

    void Clear() {
        std::deque<T> dropped;
        const std::lock_guard lock(_syncLock);
        _queue.swap(dropped);
    }
    std::vector<T> CopyToArray() const {
        const std::lock_guard lock(_syncLock);
        return {_queue.begin(), _queue.end()};
    }
    /// Calls `action` for each element, first to last. `action` may change the queue; it is still called for
    /// exactly the elements that were there at the start.
    template <class Action>
    void ExecuteForEach(Action&& action) const {
        const std::lock_guard lock(_syncLock);
        for (const T& item : CopyToArray()) action(item);
    }

private:
    mutable std::recursive_mutex _syncLock;
    std::deque<T> _queue;
};

}  // namespace framework
