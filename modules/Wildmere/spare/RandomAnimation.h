#pragma once
// Plays one of its object's clips after the other, in any order and with pauses.
#include "engine/animation/Animation.h"

namespace Wildmere {

class RandomAnimation final : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Routine Animate();
  std::vector<engine::Ref<engine::AnimationState>> animations_;
};

}  // namespace Wildmere
