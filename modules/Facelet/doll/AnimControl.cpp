/*
 * Runs one act at a time on the doll: Play3D starts the clip and turns the act's face steps into
 * named 2D animations, and OnFrame fires these and the sound as their times come. All times count
 * from currAnimStartTime_ on the unscaled clock. The entry is kept as a pointer, so it has to stay
 * alive until another act or Stop replaces it. The last eye and mouth names are remembered, so
 * that Reset2DAnim can play them backwards.
 */
#include "modules/Facelet/doll/AnimControl.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Facelet/paint/FaceStampPaint.h"
#include "modules/Facelet/sounds/Sounds.h"

using namespace engine;
using Pictures::ReverseOf;

namespace Facelet {

void AnimControl::OnCreate() {
  anim_ = Get<Animation>();
  for (const Ref<AnimationClip>& clip : catalogue->Clips()) anim_->AddClip(clip);
}

std::vector<Ref<FaceStampPaint>> AnimControl::Face() const { return GetAllBelow<FaceStampPaint>(); }

bool AnimControl::Has(std::string_view kind) const {
  std::vector<Ref<FaceStampPaint>> face = Face();
  return std::any_of(face.begin(), face.end(), [kind](const auto& part) { return part->Kind() == kind; });
}

static std::string NameOf(Expressions expression) { return engine::NameOf(expression) + "_1"; }

std::vector<AnimControl::Step> AnimControl::Setup2DAnim(const std::vector<FaceStep>& steps) {
  std::vector<Step> names;
  for (const FaceStep& step : steps) {
    // Neutral after another look is that look played backwards: "0.2 Happy, 1.8 Neutral" gives
    // Happy_1, then HappyReverse_1. As the first step it has nothing to undo and goes by its own
    // name.
    bool back = step.expression == Expressions::NEUTRAL && !names.empty();
    names.push_back({step.time, back ? ReverseOf(names.back().anim2d) : NameOf(step.expression)});
  }
  return names;
}

float AnimControl::LengthOf(Entry entry) const {
  Ref<AnimationState> state = anim_->State(entry->anim3D);
  return state ? state->Length() : 0;
}

void AnimControl::Play3D(Entry theAnim, bool queued) {
  // Nothing has been changed yet, so when a clip is unknown the act before it goes on.
  if (!anim_->GetClip(theAnim->anim3D))
    return Log::Error("Error! " + theAnim->anim3D + " doesn't exist", this);
  currAnim3D_ = theAnim;
  currAnimStartTime_ = Time::UnscaledNow();
  hasPlayedSound_ = false;
  if (queued) {
    anim_->CrossFadeQueued(theAnim->anim3D, theAnim->fadeTime);
  } else {
    anim_->Rewind(theAnim->anim3D);
    anim_->CrossFade(theAnim->anim3D, theAnim->fadeTime);
  }
  sound_ = sounds ? sounds->Of(*catalogue, theAnim) : ActSounds::Clips();
  eyes_ = Setup2DAnim(theAnim->eyes);
  mouth_ = Setup2DAnim(theAnim->mouth);
}

void AnimControl::Play3D(Entry theAnim, ActSounds::Clips sound) {
  // This sets the act's own sound, so the replacement has to come after it.
  Play3D(theAnim);
  sound_ = std::move(sound);
}

void AnimControl::Stop() {
  currAnim3D_ = nullptr;
  anim_->Stop();
}

void AnimControl::OnFrame() {
  if (!currAnim3D_) return;
  auto time = static_cast<float>(Time::UnscaledNow() - currAnimStartTime_);
  auto run = [&](std::vector<Step>& steps, auto show) {
    // A slow frame may pass several times at once; the steps then play in their order, each once.
    for (Step& step : steps)
      if (!step.hasPlayed && time > step.time) {
        step.hasPlayed = true;
        (this->*show)(step.anim2d);
      }
  };
  run(eyes_, &AnimControl::AnimateEyes);
  run(mouth_, &AnimControl::AnimateMouth);
  PlaySoundWhenDue(time);
}

void AnimControl::PlaySoundWhenDue(float time) {
  if (hasPlayedSound_ || sound_.empty() || time <= currAnim3D_->soundDelay) return;
  Ref<AnimationState> state = anim_->State(currAnim3D_->anim3D);
  // This check and the next leave hasPlayedSound_ false, so the sound is only put off: it can
  // still come once the clip moves or the doll has a mouth.
  if (state && state->speed == 0) return;
  if (currAnim3D_->isVoiceSound && !Has("Mouth")) return;
  hasPlayedSound_ = true;
  PlayAny(sound_);
}

void AnimControl::AnimateEyes(const std::string& anim2d) {
  lastEyeAnim_ = anim2d;
  bool blinks = anim2d.starts_with("Blink");
  for (const Ref<FaceStampPaint>& part : Face())
    if (part->Kind() == "Eye" || (part->Kind() == "Eyebrow" && !blinks)) part->Play(anim2d);
}
void AnimControl::AnimateMouth(const std::string& anim2d) {
  lastMouthAnim_ = anim2d;
  for (const Ref<FaceStampPaint>& part : Face())
    if (part->Kind() == "Mouth") part->Play(anim2d);
}

// exp is a copy, as the caller's string may be gone when the wait is over.
Routine AnimControl::AnimateEyesWithDelay(std::string exp, float delay) {
  co_await Seconds(delay);
  AnimateEyes(exp);
}
Routine AnimControl::AnimateMouthWithDelay(std::string exp, float delay) {
  co_await Seconds(delay);
  AnimateMouth(exp);
}

void AnimControl::Reset2DAnim() {
  auto isShown = [](const std::string& anim) {
    // A name with Reverse in it is on its way back already, so a second reset does nothing.
    return !anim.empty() && anim.find("Reverse") == std::string::npos;
  };
  if (isShown(lastEyeAnim_)) AnimateEyes(ReverseOf(lastEyeAnim_));
  if (isShown(lastMouthAnim_)) AnimateMouth(ReverseOf(lastMouthAnim_));
}

}  // namespace Facelet
