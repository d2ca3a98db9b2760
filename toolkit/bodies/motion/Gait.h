#pragma once
// How a figure walks, hops, runs or creeps: where each foot is, and how the body goes along.
#include "toolkit/bodies/motion/BodyPlan.h"
#include "toolkit/bodies/motion/Motion.h"

namespace Toolkit {

struct FootPlace {
  engine::Vector3 offset;  // from where it stands at rest
  float pitch = 0;
};

class Gait {
 public:
  Gait(const BodyPlan& plan, const MotionGait& written, const Manner& manner, float seconds);

  float Seconds() const { return seconds_; }  // of a lap, longer for longer legs
  float Speed() const { return speed_; }      // units a second at which standing feet don't slide
  float PhaseOf(const Limb& leg) const;       // when it comes down, in laps
  // Adds to what the motion says. `air` is how high the body flies, in heights.
  void Add(float time, ChannelValues& x, std::vector<FootPlace>& feet, float& air) const;

 private:
  using Kind = MotionGait::Kind;
  bool Runs() const { return ground_ < 0.5f; }
  FootPlace FootAt(float phase, const Limb& leg) const;
  void Creep(float lap, ChannelValues& x) const;
  void Hop(float lap, ChannelValues& x, std::vector<FootPlace>& feet, float& air) const;
  void Gallop(float lap, ChannelValues& x) const;
  void Walk(float lap, ChannelValues& x) const;
  void SwingArms(float lap, ChannelValues& x) const;

  const BodyPlan& plan_;
  const MotionGait& gait_;
  const Manner& manner_;
  Kind kind_;
  float seconds_, step_, ground_, lift_, speed_;
};

}  // namespace Toolkit
