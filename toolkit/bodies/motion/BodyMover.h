#pragma once
// Poses a figure's own bones, legs and belly so that it does what a motion says.
#include <memory>

#include "toolkit/bodies/motion/BodyPose.h"
#include "toolkit/bodies/motion/Gait.h"
#include "toolkit/bodies/motion/MotionValues.h"

namespace Toolkit {

class BodyMover {
 public:
  BodyMover(const BodyPlan& plan, const BodyMotion& motion, const Manner& manner);

  float Seconds() const { return seconds_; }
  float Speed() const { return gait_ ? gait_->Speed() : 0; }
  const Gait* Steps() const { return gait_.get(); }
  BodyPose At(float time);

 private:
  // The body at one moment.
  struct Stance {
    ChannelValues x;
    std::vector<FootPlace> feet;
    float air = 0, hang = 0;  // how high it flies, in heights; how far its feet hang
    float up = 0, squash = 0, rear = 0, lean = 0, tilt = 0;
  };
  float OwnLift() const;
  void Leap(float time, Stance& s) const;
  void SetFeet(Stance& s) const;
  void GiveWay(Stance& s) const;
  void EatFromFloor(Stance& s) const;
  void SitDown(Stance& s) const;
  void PoseTrunk(const Stance& s, float share);
  void PoseHead(const Stance& s, float share);
  void KeepNoseOut(const Stance& s);
  void Stand(const Limb& leg, const FootPlace& foot, float hang);
  void BendLeg(const Limb& leg, engine::Vector3 goal, const engine::Quaternion& sole, bool lifted);
  void Reach(const Limb& arm, const Stance& s);
  void ReachWithPaw(const Limb& paw, const Stance& s);
  void Grasp(const Limb& arm, float share);
  engine::Vector3 TouchedPlace(const Limb& arm) const;
  void Trail(const Limb& tail, float lift, float wag);
  void Fold(const Limb& ear, float back);
  void ShowWithTail(const Stance& s);
  float Raised(const ChannelValues& x, int side) const;
  float PawServes(const ChannelValues& x, int side) const;  // how far a front leg is an arm

  const BodyPlan& plan_;
  const BodyMotion& motion_;
  const Manner& manner_;
  std::unique_ptr<Gait> gait_;
  float seconds_;
  MotionValues values_;
  PosedBody body_;
};

}  // namespace Toolkit
