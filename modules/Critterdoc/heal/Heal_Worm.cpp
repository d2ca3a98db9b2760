/*
 * Loosens a knot when an end of the worm is pushed towards it and tightens it when the end is
 * pulled away. OnTouchBegin notes the start height, OnTouchMove compares it with the present one
 * and picks Push or Pull, and StopGrab lets the end go and settles the step. currentStep_ ties it
 * all together: it sets the knot's frame, the sound and the mood. wormBusy_ keeps touches out
 * while the worm recovers or the scene ends, and a touch stops the mood routines by name before it
 * poses the body.
 */
#include "modules/Critterdoc/heal/Heal_Worm.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace Critterdoc {

void Heal_Worm::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("HeadParts", HeadParts), f("TailParts", TailParts), f("BasicParts", BasicParts), f("Knot", Knot),
      f("Fullbody", Fullbody), f("Eyes", Eyes), f("Hearticles", Hearticles), f("OuchSource", OuchSource),
      f("OuchSounds", OuchSounds), f("Stretch", Stretch), f("Open", Open), f("Opened", Opened),
      f("Kiss", Kiss);
}

void Heal_Worm::OnStart() {
  Touchable_Abstract::OnStart();
  // The place isn't tested: WorkedEnd picks the end by the half of the screen where the finger
  // starts.
  TouchPosTest = TouchTest::kNone;
  float height = static_cast<float>(Screen::Height());
  knotMidHeight_ = 0.5f * height;
  // On a screen 1000 high a step takes a push of 100 pixels, and a full pull takes 250.
  fingerMoveDistForStep_ = 0.1f * height;
  fingerMoveDistForInverse_ = 0.25f * height;
  StartRoutine(Idle(), "Idle");
}

void Heal_Worm::PlayBody(const std::string& clip) const {
  for (const Ref<SpriteAnimsHelper>& part : BasicParts) part->Play(clip);
}
void Heal_Worm::SetEnd(const char* clip) const {
  for (const Ref<SpriteAnimsHelper>& part : WorkedEnd()) part->SetAnimation(clip);
}
void Heal_Worm::ShowEnd(float share) const {
  for (const Ref<SpriteAnimsHelper>& part : WorkedEnd()) part->ShowFramePercent(share, false);
}

void Heal_Worm::SayAt(const Ref<AudioClip>& clip, float pitch, float volume) {
  Ref<AudioSource> source = Get<AudioSource>();
  if (!source) return;
  source->SetPitch(pitch);
  source->SetVolume(volume);
  Say(source, clip);
}

// --- The finger

void Heal_Worm::OnTouchBegin(const VTouch& touch) {
  if (wormBusy_) return;
  grabbed_ = true;
  pushingReversed_ = false;
  fingerStartHeight_ = fingerCurHeight_ = fingerPrevHeight_ = touch.position.y;
  StopRoutine("Idle");
  StopRoutine("Angry");
  for (const Ref<SpriteAnimsHelper>& part : BasicParts) part->SetAnimation("Squash");
  SetEnd("Squash");
}

void Heal_Worm::OnTouchMove(const VTouch& touch) {
  if (!grabbed_ || wormBusy_) return;
  fingerCurHeight_ = touch.position.y;
  SayStretch();
  // The product is positive when both ways have the same sign. With the knot at 500 and a start at
  // 200, a finger at 260 pushes and one at 150 pulls. A start exactly at the knot's height does
  // neither.
  float way = fingerCurHeight_ - fingerStartHeight_, toKnot = knotMidHeight_ - fingerStartHeight_;
  if (way * toKnot > 0)
    Push();
  else if (way * toKnot < 0)
    Pull();
  fingerPrevHeight_ = fingerCurHeight_;
}

void Heal_Worm::SayStretch() {
  constexpr double kApart = 0.1;
  if (Time::Now() < stretchAudioTime_) return;
  // Faster fingers sound higher: 10 pixels since the last move give a pitch of 1, within 0.5 and
  // 1.75.
  SayAt(OneOf(Stretch), Clamp(std::abs(fingerPrevHeight_ - fingerCurHeight_) * 0.1f, 0.5f, 1.75f), 0.5f);
  stretchAudioTime_ = Time::Now() + kApart;
}

void Heal_Worm::Push() {
  // The clip is set only when the direction turns; after that ShowEnd just picks the frame.
  if (std::exchange(pushingReversed_, false)) SetEnd("Squash");
  float pushed = std::abs(fingerCurHeight_ - fingerStartHeight_) / fingerMoveDistForStep_;
  ShowEnd(pushed);
  if (pushed < 1) return;
  // Until the finger lifts, a pull can still take this last step back through TightenKnot.
  if (currentStep_ == stepsToComplete - 1) {  // it opens when the finger lifts
    currentStep_ = stepsToComplete;
    Knot->SetFrame(stepsToComplete + 1);
  } else if (currentStep_ < stepsToComplete) {
    // Ends the grab, so one long push can't win two steps.
    StartRoutine(StopGrab(true));
  }
}

void Heal_Worm::Pull() {
  if (!std::exchange(pushingReversed_, true)) SetEnd("Stretch");
  float pulled = std::abs(fingerCurHeight_ - fingerStartHeight_) / fingerMoveDistForInverse_;
  ShowEnd(pulled);
  TightenKnot(pulled);
  // Once per grab, as StopGrab clears the flag.
  if (pulled > 0.8f && !std::exchange(saidOuch_, true)) Say(OuchSource, OuchSounds);
}

void Heal_Worm::TightenKnot(float pulled) {
  // Pulls of 0.1, 0.3 and 0.6 give 2, 1 and 0, and a full pull gives -1, the tightest frame. A
  // knot at step 2 pulled by 0.3 drops to step 1 and frame 2; a looser result than the present
  // step is ignored.
  int loose = static_cast<int>(4 * Clamp01(1 - pulled) - 1);
  if (pulled >= 1) loose = -1;
  if (loose >= currentStep_) return;
  Knot->SetFrame(loose + 1);
  currentStep_ = std::max(loose, 0);
}

void Heal_Worm::OnTouchFinish(const VTouch&) {
  if (grabbed_ && !wormBusy_) StartRoutine(StopGrab(false));
}

Routine Heal_Worm::StopGrab(bool correctWay) {
  grabbed_ = false;
  wormBusy_ = true;
  const Parts& end = WorkedEnd();
  int frame = end.empty() ? 0 : end[0]->GetCurrentFrame();
  for (const Ref<SpriteAnimsHelper>& part : end) part->Play({}, frame, true);
  if (correctWay) {
    ++currentStep_;
    Knot->SetFrame(currentStep_ + 1);
    SayAt(Open[currentStep_ - 1], 1, kVolume);
  } else if (currentStep_ == stepsToComplete) {
    ++currentStep_;
    SayAt(Open[stepsToComplete - 1], 1, kVolume);
    StartRoutine(FinishScene(LengthOf(Open[stepsToComplete - 1])));
    // Leaves wormBusy_ set, so no touch gets in before the ending.
    co_return;
  }
  co_await Seconds(BasicParts[0]->GetLengthSeconds());
  wormBusy_ = saidOuch_ = false;
  if (correctWay)
    StartRoutine(Idle(), "Idle");
  else
    StartRoutine(Angry(), "Angry");
}

// --- Moods

Routine Heal_Worm::Idle() {
  static const char* const kMoods[] = {"Standard", "Happy", "VeryHappy"};
  for (;;) {
    // There is a mood for each step below stepsToComplete, and the test keeps the index inside the
    // list.
    if (currentStep_ < stepsToComplete) PlayBody(kMoods[currentStep_]);
    co_await Seconds(Random::Range(0.f, 2.5f));
    int chance = Random::Range(1, 6);
    if (chance == 5) {
      Eyes->Play("Blink");
      co_await Seconds(Eyes->GetLengthSeconds());
      continue;
    }
    int loosened = Knot->GetCurrentFrame() != 0 ? 1 : 0;
    // The looser the knot, the lower the number: chance 4 at step 1, with the knot off frame 0,
    // plays Idle2. It never goes below Idle1.
    PlayBody("Idle" + std::to_string(std::max(chance - currentStep_ - loosened, 1)));
    co_await Seconds(BasicParts[0]->GetLengthSeconds());
  }
}

Routine Heal_Worm::Angry() {
  PlayBody("Angry");
  co_await Seconds(1.5f);
  StartRoutine(Idle(), "Idle");
}

Routine Heal_Worm::FinishScene(float initWaitTime) {
  BlockInput();
  wormBusy_ = true;
  Knot->Owner().SetActive(false);
  Fullbody->Play("FullBody");
  PlayBody("FullBody");
  // The next sound comes in shortly before the first is over: after 0.8 s if that lasts 1 s.
  co_await Seconds(initWaitTime - 0.2f);
  SayAt(Opened, 1, kVolume);
  co_await Seconds(Fullbody->GetLengthSeconds() + 1);
  SayAt(Kiss, 1, kVolume);
  PlayBody("Kiss");
  Fullbody->Play("Kiss");
  co_await Seconds(0.5f);
  if (Hearticles) Hearticles->Play();
  co_await Seconds(Fullbody->GetLengthSeconds() + 1);
  GoToFeeding();
}

}  // namespace Critterdoc
