/*
 * Keeps two lists, clips to decode once and streams to keep filled, and works through them on one
 * thread that Load and Follow wake. Without that thread, Load decodes within the call, and the
 * streams go on only when FillNow is called.
 */
#include "engine/audio/SoundLoader.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/audio/ClipData.h"
#include "engine/audio/StreamedSamples.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

std::mutex access;
std::condition_variable_any news;
std::vector<std::shared_ptr<AudioClip::Data>> clips;
std::vector<std::shared_ptr<StreamedSamples>> music;
// Declared last and so destroyed first: it has ended before the lock and the lists go.
std::jthread thread;

void Decode(AudioClip::Data& clip) {
  if (clip.state != AudioClip::LoadState::kLoading) return;  // given up meanwhile
  try {
    // A long clip counts as loaded without anything being decoded here.
    if (clip.Long())
      clip.state = AudioClip::LoadState::kLoaded;
    else
      clip.Whole();
  } catch (const std::exception& error) {
    clip.state = AudioClip::LoadState::kFailed;
    Log::Error(error.what());
  }
}

void DropUnheard() {
  std::erase_if(music, [](const auto& samples) { return samples.use_count() == 1; });
}

void Run(std::stop_token stop) {
  std::unique_lock lock(access);
  while (!stop.stop_requested()) {
    DropUnheard();
    // Both lists are copied or taken under the lock and worked on without it, so Load and Follow
    // needn't wait for a decoder.
    auto asked = std::exchange(clips, {});
    auto playing = music;
    lock.unlock();
    for (auto& samples : playing) samples->Fill();
    for (auto& clip : asked) Decode(*clip);
    // These copies would count as holders in DropUnheard, and no stream would ever be dropped.
    playing.clear();
    lock.lock();
    if (music.empty())
      news.wait(lock, stop, [] { return !clips.empty() || !music.empty(); });
    else
      news.wait_for(lock, stop, std::chrono::milliseconds(100),
                    [] { return !clips.empty(); });  // more than a second is in hand
  }
}

}  // namespace

void SoundLoader::Start() {
  if (!thread.joinable()) thread = std::jthread(&Run);
}
// Assigning an empty thread asks the old one to stop and waits for its end. Both waits in Run take
// the stop token, so they wake for it.
void SoundLoader::Stop() { thread = {}; }

void SoundLoader::Load(std::shared_ptr<AudioClip::Data> clip) {
  if (!thread.joinable()) return Decode(*clip);
  std::lock_guard lock(access);
  clips.push_back(std::move(clip));
  news.notify_one();
}

void SoundLoader::Follow(std::shared_ptr<StreamedSamples> samples) {
  // Two pages are 8192 frames, 186 ms at 44100 Hz. While other music plays, the thread may sleep
  // on for 100 ms, as its wait ends early only for clips.
  samples->Fill(2);
  std::lock_guard lock(access);
  music.push_back(std::move(samples));
  news.notify_one();
}

void SoundLoader::FillNow() {
  if (thread.joinable()) return;
  DropUnheard();
  for (auto& samples : music) samples->Fill();
}

}  // namespace engine
