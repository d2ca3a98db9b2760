/*
 * Moves a figure from one animation set to the next and picks the clip that runs. QueNextSet notes
 * the wanted set and starts the outro of the current one where that is due; Tick makes the switch
 * later through StartNextSet. With nothing queued, Tick goes from the intro to a main clip, and
 * from there to another or to the return set. Sets are held by pointer and told apart by address,
 * so they must outlive their use here.
 */
#include "modules/Jiggum/characters/AnimationPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

void AnimationSet::Fields(FieldVisitor& f) {
  f("Intro", Intro), f("Loop", Loop), f("Mains", Mains), f("Outro", Outro);
  f("LerpOut", LerpOut), f("LerpIn", LerpIn), f("IsSkipWalk", IsSkipWalk);
}
bool AnimationSet::IsMain(const std::string& clip) const {
  return std::find(Mains.begin(), Mains.end(), clip) != Mains.end();
}

void AnimationPlayer::Setup() { animation_ = trans->GetBelow<Animation>(Inactive::kInclude); }

// --- One set after the other

void AnimationPlayer::QueNextSet(const AnimationSet& set, bool skipOutro, bool skipIntro) {
  if (currentSet_ == &set) {
    // Wanted again while its outro runs, the set blends back into a main clip instead of ending.
    if (IsPlayingOutro()) PlayCurrentSetMain(true);
    nextAnimationStartTime_ = 0;
    return;
  }
  skipOutro_ = skipOutro;
  skipNextIntro_ = skipIntro;
  if (currentSet_ && !skipOutro && !currentSet_->Outro.empty() && !IsPlayingOutro())
    PlayClip(currentSet_->Outro, true);
  nextSet_ = &set;
}

void AnimationPlayer::Tick() {
  if (nextSet_) {
    // The old set stays current while its outro plays, and the new one waits until that is done,
    // unless there is no outro or it is to be skipped.
    const bool mayStart = currentClip_.empty() || currentSet_->Outro.empty() || skipOutro_ ||
                          (IsPlayingOutro() && IsCurrentClipDone());
    return mayStart ? StartNextSet() : void();
  }
  if (!currentSet_ || !IsCurrentClipDone()) return;
  const bool isMain = currentSet_->IsMain(currentClip_);
  if (currentClip_ == currentSet_->Intro || (isMain && currentSet_->Loop))
    PlayCurrentSetMain(false);
  else if (isMain && returnSet_)
    QueNextSet(*returnSet_);
}

void AnimationPlayer::StartNextSet() {
  const AnimationSet* previous = std::exchange(currentSet_, nextSet_);
  // Both neighbours must allow the blend. Skipping outro and intro together asks for a hard cut.
  const bool lerp =
      (!previous || previous->LerpOut) && currentSet_->LerpIn && !(skipNextIntro_ && skipOutro_);
  if (skipNextIntro_ || currentSet_->Intro.empty())
    PlayCurrentSetMain(lerp);
  else
    PlayClip(currentSet_->Intro, lerp);
  nextSet_ = nullptr;
  skipNextIntro_ = false;
}

void AnimationPlayer::PlayCurrentSetMain(bool lerp) {
  if (currentSet_->Mains.empty()) return;
  PlayClip(
      currentSet_->Mains[static_cast<size_t>(Random::Range(0, static_cast<int>(currentSet_->Mains.size())))],
      lerp);
  StartedPlayingMain();
}

void AnimationPlayer::PlayClip(const std::string& clip, bool lerp) {
  // The clip that already runs is left alone, so it neither jumps back nor takes the start time.
  // ForcePlay has to get round this.
  if (clip == currentClip_) return;
  currentClip_ = clip;
  currentClipTime_ = Time::Now();
  if (!animation_) return;
  if (lerp)
    animation_->CrossFade(clip, lerpDuration_);
  else
    animation_->Play(clip);
  SetAnimationTime(nextAnimationStartTime_);
  SetAnimationSpeed(animationSpeed_);
  // The start time serves one clip only; the next begins at 0 unless it is set again.
  nextAnimationStartTime_ = 0;
  StartedPlayingNewClip();
}

// --- Again from the beginning: a copy keeps the pose and fades out.

void AnimationPlayer::ForcePlay() {
  if (!nextSet_) nextSet_ = currentSet_;
  if (!nextSet_) return;
  // One clip can't blend into itself. The copy takes over name and time, so the original is at 0
  // and free, and PlayClip sees a different name and fades it in.
  if (nextSet_ == currentSet_ && CurrentState()) {
    const float time = GetAnimationTime();
    SetAnimationTime(0);
    const std::string copy = currentClip_ + "tmp";
    if (!animation_->GetClip(copy)) animation_->AddClip(animation_->GetClip(currentClip_), copy);
    animation_->Play(copy);
    currentClip_ = copy;
    SetAnimationTime(time);
  }
  StartNextSet();
}

void AnimationPlayer::ForceRestart() {
  nextSet_ = currentSet_;
  if (nextSet_) StartNextSet();
}

// --- The clip that plays

float AnimationPlayer::LengthOf(const std::string& clip) const {
  const Ref<AnimationClip> found = animation_ ? animation_->GetClip(clip) : nullptr;
  return found ? found->Length() : 0;
}

AnimationState* AnimationPlayer::CurrentState() const {
  const Ref<AnimationState> state = animation_ ? animation_->State(currentClip_) : nullptr;
  return state ? &*state : nullptr;
}

bool AnimationPlayer::IsCurrentClipDone() const {
  // The blend is taken off first, then the speed counted in: a clip of 1 second with a blend of
  // 0.12 is done after 0.44 seconds at speed 2. The lower limit keeps a speed of 0 from dividing
  // by zero, and a missing clip, of length 0, is done at once.
  return Time::Now() - currentClipTime_ >
         (LengthOf(currentClip_) - lerpDuration_) / std::max(std::abs(animationSpeed_), 0.01f);
}

void AnimationPlayer::SetAnimationTime(float time) {
  // Times past the end wrap round: 2.5 in a clip of 1 second becomes 0.5. The lower limit spares
  // fmod a length of 0, which would give NaN.
  if (AnimationState* state = CurrentState())
    state->SetTime(std::fmod(time, std::max(state->Length(), 0.001f)));
}
float AnimationPlayer::GetAnimationTime() const {
  const AnimationState* state = CurrentState();
  return state ? state->Time() : 0;
}
void AnimationPlayer::SetAnimationSpeed(float speed) {
  animationSpeed_ = speed;
  if (AnimationState* state = CurrentState()) state->speed = speed;
}

}  // namespace Jiggum
