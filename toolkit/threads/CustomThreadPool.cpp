/*
 * Runs tasks on a shared set of threads that take them from one queue, and copies an object's
 * place into plain values for them. RunAsync creates the threads when there are none, also after a
 * Dispose.
 */
#include "toolkit/threads/CustomThreadPool.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Toolkit {

namespace {

class Workers {
 public:
  Workers() {
    // hardware_concurrency may return 0 when the number is unknown; two threads start even then.
    for (unsigned i = 0; i < std::max(2u, std::thread::hardware_concurrency()); ++i)
      threads_.emplace_back([this] { Work(); });
  }
  ~Workers() {
    {
      // Set under the lock, so that no worker can miss the wake-up between its check and its wait.
      std::lock_guard lock(mutex_);
      closing_ = true;
    }
    wake_.notify_all();
    for (std::thread& thread : threads_) thread.join();
  }
  void Add(std::function<void()> task) {
    {
      std::lock_guard lock(mutex_);
      tasks_.push_back(std::move(task));
    }
    wake_.notify_one();
  }

 private:
  void Work() {
    for (;;) {
      std::unique_lock lock(mutex_);
      wake_.wait(lock, [this] { return closing_ || !tasks_.empty(); });
      // Closing alone doesn't end a worker; the queue is emptied first.
      if (tasks_.empty()) return;
      std::function<void()> task = std::move(tasks_.front());
      tasks_.pop_front();
      lock.unlock();
      // An exception that left the thread's function would end the program.
      try {
        task();
      } catch (...) {
      }
    }
  }

  std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<std::function<void()>> tasks_;
  bool closing_ = false;
  std::vector<std::thread> threads_;
};

std::unique_ptr<Workers> workers;

}  // namespace

void CustomThreadPool::RunAsync(std::function<void()> task) {
  if (!workers) workers = std::make_unique<Workers>();
  workers->Add(std::move(task));
}

void CustomThreadPool::Dispose() { workers.reset(); }

void SafeTransform::Update(const engine::SceneObject& trans) {
  localToWorldMatrix = trans.LocalToWorld();
  worldToLocalMatrix = trans.WorldToLocal();
  position = trans.Position();
  rotation = trans.Rotation();
}

}  // namespace Toolkit
