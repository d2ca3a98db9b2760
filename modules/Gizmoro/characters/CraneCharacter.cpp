/*
 * Walks a crane about, aims it along a circle around itself, and carries blocks from column to
 * column. OnFrame drives, aims, moves the legs and hangs the claw, while a press starts one of the
 * routines that lower and raise the claw. They meet in clawY_, reach_, aimAngle_ and
 * isLiftingBlock_: the routines change these numbers, and HangClaw turns the claw's height and
 * reach into positions of jib, claw and cable. While isLiftingBlock_ is set, driving and circling
 * stand still and further presses are ignored.
 */
#include "modules/Gizmoro/characters/CraneCharacter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/effects/Followers.h"
#include "modules/Gizmoro/game/LevelStart.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>, kReach = 2.5f;
static Vector3 Flat(const Vector3& v) { return {v.x, 0, v.z}; }

// --- Legs

void CraneLeg::Glide() { foot = MoveTowards(foot, planted, 20 * Time::DeltaTime()); }

// The knee is the tip of a triangle with two sides of 1.5: with hip and foot 2.4 apart, bend is
// sqrt(2.25 - 1.44) = 0.9. The floor of 0.04 keeps the root real when the foot is more than 3
// away, and each bar is scaled to the distance it has to span, so no gap opens.
void CraneLeg::Draw() const {
  constexpr float kBar = 1.5f;
  Vector3 hip = node->Position(), way = foot - hip;
  float bend = std::sqrt(std::max(0.04f, kBar * kBar - Dot(way, way) / 4));
  Vector3 knee = hip + way / 2 + (Flat(way).Normalized() * 0.5f + Vector3(0, 0.9f, 0)) * bend;
  auto span = [](SceneObject& bar, const Vector3& from, const Vector3& to) {
    bar.SetPosition(from);
    bar.LookAt(to, {0, 1, 0.01f});
    bar.SetLocalScale({1, 1, (to - from).Length()});
  };
  span(*upper, hip, knee);
  span(*lower, knee, foot);
  end->SetPosition(foot);
}

Vector3 CraneCharacter::RestOf(const CraneLeg& leg) const {
  constexpr float kOut = 1.2f;
  return Flat(Place() + Flat(leg.node->Position() - Place()).Normalized() * kOut);
}

// Every half second one foot goes back to its place, until the crane has rested for a while.
void CraneCharacter::SettleLegs() {
  // While the crane is the active character, timeSinceActive_ stays 0 and the feet are put back in
  // turn; 4 seconds after that it ends. legs must not be empty, because of the index and the
  // modulo.
  constexpr float kBetween = 0.5f, kUntil = 4;
  timeSinceActive_ = IsActiveCharacter() ? 0 : timeSinceActive_ + Time::DeltaTime();
  timeSinceStopped_ += Time::DeltaTime();
  if (timeSinceActive_ >= kUntil || timeSinceStopped_ <= kBetween) return;
  timeSinceStopped_ = 0;
  legs[lastLegOut_].planted = RestOf(legs[lastLegOut_]);
  lastLegOut_ = (lastLegOut_ + 1) % legs.size();
}

// A foot that stays too far behind steps past its hip; one that the body has come over makes way.
void CraneCharacter::Step(CraneLeg& leg) {
  // At 1.6 behind the hip the foot goes 2.5 forward and lands 0.9 past it. In the second case the
  // foot is nearer to the crane's middle than to its hip, and moves 1.2 outward.
  constexpr float kFarthest = 1.55f, kStep = 2.5f;
  const Vector3 way = Flat(leg.node->Position() - leg.planted);
  if (way.Length() > kFarthest) {
    leg.planted += way.Normalized() * kStep;
    Ref<LevelStart> start = engine::World::FindFirst<LevelStart>();
    // While there is a LevelStart, steps stay silent until its CameraPanDone is set.
    if (!start || start->CameraPanDone) AudioManager::PlayAny("craneStep", 4);
  } else if (way.Length() > Flat(Place() - leg.planted).Length()) {
    leg.planted += RestOf(leg) - Flat(Place());
  }
}

void CraneCharacter::UpdateLegs() {
  constexpr float kElsewhere = 6;
  SettleLegs();
  for (CraneLeg& leg : legs) {
    // When the crane is suddenly far from a foot, that foot is put in place at once instead of
    // gliding the whole way.
    if (Flat(leg.planted - Place()).Length() > kElsewhere) leg.planted = leg.foot = RestOf(leg);
    if (IsActiveCharacter() && !isLiftingBlock_) Step(leg);
    leg.Glide();
    leg.Draw();
  }
}

// --- The machine

void CraneCharacter::Fields(FieldVisitor& f) {
  Character::Fields(f);
  f("craneBase", craneBase), f("body", body), f("jib", jib), f("claw", claw), f("cable", cable),
      f("aim", aim);
  f("marker", marker), f("jumpMan", jumpMan), f("legs", legs), f("claws", claws);
  f("wheel1", wheel1), f("wheel2", wheel2), f("wheel3", wheel3);
}

void CraneCharacter::OnStart() {
  Character::OnStart();
  bounds = {1, 4.5f, 1};
  // MoveAim writes to followObject_, so it is made first. Its height is set outright at the end,
  // since MoveAim only eases it.
  followObject_ = MirelNavigation::SceneObjectUtil::CreateGameObject("CraneTarget");
  clawRest_ = clawY_ = claw->Position().y;
  for (CraneLeg& leg : legs) leg.planted = leg.foot = RestOf(leg);
  AddBlockToCrane(CurrentType());
  aim->SetActive(IsActiveCharacter());
  MoveAim();
  followObject_->SetPosition(aim->Position() + Vector3(0, 2.3f, 0));
}
void CraneCharacter::willBecomeActive() {
  Character::willBecomeActive();
  aim->SetActive(true);
}
void CraneCharacter::willDeactivateCharacter() {
  Character::willDeactivateCharacter();
  aim->SetActive(false);
  marker->Owner().SetActive(false);
}

// The block hangs 1.3 under the claw, which is also how far over a column DropBlock stops, so it
// is already in place when a real block replaces it.
void CraneCharacter::AddBlockToCrane(int type) {
  constexpr int kCarried = 8;
  carriedBlock_ = CraneBlock::Take(claw->Position() - Vector3(0, 1.3f, 0), type, kCarried, claw.Get());
}

void CraneCharacter::OnFrame() {
  if (Time::DeltaTime() <= 0) return;
  // During a lift the routine steers the aim. AvoidJumpMan comes first because it only corrects
  // aimAngle_, which MoveAim then turns into a place.
  if (!isLiftingBlock_) {
    AvoidJumpMan();
    MoveAim();
  }
  if (IsActiveCharacter()) {
    EaseDrive();
    UpdateIndicator();
    aim->SetActive(!isLiftingBlock_);
    if (!isLiftingBlock_) Drive();
  }
  UpdateLegs();
  HangClaw();
}

void CraneCharacter::Drive() {
  Roll(CameraRelative(ballRotationSpeed * 0.5f) * Time::DeltaTime());
  float yaw = craneBase->EulerAngles().y, before = body->EulerAngles().y;
  float now = MoveTowardsAngle(before, yaw, 90 * Time::DeltaTime());
  body->SetEulerAngles({0, now, 0});
  turnSound_ += Time::DeltaTime();
  // turnSound_ starts again between 0 and 1 and has to pass 2, so one turning sound follows
  // another after more than a second.
  if (std::abs(now - before) < 0.2f || turnSound_ <= 2 || std::abs(wheelAngle) <= 1) return;
  AudioManager::Play("craneTurn", Random::Range(0.8f, 1.f));
  turnSound_ = Random::Range(0.f, 1.f);
}

// --- Where it aims: a circle around it

void CraneCharacter::MoveAim() {
  aimAngle_ -= wheelAngle * Time::DeltaTime() * 0.1f;
  Vector3 at = Place() + Vector3(std::cos(aimAngle_), 0, std::sin(aimAngle_)) * kReach;
  at.y = static_cast<float>(Blocks().blockHeightForPosition(at)) + 0.01f;
  aim->SetPosition(at);
  // No turn is longer than 180 degrees, so a limit of 360 points the base there at once.
  PointAt(at, 360);
  reach_ = Lerp(reach_, kReach, 2 * Time::DeltaTime());
  float height = Lerp(followObject_->Position().y, at.y + 2.3f, 4 * Time::DeltaTime());
  followObject_->SetPosition({at.x, height, at.z});
}

// Never over the jumper's tower.
void CraneCharacter::AvoidJumpMan() {
  if (!jumpMan) return;
  Vector3 there = jumpMan->Owner().Position(), way = Flat(aim->Position() - there);
  if (there.y <= 3 || way.Length() >= 1) return;
  // The spot 1 away from the jumper only gives a direction; MoveAim puts the aim back on the
  // circle.
  Vector3 wanted = Flat(there) + way.Normalized() - Flat(Place());
  aimAngle_ = std::atan2(wanted.z, wanted.x);
}

void CraneCharacter::PointAt(const Vector3& target, float degrees) {
  Vector3 way = target - craneBase->Position();
  // Yaw 0 looks along z, hence atan2(x, z), while aimAngle_ counts from the x axis and takes
  // atan2(z, x).
  craneBase->SetEulerAngles(
      {0, MoveTowardsAngle(craneBase->EulerAngles().y, std::atan2(way.x, way.z) * kDegrees, degrees), 0});
}

bool CraneCharacter::PositionIsValid(const Vector3& place) const {
  if (!VoxelChunks::IsInside(place)) return false;
  const Vector3 cell = CellAt(place);
  return !AnyAbove({cell.x, place.y, cell.z});
}

// On the block that it would take, or where the one that it carries would land.
void CraneCharacter::UpdateIndicator() {
  Vector3 at = aim->Position();
  if (VoxelChunks::IsInside(at)) at = CellAt(at);
  // An empty claw marks the top block: a column of 3 gives 2, where that block begins, and bare
  // ground gives -1, which the test below refuses.
  if (!carriedBlock_) at.y -= 1;
  bool isValid = !isLiftingBlock_ && at.y >= 0 && at.y < 6 && PositionIsValid(at);
  marker->show(isValid && IsNearBlocks(at));
  marker->Owner().SetPosition(at);
  marker->Owner().SetRotation(Quaternion());
}

// --- The claw

void CraneCharacter::HangClaw() {
  Vector3 ahead = craneBase->Forward();
  jib->SetLocalPosition({0, jib->LocalPosition().y, reach_ - kReach});
  Vector3 at = craneBase->Position() + ahead * reach_;
  claw->SetPosition({at.x, clawY_, at.z});
  cable->SetPosition({at.x, clawY_, at.z});
  cable->SetLocalScale({1, std::max(0.1f, jib->Position().y - clawY_), 1});
  // The drums take their angle straight from clawY_, so they turn back exactly as the claw
  // returns.
  wheel1->SetLocalEulerAngles({0, 0, -100 * clawY_});
  for (const Ref<SceneObject>& small : {wheel2, wheel3}) small->SetLocalEulerAngles({0, 0, -160 * clawY_});
}

// Between two cells, where it often aims, the world says which one counts.
Vector3 CraneCharacter::CellAt(const Vector3& place) {
  return Blocks().blockCoordinatesForWorldPosition(place) + Vector3(0.5f, 0, 0.5f);
}
Vector3 CraneCharacter::AimCell() const { return CellAt(aim->Position()); }

// Called once a frame on the way down, it brings crane and aim over the middle of the cell.
// aimAngle_ is set to match, so that MoveAim later goes on from there without a jump.
void CraneCharacter::LerpTowardsTarget() {
  Vector3 cell = AimCell();
  PointAt(cell, 140 * Time::DeltaTime());
  aim->SetPosition(cell);
  aimAngle_ = std::atan2(cell.z - Place().z, cell.x - Place().x);
  reach_ = Lerp(reach_, Flat(cell - Place()).Length(), 20 * Time::DeltaTime());
}

bool CraneCharacter::MoveClaw(float to, float speed) {
  clawY_ = MoveTowards(clawY_, to, speed * Time::DeltaTime());
  return clawY_ == to;
}

// A place outside the field or with someone above it gets the fake pickup, whether or not a block
// is carried.
void CraneCharacter::ButtonPressed(bool pressed) {
  if (!pressed || isLiftingBlock_) return;
  if (!PositionIsValid(aim->Position()))
    StartRoutine(FakePickup());
  else if (!carriedBlock_)
    StartRoutine(LowerCrane());
  else if (Blocks().blockHeightForPosition(aim->Position()) < 6)
    StartRoutine(DropBlock());
  else
    AudioManager::Play("minorError");
}

Routine CraneCharacter::LowerCrane() {
  isLiftingBlock_ = true;
  AudioManager::Play("craneLower");
  float height = AimCell().y;
  while (!MoveClaw(height + 0.35f, 8)) {
    if (height > 0) LerpTowardsTarget();
    co_await NextFrame();
  }
  Block block = Blocks().removeBlockAtPosition(AimCell());
  // Type 0 is no block, and the claw comes up empty.
  if (block.type) {
    AudioManager::Play("craneGrab");
    AddBlockToCrane(block.type);
  }
  co_await LiftCrane();
}

// The shared end of LowerCrane and DropBlock: the controls come back only when the claw is at its
// rest height.
Routine CraneCharacter::LiftCrane() {
  AudioManager::Play("craneRise");
  while (!MoveClaw(clawRest_, 8)) co_await NextFrame();
  isLiftingBlock_ = false;
}

Routine CraneCharacter::DropBlock() {
  isLiftingBlock_ = true;
  AudioManager::Play("craneLower");
  float height = AimCell().y;
  while (!MoveClaw(height + 1.3f, 8)) {
    LerpTowardsTarget();
    carriedBlock_->Owner().SetRotation(Quaternion());
    co_await NextFrame();
  }
  AudioManager::Play("blockPlaced1");
  // Read before the block is given back; the null below makes the next press a pickup.
  Block block = carriedBlock_->GetBlock();
  Blocks().addBlockAtPosition(AimCell(), block);
  carriedBlock_->GiveBack();
  carriedBlock_ = nullptr;
  // At 180 degrees a second the fingers open to 27 degrees in about 0.15 seconds, and they close
  // again before the claw rises.
  for (float angle = 0; angle > -27; co_await NextFrame()) {
    angle -= 180 * Time::DeltaTime();
    for (const Ref<SceneObject>& finger : claws)
      finger->SetLocalEulerAngles({angle, finger->LocalEulerAngles().y, 0});
  }
  co_await Seconds(0.2f);
  for (const Ref<SceneObject>& finger : claws)
    finger->SetLocalEulerAngles({0, finger->LocalEulerAngles().y, 0});
  co_await LiftCrane();
}

// Down to whoever stands there, a shake of the head, and up again.
Routine CraneCharacter::FakePickup() {
  isLiftingBlock_ = true;
  AudioManager::Play("craneLower");
  Character* other = AnyAbove(Flat(aim->Position()));
  // The claw stops at the head, or at 1 if that is higher, and 1 further up with a block under it:
  // a head at 2.5 then gives 3.5. If this is above the claw already, the loop ends without moving
  // it.
  float lowest = std::max(1.f, other ? other->HeadHeight() : 0) + (carriedBlock_ ? 1.f : 0.f);
  while (clawY_ > lowest && !MoveClaw(lowest, 12)) co_await NextFrame();
  AudioManager::Play("minorError");
  AudioManager::Play("craneRise");
  while (!MoveClaw(clawRest_, 12)) co_await NextFrame();
  isLiftingBlock_ = false;
}

}  // namespace Gizmoro
