#include "engine/audio/Limiter.h"

#include <cmath>

namespace engine {

static constexpr float kLimit = 0.95f;
static constexpr float kRecovery = 1.0f / (0.2f * kMixRate);

void Limiter::Process(MixBuffer& sound, int count) {
  float loudest = 0;
  for (int i = 0; i < count; ++i) {
    float peak = std::max(std::fabs(sound.left[i]), std::fabs(sound.right[i]));
    loudest = std::max(loudest, peak);
    gain_ += (1 - gain_) * kRecovery;
    if (peak * gain_ > kLimit) gain_ = kLimit / peak;
    sound.left[i] *= gain_;
    sound.right[i] *= gain_;
  }
  if (loudest == 0) gain_ = 1;
}

}  // namespace engine
