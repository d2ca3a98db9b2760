/*
 * Moves a food from the finger to the mouth and counts its bites. While it is held, a spring pulls
 * its body after the finger; Feed_Animal calls EatFood for a bite, which lowers Pieces, swaps the
 * collider, advances the picture and shakes both a little. When testFinishFood says that the next
 * bite is the last, MoveToMouth sets busy, takes the food out of physics and starts the flight
 * that ends in Remove. From then on touches are ignored and the eating flag is frozen.
 */
#include "modules/Critterdoc/feeding/Food.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/feeding/Feed_Animal.h"
#include "modules/Critterdoc/tools/Bubbles.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Critterdoc {

// Seconds for turning and for the picture's way back, and the longest time for shrinking.
constexpr float kShort = 0.25f;

void Food::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("NeedToHoldForFeed", NeedToHoldForFeed), f("pickSize", pickSize),
      f("offsetAboveFinger", offsetAboveFinger), f("piecesPerFrame", piecesPerFrame),
      f("randomRotation", randomRotation), f("randomOffset", randomOffset), f("MaxRotation", MaxRotation),
      f("freeDrag", freeDrag), f("grabbedDrag", grabbedDrag), f("freeAngDrag", freeAngDrag),
      f("grabbedAngDrag", grabbedAngDrag), f("springDampingRatio", springDampingRatio),
      f("springFrequency", springFrequency), f("fixedAngle", fixedAngle), f("useFixedAngle", useFixedAngle),
      f("singleBiteOverride", singleBiteOverride), f("MyColliderCache", MyColliderCache),
      f("BiteSounds", BiteSounds), f("CollisionSounds", CollisionSounds),
      f("collisionSoundThreshold", collisionSoundThreshold);
}

void Food::OnCreate() { myRB2D_ = Owner().GetOrAdd<Rigidbody2D>(); }

void Food::OnStart() {
  Touchable_Abstract::OnStart();
  // The reach is turned into pixels because TestPos is a point on the screen too.
  float reach = PixelsOf(pickSize, TestDepth);
  TestDistSqr = reach * reach;
  MySpriteAnim = GetBelow<SpriteAnimsHelper>();
  // One piece per frame of the picture. With singleBiteOverride or without a picture both counts
  // stay 0, and with the default settings the first bite is the last.
  if (MySpriteAnim && !singleBiteOverride) Pieces = MaxPieces = MySpriteAnim->GetLengthFrames();
  if (MySpriteAnim) saveLocPos_ = MySpriteAnim->Owner().LocalPosition();
  piecesThisFrame_ = piecesPerFrame;
  myPS_ = GetBelow<ParticleSystem>();
  ShowCollider();
  MyAnimal = World::FindFirst<Feed_Animal>();
  if (!MyAnimal) Log::Error("No animal!");
  GiveSounds();
  SetDrags(freeDrag, freeAngDrag);
}

void Food::GiveSounds() {
  // Inactive colliders are included, since ShowCollider leaves only one state active.
  for (const Ref<Collider2D>& collider : GetAllBelow<Collider2D>(Inactive::kInclude)) {
    Ref<AudioSource> source = collider->Owner().GetOrAdd<AudioSource>();
    source->SetPlayOnStart(false);
    source->SetVolume(0.3f);
    Ref<CollisionSoundEvent> knock = collider->Owner().GetOrAdd<CollisionSoundEvent>();
    knock->CollisionSounds = CollisionSounds;
    knock->collisionSoundThresholdSQR = collisionSoundThreshold * collisionSoundThreshold;
  }
}

void Food::ShowCollider() {
  if (MyColliderCache.empty()) return;
  for (const Ref<SceneObject>& state : MyColliderCache) state->SetActive(false);
  // Picks the state by the pieces lost and stays on the last one when there are fewer states than
  // pieces: 4 of 5 pieces eaten with 3 states gives index 2. Pieces may fall below zero, which the
  // same limit covers.
  size_t eaten = static_cast<size_t>(std::max(MaxPieces - Pieces, 0));
  SceneObject& now = *MyColliderCache[std::min(eaten, MyColliderCache.size() - 1)];
  now.SetActive(true);
  curCollider = now.Get<Collider2D>();
}

void Food::SetDrags(float drag, float angular) {
  myRB2D_->SetDrag(drag);
  myRB2D_->SetAngularDrag(angular);
}

// --- The finger

void Food::MyTouchTest(VTouch& touch) {
  if (!busy) TestPos = ScreenPoint(Owner().Position());
  Touchable_Abstract::MyTouchTest(touch);
}

void Food::OnTouchBegin(const VTouch& touch) {
  if (busy) return;
  foodGrabbed = true;
  spring_.Hold(*myRB2D_, WorldPoint(touch.position, TestDepth),
               {{0, offsetAboveFinger}, springDampingRatio, springFrequency});
  SetDrags(grabbedDrag, grabbedAngDrag);
  // Started by name so that OnTouchFinish can stop it before the food is free again.
  if (useFixedAngle) StartRoutine(RotateIt(), "RotateIt");
}
void Food::OnTouchMove(const VTouch& touch) {
  if (!busy) spring_.MoveTo(WorldPoint(touch.position, TestDepth));
}
void Food::OnTouchFinish(const VTouch&) {
  // MoveToMouth has already let go of the spring and cleared foodGrabbed.
  if (busy) return;
  foodGrabbed = false;
  spring_.LetGo();
  SetDrags(freeDrag, freeAngDrag);
  if (!useFixedAngle) return;
  StopRoutine("RotateIt");
  StartRoutine(MoveFoodBack());
}

Routine Food::RotateIt() {
  Quaternion from = Owner().Rotation(), to = Quaternion::Euler(0, 0, fixedAngle);
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // The cap makes t exactly 1 on a late frame, so the turn ends on fixedAngle and the loop
    // stops.
    t = std::min(EaseInOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / kShort), 1.f);
    Owner().SetRotation(Lerp(from, to, t));
  }
}

Routine Food::MoveFoodBack() {
  // Jitter pushes the picture away from the body, and this brings it back. If the picture sits on
  // the food itself there is nothing to bring back: its local position is the place of the whole
  // food.
  if (!MySpriteAnim || &MySpriteAnim->Owner() == &Owner()) co_return;
  Vector3 from = MySpriteAnim->Owner().LocalPosition();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(EaseInOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / kShort), 1.f);
    MySpriteAnim->Owner().SetLocalPosition(Lerp(from, saveLocPos_, t));
  }
}

// --- Bites

void Food::Bite(int eatPieces, int perFrame, int& bites, int& pieces) {
  // Takes eatPieces off the current piece and drops a piece whenever that is used up. With
  // perFrame 3 the count goes 3, 2, 1, and the third bite drops a piece and starts again at 3.
  // With perFrame 1 a bite of 2 drops two pieces. Counting perFrame as at least 1 keeps the loop
  // from running forever.
  for (bites -= eatPieces; bites < 1; bites += std::max(perFrame, 1)) --pieces;
}

bool Food::testFinishFood(int eatPieces) const {
  // Works on copies, so asking changes nothing. Zero pieces still leave one bite: from 3 pieces,
  // single bites go 2, 1, 0, -1, and the fourth is the last.
  int bites = piecesThisFrame_, pieces = Pieces;
  Bite(eatPieces, piecesPerFrame, bites, pieces);
  return pieces < 0;
}

bool Food::EatFood(int eatPieces) {
  int before = Pieces;
  Bite(eatPieces, piecesPerFrame, piecesThisFrame_, Pieces);
  SetEating(false);  // the mouth says so again while it is there
  // For a busy food this would switch on a collider that MoveToMouth has switched off.
  if (!busy) ShowCollider();
  // The picture moves on by the pieces lost, which is no frame at all while a piece is only partly
  // eaten.
  if (MySpriteAnim && !singleBiteOverride) MySpriteAnim->AdvanceAnimation(before - Pieces);
  Crumble();
  Jitter();
  return Pieces < 0;
}

void Food::Crumble() {
  if (!myPS_ || !FeedTransform) return;
  myPS_->Owner().SetPosition(SeenAt(FeedTransform->Position(), TestDepth));
  myPS_->Stop();
  myPS_->Play();
}

void Food::Jitter() {
  // DeltaAngle brings the angle to the range around zero, 350 becoming -10, so that the limits of
  // MaxRotation can be compared with it.
  float angle = DeltaAngle(0, Owner().EulerAngles().z) + Random::Range(-randomRotation, randomRotation);
  if (useFixedAngle) angle = Clamp(angle, MaxRotation.x, MaxRotation.y);
  Owner().SetEulerAngles({0, 0, angle});
  if (!MySpriteAnim) return;
  Vector3 way(Random::InsideCircle() * randomOffset, 0);
  MySpriteAnim->Owner().Translate(way);
  // The colliders get the same shift as the picture, so that a bite does not pull them apart.
  for (const Ref<SceneObject>& state : MyColliderCache) state->Translate(way);
}

// --- Into the mouth

void Food::MoveToMouth(float moveTime, Vector3 pos) {
  if (busy) return;
  // Set before the colliders go off: if the mouth then reports that the food has left, SetEating
  // ignores it, and a bite that includes busy foods still finds this one.
  busy = true;
  foodGrabbed = false;
  spring_.LetGo();
  // The flight sets the position itself, so spring and physics must not move the body as well.
  myRB2D_->SetIsKinematic(true);
  myRB2D_->SetVelocity({});
  for (const Ref<SceneObject>& state : MyColliderCache) state->SetActive(false);
  curCollider = nullptr;
  StartRoutine(MoveFoodToMouth(moveTime, pos));
  StartRoutine(ScaleFoodDown(moveTime));
}

Routine Food::MoveFoodToMouth(float moveTime, Vector3 pos) {
  Vector3 from = Owner().Position();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // Divides by moveTime, which must be above zero.
    t = std::min(EaseInOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / moveTime), 1.f);
    Owner().SetPosition(Lerp(from, pos, t));
  }
  Remove();
}

Routine Food::ScaleFoodDown(float moveTime) {
  constexpr float kSmall = 0.25f;
  // Shrinks only at the end of the flight: 1 s means 0.75 s of waiting and 0.25 s of shrinking,
  // while 0.1 s is used for shrinking entirely.
  float seconds = std::min(moveTime, kShort);
  co_await Seconds(moveTime - seconds);
  Vector3 from = Owner().LocalScale();
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(EaseInOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / seconds), 1.f);
    Owner().SetLocalScale(Lerp(from, {kSmall, kSmall, kSmall}, t));
  }
}

void Food::Remove() {
  Crumble();
  if (myPS_) {
    // The crumbs hang below the food and would vanish with it, so they move to the root and stay
    // for their own duration.
    myPS_->Owner().SetParent(SceneObjectUtil::RootTransform());
    DestroyAfter(&myPS_->Owner(), myPS_->main.duration);
  }
  // Played on the guest's audio source, because this object is about to be destroyed.
  if (MyAnimal) MyAnimal->BiteSound(*this);
  Destroy(&Owner());
}

}  // namespace Critterdoc
