/*
 * Makes a figure's clips on first request and keeps them, so that equal requests share one. A
 * BodyController asks the shelf first and falls back on its shared states for names that the moves
 * don't have.
 */
#include "toolkit/bodies/motion/ClipShelf.h"

namespace Toolkit {

using namespace engine;

const MadeClip* ClipShelf::Find(const Ref<Moves>& moves, const std::string& clip, const Manner& manner) {
  for (const Made& made : made_)
    if (made.moves == moves && made.name == clip && made.manner == manner) return &made.clip;
  const Move* move = moves ? moves->Find(clip) : nullptr;
  const BodyMotion* motion = move ? moves->MotionOf(*move) : nullptr;
  if (!motion) return nullptr;
  // A list never moves its elements, so pointers handed out earlier stay good as clips are added.
  made_.push_back({moves, clip, manner, MakeClip(plan_, mesh_, *motion, manner, *move)});
  return &made_.back().clip;
}

Ref<AnimationClip> BodyController::FindClip(const std::string& name) const {
  const MadeClip* made = clips_.Find(moves_, name, manner_);
  return made ? made->clip : states_->FindClip(name);
}

// Can make many clips at once. One that two motions name is listed twice.
std::vector<Ref<AnimationClip>> BodyController::Clips() const {
  std::vector<Ref<AnimationClip>> clips = states_->Clips();
  for (const AnimatorLayer& layer : Graph().layers)
    for (const AnimatorStateData& state : layer.states)
      for (const AnimatorMotion& motion : state.motions)
        if (const MadeClip* made = clips_.Find(moves_, motion.clip, manner_)) clips.push_back(made->clip);
  return clips;
}

}  // namespace Toolkit
