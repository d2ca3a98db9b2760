/*
 * Drives a piece of food through its states: growing or swimming, held, falling, lying and flying
 * to the camera. InitGrow and InitDrag are the two ways in; Continue follows the finger until it
 * gets no touch, then PrepareFall picks the landing spot, Fall flies there and Land settles it.
 * Tapped food, or food without room, goes to FlyToCamera and so into the inventory.
 * initialTargetPos_ is the resting place that falling, shaking and the depth update share.
 * dieTime_ serves twice: as the share eaten while eatFlag_ is set, and as the clock of dying after
 * KillMe.
 */
#include "modules/Wildmere/food/FoodGameObject.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/food/FoodInventoryController.h"
#include "modules/Wildmere/habitat/BioSphere.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/TextureController.h"
#include "modules/Wildmere/motion/Ease.h"
#include "modules/Wildmere/plants/SubFoilageController.h"
#include "modules/Wildmere/sounds/AudioHub.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

static float WaterLevel() { return NatureController::Instance()->WaterLevel; }
static void SetScale(SceneObject& object, float scale) { object.SetLocalScale(std::max(0.01f, scale)); }
// The number must be below every, or this never holds; IsFrame(30, 15) holds on frames 15, 45 and
// 75.
static bool IsFrame(int every, int number) { return Time::FrameCount() % every == number; }

void FoodGameObject::Fields(FieldVisitor& f) {
  f("Radius", Radius), f("Category", Category), f("DropedMesh", DropedMesh), f("DropedOnSide", DropedOnSide),
      f("TreeHugger", TreeHugger);
  f("SmallScreenFilter", SmallScreenFilter), f("color", color), f("WaterFood", WaterFood),
      f("MinWaterDepth", MinWaterDepth);
}

SceneObject& FoodGameObject::Eye() const { return CameraController::Instance()->ZoomviewCamera().GetTrans(); }

void FoodGameObject::Start() {
  // A second run would double the finger radius again and could keep the dropped mesh as orgMesh_.
  if (std::exchange(started_, true)) return;
  rend_ = GetBelow<MeshRenderer>(Inactive::kInclude);
  orgMesh_ = rend_->SharedMesh();
  if (const Ref<SphereCollider3D> fingers = Get<SphereCollider3D>(); fingers && Passes(SmallScreenFilter))
    fingers->SetRadius(2 * fingers->Radius());
  // A mesh 1 wide rests 0.1 higher, one 0.5 wide exactly on the ground, and a narrower one
  // slightly in it.
  floorOffset_ = rend_->WorldBounds().Size().x * 0.2f - 0.1f;
}

// --- On the ground

void FoodGameObject::InitGrow(BioSphere& bs) {
  Start();
  state = FoodState::Grow;
  bioSphere_ = &bs;
  PlaceCollision(Owner().Position());
  holdTime_ = time = 0;
  baseRot_ = Random::Range(0.0f, 360.0f);
  if (WaterFood) {
    spawnPos_ = Owner().Position();
    RecalculateDir(baseRot_);
    Owner().SetRotation(dirRot_);
  }
  introFlag_ = true;
  UpdateDepth();
  ComputeEatOffset();
  // After UpdateDepth, because Shake moves the food around this point and needs the final height.
  initialTargetPos_ = Owner().Position();
  AudioHub::Play("FoodGrowUp", Owner().Position());
}

void FoodGameObject::PlaceCollision(const Vector3& p) {
  CollisionRef ref = nullptr;
  const int segmentId = WildmereLib::PlaceCollision(OnMap(p), Radius, CollisionMask::Food, ref);
  collsionObject_ = std::make_unique<FoodCollsionObject>(*this, ref, Radius, OnMap(p));
  segment_ = &NatureController::Instance()->GetSegement(segmentId);
  // From now on a change in this piece of land runs UpdateDepth, until LeaveGround ends it.
  ground_.To(segment_->SegementUpdate, this, &FoodGameObject::UpdateDepth);
}
void FoodGameObject::LeaveGround() {
  collsionObject_ = nullptr;
  ground_.End();
  segment_ = nullptr;
}

// True means that the place is no good: unsafe or taken. Other food is not tested for.
bool FoodGameObject::CheckPos(const Vector3& p) const {
  using Mask = CollisionMask;
  return !NatureController::Instance()->IsSafePos3D(p, Radius) ||
         WildmereLib::TestCollisionMasked(OnMap(p), Radius,
                                          Mask::Nest | Mask::Animal | Mask::SolidSubFoilage | Mask::TreeStem);
}
bool FoodGameObject::TryPlaceCollision(const Vector3& p) {
  if (CheckPos(p)) return false;
  PlaceCollision(p);
  return true;
}

// Land food drowns, and a fish needs its depth.
void FoodGameObject::UpdateDepth() {
  Vector3 at = Owner().Position();
  const float ground = WildmereLib::GetDepth(OnMap(at));
  if (WaterFood ? ground > WaterLevel() - MinWaterDepth : ground < WaterLevel()) KillMe();
  // initialTargetPos_ follows, or Shake would put the food back at the old height. A fish stays at
  // most 2 below the surface: with water at 5 and the ground at 1 it is at 3.
  at.y = initialTargetPos_.y = WaterFood ? std::max(ground, WaterLevel() - 2) : ground;
  Owner().SetPosition(at);
}

void FoodGameObject::ComputeEatOffset() {
  height_ = rend_->WorldBounds().Size().y;
  // From the foot to the middle, along the food's own up, so it must be worked out again after a
  // turn or a new mesh.
  EatOffset = Owner().Up() * (height_ * 0.5f);
}

// --- Each frame

void FoodGameObject::ShowLight(float seconds) {
  const bool isNear = Distance(Owner().Position(), Eye().Position()) < 10;
  lit_ = Lerp(lit_, isNear ? 0.8f : 0, 5 * seconds);
  // The block is read first and then changed, so that values set elsewhere, such as _SwimingTime,
  // are kept.
  PropertyBlock look = rend_->GetPropertyBlock();
  look.SetFloat("_Incandescent", WaterFood && state == FoodState::Grow ? 0 : lit_);
  rend_->SetPropertyBlock(look);
  if (state == FoodState::Grow && isNear && !eatFlag_ && IsFrame(4, 1))
    Effects::Fire("FoodGlow", Owner().Position());
}

void FoodGameObject::OnFrame() {
  time += Time::DeltaTime();
  ShowLight(Time::DeltaTime());
  if (dieFlag_) {
    dieTime_ += Time::DeltaTime();
    SetScale(Owner(), 1 - Ease::SineEaseIn(std::min(dieTime_, kPop), 0, 1, kPop));
    if (dieTime_ > kPop) DestroyMe();
    return;
  }
  switch (state) {
    case FoodState::Grow:
      return WaterFood ? Swim() : Grow();
    case FoodState::Droped:
      return Lie();
    case FoodState::Droping:
      return Fall();
    case FoodState::Draging:
      return FollowFinger();
    case FoodState::Absorbing:
      return FlyToCamera();
  }
}

void FoodGameObject::Grow() {
  const auto t = static_cast<float>(Time::Now());
  Owner().SetEulerAngles({5 * std::sin(2 * t), baseRot_ + 45 * std::cos(t), 5 * std::sin(2 * t)});
  if (introFlag_) {
    SetScale(Owner(), Ease::ElasticEaseOut(std::min(time, kPop), 0, 1, kPop));
    if (time <= kPop) return;
    introFlag_ = false;
    SetScale(Owner(), 1);
    // The breathing below starts from sin(0), so the scale goes on from 1 without a jump.
    time = 0;
  } else if (shakeTimer_ > 0) {
    Shake();
  } else if (eatFlag_) {
    EatUpdate();
  } else {
    SetScale(Owner(), 1 + 0.1f * std::sin(1.3f * time));
  }
}

// --- Fish

void FoodGameObject::RecalculateDir(float heading) {
  // MoveOn adds dir_ whole on each call, so speed is a distance per frame. The course is a quarter
  // turn away from the heading that turns the model.
  dir_ = InWorld(Heading(heading + 90)) * speed;
  dirRot_ = Quaternion::Euler(0, heading, 90);
}

void FoodGameObject::Swim() {
  if ((turnTimer_ += Time::DeltaTime()) > tureStateTime_) {
    tureMode = static_cast<Turning>(Random::Range(0, 3));
    tureStateTime_ = Random::Range(0.2f, 2.0f);
    turnTimer_ = 0;
  }
  if (IsFrame(30, 15)) Effects::Fire("BubblesEffect", Owner().Position());
  PropertyBlock look = rend_->GetPropertyBlock();
  look.SetFloat("_SwimingTime", time);
  rend_->SetPropertyBlock(look);
  // baseRot_ keeps the heading, so bends add up: 2 degrees a frame make a quarter turn in 45
  // frames.
  if (tureMode != Turning::Straight) RecalculateDir(baseRot_ += tureMode == Turning::Right ? 2 : -2);
  Owner().SetRotation(Slerp(Owner().Rotation(), dirRot_, Clamp01(5 * Time::DeltaTime())));
  MoveOn();
  UpdateDepth();
}

// Hemmed in for too long, it gives up.
void FoodGameObject::MoveOn() {
  const Vector3 next = Owner().Position() + dir_;
  const bool isFree = NatureController::Instance()->IsSafePos3D(next, 2) && Distance(next, spawnPos_) <= 10 &&
                      WildmereLib::GetDepth(OnMap(next)) <= WaterLevel() - MinWaterDepth;
  if (isFree) {
    Owner().SetPosition(next);
    stuckFrames_ = 0;
    return;
  }
  // Each blocked frame tries a fresh heading; a single free step sets the count to 0, so it dies
  // on the 11th blocked frame in a row.
  RecalculateDir(baseRot_ = Random::Range(0.0f, 360.0f));
  if (++stuckFrames_ > 10) KillMe();
}

// --- Lying about

void FoodGameObject::Shake() {
  shakeTimer_ -= Time::DeltaTime();
  // The reach fades from 0.1 to 0; the max catches a timer below zero, so the last step ends
  // exactly on the resting place.
  const float m = std::max(0.0f, shakeTimer_) / kShakeTime * 0.1f, x = Random::Range(-m, m);
  Owner().SetPosition(initialTargetPos_ + Vector3(x, 0, Random::Range(-m, m)));
}

// What nobody sees or wants is gone after a while.
void FoodGameObject::Lie() {
  TimeSinceDroped += Time::DeltaTime();
  if (shakeTimer_ > 0 || eatFlag_) {
    // Shaking or eating starts the ten seconds over; being seen does not, so food that has lain
    // longer goes as soon as it is out of view, unless it has an Eater.
    dropedTimer_ = 0;
    return shakeTimer_ > 0 ? Shake() : EatUpdate();
  }
  dropedTimer_ += Time::DeltaTime();
  const NatureController& nc = *NatureController::Instance();
  const bool isSeen =
      nc.ViewMode == NatureViewMode::ZoomView && nc.CullingCamera->CullTestBounds(rend_->WorldBounds());
  if (dropedTimer_ > 10 && !Eater && !isSeen) DestroyMe();
}

// --- In the child's hand

void FoodGameObject::ShowMesh(const Ref<Mesh>& mesh) {
  rend_->SetSharedMesh(mesh);
  ComputeEatOffset();
}

void FoodGameObject::InitDrag() {
  Start();
  state = FoodState::Draging;
  if (DropedMesh) ShowMesh(DropedMesh);
  const SceneObject& eye = Eye();
  // Behind and below the camera, so it slides into view.
  Owner().SetPosition(eye.Position() - Vector3(0, 1, 0) - eye.Forward());
  Owner().Rotate({0, 0, WaterFood ? 90.0f : 45.0f});
  Owner().Rotate({0, Random::Range(0.0f, 360.0f), 0}, true);
  time = holdTime_ = 0;
  dropingTime_ = 0.21f;
  dragInertia_ = {};
  targetP_ = Owner().Position();
  introFlag_ = true;
  AudioHub::Play("FoodDragOut", Owner().Position());
}

// Whether the camera sees what is held there and will lie below, or a hill hides it.
static bool IsSeenFrom(const Camera& camera, const Vector3& held) {
  const Vector2 at = OnMap(held);
  const Vector3 eye = camera.Owner().Position(),
                foot = InWorld(at, std::max(WildmereLib::GetDepth(at), WaterLevel()) + 0.05f);
  // The foot is 0.05 above the ground, so that the ground it rests on is not taken for a hill. A
  // zero vector means the ray met no land.
  const Vector3 land = WildmereLib::GetPointByRay({eye, (foot - eye).Normalized()}, 0.01f, 10);
  const bool isHidden = land != Vector3() && Distance(eye, land) < Distance(eye, foot);
  return !isHidden && camera.WorldToViewport(held).y < 0.9f;
}

// Under the finger on a plane below the camera, not too far away, before hills, and above ground and water.
Vector3 FoodGameObject::GetTouchTarget(const Vector3& previous) const {
  const Vector3 eye = Eye().Position();
  const Camera& camera = CameraController::Instance()->ZoomviewCamera().GetCamera();
  const Ray ray = camera.ScreenRay(TouchPos);
  float enter = 0;
  // A finger pointing at the sky meets no plane, and the food keeps its last target.
  if (!Plane({0, 1, 0}, eye - Vector3(0, 4, 0)).Raycast(ray, enter)) return previous;
  Vector3 hit = ray.At(enter);
  const Vector2 way = OnMap(hit) - OnMap(eye);
  constexpr float kNearest = 2, kReach = 10;  // nearer it would fill the screen
  Vector2 near = OnMap(eye) + way * std::min(1.0f, kReach / std::max(0.01f, way.Length()));
  const auto above = [&hit](Vector2 at) {
    return InWorld(at, std::max({hit.y, WildmereLib::GetDepth(at) + 0.5f, WaterLevel() + 0.5f}));
  };
  if (IsSeenFrom(camera, above(near))) return above(near);
  // Hidden there, it goes to the land the finger points at, if that is dry and within reach.
  const Vector3 land = WildmereLib::GetPointByRay(ray, 0.01f, 10);
  if (land != Vector3() && land.y > WaterLevel() && Distance(eye, land) < kReach)
    return land + Vector3(0, 0.2f, 0);
  // Last choice: back towards the camera in steps of 0.25 until seen, from 10 to 2 in about 32
  // steps. The loop runs only beyond 2, so way.Length() is not zero.
  while (Distance(near, OnMap(eye)) > kNearest && !IsSeenFrom(camera, above(near)))
    near = near - way * (0.25f / way.Length());
  return above(near);
}

void FoodGameObject::FollowFinger() {
  holdTime_ += Time::DeltaTime();
  targetP_ = GetTouchTarget(targetP_);
  Owner().SetPosition(Lerp(Owner().Position(), targetP_, 20 * Time::DeltaTime()));
  // What the food still lags behind: nearly nothing for a resting finger, much for a quick one.
  // PrepareFall adds it as the throw.
  dragInertia_ = targetP_ - Owner().Position();
}

void FoodGameObject::Continue(Toolkit::STTouch* touch) {
  if (touch) {
    TouchPos = touch->Position;
    touch->Used = true;
    return;
  }
  // PrepareFall comes first, since it sets the spot that TryPlaceCollision tests. Without room the
  // food flies back to the inventory.
  PrepareFall();
  time = 0;
  state = TryPlaceCollision(initialTargetPos_) ? FoodState::Droping : FoodState::Absorbing;
  if (state == FoodState::Droping) AudioHub::Play("FoodThrow", Owner().Position());
}
void FoodGameObject::Release() {
  PrepareFall();
  time = 0;
  state = FoodState::Absorbing;
}

void FoodGameObject::SplashAt(const Vector3& at) const {
  AudioHub::Play("DropFishInWater", at);
  Effects::Fire("PickWaterFoodEffect", {at.x, WaterLevel(), at.z});
}

// The finger's last move carries on as a throw.
void FoodGameObject::PrepareFall() {
  orgPos_ = Owner().Position();
  initialTargetPos_ = orgPos_ + dragInertia_;
  const Vector3 up = Owner().Up();
  initialTargetPos_.y = WildmereLib::GetDepthAndAngleForward(OnMap(initialTargetPos_), height_,
                                                             std::atan2(up.x, up.z) * kRadToDeg)
                            .depth;
  orgRot_ = targetRot_ = Owner().Rotation();
  if (initialTargetPos_.y < WaterLevel()) {
    // A fish over shallow water gets neither branch; Land then runs UpdateDepth, which tests the
    // depth again.
    if (!WaterFood)
      SplashAt(initialTargetPos_);
    else if (initialTargetPos_.y < WaterLevel() - MinWaterDepth)
      DoFishDrop();
    return;
  }
  const Vector3 normal = WildmereLib::GetNormal(OnMap(initialTargetPos_));
  targetRot_ = Quaternion::LookRotation(DropedOnSide ? up : Owner().Forward(), normal);
  initialTargetPos_.y += floorOffset_;
}

void FoodGameObject::DoFishDrop() {
  // The same limit as in UpdateDepth, so the fish does not jump in height when it lands.
  initialTargetPos_.y = std::max(initialTargetPos_.y, WaterLevel() - 2);
  RecalculateDir(baseRot_ = Random::Range(0.0f, 360.0f));
  targetRot_ = dirRot_;
  SplashAt(initialTargetPos_);
}

void FoodGameObject::Fall() {
  // Fast across and slow down at first: after half of dropingTime_ it has fallen a quarter and
  // gone about 71% of the way.
  const float h = Clamp01(time / dropingTime_), way = Clamp01(Ease::SineEaseOut(h, 0, 1, 1)),
              down = Clamp01(Ease::QuadEaseIn(h, 0, 1, 1));
  const Vector3 at = Lerp(orgPos_, initialTargetPos_, way);
  Owner().SetPosition({at.x, Lerp(orgPos_.y, initialTargetPos_.y, down), at.z});
  Owner().SetRotation(Slerp(orgRot_, targetRot_, way));
  if (h >= 1) Land();
}

void FoodGameObject::Land() {
  TimeSinceDroped = 0;
  if (initialTargetPos_.y >= WaterLevel()) {
    const Vector3 middle = rend_->WorldBounds().center;
    Effects::Fire("DropFoodEffect", {middle.x, initialTargetPos_.y, middle.z});
    AudioHub::Play("FoodLanded", Owner().Position());
    state = FoodState::Droped;
    SubFoilageController::Instance()->CheckFoodAmount();
  } else if (WaterFood) {
    DropedFish = true;
    // The new centre of the ten units within which MoveOn lets it swim.
    spawnPos_ = Owner().Position();
    // In the Grow state OnFrame calls Swim for water food, so a dropped fish swims on like a
    // spawned one.
    state = FoodState::Grow;
    rend_->SetSharedMesh(orgMesh_);
    UpdateDepth();
    SubFoilageController::Instance()->CheckFoodAmount();
  } else {
    KillMe();
  }
  ComputeEatOffset();
}

// --- Collected

void FoodGameObject::OnTouchRelease(Toolkit::STTouch& touch) {
  const bool isChewed = Eater && Eater->eating();
  if (dieFlag_ || isChewed || (state != FoodState::Grow && state != FoodState::Droped)) return;
  const Vector3 at = Owner().Position();
  if (IsDroped()) {
    AudioHub::Play("FoodPickup", at);
  } else if (WaterFood) {
    // Sound and splash go where the finger meets the water, not to the fish itself.
    const Vector3 water = ToolController::Instance()->ScreenToMapWaterPos(touch.Position);
    AudioHub::Play("FoodPulledOutOfWater", water);
    Effects::Fire("PickWaterFoodEffect", water);
  } else {
    AudioHub::Play("FoodPulledOutOfGround", at);
    Effects::Fire("PickFoodEffect", at);
  }
  state = FoodState::Absorbing;
}

void FoodGameObject::FlyToCamera() {
  const Vector3 pocket = Eye().Position() - Vector3(0, 2, 0), before = Owner().Position();
  Owner().SetPosition(Lerp(before, pocket, 20 * Time::DeltaTime()));
  SetScale(Owner(), Lerp(Owner().LocalScale().x, 1, 20 * Time::DeltaTime()));
  if (Distance(before, pocket) >= 1) return;
  FoodInventoryController::Instance()->Add(Category);
  DestroyMe();
}

// --- Eaten

// What grows counts as lying there while it can be seen.
bool FoodGameObject::Feedable() const {
  const NatureController& nc = *NatureController::Instance();
  if (nc.ViewMode == NatureViewMode::OverView) return false;
  const bool lies = IsDroped() || (state == FoodState::Grow && !WaterFood &&
                                   nc.CullingCamera->CullTestBounds(rend_->WorldBounds()));
  return lies && (!Eater || !Eater->eating());
}

void FoodGameObject::AnimateChew(float share, bool love) {
  if (IsFrame(10, 0))
    Effects::Fire(love ? "EatIntenceEffect" : "EatEffect", EatingPosition(), {.color = color});
  AudioHub::PlayLoop(love ? "FoodEatLoveLoop" : "FoodEatLoop", eatFoodLoop_, Owner().Position());
  eatFlag_ = true;
  // Here dieTime_ is a share, not seconds; EatUpdate turns it into size, and 1 means gone.
  dieTime_ = SubFoilageController::Instance()->EateCurve(share);
}
void FoodGameObject::EatUpdate() {
  // Four times the share, so the food is at its smallest from 0.25 on.
  SetScale(Owner(), 1 - Ease::SineEaseIn(Clamp01(4 * dieTime_), 0, 1, 1));
  if (dieTime_ >= 1) DestroyMe();
}
void FoodGameObject::MoveTowards(const Vector3& mouth, float distance) {
  // The engine:: is needed, as this method hides the function of the same name.
  Owner().SetPosition(engine::MoveTowards(Owner().Position(), mouth - EatOffset, distance));
}
void FoodGameObject::FinishEating() {
  if (dieTime_ > 0) DestroyMe();
}

void FoodGameObject::KillMe() {
  if (std::exchange(dieFlag_, true)) return;
  // It may still hold a share eaten, which would cut the shrink short.
  dieTime_ = 0;
}

void FoodGameObject::DestroyMe() {
  LeaveGround();
  // Both are told while the piece still exists. The controller may be null, and bioSphere_ is set
  // by InitGrow, not by InitDrag.
  if (const Ref<SubFoilageController>& controller = SubFoilageController::Instance())
    controller->RemoveFood(*this);
  if (bioSphere_) bioSphere_->RemoveFood(*this);
  Destroy(&Owner());
}

}  // namespace Wildmere
