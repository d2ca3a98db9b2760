#include "modules/Wildmere/food/FoodGameObject.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/food/FoodInventoryController.h"
#include "modules/Wildmere/habitat/BioSphere.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/land/TextureController.h"
#include "modules/Wildmere/motion/Ease.h"
#include "modules/Wildmere/plants/SubFoilageController.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

static float WaterLevel() { return NatureController::Instance()->WaterLevel; }
static void SetScale(SceneObject& object, float scale) { object.SetLocalScale(std::max(0.01f, scale)); }
static bool IsFrame(int every, int number) { return Time::FrameCount() % every == number; }

void FoodGameObject::Fields(FieldVisitor& f) {
  f("Radius", Radius), f("Category", Category), f("DropedMesh", DropedMesh), f("DropedOnSide", DropedOnSide),
      f("TreeHugger", TreeHugger);
  f("SmallScreenFilter", SmallScreenFilter), f("color", color), f("WaterFood", WaterFood),
      f("MinWaterDepth", MinWaterDepth);
}

SceneObject& FoodGameObject::Eye() const { return CameraController::Instance()->ZoomviewCamera().GetTrans(); }

void FoodGameObject::Start() {
  if (std::exchange(started, true)) return;
  rend = GetBelow<MeshRenderer>(Inactive::kInclude);
  orgMesh = rend->SharedMesh();
  if (const Ref<SphereCollider3D> fingers = Get<SphereCollider3D>(); fingers && Passes(SmallScreenFilter))
    fingers->SetRadius(2 * fingers->Radius());
  floorOffset = rend->WorldBounds().Size().x * 0.2f - 0.1f;
}

// --- On the ground

void FoodGameObject::InitGrow(BioSphere& bs) {
  Start();
  state = FoodState::Grow;
  bioSphere = &bs;
  PlaceCollision(Owner().Position());
  holdTime = time = 0;
  baseRot = Random::Range(0.0f, 360.0f);
  if (WaterFood) {
    spawnPos = Owner().Position();
    RecalculateDir(baseRot);
    Owner().SetRotation(dirRot);
  }
  introFlag = true;
  UpdateDepth();
  ComputeEatOffset();
  initialTargetPos = Owner().Position();
  AudioHub::Play("FoodGrowUp", Owner().Position());
}

void FoodGameObject::PlaceCollision(const Vector3& p) {
  CollisionRef ref = nullptr;
  const int segmentId = WildmereLib::PlaceCollision(OnMap(p), Radius, CollisionMask::Food, ref);
  collsionObject = std::make_unique<FoodCollsionObject>(*this, ref, Radius, OnMap(p));
  segment = &NatureController::Instance()->GetSegement(segmentId);
  segment->SegementUpdate.Add(this, &FoodGameObject::UpdateDepth);
}
void FoodGameObject::LeaveGround() {
  collsionObject = nullptr;
  if (segment) segment->SegementUpdate.Remove(this, &FoodGameObject::UpdateDepth);
  segment = nullptr;
}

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
  at.y = initialTargetPos.y = WaterFood ? std::max(ground, WaterLevel() - 2) : ground;
  Owner().SetPosition(at);
}

void FoodGameObject::ComputeEatOffset() {
  height = rend->WorldBounds().Size().y;
  EatOffset = Owner().Up() * (height * 0.5f);
}

// --- Each frame

void FoodGameObject::ShowLight(float seconds) {
  const bool isNear = Distance(Owner().Position(), Eye().Position()) < 10;
  lit = Lerp(lit, isNear ? 0.8f : 0, 5 * seconds);
  PropertyBlock look = rend->GetPropertyBlock();
  look.SetFloat("_Incandescent", WaterFood && state == FoodState::Grow ? 0 : lit);
  rend->SetPropertyBlock(look);
  if (state == FoodState::Grow && isNear && !eatFlag && IsFrame(4, 1))
    Effects::Fire("FoodGlow", Owner().Position());
}

void FoodGameObject::OnFrame() {
  time += Time::DeltaTime();
  ShowLight(Time::DeltaTime());
  if (dieFlag) {
    dieTime += Time::DeltaTime();
    SetScale(Owner(), 1 - Ease::SineEaseIn(std::min(dieTime, kPop), 0, 1, kPop));
    if (dieTime > kPop) DestroyMe();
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
  Owner().SetEulerAngles({5 * std::sin(2 * t), baseRot + 45 * std::cos(t), 5 * std::sin(2 * t)});
  if (introFlag) {
    SetScale(Owner(), Ease::ElasticEaseOut(std::min(time, kPop), 0, 1, kPop));
    if (time <= kPop) return;
    introFlag = false;
    SetScale(Owner(), 1);
    time = 0;
  } else if (shakeTimer > 0) {
    Shake();
  } else if (eatFlag) {
    EatUpdate();
  } else {
    SetScale(Owner(), 1 + 0.1f * std::sin(1.3f * time));
  }
}

// --- Fish

void FoodGameObject::RecalculateDir(float heading) {
  dir = InWorld(Heading(heading + 90)) * speed;
  dirRot = Quaternion::Euler(0, heading, 90);
}

void FoodGameObject::Swim() {
  if ((turnTimer += Time::DeltaTime()) > tureStateTime) {
    tureMode = static_cast<Turning>(Random::Range(0, 3));
    tureStateTime = Random::Range(0.2f, 2.0f);
    turnTimer = 0;
  }
  if (IsFrame(30, 15)) Effects::Fire("BubblesEffect", Owner().Position());
  PropertyBlock look = rend->GetPropertyBlock();
  look.SetFloat("_SwimingTime", time);
  rend->SetPropertyBlock(look);
  if (tureMode != Turning::Straight) RecalculateDir(baseRot += tureMode == Turning::Right ? 2 : -2);
  Owner().SetRotation(Slerp(Owner().Rotation(), dirRot, Clamp01(5 * Time::DeltaTime())));
  MoveOn();
  UpdateDepth();
}

// Hemmed in for too long, it gives up.
void FoodGameObject::MoveOn() {
  const Vector3 next = Owner().Position() + dir;
  const bool isFree = NatureController::Instance()->IsSafePos3D(next, 2) && Distance(next, spawnPos) <= 10 &&
                      WildmereLib::GetDepth(OnMap(next)) <= WaterLevel() - MinWaterDepth;
  if (isFree) {
    Owner().SetPosition(next);
    stuckFrames = 0;
    return;
  }
  RecalculateDir(baseRot = Random::Range(0.0f, 360.0f));
  if (++stuckFrames > 10) KillMe();
}

// --- Lying about

void FoodGameObject::Shake() {
  shakeTimer -= Time::DeltaTime();
  const float m = std::max(0.0f, shakeTimer) / kShakeTime * 0.1f, x = Random::Range(-m, m);
  Owner().SetPosition(initialTargetPos + Vector3(x, 0, Random::Range(-m, m)));
}

// What nobody sees or wants is gone after a while.
void FoodGameObject::Lie() {
  TimeSinceDroped += Time::DeltaTime();
  if (shakeTimer > 0 || eatFlag) {
    dropedTimer = 0;
    return shakeTimer > 0 ? Shake() : EatUpdate();
  }
  dropedTimer += Time::DeltaTime();
  const NatureController& nc = *NatureController::Instance();
  const bool isSeen =
      nc.ViewMode == NatureViewMode::ZoomView && nc.CullingCamera->CullTestBounds(rend->WorldBounds());
  if (dropedTimer > 10 && !Eater && !isSeen) DestroyMe();
}

// --- In the child's hand

void FoodGameObject::ShowMesh(const Ref<Mesh>& mesh) {
  rend->SetSharedMesh(mesh);
  ComputeEatOffset();
}

void FoodGameObject::InitDrag() {
  Start();
  state = FoodState::Draging;
  if (DropedMesh) ShowMesh(DropedMesh);
  const SceneObject& eye = Eye();
  Owner().SetPosition(eye.Position() - Vector3(0, 1, 0) - eye.Forward());
  Owner().Rotate({0, 0, WaterFood ? 90.0f : 45.0f});
  Owner().Rotate({0, Random::Range(0.0f, 360.0f), 0}, true);
  time = holdTime = 0;
  dropingTime = 0.21f;
  dragInertia = {};
  targetP = Owner().Position();
  introFlag = true;
  AudioHub::Play("FoodDragOut", Owner().Position());
}

// Under the finger on a plane below the camera, not too far away, and above ground and water.
Vector3 FoodGameObject::GetTouchTarget(const Vector3& previous) const {
  const Vector3 eye = Eye().Position();
  const Ray ray = CameraController::Instance()->ZoomviewCamera().GetCamera().ScreenRay(TouchPos);
  float enter = 0;
  if (!Plane({0, 1, 0}, eye - Vector3(0, 4, 0)).Raycast(ray, enter)) return previous;
  Vector3 hit = ray.At(enter);
  const Vector2 way = OnMap(hit) - OnMap(eye);
  const Vector2 near = OnMap(eye) + way * std::min(1.0f, 10 / std::max(0.01f, way.Length()));
  return InWorld(near, std::max({hit.y, WildmereLib::GetDepth(near) + 0.5f, WaterLevel() + 0.5f}));
}

void FoodGameObject::FollowFinger() {
  holdTime += Time::DeltaTime();
  targetP = GetTouchTarget(targetP);
  Owner().SetPosition(Lerp(Owner().Position(), targetP, 20 * Time::DeltaTime()));
  dragInertia = targetP - Owner().Position();
}

void FoodGameObject::Continue(Toolkit::STTouch* touch) {
  if (touch) {
    TouchPos = touch->Position;
    touch->Used = true;
    return;
  }
  PrepareFall();
  time = 0;
  state = TryPlaceCollision(initialTargetPos) ? FoodState::Droping : FoodState::Absorbing;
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
  orgPos = Owner().Position();
  initialTargetPos = orgPos + dragInertia;
  const Vector3 up = Owner().Up();
  initialTargetPos.y = WildmereLib::GetDepthAndAngleForward(OnMap(initialTargetPos), height,
                                                            std::atan2(up.x, up.z) * kRadToDeg)
                           .depth;
  orgRot = targetRot = Owner().Rotation();
  if (initialTargetPos.y < WaterLevel()) {
    if (!WaterFood)
      SplashAt(initialTargetPos);
    else if (initialTargetPos.y < WaterLevel() - MinWaterDepth)
      DoFishDrop();
    return;
  }
  const Vector3 normal = WildmereLib::GetNormal(OnMap(initialTargetPos));
  targetRot = Quaternion::LookRotation(DropedOnSide ? up : Owner().Forward(), normal);
  initialTargetPos.y += floorOffset;
}

void FoodGameObject::DoFishDrop() {
  initialTargetPos.y = std::max(initialTargetPos.y, WaterLevel() - 2);
  RecalculateDir(baseRot = Random::Range(0.0f, 360.0f));
  targetRot = dirRot;
  SplashAt(initialTargetPos);
}

void FoodGameObject::Fall() {
  const float h = Clamp01(time / dropingTime), way = Clamp01(Ease::SineEaseOut(h, 0, 1, 1)),
              down = Clamp01(Ease::QuadEaseIn(h, 0, 1, 1));
  const Vector3 at = Lerp(orgPos, initialTargetPos, way);
  Owner().SetPosition({at.x, Lerp(orgPos.y, initialTargetPos.y, down), at.z});
  Owner().SetRotation(Slerp(orgRot, targetRot, way));
  if (h >= 1) Land();
}

void FoodGameObject::Land() {
  TimeSinceDroped = 0;
  if (initialTargetPos.y >= WaterLevel()) {
    const Vector3 middle = rend->WorldBounds().center;
    Effects::Fire("DropFoodEffect", {middle.x, initialTargetPos.y, middle.z});
    AudioHub::Play("FoodLanded", Owner().Position());
    state = FoodState::Droped;
    SubFoilageController::Instance()->CheckFoodAmount();
  } else if (WaterFood) {
    DropedFish = true;
    spawnPos = Owner().Position();
    state = FoodState::Grow;
    rend->SetSharedMesh(orgMesh);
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
  if (dieFlag || isChewed || (state != FoodState::Grow && state != FoodState::Droped)) return;
  const Vector3 at = Owner().Position();
  if (IsDroped()) {
    AudioHub::Play("FoodPickup", at);
  } else if (WaterFood) {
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
                                   nc.CullingCamera->CullTestBounds(rend->WorldBounds()));
  return lies && (!Eater || !Eater->eating());
}

void FoodGameObject::AnimateChew(float share, bool love) {
  if (IsFrame(10, 0))
    Effects::Fire(love ? "EatIntenceEffect" : "EatEffect", EatingPosition(), {.color = color});
  AudioHub::PlayLoop(love ? "FoodEatLoveLoop" : "FoodEatLoop", eatFoodLoop, Owner().Position());
  eatFlag = true;
  dieTime = SubFoilageController::Instance()->EateCurve(share);
}
void FoodGameObject::EatUpdate() {
  SetScale(Owner(), 1 - Ease::SineEaseIn(Clamp01(4 * dieTime), 0, 1, 1));
  if (dieTime >= 1) DestroyMe();
}
void FoodGameObject::MoveTowards(const Vector3& mouth, float distance) {
  Owner().SetPosition(engine::MoveTowards(Owner().Position(), mouth - EatOffset, distance));
}
void FoodGameObject::FinishEating() {
  if (dieTime > 0) DestroyMe();
}

void FoodGameObject::KillMe() {
  if (std::exchange(dieFlag, true)) return;
  dieTime = 0;
}

void FoodGameObject::DestroyMe() {
  LeaveGround();
  if (const Ref<SubFoilageController>& controller = SubFoilageController::Instance())
    controller->RemoveFood(*this);
  if (bioSphere) bioSphere->RemoveFood(*this);
  Destroy(&Owner());
}

}  // namespace Wildmere
