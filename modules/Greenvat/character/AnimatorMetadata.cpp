/*
 * Turns the first layer of an animator graph into one record per state, which CharacterAnimator
 * looks up by name hash to tell whether a clip can be interrupted or goes on by itself.
 */
#include "modules/Greenvat/character/AnimatorMetadata.h"

#include <algorithm>

#include "engine/animation/Animator.h"

using namespace engine;

namespace Greenvat {

static int GroupOf(const std::string& state) {
  // Five letters, "Start", are cut off, so StationLikeLoop matches StationLike and gets the hash
  // of StationLikeStart, the id a request comes with.
  for (std::string_view start : {"StationLikeStart", "StationDislikeStart", "EvolutionBuildupStart"})
    if (state.starts_with(start.substr(0, start.size() - 5))) return Animator::Hash(start);
  return Animator::Hash(state);
}

AnimatorMetadata::AnimatorMetadata(const AnimatorGraph& graph) {
  if (graph.layers.empty()) return;
  for (const AnimatorStateData& state : graph.layers.front().states) {
    AnimatorStateMetadata& data = stateMetadata_.emplace_back();
    data.nameHash = Animator::Hash(state.name);
    data.animGroupID = GroupOf(state.name);
    for (const AnimatorTransition& transition : graph.layers.front().transitions)
      if (transition.from == state.name)
        (transition.conditions.empty() ? data.hasAutoTransition : data.hasInterruptTransition) = true;
  }
}

// The pointer leads into the vector and holds only while that is left unchanged.
const AnimatorStateMetadata* AnimatorMetadata::GetAnimatorStateMetadata(int nameHash) const {
  const auto found = std::ranges::find(stateMetadata_, nameHash, &AnimatorStateMetadata::nameHash);
  return found == stateMetadata_.end() ? nullptr : &*found;
}

}  // namespace Greenvat
