/*
 * Runs the life of a single tree through Update, which eases the drawn scale towards Growth, while
 * Grow, GrowTo and Degrow change Growth itself. Grow marks the tree as tended until the next
 * Update; without that mark a small or flooded tree shrinks, and Update returns false once it is
 * too small. CutDown switches Update over to Fall, which tips the tree and ends in false as well.
 * Birds join through SubscribeBirdInterest, and Destroy sends them off.
 */
#include "modules/Wildmere/plants/TreeObjectInstance.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"
#include "modules/Wildmere/habitat/AnimalPopulation.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/Ease.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

static float Towards(float from, float to, float share) { return from + (to - from) * Clamp01(share); }
static Vector3 Evenly(float v) { return {v, v, v}; }

void TreeBrush::Fields(FieldVisitor& f) {
  f("Name", Name), f("BrushId", BrushId), f("Trees", Trees), f("animalPopulation", animalPopulation);
  f("BrushRadius", BrushRadius), f("BrushDelay", BrushDelay), f("TreesMinMaxGrowth", TreesMinMaxGrowth),
      f("TreesMaxMaxGrowth", TreesMaxMaxGrowth);
}
const Ref<NatureObject>& TreeBrush::GetRandomTree() const {
  // The upper bound is left out, so the index fits the list; with an empty list at() throws.
  return Trees.at(static_cast<size_t>(Random::Range(0, static_cast<int>(Trees.size()))));
}

TreeObjectInstance::TreeObjectInstance(const Ref<NatureObject>& masterObject, CollisionRef crown,
                                       CollisionRef stem, const Vector3& positions,
                                       const Quaternion& rotation)
    : NatureObjectInstance(positions, {1, 1, 1}, rotation, crown, masterObject->StemRadius),
      MasterObject(masterObject),
      Growth(0.25f * MaxGrowth),
      StemCollsionRefPtr(stem),
      usedPlacements_(masterObject->BirdPlacements.size()),
      OrgRot(rotation.EulerAngles()),
      targetGrowth_(Growth),
      orgPos_(positions) {
  if (stem) Enter(stem, this);
  const Ref<NatureController>& nature = NatureController::Instance();
  // Read once, when the tree is planted: a later change of the controller's level does not reach
  // this tree.
  waterLevel_ = nature ? nature->WaterLevel : 0;
  // Almost nothing to begin with. Growth is already 0.25, and Update eases the scale up to it.
  Scale = Evenly(0.001f);
  Rotation = Quaternion::Euler(OrgRot.x + Random::Range(-0.85f, 0.85f), OrgRot.y + 360,
                               OrgRot.z + Random::Range(-0.85f, 0.85f));
  TreeObjectInstance::UpdateTransform();
}

void TreeObjectInstance::UpdateTransform() {
  MeshCombineInstance.place = Matrix4::Compose(Positions + Offset, Rotation, Scale);
  if (const Ref<Mesh>& mesh = MasterObject->SharedMesh) UpdateCullingBounds(*mesh);
}

Matrix4 TreeObjectInstance::ShadowPlace() const {
  const Vector2 at = OnMap(Positions);
  // Raised by 0.05 so that the shadow does not flicker against the ground it lies on.
  return Matrix4::Compose(InWorld(at, WildmereLib::GetDepth(at) + 0.05f),
                          Quaternion::FromTo({0, 1, 0}, WildmereLib::GetNormal(at)), Scale);
}

void TreeObjectInstance::SetGround(float y) {
  Positions.y = y;
  UpdateTransform();
}

void TreeObjectInstance::TellSegment() {
  if (Segment) Segment->ObjectUpdated(*this);
}

// --- Life

void TreeObjectInstance::GrowTo(float growth) {
  // Skips the easing of Update and sets the scale at once. A growth of 1.4 is cut to MaxGrowth, 1;
  // one below DegrowLimit shrinks again unless it is tended.
  targetGrowth_ = Growth = Clamp(growth, 0.0f, MaxGrowth);
  Scale = Evenly(Growth);
  UpdateTransform();
}

bool TreeObjectInstance::Grow() {
  constexpr float kTending = 0.12f;
  if (Growth >= MaxGrowth) return false;
  growPower_ += Time::DeltaTime();
  // Tending adds up over calls, and a pause does not reset it. Up to 0.12 s it just renews the
  // 0.72 s of delay before shrinking; beyond that the tree is full grown in one step.
  if (growPower_ <= kTending) {
    growFlag_ = true;
    degrowTimer_ = DegrowDelay;
    return false;
  }
  Growth = MaxGrowth;
  TellSegment();
  AudioHub::Play("TreeMaxGrows", Positions);
  return true;
}

// False when nothing is left. The segment must not take it for a tree at rest meanwhile.
bool TreeObjectInstance::Degrow() {
  if (growFlag_ || (Growth >= DegrowLimit && Positions.y >= waterLevel_)) return true;
  TellSegment();
  degrowTimer_ -= Time::DeltaTime();
  if (degrowTimer_ > 0) return true;
  // Once the delay is over, an untended sapling of 0.25 reaches DeathLimit, 0.13, after about 0.12
  // s; a drowned tree of 1 needs about 0.87 s.
  Growth -= DegrowStrength * Time::DeltaTime();
  return Growth > DeathLimit;
}

bool TreeObjectInstance::Fall() {
  cutTimer_ += Time::DeltaTime();
  const float e = Ease::SineEaseOut(std::min(cutTimer_, cutDuration_), 0, 1, cutDuration_);
  Rotation = Slerp(orgRot_, targetRot_, e);
  Scale = Lerp(orgScale_, Evenly(0.21f), e);
  Positions = Lerp(orgPos_, toPos_, e);
  TellSegment();
  // The fall ends at 80% of its time, so a cut of 0.3 s is over after about 0.24 s.
  if (cutTimer_ > 0.8f * cutDuration_) return false;
  UpdateTransform();
  return true;
}

bool TreeObjectInstance::Update() {
  if (cutDown_) return Fall();
  if (!Degrow()) return false;
  const float seconds = Time::DeltaTime(),
              small = Ease::QuadEaseOut(Clamp01(1 - Growth / MaxGrowth), 0, 1, 1);
  Scale.y = Towards(Scale.y, Growth, seconds * (growFlag_ ? 6 : 8));
  // The width follows the height that was just set, not Growth, so it lags behind and a growing
  // tree is slender at first.
  Scale.x = Scale.z = Towards(Scale.x, Scale.y, seconds * (growFlag_ ? 4 : 6));
  // Sinks a small tree into the ground by part of its stem; at full growth the offset is 0.
  Offset.y = -small * Scale.y * MasterObject->StemLength;
  UpdateTransform();
  // Sounds once, when Fade leaves 1, and not in each frame of the fading; prevFade_ must therefore
  // be stored after this test.
  if (ZoomViewCameraController::Instance() && prevFade_ == 1 && Fade < 1) AudioHub::Play("Ruzzle", Positions);
  // Cleared after Degrow and both scale steps have read it, so Grow has to be called again before
  // the next Update.
  growFlag_ = false;
  prevFade_ = Fade;
  return true;
}

bool TreeObjectInstance::CutDown(const Vector3& normal) {
  if (std::exchange(cutDown_, true)) return false;
  cutTimer_ = 0;
  cutDuration_ = Random::Range(0.21f, 0.42f);
  targetRot_ = Quaternion::FromTo({0, 1, 0}, normal);
  // Fall blends from this snapshot, not from the last frame, so it must be taken before Fall
  // changes the transform.
  orgRot_ = Rotation;
  orgScale_ = Scale;
  orgPos_ = Positions;
  toPos_ = Positions + normal * 3.5f;
  TellSegment();
  return true;
}

void TreeObjectInstance::Destroy() {
  if (std::exchange(destroyed_, true)) return;
  if (Segment) Segment->RemoveTree(*this);
  Leave(StemCollsionRefPtr);
  // The list is emptied first, so a bird that unsubscribes while it flies off cannot disturb the
  // loop, and the destructor finds nobody left to tell.
  for (Percher* bird : std::exchange(birds_, {})) bird->FlyOffTree();
  NatureObjectInstance::Destroy();
}

// --- Perches

const BirdPlacement* TreeObjectInstance::SubscribeBirdInterest(Percher& bird) {
  if (destroyed_) return nullptr;
  birds_.push_back(&bird);
  const size_t count = usedPlacements_.size(),
               first = static_cast<size_t>(Random::Range(0, static_cast<int>(count)));
  for (size_t i = 0; i < count; ++i) {
    // Starts at a random perch and wraps round: with 4 perches and a start at 2, the order is 2,
    // 3, 0, 1.
    const size_t perch = (first + i) % count;
    if (usedPlacements_[perch]) continue;
    usedPlacements_[perch] = &bird;
    return &MasterObject->BirdPlacements[perch];
  }
  return nullptr;
}

void TreeObjectInstance::UnsubscribeBirdInterest(Percher& bird) {
  if (destroyed_) return;
  // Frees one perch and one entry for each call. A bird that got no perch is still in birds_, so
  // the two are looked up separately.
  if (const auto perch = std::ranges::find(usedPlacements_, &bird); perch != usedPlacements_.end())
    *perch = nullptr;
  if (const auto found = std::ranges::find(birds_, &bird); found != birds_.end()) birds_.erase(found);
}

}  // namespace Wildmere
