/*
 * Lets a finger carry a dropper about, with new drops made on a timer meanwhile. Touches store a
 * target point and MoveIt brings the tool there; after the first grab OnFrame goes on doing so
 * between touches. FinishThis can be called at any time, but under a finger it only sets
 * isFinished_, and OnTouchFinish calls it again.
 */
#include "modules/Critterdoc/tools/FlaskNew.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/heal/Heal_Spider.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Critterdoc {

void FlaskNew::Fields(FieldVisitor& f) {
  SlidingTool::Fields(f);
  f("startDelay", startDelay), f("liquidDelay", liquidDelay), f("spawnDropsTransform", spawnDropsTransform),
      f("dropTemplate", dropTemplate), f("DripAudioSource", DripAudioSource), f("PickedMesh", PickedMesh);
}

void FlaskNew::OnStart() {
  SlidingTool::OnStart();
  MyMF = GetBelow<MeshRenderer>();
  if (MyMF) StartMesh = MyMF->SharedMesh();
  if (InTransform) SlideIn(startDelay);
  LiquidSpriteAnim = GetBelow<SpriteAnimsHelper>();
  if (LiquidSpriteAnim) LiquidSpriteAnim->Play("Idle");
  Say(MyAudio, InAudioClip, inAudioDelay);
  mySpider_ = World::FindFirst<Heal_Spider>();
}

void FlaskNew::OnTouchBegin(const VTouch& touch) {
  if (busy) return;
  StopSliding();
  // Set before DropSome starts, since its loop runs only while isPicked.
  hasBeenPicked_ = isPicked = true;
  OnTouchMove(touch);
  if (MyMF && PickedMesh) MyMF->SetSharedMesh(PickedMesh);
  Say(MyAudio, PickAudioClips);
  if (LiquidSpriteAnim) LiquidSpriteAnim->Play("Squeeze");
  StartRoutine(DropSome(), "DropSome");
  GrabCallback(true);
}

void FlaskNew::OnTouchMove(const VTouch& touch) {
  if (busy) return;
  saveTouchPos_ = touch.position;
  MoveIt();
}

void FlaskNew::OnFrame() {
  // Before the first grab there is no touch point to go to, and the slide in must not be
  // disturbed.
  if (!busy && !isPicked && hasBeenPicked_) MoveIt();
}

// It leans into its way. When that turns, the lean waits for a step.
void FlaskNew::MoveIt() {
  float before = Owner().Position().x;
  Follow(saveTouchPos_, TestDepth - kLifted);
  float lean = (before - Owner().Position().x) * 100;
  // decreased_ is true while the lean may rise. With it false, a saved 2 and a new 5 flip it and
  // keep 2; the next 5 is taken.
  if (decreased_ ? saveDiff_ > lean : saveDiff_ < lean) {
    decreased_ = !decreased_;
    lean = saveDiff_;
  }
  float angle = Lerp(saveDiff_, lean, Time::DeltaTime() * followSpeed);
  Owner().SetEulerAngles({0, 0, Clamp(angle, -15.f, 15.f)});
  saveDiff_ = lean;
}

void FlaskNew::OnTouchFinish(const VTouch&) {
  if (busy) return;
  isPicked = false;
  saveTouchPos_ = InReach(saveTouchPos_);
  // Without this, a new grab within liquidDelay would find the old loop still alive, and two would
  // drip.
  StopRoutine("DropSome");
  GrabCallback(false);
  if (MyMF) MyMF->SetSharedMesh(StartMesh);
  if (LiquidSpriteAnim) LiquidSpriteAnim->Play("Idle");
  if (isFinished_ || (mySpider_ && mySpider_->eyesAmount < 1))
    FinishThis();
  else
    Say(MyAudio, CancelAudioClip);
}

Routine FlaskNew::DropSome() {
  while (isPicked) {
    if (dropTemplate && spawnDropsTransform) {
      SceneObjectUtil::Instantiate(dropTemplate, spawnDropsTransform->Position(),
                                   spawnDropsTransform->Rotation());
      if (DripAudioSource) DripAudioSource->Play();
    }
    co_await Seconds(liquidDelay);
  }
}

// One that is held leaves when it is let go.
float FlaskNew::FinishThis() {
  isFinished_ = true;
  // busy lets the tool leave only once; a refused call returns 0.
  if (busy || isPicked) return 0;
  busy = true;
  MyAudio->SetVolume(1);
  Say(MyAudio, FinishAudioClip, 0.2f);
  Leave();
  if (mySpider_)
    mySpider_->Finish(outTime);
  else
    CorrectCallback(outTime);
  return outTime;
}

}  // namespace Critterdoc
