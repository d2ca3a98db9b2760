#pragma once
// A motion's channels over time, softened by springs: they draw back first, swing beyond and settle.
#include <array>
#include <vector>

#include "toolkit/bodies/motion/Motion.h"

namespace Toolkit {

class MotionValues {
 public:
  // `ownLift`: how far the figure holds its arms up by itself.
  MotionValues(const BodyMotion& motion, const Manner& manner, float seconds, float ownLift);
  ChannelValues At(float time) const;

 private:
  static constexpr int kRate = 240;
  void Soften(int channel);
  float Written(int channel, float time) const;
  float Swing(const MotionBeat& beat, int channel, float time) const;

  const BodyMotion& motion_;
  const Manner& manner_;
  float seconds_, ownLift_;
  std::array<std::vector<float>, kChannels> values_;
};

}  // namespace Toolkit
