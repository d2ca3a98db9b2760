/*
 * Sums a group's voices and child buses, applies its effects and adds the result to the parent or
 * master. After the last Join it stays awake for five seconds of samples, so that echoes can fade.
 */
#include "engine/audio/Bus.h"

namespace engine {

static constexpr int kLongestEcho = 5 * kMixRate;

void Bus::Begin(int count) {
  pitch_ = parent ? parent->pitch_ : 1;
  for (auto& effect : effects) pitch_ *= effect->Pitch();
  if (awake_ > 0) sound_.Clear(count);
}

MixBuffer& Bus::Join() {
  // Begin skipped this sleeping bus, so old samples must go before anything is added.
  if (awake_ <= 0) sound_.Clear(kMixBlock);
  awake_ = kLongestEcho;
  return sound_;
}

void Bus::Pass(MixBuffer& master, int count) {
  if (awake_ <= 0) return;
  for (auto& effect : effects) effect->Process(sound_, count);
  MixBuffer& up = parent ? parent->Join() : master;
  AddSamples(sound_.left, count, 1, 1, up.left);
  AddSamples(sound_.right, count, 1, 1, up.right);
  awake_ -= count;
  if (awake_ <= 0)
    for (auto& effect : effects) effect->Clear();
}

}  // namespace engine
