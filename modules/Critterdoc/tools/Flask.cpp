/*
 * A flask is dragged to MoveToTransform, tilting more the nearer it comes, and pours by itself
 * once it is near enough. Let go before that, it slides back. MoveToGoalPos carries it to
 * FinishTransform, plays the pouring and reports twice: CorrectCallback at the start with the time
 * to wait, IsPoured when that time is over.
 */
#include "modules/Critterdoc/tools/Flask.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Flask::Fields(FieldVisitor& f) {
  SlidingTool::Fields(f);
  f("MoveToTransform", MoveToTransform), f("FinishTransform", FinishTransform), f("wound", wound),
      f("LiquidSpriteAnim", LiquidSpriteAnim), f("DropSpriteAnim", DropSpriteAnim),
      f("CorrectMesh", CorrectMesh), f("CorrectAudioClip", CorrectAudioClip), f("correctDelay", correctDelay),
      f("IsPoured", IsPoured);
  f.Operation("FinishThis", this, &Flask::Go);
}

void Flask::SayAloud(const Ref<AudioClip>& clip, float delay) {
  // OnStart turns the volume down for the clip it comes in with; here it goes back up.
  MyAudio->SetVolume(1);
  Say(MyAudio, clip, delay);
}

void Flask::OnStart() {
  SlidingTool::OnStart();
  MyMF = GetBelow<MeshRenderer>();
  if (InTransform) SlideIn();
  LiquidSpriteAnim->Play("Idle");
  MyAudio->SetVolume(0.25f);
  Say(MyAudio, InAudioClip, inAudioDelay);
}

void Flask::OnTouchBegin(const VTouch& touch) {
  if (busy) return;
  StopSliding();
  isPicked = true;
  Owner().SetPosition(WorldPoint(touch.position, TestDepth));
  SayAloud(OneOf(PickAudioClips));
  LiquidSpriteAnim->Stop();
}

void Flask::OnTouchMove(const VTouch& touch) {
  if (busy) return;
  Owner().SetPosition(WorldPoint(touch.position, TestDepth));
  float way = DistanceTo(*MoveToTransform), edge = LeftEdge(TestDepth);
  if (way <= sizeToPick) {
    StartRoutine(MoveToGoalPos());
    return;
  }
  // Squared, so the sign of the edge doesn't matter: with the edge at -8 and 4 to go this is 16 /
  // 64 = 0.25, which shows 75% of the turn. From 8 on it stays at 1, the rest rotation.
  saveRotAnimPos_ = std::min(way * way / (edge * edge), 1.f);
  ShowTilt(saveRotAnimPos_);
  Owner().SetRotation(Lerp(rest.rotation, MoveToTransform->Rotation(), 1 - saveRotAnimPos_));
}

void Flask::ShowTilt(float far) {
  bool tilts = far < 1;
  // Changed only when the limit is crossed, so that Idle isn't restarted with every move.
  if (tilts && !turnAnim_) LiquidSpriteAnim->SetAnimation("Turn");
  if (!tilts && turnAnim_) LiquidSpriteAnim->Play("Idle");
  turnAnim_ = tilts;
  if (turnAnim_) LiquidSpriteAnim->ShowFramePercent(1 - far, false);
}

void Flask::OnTouchFinish(const VTouch&) {
  if (busy) return;
  isPicked = false;
  SlideBack();
  SayAloud(CancelAudioClip);
  LiquidSpriteAnim->Play("Idle");
  turnAnim_ = false;
}

Routine Flask::MoveToGoalPos() {
  isPicked = false;
  busy = true;
  if (!turnAnim_) LiquidSpriteAnim->SetAnimation("Turn");
  Pose from = Pose::Of(Owner()), to = Pose::Of(*FinishTransform);
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(EaseInOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / kShortWay), 1.f);
    Owner().SetPosition(Lerp(from.position, to.position, t));
    Owner().SetRotation(Lerp(from.rotation, to.rotation, t));
    // The tilt doesn't fall back: if it was at 0.75, it stays there until t has passed that.
    LiquidSpriteAnim->ShowFramePercent(std::max(t, 1 - saveRotAnimPos_), false);
  }
  SayAloud(CorrectAudioClip, 0.6f);
  LiquidSpriteAnim->Play("Empty");
  DropSpriteAnim->Play("Drop");
  StartRoutine(WoundRemove());
  const float waitTime = correctDelay + DropSpriteAnim->GetLengthSeconds("Drop");
  CorrectCallback(waitTime);
  co_await Seconds(waitTime);
  IsPoured();
}

Routine Flask::WoundRemove() {
  constexpr float kEmptied = 0.15f;
  co_await Seconds(kEmptied);
  if (MyMF && CorrectMesh) MyMF->SetSharedMesh(CorrectMesh);
  // Together the two waits last as long as the drop: 0.15 and 0.85 for one of 1 second.
  co_await Seconds(DropSpriteAnim->GetLengthSeconds() - kEmptied);
  if (wound) wound->SetActive(false);
}

float Flask::FinishThis() {
  SayAloud(FinishAudioClip, 0.2f);
  return Leave();
}

}  // namespace Critterdoc
