/*
 * Turns the path of a finger into progress on something that is rubbed on. ScrubObject measures
 * each move and sets the sound to match; the derived classes add that distance to a clip time or a
 * frame number and report whether the end is reached. An object may fly in first, then
 * ObjectMovedIn starts the derived class's Init. busy holds rubbing back during these openings and
 * after the finish, and reaching the end counts only when the finger lifts.
 */
#include "modules/Critterdoc/tools/ScrubObject.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/game/Game_Controller.h"
#include "modules/Critterdoc/tools/SlidingTool.h"

using namespace engine;

namespace Critterdoc {

void ScrubObject::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("InTransform", InTransform), f("InObject", InObject), f("scrubMultiplier", scrubMultiplier),
      f("ScrubVolumeMultiplier", ScrubVolumeMultiplier), f("ScrubPitchMultiplier", ScrubPitchMultiplier),
      f("ScrubSourceChangeSpeed", ScrubSourceChangeSpeed), f("inAudioDelay", inAudioDelay),
      f("inTime", inTime), f("finishDelay", finishDelay), f("PickAudioClips", PickAudioClips),
      f("InAudioClip", InAudioClip), f("FinishAudioClip", FinishAudioClip),
      f("CancelAudioClip", CancelAudioClip), f("ScrubSource", ScrubSource);
}

void ScrubObject::OnStart() {
  Touchable_Abstract::OnStart();
  TouchPosTest = TouchDepthTest = TouchTest::kNone;
  MyAudio = Owner().GetOrAdd<AudioSource>();
  MyAudio->SetPlayOnStart(false);
  Say(MyAudio, InAudioClip, inAudioDelay);
  if (InObject) StartRoutine(ObjIn());
}

Routine ScrubObject::ObjIn() {
  busy = true;
  co_await MovePose(InObject, Pose::Of(*InTransform), inTime, EaseSide::kOut);
  // Cleared before ObjectMovedIn, because the Init it leads to sets busy again for its own
  // opening.
  busy = false;
  Destroy(InObject);
  ObjectMovedIn();
}

void ScrubObject::OnTouchBegin(const VTouch& touch) {
  // Stored even while busy, so that the first step is not measured from an old touch.
  prevTouchPos_ = touch.position;
  if (!busy) Say(MyAudio, PickAudioClips);
}
// A finger that is there before the bandage rubs from where it is then.
void ScrubObject::OnTouchMove(const VTouch& touch) {
  if (busy)
    prevTouchPos_ = touch.position;
  else
    MoveIt(touch);
}
void ScrubObject::OnTouchFinish(const VTouch& touch) {
  if (busy) return;
  // The last bit of the way counts too, and can itself complete the work.
  if (MoveIt(touch))
    FinishThis();
  else
    Say(MyAudio, CancelAudioClip);
  sound_.Rest(0);
}

// A screen that doesn't know its density counts as a usual one.
static float ScreenFactor() {
  constexpr float kUsualDpi = 160;
  float& factor = *Game_Controller::ScreenSizeMultiplier;
  // Zero means not worked out yet; the result is kept in Game_Controller for later calls. At 320
  // dpi and 1280 pixels across it is 0.25, so a move of 100 pixels counts as 25 before
  // scrubMultiplier.
  if (factor == 0)
    factor = (Screen::Dpi() > 0 ? Screen::Dpi() : kUsualDpi) / static_cast<float>(Screen::Width());
  return factor;
}

bool ScrubObject::MoveIt(const VTouch& touch) {
  // This adds up the path and not the distance from the start, so rubbing to and fro brings it on
  // as well.
  moveDist = Distance(touch.position, prevTouchPos_) * scrubMultiplier * ScreenFactor();
  prevTouchPos_ = touch.position;
  // The derived classes update wentAllTheWay after this call, so the step that reaches the end is
  // still heard.
  sound_.targVolume = wentAllTheWay ? 0 : moveDist * ScrubVolumeMultiplier;
  sound_.targPitch = wentAllTheWay ? 0 : moveDist * ScrubPitchMultiplier;
  return false;
}

void ScrubObject::OnFrame() { sound_.Follow(ScrubSource, ScrubSourceChangeSpeed); }

void ScrubObject::FinishThis() {
  busy = true;
  sound_.Rest(0);
  if (ScrubSource) ScrubSource->SetVolume(0);
  Say(MyAudio, FinishAudioClip);
  // Nothing waits here; the listener is only told how long the delay is.
  CorrectCallback(finishDelay);
}

// --- By clips

void ScrubObject_LegacyAnimations::Fields(FieldVisitor& f) {
  ScrubObject::Fields(f);
  f("AnimationSteps", AnimationSteps), f("StaticSteps", StaticSteps);
}

void ScrubObject_LegacyAnimations::ShowStep(size_t step, bool show) {
  AnimationSteps[step]->Owner().SetActive(show);
  // A finished step leaves its still look behind. Both lists are read with the same index and must
  // match in length.
  if (!show) StaticSteps[step]->SetActive(true);
}

Ref<AnimationState> ScrubObject_LegacyAnimations::Held(size_t step) const {
  Ref<AnimationState> state = AnimationSteps[step]->State(AnimationSteps[step]->Clip()->Name());
  // Enabled at speed 0, the clip poses its object at the time that is set but does not run on.
  state->enabled = true;
  state->speed = 0;
  return state;
}

void ScrubObject_LegacyAnimations::ObjectMovedIn() {
  busy = true;
  StartRoutine(Init());
}

// The first step goes by itself, and shows a part of the second.
Routine ScrubObject_LegacyAnimations::Init() {
  // Needs at least two steps. With a second clip of 2 s, the opening ends with currentDist_ at
  // 0.8, and rubbing goes on from there.
  constexpr float kShown = 0.4f;
  ShowStep(0, true);
  co_await Seconds(AnimationSteps[0]->Clip()->Length());
  ShowStep(0, false);
  StepIndex = 1;
  ShowStep(1, true);
  Ref<AnimationState> state = Held(1);
  float length = state->Length();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(static_cast<float>(Time::Now() - start) / length, 1.f);
    currentDist_ = kShown * length * EaseOut(Easing::kCubic, t);
    state->SetTime(currentDist_);
  }
  busy = false;
}

bool ScrubObject_LegacyAnimations::MoveIt(const VTouch& touch) {
  ScrubObject::MoveIt(touch);
  if (!wentAllTheWay) {
    currentDist_ += moveDist;
    Ref<AnimationState> state = Held(StepIndex);
    state->SetTime(currentDist_);
    if (currentDist_ >= state->Length()) {
      ShowStep(StepIndex++, false);
      // What goes beyond the end is carried over: 2.3 on a clip of 2 s starts the next one at 0.3.
      // One move completes one step at most.
      currentDist_ -= state->Length();
      wentAllTheWay = StepIndex == AnimationSteps.size();
      if (!wentAllTheWay) {
        ShowStep(StepIndex, true);
        Held(StepIndex)->SetTime(currentDist_);
      }
    }
  }
  return wentAllTheWay;
}

// --- By frames

void ScrubObject_SpriteAnim::OnStart() {
  ScrubObject::OnStart();
  MySpriteAnim = GetBelow<SpriteAnimsHelper>();
  MySpriteAnim->Owner().SetActive(false);
}

Routine ScrubObject_SpriteAnim::Init() {
  busy = true;
  MySpriteAnim->Play("Start");
  co_await Seconds(MySpriteAnim->GetLengthSeconds("Start"));
  MySpriteAnim->SetAnimation("Full");
  frames_ = MySpriteAnim->GetLengthFrames("Full");
  // Frames in MoveIt are counted from here, so this is read after the switch to Full.
  startFrame_ = MySpriteAnim->GetCurrentFrame();
  busy = false;
}

bool ScrubObject_SpriteAnim::MoveIt(const VTouch& touch) {
  ScrubObject::MoveIt(touch);
  // Kept as a fraction, so slow moves add up: three of 0.4 make 1.2 and show frame 1.
  currentFrame_ += moveDist;
  int frame = std::min(static_cast<int>(currentFrame_), frames_);
  MySpriteAnim->SetFrame(startFrame_ + frame);
  // The flag lets this fire once. With 9 frames, half is 4.
  if (!wentHalfWay_ && frame >= frames_ / 2) {
    wentHalfWay_ = true;
    HalfwayCallback(0);
  }
  // The cap above stops frame at frames_, so a fast move that overshoots still meets this test.
  wentAllTheWay = frame == frames_;
  return wentAllTheWay;
}

}  // namespace Critterdoc
