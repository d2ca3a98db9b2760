#pragma once
// Ears, tails and leaves that follow: a point at the tip of each link is pulled along by a spring.
#include <vector>

#include "toolkit/bodies/living/OverClips.h"
#include "toolkit/bodies/motion/BodyPlan.h"

namespace Toolkit {

class SoftLinks {
 public:
  struct Feel {
    float swings = 2.6f, damping = 0.28f, most = 38;  // a second; degrees
  };
  void Add(const Limb& limb, const std::vector<engine::Ref<engine::SceneObject>>& bones, const Feel& feel);
  void Tick(float seconds, float floor);  // the height that tips stay above

 private:
  struct Link {
    TurnOverClips bone;
    engine::Vector3 tip;  // in the bone's space
    float pull, drag, most;
    engine::Vector3 at, speed, goal;
    bool ready = false;
  };
  static void Follow(Link& link, const engine::Vector3& goal, float seconds);
  std::vector<Link> links_;
};

}  // namespace Toolkit
