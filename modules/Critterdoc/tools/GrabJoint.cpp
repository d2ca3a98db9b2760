/*
 * Lets the player drag a turtle by a handle while its legs stretch after the finger, and drives
 * small foot animations. The handle is placed by the touch, and a spring joint passes the pull to
 * the turtle's body. HandleFeet only stores a target for each foot; OnLateFrame poses the legs,
 * from those targets while held and otherwise from a blend back to the idle pose. When the turtle
 * reports that it is done, the handle is locked.
 */
#include "modules/Critterdoc/tools/GrabJoint.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Critterdoc/heal/Heal_Dog.h"
#include "modules/Critterdoc/heal/Heal_Turtle.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void GrabJoint::Fields(FieldVisitor& f) {
  Pickable::Fields(f);
  f("grabPos", grabPos), f("turtle", turtle), f("MyFeetObjects", MyFeetObjects), f("PickSounds", PickSounds);
}

void GrabJoint::OnStart() {
  Pickable::OnStart();
  MyJoint = Get<SpringJoint3D>();
  MyJoint->SetEnabled(false);
  // It hangs from there, wherever the finger is.
  MyJoint->SetAutoConfigureConnectedAnchor(false);
  // The anchor is kept in the turtle's own space, so it moves and turns with the body.
  MyJoint->SetConnectedAnchor(turtle->Owner().InverseTransformPoint(grabPos->Position()));
  TestDepth = grabPos->Position().z;
  MyRagdollTurtle = turtle->GetBelow<Heal_Turtle>();
  MyRagdollTurtle->CorrectCallback.Add(this, &GrabJoint::ForceReleaseFoot);
  // The rest pose has to be read before OnLateFrame first moves the legs.
  for (Foot& foot : MyFeetObjects) foot.Remember();
  MyAudio = Get<AudioSource>();
}

void GrabJoint::OnTouchBegin(const VTouch& touch) {
  if (busy_ || grabbed_) return;
  grabbed_ = true;
  Say(MyAudio, PickSounds);
  MyRagdollTurtle->AddGrabbed();
  // The handle starts on its anchor, so nothing is stretched until HandleFeet moves it.
  Owner().SetPosition(grabPos->Position());
  MyJoint->SetEnabled(true);
  MyJoint->SetConnectedBody(turtle);
  HandleFeet(touch);
}

void GrabJoint::OnTouchMove(const VTouch& touch) {
  if (grabbed_ && !busy_) HandleFeet(touch);
}

void GrabJoint::OnTouchFinish(const VTouch&) {
  if (!grabbed_ || busy_) return;
  MyRagdollTurtle->SubGrabbed();
  ReleaseFoot();
}

void GrabJoint::Foot::Remember() {
  savePos = RootTransform->Parent()->InverseTransformPoint(EndTransform->Position());
  saveRot = RootTransform->LocalRotation();
}
Vector3 GrabJoint::Foot::Rest() const { return RootTransform->Parent()->TransformPoint(savePos); }

// The leg points there and is as long as it needs to be.
void GrabJoint::Foot::Reach(const Vector3& place) const {
  Vector3 root = RootTransform->Position();
  // Parent rotation times saveRot is the rest pose in the world; the swing from the rest direction
  // to the wanted one goes on top. Starting from rest each time keeps errors from adding up.
  RootTransform->SetRotation(Quaternion::FromTo(Rest() - root, place - root) *
                             RootTransform->Parent()->Rotation() * saveRot);
  EndTransform->SetPosition(place);
}

void GrabJoint::HandleFeet(const VTouch& touch) {
  constexpr float kFarthest = 2.5f;
  Vector3 grab = grabPos->Position(), pull = WorldPoint(touch.position, TestDepth) - grab;
  pull.z = TestDepth - grab.z;
  // A pull of (3, 4, 0) is 5 long and becomes (1.5, 2, 0).
  if (pull.Length() > kFarthest) pull = pull.Normalized() * kFarthest;
  Vector3 hand = grab + pull, up = turtle->Owner().Up();
  Owner().SetPosition(hand);
  for (Foot& foot : MyFeetObjects) {
    Vector3 root = foot.RootTransform->Position(), target(hand.x, hand.y, root.z);
    // Not through the shell.
    float below = Dot(target - (root + up * 0.3f), up);
    if (below < 0) target -= up * below;
    foot.targPos = target;
  }
}

void GrabJoint::ReleaseFoot() {
  StartRoutine(LegsGoBack());
  grabbed_ = false;
  MyJoint->SetConnectedBody(nullptr);
  MyJoint->SetEnabled(false);
}

void GrabJoint::ForceReleaseFoot() {
  // Nothing here clears busy_ again, so the handle takes no more touches.
  busy_ = true;
  ReleaseFoot();
}

Routine GrabJoint::LegsGoBack() {
  legsSmoothedT_ = 0;
  // These are world positions, despite the name, as OnLateFrame blends them with world positions.
  for (Foot& foot : MyFeetObjects) foot.releasedLocPos = foot.EndTransform->Position();
  double start = Time::Now();
  while (legsSmoothedT_ < 1) {
    co_await NextFrame();
    legsSmoothedT_ = std::min(EaseIn(Easing::kCubic, static_cast<float>(Time::Now() - start) / 0.25f), 1.f);
  }
}

void GrabJoint::OnLateFrame() {
  for (const Foot& foot : MyFeetObjects) {
    // The more upright the turtle, the more its feet fidget.
    Vector3 idle = Lerp(foot.Rest(), foot.FootAnim->Position(), MyRagdollTurtle->myCurAngDot);
    // idle is worked out anew each frame, so the feet glide back to a point that may itself be
    // moving.
    Vector3 free = legsSmoothedT_ < 1 ? Lerp(foot.releasedLocPos, idle, legsSmoothedT_) : idle;
    foot.Reach(grabbed_ ? foot.targPos : free);
  }
}

Routine TurtleFoot::Idle() {
  Ref<Animation> animation = Get<Animation>();
  for (;;) {
    // The wait covers the clip that is playing plus up to 2.5 s, so a clip of 1 s starts every 1
    // to 3.5 s and is not cut off.
    co_await Seconds(animation->Clip()->Length() + Random::Range(0.f, 2.5f));
    animation->Play();
  }
}

void FootAnimEvents::Fields(FieldVisitor& f) {
  f("SpawnBugsPos", SpawnBugsPos);
  // Clips call these by name, so a changed string here must be changed in the clips as well.
  f.Operation("SpawnBugs", this, &FootAnimEvents::SpawnBugs);
  f.Operation("BugsLaugh", this, &FootAnimEvents::BugsLaugh);
  f.Operation("Scratch", this, &FootAnimEvents::Scratch);
}
void FootAnimEvents::SpawnBugs() {
  // MyOwnerScript is not among the fields, so other code has to set it; until then this does
  // nothing.
  if (MyOwnerScript && SpawnBugsPos) MyOwnerScript->SpawnSomeBugs(SpawnBugsPos->Position());
}
void FootAnimEvents::BugsLaugh() {
  if (MyOwnerScript) MyOwnerScript->BugsLaugh();
}
void FootAnimEvents::Scratch() {
  if (Ref<AudioSource> source = Get<AudioSource>()) source->Play();
}

}  // namespace Critterdoc
