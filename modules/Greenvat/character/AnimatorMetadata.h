#pragma once
// What a plant's animator must know of its states beyond what they show.
#include <vector>

#include "engine/animation/AnimatorGraph.h"

namespace Greenvat {

struct AnimatorStateMetadata {
  int animGroupID = 0, nameHash = 0;  // start, loop and end of one thing are a group
  bool hasAutoTransition = false, hasInterruptTransition = false;
};

class AnimatorMetadata {
 public:
  AnimatorMetadata() = default;
  explicit AnimatorMetadata(const engine::AnimatorGraph& graph);
  const AnimatorStateMetadata* GetAnimatorStateMetadata(int nameHash) const;  // none for an unknown one

 private:
  std::vector<AnimatorStateMetadata> stateMetadata_;
};

}  // namespace Greenvat
