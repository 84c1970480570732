/*
 * Checks the order, limits and thread behavior of the queue, the list and the circular buffer.
 * Single-threaded tests fix the exact contents after each operation, including empty containers
 * and invalid positions. The threaded ones use RunTogether and rely on facts that hold for any
 * interleaving, such as the total number of items or the order within one producer.
 */
#include <thread>

#include "framework/core/ConcurrentCircularBuffer.h"
#include "framework/core/ConcurrentList.h"
#include "framework/core/ConcurrentQueue.h"
#include "framework/core/ConcurrentValues.h"

namespace framework {
namespace {

using Texts = std::vector<std::string>;

// Passes each thread its index, so that one function can give threads different roles. It returns
// after all of them have finished, which makes it valid for work to capture locals of the test by
// reference.
void RunTogether(int threads, const std::function<void(int)>& work) {
    std::vector<std::thread> running;
    for (int i = 0; i < threads; ++i) running.emplace_back(work, i);
    for (std::thread& thread : running) thread.join();
}

TEST(ConcurrentQueue, EnqueuesAtBothEndsAndBeforeAMatch) {
    ConcurrentQueue<std::string> queue;
    queue.EnqueueFirst("b");
    queue.EnqueueFirst("a");
    queue.Enqueue("c");
    // The item goes before the first match: in a, b, c that is b. If nothing matches, as for "y",
    // it goes to the end.
    queue.EnqueueBefore("x", [](const std::string& item) { return item >= "b"; });
    queue.EnqueueBefore("y", [](const std::string&) { return false; });
    EXPECT_EQ(queue.CopyToArray(), (Texts{"a", "x", "b", "c", "y"}));
    EXPECT_THROW(queue.EnqueueBefore("z", [](const std::string&) -> bool { throw std::runtime_error("no"); }),
                 std::runtime_error);
    EXPECT_EQ(queue.Count(), 5u) << "a predicate that throws leaves the queue unchanged";
    EXPECT_EQ(queue.FirstOrDefault([](const std::string& item) { return item > "b"; }), "x");
}

TEST(ConcurrentQueue, EmptyQueueReturnsEmptyValuesButPeekThrows) {
    ConcurrentQueue<std::shared_ptr<int>> queue;
    auto result = std::make_shared<int>(1);
    // A failed attempt still overwrites the output argument, so the old pointer must be gone.
    EXPECT_FALSE(queue.TryDequeue(result));
    EXPECT_EQ(result, nullptr);
    EXPECT_EQ(queue.Dequeue(), nullptr);
    EXPECT_THROW(queue.Peek(), std::logic_error);
}

TEST(ConcurrentQueue, ActionMayChangeTheQueueDuringExecuteForEach) {
    ConcurrentQueue<int> queue;
    for (int i = 1; i <= 3; ++i) queue.Enqueue(i);
    int sum = 0;
    // The action sees only the three items present at the start: 1 + 2 + 3 = 6. Each call removes
    // the head and appends ten times its item, and the appended items are not visited in the same
    // run.
    queue.ExecuteForEach([&](int item) {
        sum += item;
        queue.Dequeue();
        queue.Enqueue(10 * item);
    });
    EXPECT_EQ(sum, 6);
    EXPECT_EQ(queue.CopyToArray(), (std::vector{10, 20, 30}));
}

TEST(ConcurrentQueue, ThreadsTakeEachItemExactlyOnce) {
    constexpr int THREADS = 4;
    constexpr int ITEMS = 2000;
    ConcurrentQueue<int> queue;
    std::array<std::atomic<int>, THREADS * ITEMS> seen{};
    ConcurrentLong taken;
    // The first four threads produce and the other four consume. Each item encodes its producer:
    // 4321 / 2000 = 2, so it is item 321 of thread 2.
    RunTogether(2 * THREADS, [&](int thread) {
        if (thread < THREADS) {
            for (int i = 0; i < ITEMS; ++i) queue.Enqueue(thread * ITEMS + i);
            return;
        }
        std::array<int, THREADS> last;
        last.fill(-1);
        // An empty queue does not mean the end, because producers may still be running. The
        // consumers stop when together they have taken all 8000 items.
        while (taken < THREADS * ITEMS) {
            int item = 0;
            if (!queue.TryDequeue(item)) continue;
            ++taken;
            ++seen[static_cast<std::size_t>(item)];
            // One consumer sees only some of a producer's items, but these must be increasing. The
            // start value -1 is below the first item, 0.
            int& previous = last[static_cast<std::size_t>(item / ITEMS)];
            EXPECT_LT(previous, item) << "items from the same thread stay in order";
            previous = item;
        }
    });
    EXPECT_TRUE(std::all_of(seen.begin(), seen.end(), [](const auto& count) { return count == 1; }));
}

TEST(ConcurrentList, IndexOutsideTheListThrows) {
    ConcurrentList<std::string> list({"a", "b", "c", "b"});
    // Removes only the first "b", which leaves a, c, b. Index 3 is then the end of the list, where
    // Insert is still allowed.
    EXPECT_TRUE(list.Remove("b"));
    EXPECT_FALSE(list.Remove("x"));
    list.Insert(3, "d");
    EXPECT_EQ(list.CopyToArray(), (Texts{"a", "c", "b", "d"}));
    EXPECT_THROW(list.Insert(5, "e"), std::out_of_range);
    EXPECT_THROW(list.RemoveAt(4), std::out_of_range);
    // Adding this count to the index would wrap around to 1, so a check of the plain sum would let
    // it pass.
    EXPECT_THROW(list.RemoveRange(2, std::string::npos), std::out_of_range);
    EXPECT_THROW(list.Get(4), std::out_of_range);
    list.RemoveRange(1, 2);
    EXPECT_EQ(list.CopyToArray(), (Texts{"a", "d"}));
    EXPECT_EQ(list.IndexOf("x"), -1);
}

TEST(ConcurrentList, CanBeCopiedWhileOtherThreadsAdd) {
    ConcurrentList<int> list;
    RunTogether(4, [&](int thread) {
        for (int i = 0; i < 500; ++i) {
            if (thread > 0) {
                list.Add(i);
                continue;
            }
            const std::vector<int> moment = list.CopyToArray();
            // The count is read after the copy, and the other threads only add, so it can't be
            // smaller than the copy.
            EXPECT_LE(moment.size(), list.Count());
        }
    });
    EXPECT_EQ(list.Count(), 1500u);
}

TEST(ConcurrentCircularBuffer, FullBufferOverwritesTheOldestElement) {
    ConcurrentCircularBuffer<std::string> buffer(3);
    for (const char* item : {"a", "b", "c"}) buffer.Push(item);
    EXPECT_TRUE(buffer.IsFull());
    // Overwrites "a", so the oldest element is now "b".
    buffer.Push("d");
    EXPECT_EQ(buffer.Count(), 3u);
    EXPECT_EQ(buffer.Pop(), "b");
    EXPECT_EQ(buffer.GetLast(), "d");
    EXPECT_EQ(buffer.Get(0), "c");
    EXPECT_EQ(buffer.GetNext(), "a");
    buffer.Push("e");
    buffer.Push("f");
    std::string all;
    // After the Pop, c and d are left. "e" fills the free place and "f" overwrites "c".
    buffer.ForEach([&](const std::string& item) { all += item; });
    EXPECT_EQ(all, "def");

    // Reset empties the buffer but leaves old elements in its storage, where GetNext still finds
    // them. Clear removes those too.
    buffer.Reset();
    EXPECT_EQ(buffer.Pop(), "");
    EXPECT_NE(buffer.GetNext(), "");
    buffer.Clear();
    EXPECT_EQ(buffer.GetNext(), "");
}

TEST(ConcurrentCircularBuffer, BufferOfSizeZeroDropsEverything) {
    ConcurrentCircularBuffer<int> buffer(0);
    buffer.Push(1);
    EXPECT_EQ(buffer.Count(), 0u);
    // Without any room the buffer is empty and full at the same time.
    EXPECT_TRUE(buffer.IsFull());
    EXPECT_EQ(buffer.GetLast(), 0);
}

}  // namespace
}  // namespace framework
