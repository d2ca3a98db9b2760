/*
 * Carries voices and groups from the game's thread to the mixer's and mixes them into interleaved
 * stereo. Pass lays out settings and lists under a lock and Receive picks them up before a mix;
 * Send leaves reports after it and Take collects them. The mixer works with bare pointers, so Take
 * lets go of what Pass retired only once Send has reported lists without it.
 */
#include "engine/audio/SoundMix.h"

#include <utility>

#include "engine/audio/Bus.h"

namespace engine {

void SoundMix::Add(std::shared_ptr<Voice> voice) {
  voices_.push_back(std::move(voice));
  changed_ = true;
}

void SoundMix::Add(std::shared_ptr<Bus> bus) {
  buses_.push_back(std::move(bus));
  changed_ = true;
}

// Moves those that nobody needs any more aside. The mixer may still be using them.
template <class List, class Done>
static bool Retire(List& list, Done done, int64_t parts,
                   std::vector<std::pair<int64_t, std::shared_ptr<void>>>& leaving) {
  // What stays keeps its order, because groups must come after their parents: of a, b, c with b
  // done, a and c remain and b goes to `leaving`.
  size_t kept = 0;
  for (auto& item : list) {
    if (done(item))
      leaving.emplace_back(parts, std::move(item));
    else if (&list[kept++] != &item)
      list[kept - 1] = std::move(item);
  }
  bool any = kept < list.size();
  list.resize(kept);
  return any;
}

void SoundMix::Pass() {
  // partsMade_ + 1 is the number that the lists built below will get, the first ones without the
  // retired items.
  changed_ |= Retire(
      voices_, [](auto& voice) { return voice->last_.ended; }, partsMade_ + 1, leaving_);
  changed_ |= Retire(
      buses_, [](auto& bus) { return bus.use_count() == 1; }, partsMade_ + 1, leaving_);
  std::lock_guard lock(passing_);
  for (auto& voice : voices_) voice->passedSettings_ = voice->wanted;
  if (!std::exchange(changed_, false)) return;
  passedParts_ = {};
  for (auto& voice : voices_) passedParts_.voices.push_back(voice.get());
  for (auto& bus : buses_) passedParts_.buses.push_back(bus.get());
  passedPartsNumber_ = ++partsMade_;
}

void SoundMix::Take() {
  int64_t inUse;
  {
    std::lock_guard lock(passing_);
    for (auto& voice : voices_) voice->last_ = voice->passedReport_;
    now_ = passedNow_;
    inUse = partsInUse_;
  }
  // Done after the lock is released, so that no destructor makes the mixer miss an exchange.
  std::erase_if(leaving_, [inUse](const auto& item) { return item.first <= inUse; });
}

void SoundMix::Receive() {
  std::unique_lock lock(passing_, std::try_to_lock);
  if (!lock) return;
  if (passedPartsNumber_ != partsNumber_) {
    // The swap hands the old lists back to the game's side, where a later Pass empties them.
    std::swap(parts_, passedParts_);
    partsNumber_ = passedPartsNumber_;
  }
  for (Voice* voice : parts_.voices) voice->now_ = voice->passedSettings_;
}

void SoundMix::Send() {
  std::unique_lock lock(passing_, std::try_to_lock);
  if (!lock) return;
  for (Voice* voice : parts_.voices) voice->passedReport_ = {voice->position_ >> 32, true, voice->over_};
  passedNow_ = mixed_;
  partsInUse_ = partsNumber_;
}

void SoundMix::Mix(float* out, int frames) {
  Receive();
  while (frames > 0) {
    int count = std::min(frames, kMixBlock);
    MixBlock(count);
    for (int i = 0; i < count; ++i) {
      *out++ = master_.left[i];
      *out++ = master_.right[i];
    }
    frames -= count;
  }
  Send();
}

void SoundMix::MixBlock(int count) {
  master_.Clear(count);
  // The first quiet block is still mixed while the gain runs to 0. Later ones return early and
  // leave mixed_ as it is, so voices that wait for their start wait longer too.
  bool quiet = held || appPaused;
  if (quiet && standing_) return limiter_.Process(master_, count);  // its last samples
  for (Bus* bus : parts_.buses) bus->Begin(count);
  for (Voice* voice : parts_.voices) voice->Mix(mixed_, count, work_, master_);
  // From last to first, so that a group has the sound of its children before it passes its own on.
  for (size_t i = parts_.buses.size(); i-- > 0;) parts_.buses[i]->Pass(master_, count);
  float before = gain_;
  gain_ = quiet ? 0 : volume * level;
  master_.Scale(count, before, gain_);
  limiter_.Process(master_, count);
  standing_ = quiet;
  mixed_ += count;
}

}  // namespace engine
