/*
 * Cleans dirt spots by rubbing and colours the cotton as it goes. Each spot has a store of power,
 * which every finger movement near it uses up; an empty spot is destroyed and counted off. One
 * audio source serves both single clips and the looping rub, with useBrushAudio_ telling whose
 * turn it is. The job is reported when the finger lifts after the last spot, not at the moment it
 * vanishes.
 */
#include "modules/Critterdoc/tools/Cotton.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

bool Wearing::IsNear(const Vector3& tip, float reach) const {
  // The tip is first projected to the depth of this object, so that nearness is judged as the
  // player sees it; a distance equal to reach is not near.
  Vector2 way = SeenAt(tip, Owner().Position().z).XY() - Owner().Position().XY();
  return way.SqrLength() < reach * reach;
}

bool DirtSpots::ModPower(float mod) {
  // Rubbing passes a negative mod. With 50 of 200 left, the animation is shown at 75 percent.
  // Without an animation the result is true once nothing is left.
  POWERRR += mod;
  float left = POWERRR <= 0 ? 0 : std::min(POWERRR / savedPower, 1.f);
  return MySpriteAnim ? MySpriteAnim->ShowFramePercent(1 - left, true) : left == 0;
}

void Cotton::Fields(FieldVisitor& f) {
  SlidingTool::Fields(f);
  f("Tip", Tip), f("BrushAudioClip", BrushAudioClip), f("firstTargetColor", firstTargetColor),
      f("secondTargetColor", secondTargetColor), f("swipeSoundTransformSpeed", swipeSoundTransformSpeed);
}

void Cotton::OnCreate() {
  SlidingTool::OnCreate();
  Dirts = World::FindAll<DirtSpots>();
  amountOfDirt_ = static_cast<int>(Dirts.size());
  for (const Ref<DirtSpots>& dirt : Dirts) totalPower_ += dirt->POWERRR;
  curPower_ = totalPower_;
}

void Cotton::OnStart() {
  SlidingTool::OnStart();
  rend_ = GetBelow<Renderer>();
  if (InTransform) SlideIn(2);
  SayOnce(InAudioClip, inAudioDelay);
}

// --- Sounds: one source for what is said once and for the rubbing.

void Cotton::SayOnce(const Ref<AudioClip>& clip, float delay) {
  // The rubbing leaves volume, pitch and loop changed, so a single clip has to put them back.
  MyAudio->SetVolume(1);
  MyAudio->SetPitch(1);
  MyAudio->SetLoop(false);
  Say(MyAudio, clip, delay);
  // A clip said during the wait for an earlier one restarts the wait, or the rub sound would cut
  // the new clip short.
  StopRoutine("SetBrushSound");
  StartRoutine(SetBrushSound(delay), "SetBrushSound");
}

Routine Cotton::SetBrushSound(float extraWaitTime) {
  useBrushAudio_ = false;
  co_await Seconds(LengthOf(MyAudio->Clip()) + extraWaitTime);
  MyAudio->SetClip(BrushAudioClip);
  MyAudio->SetLoop(true);
  MyAudio->SetPitch(kLowest);
  MyAudio->SetVolume(0);
  useBrushAudio_ = true;
}

void Cotton::OnFrame() {
  if (useBrushAudio_) sound_.Follow(MyAudio, swipeSoundTransformSpeed);
}

// --- Rubbing

void Cotton::OnTouchBegin(const VTouch& touch) {
  if (busy) return;
  StopSliding();
  isPicked = true;
  Owner().SetPosition(WorldPoint(touch.position, TestDepth));
  if (!PickAudioClips.empty()) SayOnce(OneOf(PickAudioClips), 0);
}

void Cotton::OnTouchMove(const VTouch& touch) {
  if (busy) return;
  Owner().SetPosition(WorldPoint(touch.position, TestDepth));
  brushDirts(touch);
}

void Cotton::brushDirts(const VTouch& touch) {
  Vector3 tip = Tip ? Tip->Position() : Owner().Position();
  float sqrWay = (Owner().Position() - prevTouchPos_).SqrLength(), way = touch.Way();
  // Stored before the loop, which may return early.
  prevTouchPos_ = Owner().Position();
  bool rubbed = false;
  for (const Ref<DirtSpots>& dirt : Dirts) {
    // Destroyed spots stay in the list and are passed over here.
    if (!dirt || dirt->POWERRR <= 0 || !dirt->IsNear(tip, dirt->radius)) continue;
    rubbed = true;
    if (useBrushAudio_) {
      sound_.Rub(sqrWay, 15, kLowest);
      if (!MyAudio->IsPlaying()) MyAudio->Play();
    }
    Stain(way);
    if (!dirt->ModPower(-way)) continue;
    Destroy(&dirt->Owner());
    --amountOfDirt_;
    // One movement removes at most one spot; the others wait for the next.
    return;
  }
  if (!rubbed) sound_.Rest(kLowest);
}

void Cotton::Stain(float way) {
  curPower_ -= way;
  float cleaned = 1 - curPower_ / totalPower_;
  // The first colour is reached when a quarter is cleaned. After that the second comes in slowly:
  // at half cleaned the blend is 0.125.
  float first = EaseOut(Easing::kCubic, cleaned / 0.25f);
  Color color = first >= 1 ? Lerp(firstTargetColor, secondTargetColor, cleaned * cleaned * cleaned)
                           : Lerp(Color::White(), firstTargetColor, first);
  if (rend_) rend_->OwnMaterial().SetMainColor(color);
}

void Cotton::OnTouchFinish(const VTouch&) {
  if (busy) return;
  isPicked = false;
  sound_.Rest(0);
  if (amountOfDirt_ == 0)
    CorrectCallback(0);
  else
    StartRoutine(ComeIntoReach(&Owner()), "ComeIntoReach");
}

float Cotton::FinishThis() {
  SayOnce(FinishAudioClip, 0.2f);
  return Leave();
}

}  // namespace Critterdoc
