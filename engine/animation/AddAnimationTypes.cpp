#include "engine/animation/AddAnimationTypes.h"

#include "engine/animation/Animation.h"
#include "engine/scene/Frame.h"

namespace engine {

void AddAnimationTypes() {
  Types::Add<AnimationClip>("AnimationClip");
  Types::Add<Animation>("Animation");
  Frame::Add(Phase::kAnimation, &ClipPlayer::RunAll);
}

}  // namespace engine
