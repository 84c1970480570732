#pragma once

#include <algorithm>
#include <cstddef>
#include <deque>
#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

namespace framework {

/// A first-in first-out queue that several threads share. Each operation is atomic; callbacks run under the
/// lock and may use the same queue, but must not wait for another thread that does.
template <class T>
class ConcurrentQueue {
public:
    std::size_t Count() const {
        const std::lock_guard lock(_syncLock);
        return _queue.size();
    }

    /// The head, left in place. Throws when the queue is empty.
    T Peek() const {
        const std::lock_guard lock(_syncLock);
        if (_queue.empty()) throw std::logic_error("ConcurrentQueue: the queue is empty");
        return _queue.front();
    }
    /// The first element that the predicate accepts, left in place; an empty value when there is none.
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
    /// Puts the item before the first element that the predicate accepts, or at the end.
    template <class Predicate>
    void EnqueueBefore(T item, Predicate&& predicate) {
        const std::lock_guard lock(_syncLock);
        _queue.insert(std::find_if(_queue.begin(), _queue.end(), predicate), std::move(item));
    }

    /// Takes the head; an empty value when there is none.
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
    /// Runs the action on every element, head first. What the action adds or removes is not walked.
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
