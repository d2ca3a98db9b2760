/*
 * Registers the animation types and has ClipPlayer::RunAll called in the animation phase of the
 * frame.
 */
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/core/Type.h"
#include "engine/scene/Frame.h"

namespace engine {

TYPES {
  Types::Add<AnimationClip, Animation, AnimatorController, AnimatorOverrideController, Animator>();
  Frame::Add(Phase::kAnimation, &ClipPlayer::RunAll);
}

}  // namespace engine
