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

void GrabbedIndicator::Setup() { _originalScale = _lerpedScale = transform->LocalScale(); }

void GrabbedIndicator::OnDragStart() {
  if (_onDragAnimationTime >= 0) return;
  _onDragAnimationTime = 0;
  _onDragReleaseAnimationTime = -1;
}

void GrabbedIndicator::OnDragEnd() {
  if (_onDragReleaseAnimationTime < 0) _onDragReleaseAnimationTime = 0;
}

// The release waits until the start is over.
Vector3 GrabbedIndicator::DragScale() {
  if (_onDragAnimationTime >= 0) {
    _onDragAnimationTime += Time::DeltaTime();
    const Vector2 scale = onDragStartScaleCurve.Evaluate(_onDragAnimationTime);
    _dragScale = {scale.y, scale.x, scale.y};
    const float duration = std::max(onDragStartScaleCurve.x.Duration(), onDragStartScaleCurve.y.Duration());
    if (_onDragReleaseAnimationTime >= 0 && _onDragAnimationTime > duration) _onDragAnimationTime = -1;
    return _dragScale;
  }
  if (_onDragReleaseAnimationTime < 0) return {};
  _onDragReleaseAnimationTime += Time::DeltaTime();
  const Vector3 scale = _dragScale * onDragEndScaleCurve(_onDragReleaseAnimationTime);
  if (_onDragReleaseAnimationTime > onDragEndScaleCurve.Duration()) _onDragReleaseAnimationTime = -1;
  return scale;
}

void GrabbedIndicator::Reach(const SceneObject* target, float scale, bool animate) {
  const float near = target ? std::min(Distance(transform->Position(), target->Position()) / 0.1f, 1.0f) : 0;
  _grabbedWeight =
      animate ? MoveTowards(_grabbedWeight, target ? 1 : 0, (target ? 10 : 20) * Time::DeltaTime()) : 1;
  if (!animate) return;
  const float grip = near * Clamp01(_grabbedWeight);
  const Vector3 goal = _originalScale + Vector3(0.1f, 0.1f, -0.2f) * grip;
  _lerpedScale = Lerp(_lerpedScale, goal, Clamp01(Time::DeltaTime() * 10));
  transform->SetLocalScale(DragScale() + _lerpedScale * std::max(scale, 0.01f));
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
  for (const Ref<SceneObject>& bone : segmentTransforms)
    _segments.push_back({bone, bone->LocalPosition(), {}, static_cast<float>(_segments.size()) / last});
  _tentaclesGroup = &Owner().Child(0);
  _tentaclesGroup->SetActive(false);
  _isVisible = false;
}

void KitchenMonsterTentacle::Unretain() {
  Owner().SetActive(false);
  _isDisappearing = false;
  Owner().SetParent(nullptr);
}

void KitchenMonsterTentacle::SetMaterial(const Ref<Material>& material) const {
  for (const Ref<Renderer>& renderer : coloredRenderers) renderer->SetSharedMaterial(material);
}

void KitchenMonsterTentacle::Reach(const Ref<Collider2D>& target, bool targetIsNode,
                                   float keepReachingTargetTime) {
  _reachOffsetFactor = targetIsNode ? 0 : 1;
  _keepReachingTargetTime = keepReachingTargetTime;
  if (!target) return;
  _lastSeenTarget = target;
  _lastNonNullTargetTime = Time::Now();
}

void KitchenMonsterTentacle::Grab(KitchenToy& toy, const Ref<Joint2D>& joint, bool animate) {
  _grabbedToy = &toy;
  _grabbedJoint = joint;
  _handHasReachedGrabbedToy = !animate;
  _jointDistance = _anchorDistance = -1;
  if (Ref<SpringJoint2D> spring = joint.As<SpringJoint2D>()) _jointDistance = spring->Distance();
  if (Ref<FixedJoint2D> fixed = joint.As<FixedJoint2D>())
    _anchorDistance = Distance(fixed->ConnectedAnchor(), fixed->Anchor());
  _isGrabbingJoint = true;
  _initialGrabDistance = std::max(Distance(Owner().Position(), toy.Owner().Position()), 0.1f);
  if (animate) {
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyArmAttach), Owner().Position());
    return;
  }
  grabbedIndicator.Reach(&toy.Owner(), 1, false);
  _foldedLerp = 1;
  Reach(&toy.Collider(), toy.IsNode(), 0);
}

void KitchenMonsterTentacle::ReleaseToy() {
  _grabbedToy = nullptr;
  _grabbedJoint = nullptr;
  _lastSeenTarget = nullptr;
  _isGrabbingJoint = _handHasReachedGrabbedToy = false;
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyArmDetach), Owner().Position());
}

float KitchenMonsterTentacle::PullingFactor() const {
  return _grabbedToy ? Distance(Owner().Position(), _grabbedToy->Owner().Position()) / _initialGrabDistance
                     : 0;
}

bool KitchenMonsterTentacle::IsGrabbingObject(const SceneObject& object) const {
  return _grabbedToy && &_grabbedToy->Owner() == &object;
}

bool KitchenMonsterTentacle::HasTouch() const { return _grabbedToy && _grabbedToy->HasTouch(); }
bool KitchenMonsterTentacle::IsNodePulled() const { return node && node->dragger.IsDragging(); }
bool KitchenMonsterTentacle::IsPulled() const {
  return HasTouch() || (_grabbedToy && _grabbedToy->IsPulledBy(*this));
}

void KitchenMonsterTentacle::SoftenJoint(float distance) {
  if (Ref<SpringJoint2D> spring = _grabbedJoint.As<SpringJoint2D>())
    spring->SetDistance(spring->Distance() + distance);
  Ref<FixedJoint2D> fixed = _grabbedJoint.As<FixedJoint2D>();
  if (!fixed) return;
  const Vector2 anchor = fixed->Anchor(), connected = fixed->ConnectedAnchor();
  fixed->SetAutoConfigureConnectedAnchor(false);
  fixed->SetConnectedAnchor(connected + (connected - anchor).Normalized() * distance);
}

void KitchenMonsterTentacle::HardenJoint() {
  if (Ref<SpringJoint2D> spring = _grabbedJoint.As<SpringJoint2D>()) spring->SetDistance(_jointDistance);
  Ref<FixedJoint2D> fixed = _grabbedJoint.As<FixedJoint2D>();
  if (!fixed) return;
  const Vector2 anchor = fixed->Anchor();
  fixed->SetConnectedAnchor(anchor + (fixed->ConnectedAnchor() - anchor).Normalized() * _anchorDistance);
  fixed->SetAutoConfigureConnectedAnchor(true);
}

void KitchenMonsterTentacle::Disappear(SceneObject& newParent) {
  _isDisappearing = true;
  _disappearTime = 0;
  Owner().SetParent(&newParent);
  if (Owner().LocalPosition().SqrLength() > 6 || _foldedLerp == 0) Unretain();
}

// --- Every frame

float KitchenMonsterTentacle::FrameTime() const { return std::min(Time::DeltaTime(), 1 / 15.0f); }

SceneObject* KitchenMonsterTentacle::TakeTarget() {
  if (_isGrabbingJoint) {
    if (_grabbedJoint && _grabbedJoint->ConnectedBody()) return &_grabbedJoint->ConnectedBody()->Owner();
    _grabbedJoint = nullptr;
    _grabbedToy = nullptr;
    _lastSeenTarget = nullptr;
    _isGrabbingJoint = _handHasReachedGrabbedToy = false;
    _lastNonNullTargetTime = -42;
    return nullptr;
  }
  if (!_lastSeenTarget) return nullptr;
  SceneObject& target = _lastSeenTarget->Owner();
  if (Time::Now() - _lastNonNullTargetTime > _keepReachingTargetTime ||
      (target.Position() - Owner().Position()).SqrLength() > 4)
    _lastSeenTarget = nullptr;
  return &target;
}

// A blob's middle; a toy's edge, on the side of the arm.
Vector3 KitchenMonsterTentacle::AimAt(const SceneObject& target) {
  if (_reachOffsetFactor == 0) return target.Position();
  float offset = 0.2f;
  if (_lastSeenTarget) {
    const Vector3 size = _lastSeenTarget->GetBounds().extents * 2;
    const bool isLong = size.y <= 0 || std::abs(size.x / size.y - 1) > 0.5f;
    offset = isLong ? 0 : size.XY().Length() * 0.5f;
  }
  const Vector3 aim = target.Position() + (Owner().Position() - target.Position()).Normalized() * offset;
  return _lastSeenTarget ? TouchOutline(target, aim) : aim;
}

// Once it is held, that spot stays on it.
Vector3 KitchenMonsterTentacle::TouchOutline(const SceneObject& target, const Vector3& aim) {
  if (_grabbedToy) return target.TransformPoint(_raycastedGrabbedPosition);
  const Vector2 from = Owner().Position().XY(), way = (target.Position().XY() - from).Normalized();
  Vector3 spot = aim;
  if (RaycastHit2D hit; _lastSeenTarget->Raycast(from, way, 5, hit)) {
    const Vector2 inside = hit.point + way * 0.05f;
    spot = {inside.x, inside.y, aim.z};
  }
  _raycastedGrabbedPosition = target.InverseTransformPoint(spot);
  return spot;
}

void KitchenMonsterTentacle::LateTick() {
  const float seconds = FrameTime();
  SceneObject* target = TakeTarget();
  float turning = _isGrabbingJoint ? 0.5f : 1.5f, stretching = _isGrabbingJoint ? 3.5f : 0.5f;
  Vector3 aim = Owner().Position() + Vector3(0, 0, -0.2f);
  if (target) {
    aim = AimAt(*target);
    _foldedLerp = 1;
  } else {
    _foldedLerp = MoveTowards(_foldedLerp, 0, seconds * (_isDisappearing ? 2 : 1));
    turning = 0.2f;
    stretching = 0.3f;
  }
  if (_grabbedToy && !_handHasReachedGrabbedToy) aim = Lerp(_targetPos, aim, Clamp01(seconds * 20));
  if (_isDisappearing) {
    turning = 0.2f;
    stretching = 5.5f;
  }
  _handReachedToyWeight =
      Lerp(_handReachedToyWeight, _handHasReachedGrabbedToy ? 1 : 0, Clamp01(seconds * 10));
  _targetPos = aim;
  grabbedIndicator.Reach(target, _isDisappearing ? 1 - Clamp01(_disappearTime / 0.1f) : 1, true);
  if (_grabbedToy && Distance(grabbedIndicator.transform->Position(), aim) < 0.4f)
    _handHasReachedGrabbedToy = true;
  if (_grabbedToy && Distance(aim, Owner().Position()) > 3) {
    const Ref<KitchenToy> lost = _grabbedToy;
    lost->ReleaseFromJoint(*node, *this, false);
  }
  if (_foldedLerp > 0) Pose(aim, turning, stretching);
  Show();
}

void KitchenMonsterTentacle::Pose(const Vector3& aim, float turning, float stretching) {
  const float seconds = FrameTime(), distance = Distance(aim, Owner().Position());
  const float goal = _lastSeenTarget || _isGrabbingJoint ? distanceToScaleFactorCurve(distance) : 0.1f;
  length_ = Lerp(length_, goal * (_isDisappearing ? 1 - Clamp01(_disappearTime / 0.2f) : 1),
                 Clamp01(seconds * 15 * stretching));
  for (size_t i = 0; i < _segments.size(); ++i) {
    Segment& segment = _segments[i];
    SceneObject& bone = *segment.transform;
    bone.SetLocalPosition(segment.originalLocalPosition * (i == 0 ? 1 : length_));
    const Vector3 way = aim - bone.Position();
    const Quaternion parent = bone.Parent()->Rotation();
    Quaternion rotation = parent * segment.localRot;
    if (i + 1 < _segments.size() && way.Length() > 0.01f)
      rotation = Slerp(rotation, Quaternion::FromTo(kUp, way.Normalized()),
                       Clamp01(turning * seconds * reachLerpSpeedCurve(segment.segmentLerp)));
    segment.localRot = parent.Inverse() * rotation;
    if (i == 0) {
      const float wiggle = node ? node->Manager().armWiggleCurve(static_cast<float>(Time::Now())) : 0;
      rotation = Quaternion::AngleAxis(wiggle * _handReachedToyWeight * 3, {0, 0, 1}) * rotation;
    }
    bone.SetRotation(rotation);
  }
}

void KitchenMonsterTentacle::Show() {
  const bool isShown = _foldedLerp > 0;
  if (isShown == _isVisible) {
    if (_isDisappearing) _disappearTime += Time::DeltaTime();
    return;
  }
  _isVisible = isShown;
  _tentaclesGroup->SetActive(isShown);
  if (_isDisappearing && !isShown) Unretain();
}

// --- All of them

void KitchenTentaclesManager::Fields(FieldVisitor& f) {
  f("tentacleTemplate", tentacleTemplate), f("tentacleMaterial", tentacleMaterial);
}

KitchenMonsterTentacle& KitchenTentaclesManager::GetTentacle() {
  if (!_tentaclesPool)
    _tentaclesPool = std::make_unique<Toolkit::ReusePool<KitchenMonsterTentacle>>(3, [this] {
      const Ref<SceneObject> arm = InstantiateAt(&*tentacleTemplate, {0, -666, 0}, {}, nullptr);
      const Ref<KitchenMonsterTentacle> tentacle = arm->Get<KitchenMonsterTentacle>();
      tentacle->Unretain();
      return &*tentacle;
    });
  return _tentaclesPool->GetRetainedReusable();
}

Ref<Material> KitchenTentaclesManager::GetSharedMaterial(NodeShapeEnum shape) {
  if (_materialInfos.empty())
    for (const Ref<KitchenNodeMonster>& kind : Kitchen::Instance()->nodesManager->typeInfos) {
      Ref<Material> material = tentacleMaterial->Copy();
      material->SetMainColor(kind->color);
      _materialInfos.push_back({kind->nodeShape, material});
    }
  for (const MaterialInfo& info : _materialInfos)
    if (info.shapeEnum == shape) return info.sharedMaterial;
  return nullptr;
}

}  // namespace Creakhall
