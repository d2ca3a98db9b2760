/*
 * Moves flies by physics and lets some be caught. Each physics step pushes a free fly along its
 * own up direction and twists it at random, so its path wanders, while the picture is turned
 * separately. LeguanFly hangs on a spring while held; near its goal MoveToGoalPos takes over, sets
 * busy and ends by throwing it away. busy stays set from then on, which shuts out touches and
 * random pushes.
 */
#include "modules/Critterdoc/tools/Flies.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/Toy.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Critterdoc {

void Fly::Fields(FieldVisitor& f) {
  Pickable::Fields(f);
  f("TurnSpeeds", TurnSpeeds), f("MoveSpeeds", MoveSpeeds);
}

void Fly::OnStart() {
  Pickable::OnStart();
  TouchDepthTest = TouchTest::kNone;
  MyAudio = GetBelow<AudioSource>();
  myRB2D = Get<Rigidbody2D>();
  MyAnim = GetBelow<SpriteAnimsHelper>();
  MyAnim->Play("Fly");
}

void Fly::OnStep() {
  if (isPicked || busy) return;
  // The push follows the body's own up, so the torque below is what changes its course.
  myRB2D->AddForce(Owner().Up().XY() * Random::Range(MoveSpeeds.x, MoveSpeeds.y));
  myRB2D->AddTorque(Random::Range(TurnSpeeds.x, TurnSpeeds.y));
}

// However it is turned, it is seen upright, and leans into its way.
void Fly::OnLateFrame() {
  constexpr float kLean = 6, kMost = 35;
  // Moving right at 3 gives a lean of -18 degrees; from about 6 on it stays at -35. Once busy, the
  // picture takes the body's own turn, so the tumble of FlyOff is seen.
  float lean = Clamp(myRB2D->Velocity().x * -kLean, -kMost, kMost);
  MyAnim->Owner().SetEulerAngles({0, 0, busy ? Owner().EulerAngles().z : lean});
}

void Fly::ShowStill() {
  MyAnim->Stop();
  MyAnim->SetFrame(0);
}

// --- FoodFly

void FoodFly::OnStart() {
  Fly::OnStart();
  // A random wait of up to a second keeps several flies from buzzing in step.
  if (MyAudio) MyAudio->PlayDelayed(Random::Value());
}
void FoodFly::OnTouchBegin(const VTouch&) {
  isPicked = true;
  if (MyAudio) MyAudio->Stop();
  ShowStill();
}
void FoodFly::OnTouchFinish(const VTouch&) {
  isPicked = false;
  if (MyAudio) MyAudio->Play();
  MyAnim->Play({});
}

// --- LeguanFly

void LeguanFly::Fields(FieldVisitor& f) {
  Fly::Fields(f);
  f("PickAudioClips", PickAudioClips), f("CorrectAudioClips", CorrectAudioClips),
      f("FlyAudioClip", FlyAudioClip), f("correctDelay", correctDelay), f("freeDrag", freeDrag),
      f("grabbedDrag", grabbedDrag), f("MoveToTransform", MoveToTransform), f("isMenuFly", isMenuFly);
}

void LeguanFly::OnStart() {
  Fly::OnStart();
  myRB2D->SetDrag(freeDrag);
  if (!isMenuFly) {
    if (Ref<SceneObject> trigger = SceneObjectUtil::Find("flytrigger"))
      flytrigger_ = trigger->Get<Collider2D>();
    blockerGO_ = SceneObjectUtil::Find("blocker");
  }
  // A menu fly keeps the volume its source was given and starts at once; the others are quieter
  // and start at random times.
  Buzz(isMenuFly && MyAudio ? MyAudio->Volume() : 0.3f, isMenuFly ? 0 : Random::Value());
  // Its own, since it loses its bounce in the hand.
  Ref<Collider2D> collider = Get<Collider2D>();
  physM_ = new PhysicsMaterial2D;
  physM_->SetName("FlyMat");
  // Bounce and friction are copied, so the new material behaves like the shared one until a grab
  // changes it.
  if (Ref<PhysicsMaterial2D> shared = collider->Material()) {
    physM_->bounciness = shared->bounciness;
    physM_->friction = shared->friction;
  }
  collider->SetMaterial(physM_);
}

void LeguanFly::Buzz(float volume, float delay) {
  if (!MyAudio) return;
  // Volume and loop are set anew each time, because SayLoud changes both on the same source.
  MyAudio->SetVolume(volume);
  MyAudio->SetLoop(true);
  Say(MyAudio, FlyAudioClip, delay);
}

void LeguanFly::SayLoud(const Sounds& sounds) {
  // With no sounds to play it returns before touching the source, so the buzz goes on.
  if (!MyAudio || sounds.empty()) return;
  MyAudio->SetVolume(1);
  MyAudio->SetLoop(false);
  Say(MyAudio, sounds);
}

void LeguanFly::SetBounciness(float bounciness) {
  physM_->bounciness = bounciness;
  // The material is edited in place, so the collider has to be told.
  Get<Collider2D>()->Changed();
}

void LeguanFly::MyTouchTest(VTouch& touch) {
  if (!isMenuFly) Fly::MyTouchTest(touch);
}
void LeguanFly::MyTouchFunction(VTouch& touch) {
  if (!isMenuFly) Fly::MyTouchFunction(touch);
}

void LeguanFly::OnTouchBegin(const VTouch& touch) {
  if (isMenuFly || busy) return;
  isPicked = true;
  // Saved before it is set to 0, for OnTouchFinish to give back.
  saveBounciness_ = physM_->bounciness;
  SetBounciness(0);
  spring_.Hold(*myRB2D, WorldPoint(touch.position, TestDepth), {});
  myRB2D->SetDrag(grabbedDrag);
  StartRoutine(reactivateBlocker());
  Owner().SetLayerBelow(LayerMask::NameToLayer("PickedObjects"));
  SayLoud(PickAudioClips);
  ShowStill();
  GrabCallback(true);
}

// It comes out of whatever it has just bumped into.
Routine LeguanFly::reactivateBlocker() {
  if (!blockerGO_) co_return;
  blockerGO_->SetActive(false);
  co_await NextFrame();
  blockerGO_->SetActive(true);
}

void LeguanFly::OnTouchMove(const VTouch& touch) {
  if (!isMenuFly && !busy) spring_.MoveTo(WorldPoint(touch.position, TestDepth));
}

void LeguanFly::OnTouchFinish(const VTouch&) {
  if (isMenuFly || busy) return;
  SetBounciness(saveBounciness_);
  Buzz(0.3f);
  spring_.LetGo();
  myRB2D->SetDrag(freeDrag);
  MyAnim->Play({});
  // Let go inside the trigger, it stays on the PickedObjects layer; anywhere else, or with no
  // trigger, it goes back to layer 0.
  bool isInside = flytrigger_ && flytrigger_->OverlapPoint(Owner().Position().XY());
  if (!isInside) Owner().SetLayerBelow(0);
  isPicked = false;
  GrabCallback(false);
}

void LeguanFly::OnStep() {
  if (!busy && !isMenuFly) {
    Vector3 here = Owner().Position();
    // The goal is taken at the fly's own depth, so only the distance across the view counts. A fly
    // that drifts there without a finger is taken too.
    if (Distance(here.XY(), SeenAt(MoveToTransform->Position(), here.z).XY()) <= sizeToPick)
      StartRoutine(MoveToGoalPos());
  }
  Fly::OnStep();
}

Routine LeguanFly::MoveToGoalPos() {
  isPicked = false;
  busy = true;
  // Spring, forces and speed are all taken away first, or physics would pull against the positions
  // set below.
  spring_.LetGo();
  myRB2D->SetIsKinematic(true);
  myRB2D->SetVelocity({});
  ShowStill();
  Vector3 from = Owner().Position(), to = SeenAt(MoveToTransform->Position(), from.z);
  SpitCallback();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // The move takes a quarter of a second and starts slowly: after 0.125 s the time is half gone,
    // but t is 0.5 cubed, an eighth of the way. The cap at 1 ends it exactly on the goal.
    t = std::min(EaseIn(Easing::kCubic, static_cast<float>(Time::Now() - start) / 0.25f), 1.f);
    Owner().SetPosition(Lerp(from, to, t));
  }
  SayLoud(CorrectAudioClips);
  CorrectCallback(correctDelay);
  FlyOff();
}

void LeguanFly::FlyOff() {
  // A kinematic body ignores forces, so this comes before AddForce. With gravity on and no drag,
  // the fly rises to the right and then falls.
  myRB2D->SetIsKinematic(false);
  Owner().SetLayerBelow(LayerMask::NameToLayer("Ignore Raycast"));
  myRB2D->SetDrag(0);
  myRB2D->SetAngularDrag(0);
  myRB2D->SetGravityScale(1);
  myRB2D->AddForce({500, 300});
  myRB2D->AddTorque(static_cast<float>(Random::Range(-15, 15)));
}

}  // namespace Critterdoc
