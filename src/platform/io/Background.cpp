#include "platform/io/Background.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/motion/Clock.h"

namespace kv {

namespace {
struct Job : Subscription::Life {
    std::function<void()> work;
    std::function<void()> done;
};

/// One thread, started with the first job. `Subscription::Life` belongs to the game's thread, so the worker
/// is told about ended jobs through the queue alone.
class Workshop {
public:
    Workshop() : m_turn(clock().turn.listen([this] { handOut(); })) {}
    ~Workshop() {
        {
            std::lock_guard lock(m_mutex);
            m_closing = true;
        }
        m_wake.notify_one();
        if (m_thread.joinable()) m_thread.join();
    }

    Subscription add(std::function<void()> work, std::function<void()> done) {
        auto job = std::make_shared<Job>();
        job->work = std::move(work);
        job->done = std::move(done);
        if (!m_thread.joinable()) m_thread = std::thread([this] { run(); });
        {
            std::lock_guard lock(m_mutex);
            m_waiting.push_back(job);
        }
        m_wake.notify_one();
        return Subscription(std::move(job));
    }

private:
    void run() {
        std::unique_lock lock(m_mutex);
        while (true) {
            m_wake.wait(lock, [this] { return m_closing || !m_waiting.empty(); });
            if (m_closing) return;
            auto job = std::move(m_waiting.front());
            m_waiting.pop_front();
            lock.unlock();
            job->work();
            lock.lock();
            m_finished.push_back(std::move(job));
        }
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
        for (const auto& job : finished) {
            if (!job->alive) continue;
            job->alive = false;
            job->done();
        }
    }

    std::mutex m_mutex;
    std::condition_variable m_wake;
    std::deque<std::shared_ptr<Job>> m_waiting;
    std::vector<std::shared_ptr<Job>> m_finished;
    bool m_closing = false;
    std::thread m_thread;
    Subscription m_turn;
};
}  // namespace

Subscription runInBackground(std::function<void()> work, std::function<void()> done) {
    static Workshop workshop;
    return workshop.add(std::move(work), std::move(done));
}

}  // namespace kv
