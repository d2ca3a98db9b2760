/*
 * Lets a piece be dragged to its one place on the animal. While held it follows the finger and
 * turns towards MoveToTransform, which must be set. On release it either glides into place, if
 * near enough, or slides back with the cancel sound.
 */
#include "modules/Critterdoc/tools/Bone.h"

using namespace engine;

namespace Critterdoc {

void Bone::Fields(FieldVisitor& f) {
  SlidingTool::Fields(f);
  f("MoveToTransform", MoveToTransform), f("brokenBone", brokenBone), f("CorrectAudioClip", CorrectAudioClip),
      f("distToHitGoal", distToHitGoal), f("correctDelay", correctDelay);
}

void Bone::OnStart() {
  SlidingTool::OnStart();
  TouchDepthTest = TouchTest::kNone;
  if (InTransform) SlideIn();
}

void Bone::OnTouchBegin(const VTouch& touch) {
  if (busy) return;
  StopSliding();
  isPicked = true;
  Say(MyAudio, PickAudioClips);
  OnTouchMove(touch);
}

void Bone::OnTouchMove(const VTouch& touch) {
  if (busy) return;
  Follow(touch.position, TestDepth - kLifted);
  TurnTowards(*MoveToTransform, sizeToPick);
}

void Bone::OnTouchFinish(const VTouch& touch) {
  if (busy) return;
  // One last move, so that the distance is measured with the final touch.
  OnTouchMove(touch);
  isPicked = false;
  if (DistanceTo(*MoveToTransform) <= distToHitGoal) {
    StartRoutine(MoveToGoalPos());
    return;
  }
  SlideBack();
  Say(MyAudio, CancelAudioClip);
}

Routine Bone::MoveToGoalPos() {
  // Set before the glide and not cleared afterwards, so the touch handlers ignore the piece from
  // here on.
  busy = true;
  co_await MovePose(&Owner(), Pose::Of(*MoveToTransform), kShortWay, EaseSide::kInOut);
  Owner().SetParent(MoveToTransform.Get());
  Say(MyAudio, CorrectAudioClip);
  if (brokenBone) brokenBone->SetActive(false);
  CorrectCallback(correctDelay);
}

}  // namespace Critterdoc
