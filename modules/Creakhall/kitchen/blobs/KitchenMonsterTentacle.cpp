/*
 * Moves a blob's arm: it picks a target, aims at it, bends and stretches a chain of bones toward
 * that aim, and folds away when nothing is left to reach. Reach and Grab note what the arm is
 * after; LateTick turns that into a pose, going through TakeTarget, AimAt, the hand's own Reach,
 * Pose and Show in that order. After Grab the target comes from the joint instead of the last seen
 * collider. The manager at the end lends out pooled arms and shares one material per kind of blob.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterTentacle.h"

#include "engine/physics2d/Physics2D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

static constexpr Vector3 kUp{0, 1, 0};

// --- The hand

void GrabbedIndicator::Fields(FieldVisitor& f) {
  f("transform", transform), f("onDragStartScaleCurve", onDragStartScaleCurve);
  f("onDragEndScaleCurve", onDragEndScaleCurve);
}

void GrabbedIndicator::Setup() { originalScale_ = lerpedScale_ = transform->LocalScale(); }

void GrabbedIndicator::OnDragStart() {
  // A second start is ignored while the first still runs or is held, so the curve does not jump
  // back to its beginning.
  if (onDragAnimationTime_ >= 0) return;
  onDragAnimationTime_ = 0;
  onDragReleaseAnimationTime_ = -1;
}

void GrabbedIndicator::OnDragEnd() {
  if (onDragReleaseAnimationTime_ < 0) onDragReleaseAnimationTime_ = 0;
}

// The release waits until the start is over.
Vector3 GrabbedIndicator::DragScale() {
  if (onDragAnimationTime_ >= 0) {
    onDragAnimationTime_ += Time::DeltaTime();
    const Vector2 scale = onDragStartScaleCurve.Evaluate(onDragAnimationTime_);
    dragScale_ = {scale.y, scale.x, scale.y};
    const float duration = std::max(onDragStartScaleCurve.x.Duration(), onDragStartScaleCurve.y.Duration());
    if (onDragReleaseAnimationTime_ >= 0 && onDragAnimationTime_ > duration) onDragAnimationTime_ = -1;
    return dragScale_;
  }
  if (onDragReleaseAnimationTime_ < 0) return {};
  onDragReleaseAnimationTime_ += Time::DeltaTime();
  // The release scales the last value of the start. With the default curve, 0.2 on an axis becomes
  // -0.1 after 0.1 s and 0 at 0.25 s, so the hand swings past its rest size before it settles.
  const Vector3 scale = dragScale_ * onDragEndScaleCurve(onDragReleaseAnimationTime_);
  if (onDragReleaseAnimationTime_ > onDragEndScaleCurve.Duration()) onDragReleaseAnimationTime_ = -1;
  return scale;
}

void GrabbedIndicator::Reach(const SceneObject* target, float scale, bool animate) {
  // near is 1 from 0.1 units outward and 0 on the target, so the hand spreads on its way and
  // regains its rest shape on arrival. At 0.05 units and full weight the goal is the original
  // scale plus (0.05, 0.05, -0.1).
  const float near = target ? std::min(Distance(transform->Position(), target->Position()) / 0.1f, 1.0f) : 0;
  // The weight fills in 0.1 s and empties in 0.05 s; without animation it is full at once, and
  // IsFull with it.
  grabbedWeight_ =
      animate ? MoveTowards(grabbedWeight_, target ? 1 : 0, (target ? 10 : 20) * Time::DeltaTime()) : 1;
  if (!animate) return;
  const float grip = near * Clamp01(grabbedWeight_);
  const Vector3 goal = originalScale_ + Vector3(0.1f, 0.1f, -0.2f) * grip;
  lerpedScale_ = Lerp(lerpedScale_, goal, Clamp01(Time::DeltaTime() * 10));
  transform->SetLocalScale(DragScale() + lerpedScale_ * std::max(scale, 0.01f));
}

// --- The arm

void KitchenMonsterTentacle::Fields(FieldVisitor& f) {
  f("segmentTransforms", segmentTransforms), f("coloredRenderers", coloredRenderers);
  f("grabbedIndicator", grabbedIndicator), f("reachLerpSpeedCurve", reachLerpSpeedCurve);
  f("distanceToScaleFactorCurve", distanceToScaleFactorCurve);
}

void KitchenMonsterTentacle::Init() { AddSubComponent(grabbedIndicator); }

void KitchenMonsterTentacle::Setup() {
  const float last = static_cast<float>(segmentTransforms.size() - 1);
  // Numbers the bones from 0 at the root to 1 at the hand: four of them get 0, 1/3, 2/3 and 1.
  for (const Ref<SceneObject>& bone : segmentTransforms)
    segments_.push_back({bone, bone->LocalPosition(), {}, static_cast<float>(segments_.size()) / last});
  tentaclesGroup_ = &Owner().Child(0);
  tentaclesGroup_->SetActive(false);
  isVisible_ = false;
}

void KitchenMonsterTentacle::Unretain() {
  Owner().SetActive(false);
  isDisappearing_ = false;
  Owner().SetParent(nullptr);
}

void KitchenMonsterTentacle::SetMaterial(const Ref<Material>& material) const {
  for (const Ref<Renderer>& renderer : coloredRenderers) renderer->SetSharedMaterial(material);
}

void KitchenMonsterTentacle::Reach(const Ref<Collider2D>& target, bool targetIsNode,
                                   float keepReachingTargetTime) {
  reachOffsetFactor_ = targetIsNode ? 0 : 1;
  keepReachingTargetTime_ = keepReachingTargetTime;
  // Without a target the last one and its time stay as they are, which lets TakeTarget go on
  // reaching for keepReachingTargetTime seconds.
  if (!target) return;
  lastSeenTarget_ = target;
  lastNonNullTargetTime_ = Time::Now();
}

void KitchenMonsterTentacle::Grab(KitchenToy& toy, const Ref<Joint2D>& joint, bool animate) {
  grabbedToy_ = &toy;
  grabbedJoint_ = joint;
  handHasReachedGrabbedToy_ = !animate;
  // -1 stands for no joint of that type. The lengths are read here, before SoftenJoint can change
  // them, for HardenJoint to bring back.
  jointDistance_ = anchorDistance_ = -1;
  if (Ref<SpringJoint2D> spring = joint.As<SpringJoint2D>()) jointDistance_ = spring->Distance();
  if (Ref<FixedJoint2D> fixed = joint.As<FixedJoint2D>())
    anchorDistance_ = Distance(fixed->ConnectedAnchor(), fixed->Anchor());
  isGrabbingJoint_ = true;
  initialGrabDistance_ = std::max(Distance(Owner().Position(), toy.Owner().Position()), 0.1f);
  if (animate) {
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyArmAttach), Owner().Position());
    return;
  }
  grabbedIndicator.Reach(&toy.Owner(), 1, false);
  foldedLerp_ = 1;
  Reach(&toy.Collider(), toy.IsNode(), 0);
}

void KitchenMonsterTentacle::ReleaseToy() {
  grabbedToy_ = nullptr;
  grabbedJoint_ = nullptr;
  lastSeenTarget_ = nullptr;
  isGrabbingJoint_ = handHasReachedGrabbedToy_ = false;
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyArmDetach), Owner().Position());
}

// Grabbed at 0.8 units and now 1.2 away gives 1.5. The 0 for an empty hand stays below the 1 that
// Pull looks for.
float KitchenMonsterTentacle::PullingFactor() const {
  return grabbedToy_ ? Distance(Owner().Position(), grabbedToy_->Owner().Position()) / initialGrabDistance_
                     : 0;
}

bool KitchenMonsterTentacle::IsGrabbingObject(const SceneObject& object) const {
  return grabbedToy_ && &grabbedToy_->Owner() == &object;
}

bool KitchenMonsterTentacle::HasTouch() const { return grabbedToy_ && grabbedToy_->HasTouch(); }
bool KitchenMonsterTentacle::IsNodePulled() const { return node && node->dragger.IsDragging(); }
bool KitchenMonsterTentacle::IsPulled() const {
  return HasTouch() || (grabbedToy_ && grabbedToy_->IsPulledBy(*this));
}

// Lets the toy lag behind the arm by lengthening the joint. Pull passes the frame time, so it
// grows by one unit a second.
void KitchenMonsterTentacle::SoftenJoint(float distance) {
  if (Ref<SpringJoint2D> spring = grabbedJoint_.As<SpringJoint2D>())
    spring->SetDistance(spring->Distance() + distance);
  Ref<FixedJoint2D> fixed = grabbedJoint_.As<FixedJoint2D>();
  if (!fixed) return;
  const Vector2 anchor = fixed->Anchor(), connected = fixed->ConnectedAnchor();
  fixed->SetAutoConfigureConnectedAnchor(false);
  fixed->SetConnectedAnchor(connected + (connected - anchor).Normalized() * distance);
}

void KitchenMonsterTentacle::HardenJoint() {
  if (Ref<SpringJoint2D> spring = grabbedJoint_.As<SpringJoint2D>()) spring->SetDistance(jointDistance_);
  Ref<FixedJoint2D> fixed = grabbedJoint_.As<FixedJoint2D>();
  if (!fixed) return;
  const Vector2 anchor = fixed->Anchor();
  // Keeps the present direction between the anchors and restores the length: 2.3 apart now and 2
  // at the grab gives 2 again.
  fixed->SetConnectedAnchor(anchor + (fixed->ConnectedAnchor() - anchor).Normalized() * anchorDistance_);
  fixed->SetAutoConfigureConnectedAnchor(true);
}

void KitchenMonsterTentacle::Disappear(SceneObject& newParent) {
  isDisappearing_ = true;
  disappearTime_ = 0;
  Owner().SetParent(&newParent);
  // More than about 2.45 units from the new parent, or folded already, the arm goes back at once.
  // Show would not return a folded one later, as it acts on a change of visibility.
  if (Owner().LocalPosition().SqrLength() > 6 || foldedLerp_ == 0) Unretain();
}

// --- Every frame

float KitchenMonsterTentacle::FrameTime() const { return std::min(Time::DeltaTime(), 1 / 15.0f); }

SceneObject* KitchenMonsterTentacle::TakeTarget() {
  if (isGrabbingJoint_) {
    // While holding, the joint decides. Once it or its body is gone, the grab is forgotten here,
    // without the sound of ReleaseToy.
    if (grabbedJoint_ && grabbedJoint_->ConnectedBody()) return &grabbedJoint_->ConnectedBody()->Owner();
    grabbedJoint_ = nullptr;
    grabbedToy_ = nullptr;
    lastSeenTarget_ = nullptr;
    isGrabbingJoint_ = handHasReachedGrabbedToy_ = false;
    lastNonNullTargetTime_ = -42;
    return nullptr;
  }
  if (!lastSeenTarget_) return nullptr;
  SceneObject& target = lastSeenTarget_->Owner();
  // Forgets a target that is out of time or more than 2 units away, yet still returns it for this
  // frame.
  if (Time::Now() - lastNonNullTargetTime_ > keepReachingTargetTime_ ||
      (target.Position() - Owner().Position()).SqrLength() > 4)
    lastSeenTarget_ = nullptr;
  return &target;
}

// A blob's middle; a toy's edge, on the side of the arm.
Vector3 KitchenMonsterTentacle::AimAt(const SceneObject& target) {
  if (reachOffsetFactor_ == 0) return target.Position();
  float offset = 0.2f;
  if (lastSeenTarget_) {
    // A roundish toy is aimed at half its diagonal from the middle: 0.4 by 0.4 gives about 0.28.
    // One of 0.4 by 0.2 has a ratio of 2 and counts as long, so the ray in TouchOutline starts
    // with its middle as the fallback.
    const Vector3 size = lastSeenTarget_->GetBounds().extents * 2;
    const bool isLong = size.y <= 0 || std::abs(size.x / size.y - 1) > 0.5f;
    offset = isLong ? 0 : size.XY().Length() * 0.5f;
  }
  const Vector3 aim = target.Position() + (Owner().Position() - target.Position()).Normalized() * offset;
  return lastSeenTarget_ ? TouchOutline(target, aim) : aim;
}

// Once it is held, that spot stays on it.
Vector3 KitchenMonsterTentacle::TouchOutline(const SceneObject& target, const Vector3& aim) {
  // The spot is stored in the toy's own space, so it follows when the toy moves and turns, without
  // a new ray.
  if (grabbedToy_) return target.TransformPoint(raycastedGrabbedPosition_);
  const Vector2 from = Owner().Position().XY(), way = (target.Position().XY() - from).Normalized();
  Vector3 spot = aim;
  if (RaycastHit2D hit; lastSeenTarget_->Raycast(from, way, 5, hit)) {
    const Vector2 inside = hit.point + way * 0.05f;
    spot = {inside.x, inside.y, aim.z};
  }
  raycastedGrabbedPosition_ = target.InverseTransformPoint(spot);
  return spot;
}

void KitchenMonsterTentacle::LateTick() {
  const float seconds = FrameTime();
  SceneObject* target = TakeTarget();
  float turning = isGrabbingJoint_ ? 0.5f : 1.5f, stretching = isGrabbingJoint_ ? 3.5f : 0.5f;
  Vector3 aim = Owner().Position() + Vector3(0, 0, -0.2f);
  if (target) {
    aim = AimAt(*target);
    foldedLerp_ = 1;
  } else {
    foldedLerp_ = MoveTowards(foldedLerp_, 0, seconds * (isDisappearing_ ? 2 : 1));
    turning = 0.2f;
    stretching = 0.3f;
  }
  // Until the hand has arrived, the aim glides on from last frame's place; afterwards it stays
  // with the toy without delay.
  if (grabbedToy_ && !handHasReachedGrabbedToy_) aim = Lerp(targetPos_, aim, Clamp01(seconds * 20));
  if (isDisappearing_) {
    turning = 0.2f;
    stretching = 5.5f;
  }
  handReachedToyWeight_ =
      Lerp(handReachedToyWeight_, handHasReachedGrabbedToy_ ? 1 : 0, Clamp01(seconds * 10));
  targetPos_ = aim;
  grabbedIndicator.Reach(target, isDisappearing_ ? 1 - Clamp01(disappearTime_ / 0.1f) : 1, true);
  if (grabbedToy_ && Distance(grabbedIndicator.transform->Position(), aim) < 0.4f)
    handHasReachedGrabbedToy_ = true;
  if (grabbedToy_ && Distance(aim, Owner().Position()) > 3) {
    // This reference keeps the toy at hand through the release, since ReleaseToy empties
    // grabbedToy_.
    const Ref<KitchenToy> lost = grabbedToy_;
    lost->ReleaseFromJoint(*node, *this, false);
  }
  if (foldedLerp_ > 0) Pose(aim, turning, stretching);
  Show();
}

void KitchenMonsterTentacle::Pose(const Vector3& aim, float turning, float stretching) {
  const float seconds = FrameTime(), distance = Distance(aim, Owner().Position());
  const float goal = lastSeenTarget_ || isGrabbingJoint_ ? distanceToScaleFactorCurve(distance) : 0.1f;
  // At 60 frames a second a holding arm covers 1/60 * 15 * 3.5 = 0.875 of the missing length in a
  // frame, a reaching one 0.125.
  length_ = Lerp(length_, goal * (isDisappearing_ ? 1 - Clamp01(disappearTime_ / 0.2f) : 1),
                 Clamp01(seconds * 15 * stretching));
  for (size_t i = 0; i < segments_.size(); ++i) {
    Segment& segment = segments_[i];
    SceneObject& bone = *segment.transform;
    bone.SetLocalPosition(segment.originalLocalPosition * (i == 0 ? 1 : length_));
    const Vector3 way = aim - bone.Position();
    const Quaternion parent = bone.Parent()->Rotation();
    // Starts from the stored rotation, not the bone's own, because the root bone also carries the
    // wiggle, which would add up if read back. A parent must stand before its child in the list,
    // as its new rotation is used here.
    Quaternion rotation = parent * segment.localRot;
    // The last bone, the hand, just follows its parent. An aim closer than 0.01 gives no usable
    // direction.
    if (i + 1 < segments_.size() && way.Length() > 0.01f)
      rotation = Slerp(rotation, Quaternion::FromTo(kUp, way.Normalized()),
                       Clamp01(turning * seconds * reachLerpSpeedCurve(segment.segmentLerp)));
    segment.localRot = parent.Inverse() * rotation;
    if (i == 0) {
      const float wiggle = node ? node->Manager().armWiggleCurve(static_cast<float>(Time::Now())) : 0;
      rotation = Quaternion::AngleAxis(wiggle * handReachedToyWeight_ * 3, {0, 0, 1}) * rotation;
    }
    bone.SetRotation(rotation);
  }
}

void KitchenMonsterTentacle::Show() {
  const bool isShown = foldedLerp_ > 0;
  if (isShown == isVisible_) {
    // The clock that shrinks the arm runs in frames where its visibility does not change.
    if (isDisappearing_) disappearTime_ += Time::DeltaTime();
    return;
  }
  isVisible_ = isShown;
  tentaclesGroup_->SetActive(isShown);
  if (isDisappearing_ && !isShown) Unretain();
}

// --- All of them

void KitchenTentaclesManager::Fields(FieldVisitor& f) {
  f("tentacleTemplate", tentacleTemplate), f("tentacleMaterial", tentacleMaterial);
  f("shadowCurve", shadowCurve);
}

// How bright each place of the arm is stands in the first part of its uv.
Ref<Mesh> KitchenTentaclesManager::Shadowed(const Mesh& mesh) const {
  // Works on a copy, so the mesh passed in keeps its uv. A point halfway to the top reads the
  // curve at 0.5.
  const Ref<Mesh> shadowed = mesh.Copy();
  shadowed->uv.resize(mesh.positions.size());
  for (size_t i = 0; i < mesh.positions.size(); ++i)
    shadowed->uv[i].x = shadowCurve(Clamp01(mesh.positions[i].y / mesh.GetBounds().Max().y));
  shadowed->Changed();
  return shadowed;
}

KitchenMonsterTentacle& KitchenTentaclesManager::GetTentacle() {
  if (!tentaclesPool_)
    tentaclesPool_ = std::make_unique<Toolkit::ReusePool<KitchenMonsterTentacle>>(3, [this] {
      const Ref<SceneObject> arm = InstantiateAt(&*tentacleTemplate, {0, -666, 0}, {}, nullptr);
      const Ref<MeshRenderer> skin = arm->GetBelow<MeshRenderer>(Inactive::kInclude);
      if (!armMesh_) armMesh_ = Shadowed(*skin->SharedMesh());
      skin->SetSharedMesh(armMesh_);
      const Ref<KitchenMonsterTentacle> tentacle = arm->Get<KitchenMonsterTentacle>();
      // Marks the new arm as free; while active it would count as in use.
      tentacle->Unretain();
      return &*tentacle;
    });
  return tentaclesPool_->GetRetainedReusable();
}

Ref<Material> KitchenTentaclesManager::GetSharedMaterial(NodeShapeEnum shape) {
  // Filled on first use, so a colour changed on a kind later does not show here. Of two kinds with
  // the same shape the first wins.
  if (materialInfos_.empty())
    for (const Ref<KitchenNodeMonster>& kind : Kitchen::Instance()->nodesManager->typeInfos) {
      Ref<Material> material = tentacleMaterial->Copy();
      material->SetMainColor(kind->color);
      materialInfos_.push_back({kind->nodeShape, material});
    }
  for (const MaterialInfo& info : materialInfos_)
    if (info.shapeEnum == shape) return info.sharedMaterial;
  return nullptr;
}

}  // namespace Creakhall
