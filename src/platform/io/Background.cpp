/*
 * Does work on threads of its own and calls `done` on the game's thread. `run` picks one of two
 * groups of workers, and `add` puts the job into its waiting queue. A worker takes it from there,
 * does the work and moves it to the finished queue, which `handOut` empties once a turn. Both
 * queues and the closing flag need the mutex; the counter, the list of threads and `alive` are
 * left to the game's thread.
 */
#include "platform/io/Background.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/motion/Clock.h"

namespace kv::background {

namespace {
struct Job : Subscription::Life {
    std::function<void()> work;
    std::function<void()> done;
};

/// Some threads, started with the first jobs. `Subscription::Life` belongs to the game's thread, so the
/// workers are told about ended jobs through the queue alone.
class Workers {
public:
    explicit Workers(std::size_t most) : m_most(most) {
        m_turns += clock().turn.listen([this] { handOut(); });
        m_turns += clock().frame.listen([this](f64) {
            if (!hasThreads) workHere();
        });
    }
    ~Workers() {
        {
            // Set under the lock, so that no worker misses it between its test and its sleep. Work
            // already begun is completed before `join` returns; waiting jobs are dropped.
            std::lock_guard lock(m_mutex);
            m_closing = true;
        }
        m_wake.notify_all();
        for (std::thread& thread : m_threads)
            thread.join();
    }

    Subscription add(std::function<void()> work, std::function<void()> done) {
        auto job = std::make_shared<Job>();
        job->work = std::move(work);
        job->done = std::move(done);
        // Each job starts one more thread until the limit is reached: with a limit of 3, the
        // fourth job finds all of them there.
        if (hasThreads && m_threads.size() < m_most) m_threads.emplace_back([this] { run(); });
        ++m_open;
        {
            std::lock_guard lock(m_mutex);
            m_waiting.push_back(job);
        }
        m_wake.notify_one();
        return Subscription(std::move(job));
    }

    bool isBusy() const { return m_open > 0; }

private:
    void run() {
        std::unique_lock lock(m_mutex);
        while (true) {
            m_wake.wait(lock, [this] { return m_closing || !m_waiting.empty(); });
            if (m_closing) return;
            auto job = std::move(m_waiting.front());
            m_waiting.pop_front();
            // Work may take long, and `add` and `handOut` must not wait for it.
            lock.unlock();
            job->work();
            lock.lock();
            m_finished.push_back(std::move(job));
        }
    }

    /// Workers that were started before may still look for work.
    void workHere() {
        std::deque<std::shared_ptr<Job>> jobs;
        {
            std::lock_guard lock(m_mutex);
            jobs.swap(m_waiting);
        }
        for (const auto& job : jobs)
            if (job->alive) job->work();
        {
            std::lock_guard lock(m_mutex);
            // Jobs that were skipped go along, because `handOut` has to count them too.
            std::ranges::move(jobs, std::back_inserter(m_finished));
        }
        handOut();
    }

    void handOut() {
        std::vector<std::shared_ptr<Job>> finished;
        std::deque<std::shared_ptr<Job>> ended;  // destroyed after the lock is gone
        {
            std::lock_guard lock(m_mutex);
            finished.swap(m_finished);
            for (auto& job : m_waiting)
                if (!job->alive) ended.push_back(std::move(job));
            std::erase(m_waiting, nullptr);
        }
        // Counted before any `done` runs, so that one which asks `isBusy` or adds a job finds the
        // right number. Of three open jobs, one finished and one ended while waiting leave 1.
        m_open -= finished.size() + ended.size();
        for (const auto& job : finished) {
            if (!job->alive) continue;
            job->alive = false;
            job->done();
        }
    }

    const std::size_t m_most;
    std::mutex m_mutex;
    std::condition_variable m_wake;
    std::deque<std::shared_ptr<Job>> m_waiting;
    std::vector<std::shared_ptr<Job>> m_finished;
    bool m_closing = false;
    std::size_t m_open = 0;  ///< not handed out yet; the game's thread alone counts
    std::vector<std::thread> m_threads;
    Subscriptions m_turns;
};

// Half the cores, within 1 and 4: 6 cores give 3 threads, 16 give 4, and an unknown number,
// reported as 0, gives 1.
Workers& workers(Workshop workshop) {
    // The game's own thread and the driver of the graphics card want to run too.
    static Workers oneByOne(1), parallel(std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u));
    return workshop == Workshop::PARALLEL ? parallel : oneByOne;
}
}  // namespace

Subscription run(Workshop workshop, std::function<void()> work, std::function<void()> done) {
    return workers(workshop).add(std::move(work), std::move(done));
}

}  // namespace kv::background

bool kv::isBackgroundBusy() {
    using background::Workshop;
    return background::workers(Workshop::ONE_BY_ONE).isBusy() ||
           background::workers(Workshop::PARALLEL).isBusy();
}
