/*
 * Follows the finger and, when let go, either settles on its goal or is let off with a cancel
 * sound. The goal is a distance to MoveToTransform or, where a dropSurface was given, an area.
 * Touches and OnFrame both move it through MoveObj, which may snap it to the goal before it is let
 * go. Once MoveToGoalPos has begun, busy shuts out further touches, and CorrectCallback tells how
 * long to wait.
 */
#include "modules/Critterdoc/tools/DragDropObject.h"

#include <cmath>

#include "engine/scene/World.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void DragDropObject::Fields(FieldVisitor& f) {
  SlidingTool::Fields(f);
  f("MoveToTransform", MoveToTransform), f("FinishTransform", FinishTransform), f("PickMesh", PickMesh),
      f("CorrectMesh", CorrectMesh), f("IdleSpriteAnim", IdleSpriteAnim), f("PickSpriteAnim", PickSpriteAnim),
      f("CorrectSpriteAnim", CorrectSpriteAnim), f("CorrectAudioClip", CorrectAudioClip),
      f("StartAnimClip", StartAnimClip), f("FinishAnimClip", FinishAnimClip),
      f("distToHitGoal", distToHitGoal), f("correctDelay", correctDelay), f("shouldSnap", shouldSnap),
      f("shouldHangInAir", shouldHangInAir), f("dropSurface", dropSurface);
}

void DragDropObject::OnCreate() {
  SlidingTool::OnCreate();
  if (!dropSurface) return;
  // The collider goes once it is measured. Its owner stays, and its presence also tells MoveObj
  // and IsOnGoal that the goal is an area.
  dropSurfaceTransform_ = &dropSurface->Owner();
  dropSurfaceSize_ = dropSurface->Size();
  Destroy(dropSurface);
}

void DragDropObject::OnStart() {
  SlidingTool::OnStart();
  MyAnim = GetBelow<Animation>();
  MySpriteAnim = GetBelow<SpriteAnimsHelper>();
  MyMF = GetBelow<MeshRenderer>();
  if (MyMF) StartMesh = MyMF->SharedMesh();
  if (MyAnim && !MyAnim->IsPlaying() && !StartAnimClip.empty()) MyAnim->Play(StartAnimClip);
  if (MySpriteAnim && !IdleSpriteAnim.empty()) MySpriteAnim->Play(IdleSpriteAnim);
  if (InTransform) SlideIn();
  Say(MyAudio, InAudioClip, inAudioDelay);
}

// A sprite goes before a mesh. True means that a sprite animation plays, whose length
// MoveToGoalPos then adds to its wait; a swapped mesh gives false and adds nothing.
bool DragDropObject::Show(const std::string& spriteAnim, const Ref<Mesh>& mesh) {
  if (MySpriteAnim && !spriteAnim.empty()) {
    MySpriteAnim->Play(spriteAnim);
    return true;
  }
  if (MyMF && mesh) MyMF->SetSharedMesh(mesh);
  return false;
}

void DragDropObject::MoveObj() {
  Follow(saveTouchPos_, TestDepth - kLifted);
  if (dropSurfaceTransform_) return;
  TurnTowards(*MoveToTransform, distToHitGoal);
  if (shouldSnap && DistanceTo(*MoveToTransform) <= distToHitGoal) StartRoutine(MoveToGoalPos());
}

void DragDropObject::OnFrame() {
  // Left in the air, it keeps heading for the last touch and can still snap. Before the first
  // touch saveTouchPos_ holds no place to go to, hence hasBeenPicked_.
  if (!busy && !isPicked && hasBeenPicked_ && shouldHangInAir) MoveObj();
}

void DragDropObject::OnTouchBegin(const VTouch& touch) {
  if (busy) return;
  hasBeenPicked_ = isPicked = true;
  StopSliding();
  if (MyAnim && MyAnim->IsPlaying(StartAnimClip)) MyAnim->Stop();
  Show(PickSpriteAnim, PickMesh);
  Say(MyAudio, PickAudioClips);
  OnTouchMove(touch);
}

void DragDropObject::OnTouchMove(const VTouch& touch) {
  if (busy) return;
  saveTouchPos_ = touch.position;
  MoveObj();
}

bool DragDropObject::IsOnGoal() const {
  if (!dropSurfaceTransform_) return DistanceTo(*MoveToTransform) <= distToHitGoal;
  // Measured in the surface's own space, from where the tool is seen at the surface's depth, so
  // how far it is lifted doesn't matter. A size of 4 lets x go from -2 to 2.
  Vector3 place = dropSurfaceTransform_->InverseTransformPoint(
      SeenAt(Owner().Position(), dropSurfaceTransform_->Position().z));
  return std::abs(place.x) <= dropSurfaceSize_.x / 2 && std::abs(place.y) <= dropSurfaceSize_.y / 2;
}

void DragDropObject::OnTouchFinish(const VTouch& touch) {
  if (busy) return;
  OnTouchMove(touch);
  isPicked = false;
  if (busy) return;  // it has just snapped
  if (IsOnGoal()) {
    StartRoutine(MoveToGoalPos());
    return;
  }
  if (!shouldHangInAir) SlideBack();
  Say(MyAudio, CancelAudioClip);
  Show(IdleSpriteAnim, StartMesh);
}

Routine DragDropObject::MoveToGoalPos() {
  isPicked = false;
  busy = true;
  co_await MovePose(&Owner(), Pose::Of(FinishTransform ? *FinishTransform : *MoveToTransform), kShortWay,
                    EaseSide::kInOut);
  Say(MyAudio, CorrectAudioClip);
  float waitTime = correctDelay;
  if (Show(CorrectSpriteAnim, CorrectMesh)) waitTime += MySpriteAnim->GetLengthSeconds();
  CorrectCallback(waitTime);
}

float DragDropObject::FinishThis() {
  busy = true;
  if (MyAnim && !FinishAnimClip.empty()) {
    Say(MyAudio, FinishAudioClip);
    MyAnim->Play(FinishAnimClip);
    float length = MyAnim->State(FinishAnimClip)->Length();
    DestroyAfter(&Owner(), length);
    return length;
  }
  if (OutTransform) return SlidingTool::FinishThis();
  // Unseen until it has been heard.
  Say(MyAudio, FinishAudioClip);
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>()) renderer->SetEnabled(false);
  DestroyAfter(&Owner(), MyAudio->IsPlaying() ? LengthOf(MyAudio->Clip()) : 0);
  // Nobody has to wait for something unseen, though the object itself lives on until its clip
  // ends.
  return 0;
}

}  // namespace Critterdoc
