#include "engine/audio/Reverb.h"

#include <array>
#include <cmath>

namespace engine {

namespace {
// Without common factors, so that the echoes never fall together. 30 to 75 ms.
constexpr int kDelays[] = {1433, 1693, 1949, 2251, 2539, 2879, 3217, 3593};
constexpr float kDecay = 1.6f;     // seconds to a thousandth
constexpr float kDamping = 0.35f;  // of the high tones, each time round
}  // namespace

void Reverb::Clear() {
  for (auto& line : room_->lines) std::fill_n(line, kLongest, 0.0f);
  std::fill_n(room_->damped, kLines, 0.0f);
}

void Reverb::Process(MixBuffer& sound, int count, float gainBefore, float gain) {
  static const auto kept = [] {
    std::array<float, kLines> factors;
    for (int i = 0; i < kLines; ++i)
      factors[i] = std::pow(0.001f, static_cast<float>(kDelays[i]) / (kDecay * kMixRate));
    return factors;
  }();
  Room& room = *room_;
  float step = (gain - gainBefore) / static_cast<float>(count);
  for (int n = 0; n < count; ++n, ++room.place) {
    float out[kLines], sum = 0;
    for (int i = 0; i < kLines; ++i) {
      float echo = room.lines[i][(room.place - kDelays[i]) % kLongest] * kept[i];
      room.damped[i] += (echo - room.damped[i]) * (1 - kDamping);
      out[i] = room.damped[i];
      sum += out[i];
    }
    sum *= 2.0f / kLines;
    float in[2] = {sound.left[n] + 1e-18f,
                   sound.right[n] + 1e-18f};  // keeps numbers from becoming too small to be fast
    for (int i = 0; i < kLines; ++i) room.lines[i][room.place % kLongest] = in[i % 2] + out[i] - sum;
    float g = (gainBefore + step * static_cast<float>(n + 1)) * 0.5f;
    sound.left[n] += g * (out[0] - out[2] + out[4] - out[6]);
    sound.right[n] += g * (out[1] - out[3] + out[5] - out[7]);
  }
}

}  // namespace engine
