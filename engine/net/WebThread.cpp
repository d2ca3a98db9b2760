/*
 * Runs curl transfers on one background thread, which starts with the first call that needs the
 * worker. Callers queue a transfer under a lock and wake the thread. The thread makes a job of it,
 * drives it through curl's multi interface, and drops it once it is given up or finished. The
 * queue, the open count and the time of the last news are shared under one mutex, while the job
 * list belongs to the thread alone.
 */
#include "engine/net/WebThread.h"

#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/TransferJob.h"

namespace engine {

namespace {

using Clock = std::chrono::steady_clock;

struct Worker {
  CURLM* multi;
  std::jthread thread;

  std::mutex access;
  std::vector<std::shared_ptr<Transfer>> coming;
  int open = 0;            // coming or running
  Clock::time_point news;  // when one came, or moved on
  std::condition_variable ended;

  std::vector<std::unique_ptr<TransferJob>> jobs;  // the thread's own

  Worker();
  void Run(std::stop_token stop);
  void TakeNew();
  void EndGivenUp();
  void EndFinished();
  void Note(int ended);
};

// Never destroyed: requests may end after everything else. Its thread does end.
Worker& TheWorker() {
  static Worker& worker = *new Worker;
  return worker;
}

Worker::Worker() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  multi = curl_multi_init();
  thread = std::jthread([this](std::stop_token stop) { Run(stop); });
  // The wake cuts short a poll that could otherwise hold up the join for as long as a second.
  std::atexit([] {
    TheWorker().thread.request_stop();
    WebThread::Wake();
    TheWorker().thread.join();
  });
}

void Worker::Note(int count) {
  std::lock_guard lock(access);
  open -= count;
  news = Clock::now();
  if (count) ended.notify_all();
}

void Worker::TakeNew() {
  std::unique_lock lock(access);
  // Taken out in one go, so the lock is free while jobs are made. Note locks the same mutex and
  // could not do so from here otherwise.
  auto transfers = std::exchange(coming, {});
  lock.unlock();
  for (auto& transfer : transfers) {
    try {
      jobs.push_back(std::make_unique<TransferJob>(transfer));
      curl_multi_add_handle(multi, jobs.back()->Handle());
    } catch (const std::exception& error) {
      transfer->error = error.what();
      transfer->state = Transfer::State::kDone;
      Note(1);
    }
  }
}

void Worker::EndGivenUp() {
  // Backwards, so that erasing one job does not shift those still to be looked at.
  for (size_t i = jobs.size(); i-- > 0;) {
    if (!jobs[i]->Asked().givenUp) continue;
    curl_multi_remove_handle(multi, jobs[i]->Handle());
    jobs[i]->GiveUp();
    jobs.erase(jobs.begin() + static_cast<ptrdiff_t>(i));
    Note(1);
  }
}

void Worker::EndFinished() {
  int left;
  while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    CURL* handle = message->easy_handle;
    // Copied out first, because the message does not outlive the removal of its handle.
    CURLcode code = message->data.result;
    curl_multi_remove_handle(multi, handle);
    auto job = std::find_if(jobs.begin(), jobs.end(), [&](auto& j) { return j->Handle() == handle; });
    (*job)->Finish(code);
    jobs.erase(job);
    Note(1);
  }
}

void Worker::Run(std::stop_token stop) {
  while (!stop.stop_requested()) {
    TakeNew();
    EndGivenUp();
    int running = 0, ready = 0;
    curl_multi_perform(multi, &running);
    EndFinished();
    // Sleeps until a socket is ready, Wake is called or a second has passed. A wake that comes
    // before the poll still ends it, so a transfer added after TakeNew is not left waiting.
    curl_multi_poll(multi, nullptr, 0, 1000, &ready);
    if (ready) Note(0);
  }
  for (auto& job : jobs) job->GiveUp();
}

}  // namespace

void WebThread::Add(std::shared_ptr<Transfer> transfer) {
  Worker& worker = TheWorker();
  {
    std::lock_guard lock(worker.access);
    worker.coming.push_back(std::move(transfer));
    ++worker.open;
    worker.news = Clock::now();
  }
  Wake();
}

void WebThread::Wake() { curl_multi_wakeup(TheWorker().multi); }

void WebThread::WaitForOne(float seconds) {
  Worker& worker = TheWorker();
  std::unique_lock lock(worker.access);
  int before = worker.open;
  if (before == 0 || Clock::now() > worker.news + std::chrono::seconds(1)) return;
  worker.ended.wait_for(lock, std::chrono::duration<float>(seconds), [&] { return worker.open < before; });
}

}  // namespace engine
