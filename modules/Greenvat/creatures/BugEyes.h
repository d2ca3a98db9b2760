#pragma once
// The eyes of flies and spiders: they follow things, wander, sleep, and grow wide for a moment. No two have the
// same lids.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Greenvat/accessories/IdleGaze.h"
#include "toolkit/bodies/LivingBody.h"

namespace Greenvat {

class BugEyes {
 public:
  void Setup(engine::Ref<Toolkit::LivingBody> body);
  void LookAt(const engine::Vector3& position);  // for half a second
  void Surprise();                               // who sleeps wakes up
  void Sleep() { isSleeping_ = true; }
  bool IsSleeping() const { return isSleeping_; }
  void Tick(float seconds);

 private:
  void SetShape(int shape, float weight) const;
  void MovePupils(bool looks, float seconds);
  engine::Ref<Toolkit::LivingBody> body_;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  engine::Vector3 lookAtPosition_;
  IdleGaze idle_;
  engine::Vector2 pupil_;  // shares of the way to the rim
  int blink_ = -1, wide_ = -1, aside_ = -1, up_ = -1;
  float lastLookAtTime_ = 100, surprise_ = 0, shut_ = 0;
  bool isSleeping_ = false;
};

}  // namespace Greenvat
