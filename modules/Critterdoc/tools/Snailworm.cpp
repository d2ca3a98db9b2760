/*
 * Drives a worm that idles, is dragged on a spring and finally crawls away. The touch handlers
 * only tell the spring where the finger is, while OnStep watches how near the worm is to its goal
 * and starts MoveToGoalPos. That routine sets busy_, which nothing resets, so touches, turning and
 * the goal check are over from then on. Both idle loops run under the name "Idle", so each can be
 * stopped without knowing which one plays.
 */
#include "modules/Critterdoc/tools/Snailworm.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/tools/BodyReaction.h"
#include "modules/Critterdoc/tools/SlidingTool.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Snailworm::Fields(FieldVisitor& f) {
  Pickable::Fields(f);
  f("PickAudioClips", PickAudioClips), f("CorrectAudioClips", CorrectAudioClips),
      f("correctDelay", correctDelay), f("freeDrag", freeDrag), f("grabbedDrag", grabbedDrag),
      f("MoveToTransform", MoveToTransform), f("FinishTransform", FinishTransform);
}

void Snailworm::OnStart() {
  Pickable::OnStart();
  // This must follow Pickable::OnStart, which sets kDepth. Being nearest to the finger is now
  // enough, whatever lies in front.
  TouchDepthTest = TouchTest::kNone;
  MyAudio = GetBelow<AudioSource>();
  myRB2D_ = Get<Rigidbody2D>();
  MyAnim = GetBelow<SpriteAnimsHelper>();
  myRB2D_->SetDrag(freeDrag);
  if (!hasTurned_) StartRoutine(RegularIdle(), "Idle");
}

Routine Snailworm::RegularIdle() {
  co_await Seconds(Random::Range(0.f, 2.5f));
  for (;;) {
    float chance = Random::Value();
    // Blink gets 40 percent of the draws, Idle0 and Idle1 30 each: 0.5, for example, gives Idle0.
    MyAnim->Play(chance > 0.6f ? "Blink" : chance > 0.3f ? "Idle0" : "Idle1");
    co_await Seconds(MyAnim->GetLengthSeconds() + Random::Range(0.f, 2.5f));
  }
}

// Once only.
void Snailworm::Turn() {
  // The exchange is evaluated last, so a bump before OnStart has found the animations does not use
  // up the only turn.
  if (!MyAnim || busy_ || std::exchange(hasTurned_, true)) return;
  StopRoutine("Idle");
  StartRoutine(TurnedIdle(), "Idle");
}

Routine Snailworm::TurnedIdle() {
  MyAnim->Play("Turn");
  co_await Seconds(MyAnim->GetLengthSeconds());
  for (;;) {
    MyAnim->Play("TurnBlink");
    co_await Seconds(MyAnim->GetLengthSeconds() + Random::Range(0.f, 2.5f));
  }
}

void Snailworm::OnTouchBegin(const VTouch& touch) {
  if (busy_) return;
  spring_.Hold(*myRB2D_, WorldPoint(touch.position, TestDepth), {});
  myRB2D_->SetDrag(grabbedDrag);
  Say(MyAudio, PickAudioClips);
  Turn();
}
void Snailworm::OnTouchMove(const VTouch& touch) {
  if (!busy_) spring_.MoveTo(WorldPoint(touch.position, TestDepth));
}
void Snailworm::OnTouchFinish(const VTouch&) {
  if (busy_) return;
  spring_.LetGo();
  myRB2D_->SetDrag(freeDrag);
}

void Snailworm::OnStep() {
  if (busy_) return;
  Vector3 here = Owner().Position();
  // sizeToPick serves twice, as the reach of the finger and as the distance at which the goal
  // counts as met.
  if (Distance(here.XY(), SeenAt(MoveToTransform->Position(), here.z).XY()) <= sizeToPick)
    StartRoutine(MoveToGoalPos());
}

Routine Snailworm::MoveToGoalPos() {
  busy_ = true;
  spring_.LetGo();
  // From here on the position is set directly by MovePose and Translate, so the body leaves the
  // simulation and loses the speed it had from the drag.
  myRB2D_->SetIsKinematic(true);
  myRB2D_->SetVelocity({});
  StopRoutine("Idle");
  MyAnim->Play("Fall");
  React(MirelNavigation::SceneObjectUtil::Find("snigel"), "snigel");
  // The drop takes half the clip: with a clip of 1 second the worm lands after 0.5, and the rest
  // plays on the spot.
  co_await MovePose(&Owner(), Pose::Of(*FinishTransform), MyAnim->GetLengthSeconds() / 2, EaseSide::kIn);
  Say(MyAudio, CorrectAudioClips);
  CorrectCallback(correctDelay);
  co_await Seconds(1);
  MyAnim->Play("Crawl");
  constexpr float kSpeed = 1.25f;
  for (;; co_await NextFrame()) Owner().Translate({-kSpeed * Time::DeltaTime(), 0, 0}, true);
}

void PushAway2D::OnTriggerStay(Collider2D& other) {
  Ref<Rigidbody2D> body = other.Owner().GetBelow<Rigidbody2D>();
  // Bodies that are not dynamic are left alone, among them a worm already made kinematic on its
  // way to the goal.
  if (!body || body->BodyType() != BodyType2D::kDynamic) return;
  Vector2 here = Owner().Position().XY(), way = (body->Position() - here).Normalized();
  body->AddForceAtPosition(way * 7, here);
  // A body straight above gets (0, 7) and then (5, 10), so it is also driven sideways instead of
  // balancing over the middle.
  body->AddForce(way * 10 + Vector2(body->Position().x < here.x ? -5 : 5, 0));
}

}  // namespace Critterdoc
