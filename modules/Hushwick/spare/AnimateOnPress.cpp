/*
 * Plays a one-shot clip for each stage of a touch and passes its length to the start delegate. The
 * owner then runs the matching delayed routine with those seconds, and Tell reports the end.
 */
#include "modules/Hushwick/spare/AnimateOnPress.h"

using namespace engine;

namespace Hushwick {

AnimateOnPress::AnimateOnPress(SceneObject* transform, Animation* myAnimation, Clip beginClip,
                               Clip finishClip, Clip cancelClip)
    : LightComponentBase(transform),
      animation_(myAnimation),
      begin_(std::move(beginClip)),
      finish_(std::move(finishClip)),
      cancel_(std::move(cancelClip)) {
  if (!animation_) return;
  // Reads the members, since the parameters have been moved from.
  for (const Clip& clip : {begin_, finish_, cancel_}) {
    if (!clip) continue;
    if (!animation_->GetClip(clip->Name())) animation_->AddClip(clip);
    animation_->State(clip->Name())->wrap = ClipWrap::kOnce;
  }
  animation_->SetPlayAutomatically(false);
}

void AnimateOnPress::Play(const Clip& clip, const AnimateDelegate& told) {
  // Without a clip the start delegate stays silent too, so the owner gets no seconds to wait for.
  if (!animation_ || !clip) return;
  animation_->SetClip(clip);
  animation_->Play();
  if (told) told(clip->Length());
}

Routine AnimateOnPress::Tell(const AnimateDelegate& told, float seconds) {
  co_await Seconds(seconds);
  if (told) told(seconds);
}

void AnimateOnPress::RestoreAnimState() {
  if (!animation_ || !cancel_) return;
  Ref<AnimationState> state = animation_->State(cancel_->Name());
  state->enabled = true;
  state->SetNormalizedTime(1);
}

}  // namespace Hushwick
