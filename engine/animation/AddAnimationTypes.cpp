/*
 * Registers five classes by name and puts ClipPlayer::RunAll into the animation phase: one call a
 * frame for all players, not one for each.
 */
#include "engine/animation/AddAnimationTypes.h"

#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Frame.h"

namespace engine {

void AddAnimationTypes() {
  Types::Add<AnimationClip>("AnimationClip");
  Types::Add<Animation>("Animation");
  Types::Add<AnimatorController>("AnimatorController");
  Types::Add<AnimatorOverrideController>("AnimatorOverrideController");
  Types::Add<Animator>("Animator");
  Frame::Add(Phase::kAnimation, &ClipPlayer::RunAll);
}

}  // namespace engine
