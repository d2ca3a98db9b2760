/*
 * Watches how a swung turtle lies and ends the scene when it has come to rest the right way.
 * OnFrame turns the up axis into a share from 0 to 1, which drives the shell animation, the mood
 * and the test for the end, and which SubGrabbed reads for the fail sound. AddGrabbed and
 * SubGrabbed have to come in pairs, since their count sets the drag, holds back the push in OnStep
 * and decides when idling restarts. Once FinishScene has set isBusy_, frames and steps do nothing
 * more.
 */
#include "modules/Critterdoc/heal/Heal_Turtle.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Critterdoc/tools/SlidingTool.h"

using namespace engine;

namespace Critterdoc {

void Heal_Turtle::Fields(FieldVisitor& f) {
  f("grabbedRotDrag", grabbedRotDrag), f("notGrabbedMaxRotDrag", notGrabbedMaxRotDrag),
      f("SpeedClips", SpeedClips), f("ThumpClips", ThumpClips), f("FailClip", FailClip),
      f("DoneClip", DoneClip), f("JumpClip", JumpClip), f("OtherAudio", OtherAudio),
      f("angSpeedThreshold", angSpeedThreshold), f("linearSpeedThreshold", linearSpeedThreshold),
      f("speedTForFailSound", speedTForFailSound);
}

void Heal_Turtle::OnStart() {
  audioSource_ = Get<AudioSource>();
  rigidBody_ = Get<Rigidbody3D>();
  MyAnim = GetBelow<Animation>();
  if (MyAnim) shellTurn_ = MyAnim->State("ShellTurn");
  if (shellTurn_) {
    shellTurn_->enabled = true;
    // The clip stands still by itself; OnFrame sets its time from the tilt.
    shellTurn_->speed = 0;
  }
  MySpriteAnim = GetBelow<SpriteAnimsHelper>();
  StartRoutine(Idle(), "Idle");
}

Routine Heal_Turtle::Idle() {
  for (;;) {
    // A happy turtle keeps its clip, but the loop goes on, so idling comes back when the mood
    // drops.
    if (!isHappy_) MySpriteAnim->Play("Idle" + std::to_string(Random::Range(0, 3)));
    co_await Seconds(MySpriteAnim->GetLengthSeconds() + Random::Range(0.f, 2.5f));
  }
}

void Heal_Turtle::AddGrabbed() {
  MySpriteAnim->Play("PickUp");
  ++grabbed_;
  StopRoutine("Idle");
}

void Heal_Turtle::SubGrabbed() {
  if (--grabbed_ > 0) return;
  // The flag is cleared only if the turtle still lies wrong, above 0.6. Otherwise the fast swing
  // stays remembered for a later release.
  if (myCurAngDot > 0.6f && std::exchange(mayFailSound_, false)) Say(audioSource_, FailClip);
  StartRoutine(Idle(), "Idle");
}

Vector2 Heal_Turtle::Viewport() const {
  Ref<Camera> camera = Camera::Main();
  Vector2 share = camera ? camera->WorldToViewport(Owner().Position()).XY() : Vector2(0.5f, 0.5f);
  return {Clamp01(share.x), Clamp01(share.y)};
}

void Heal_Turtle::OnFrame() {
  if (isBusy_) return;
  // Up.y runs from 1 to -1: upright gives 1, on its side 0.5, upside down 0.
  myCurAngDot = (Owner().Up().y + 1) * 0.5f;
  float sqrSpeed = rigidBody_->Velocity().SqrLength(), sqrTurn = rigidBody_->AngularVelocity().SqrLength();
  mayFailSound_ = mayFailSound_ || sqrSpeed > speedTForFailSound;
  SayWhoosh(sqrSpeed, sqrTurn);
  // Nearly at rest, low enough, and Up.y under -0.98, which is within about 11 degrees of straight
  // down.
  if (sqrTurn < 1 && sqrSpeed < 1 && myCurAngDot < 0.01f && Owner().Position().y < -1) {
    StartRoutine(FinishScene());
    return;
  }
  if (shellTurn_) shellTurn_->SetNormalizedTime(1 - myCurAngDot);
  ShowMood();
  // Let go, it turns more stiffly the larger its viewport y: with the defaults the drag is 0.05 at
  // 0, about 5 at one half and 10 at 1.
  rigidBody_->SetAngularDrag(grabbed_ > 0 ? grabbedRotDrag
                                          : Lerp(grabbedRotDrag, notGrabbedMaxRotDrag, Viewport().y));
}

void Heal_Turtle::SayWhoosh(float sqrSpeed, float sqrTurn) {
  bool isFast = sqrTurn > angSpeedThreshold || sqrSpeed > linearSpeedThreshold;
  if (isFast && audioSource_ && !audioSource_->IsPlaying()) Say(audioSource_, SpeedClips);
}

void Heal_Turtle::ShowMood() {
  bool isTurned = myCurAngDot < 0.5f;
  // Only a change of mood starts a clip; otherwise it would begin anew in each frame.
  if (isTurned == isHappy_) return;
  isHappy_ = isTurned;
  if (isHappy_)
    MySpriteAnim->Play("Happy");
  else if (grabbed_ > 0)
    MySpriteAnim->Play("PickUp");
}

// Back from the sides, and gently on until all of it is seen.
void Heal_Turtle::OnStep() {
  constexpr float kPush = 10, kEdge = 0.75f, kNudge = 7, kSeenWhole = 0.45f;
  if (grabbed_ > 0 || isBusy_) return;
  const float side = (Viewport().x - 0.5f) * 2, way = std::abs(side);
  // A viewport x of 0.9 gives a side of 0.8 and a push of 10 to the left; 0.75 gives 0.5 and a
  // nudge of 7. Between 0.275 and 0.725 nothing pushes.
  if (way > kSeenWhole) rigidBody_->AddForce({std::copysign(way > kEdge ? kPush : kNudge, -side), 0, 0});
}

void Heal_Turtle::OnContactBegin(const Contact3D& contact) {
  constexpr float kHard = 3;
  if (contact.relativeVelocity.Length() > kHard) Say(OtherAudio, ThumpClips);
}

Routine Heal_Turtle::FinishScene() {
  BlockInput();
  CorrectCallback();
  isBusy_ = true;
  // Physics has to let go of the bodies first, or it would work against the move that follows.
  for (const Ref<Rigidbody3D>& body : GetAllBelow<Rigidbody3D>()) body->SetIsKinematic(true);
  Vector3 here = Owner().Position();
  co_await MovePose(&Owner(), {{0.5f, here.y, here.z}, Quaternion::Euler(0, 0, 180)}, 0.5f, EaseSide::kInOut);
  if (MyAnim) MyAnim->Play("Bounche");
  Owner().Rotate({0, 0, 180}, true);
  MySpriteAnim->Play("HappyTurnAround");
  Say(OtherAudio, DoneClip, 0.33f);
  Say(audioSource_, JumpClip);
  co_await Seconds(LengthOf(MyAnim) + 1);
  GoToFeeding();
}

}  // namespace Critterdoc
