#include "modules/Creakhall/kitchen/toys/KitchenToy.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/house/Tracking.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Toolkit::ShadowManager;
using Toolkit::STTouch;

namespace Creakhall {

static constexpr float kGrabPause = 0.2f;  // after a release nobody can hold it for so long

float KitchenToy::Clock::Advance() { return time += Time::DeltaTime(); }

void KitchenToy::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("jointType", jointType), f("toyShape", toyShape);
  f("isDispensible", isDispensible), f("centerOfMassOffset", centerOfMassOffset);
  f("collisionScaleFactor", collisionScaleFactor), f("canDance", canDance), f("collisionType", collisionType);
  f("collisionSoundEffect", collisionSoundEffect), f("pickUpSoundEffect", pickUpSoundEffect);
  f("releaseSoundEffect", releaseSoundEffect);
}

void KitchenToy::Setup() {
  const Kitchen& kitchen = *Kitchen::Instance();
  _toyManager = kitchen.toysManager;
  _rigidbody = Get<Rigidbody2D>();
  _dragJoint = Get<TargetJoint2D>();
  if (graphicsPivot) {
    _originalGraphicsLocalScale = graphicsPivot->LocalScale();
    _originalGraphicsLocalRotation = graphicsPivot->LocalRotation();
  }
  _rigidbody->SetCenterOfMass(_rigidbody->CenterOfMass() + centerOfMassOffset);
  const auto hub = HubOf<KitchenAudioHub>();
  const auto* kind = hub ? hub->GetCollisionCharacteristic(collisionType) : nullptr;
  if (!kind) return;
  if (!collisionSoundEffect) collisionSoundEffect = kind->collisionEffect;
  if (!pickUpSoundEffect) pickUpSoundEffect = kind->pickupEffect;
  if (!releaseSoundEffect) releaseSoundEffect = kind->releaseEffect;
}

void KitchenToy::LateSetup() {
  OnShapeChange();
  ShowShadow();
  if (isDispensible) Kitchen::Instance()->toyDispenser->Register(*this);
}

void KitchenToy::OnShapeChange() {
  _collider = GetBelow<Collider2D>(Inactive::kInclude);
  _colliders = GetAllBelow<Collider2D>(Inactive::kInclude);
}

void KitchenToy::EnableColliders(bool enable) const {
  for (const Ref<Collider2D>& collider : _colliders) collider->SetEnabled(enable);
}

void KitchenToy::OnEnable() {
  if (_collider) ShowShadow();
}

void KitchenToy::OnDisable() {
  if (!_toyManager) return;  // it has hardly come, or all of the kitchen goes
  DisconnectFromJoints();
  DropShadow();
}

void KitchenToy::ShowShadow() {
  if (!graphicsPivot || IsNode() || _shadow) return;
  _shadow = ShadowManager::DoShadowFor(Owner(), {1, 1, 1});
  if (!_shadow) return;
  _shadow->FollowRendererBounds({graphicsPivot->GetBelow<Renderer>()});
  _shadow->SetRendererBoundsScaleCorrection({1, 0.5f, 1});
}

void KitchenToy::DropShadow() {
  if (_shadow && _shadow->IsOf(Owner())) _shadow->DestroyWithAnimation();
  _shadow = nullptr;
}

// --- Every frame

void KitchenToy::Tick() {
  if (_releaseTimer >= 0) _releaseTimer -= Time::DeltaTime();
  if (_isGrabbing && !_isGrabbingTarget) {
    OnGrabEnd();
    _grabbingToy = nullptr;
    _isGrabbing = false;
  }
  _isGrabbingTarget = false;
  if (graphicsPivot) {
    graphicsPivot->SetLocalScale(_originalGraphicsLocalScale + ScaleOffset());
    if (canDance) Dance();
  }
  const float speed = _rigidbody->Velocity().Length();
  if (!_swooshTriggered && speed > 20) PlaySwoosh();
  _swooshTriggered = speed > (_swooshTriggered ? 1 : 20);
}

Vector3 KitchenToy::ScaleOffset() {
  const KitchenToysManager& feel = *_toyManager;
  Vector3 offset;
  if (_touchAnimationTime.IsRunning()) {
    const auto& curve = IsGrabbed() ? feel.onTouchPressWhenGrabbedScaleCurve : feel.onTouchPressScaleCurve;
    _touchScale = Vector3(curve.Evaluate(_touchAnimationTime.Advance()), 0);
    offset += _touchScale;
  } else if (_touchReleaseAnimationTime.IsRunning()) {
    offset += _touchScale * feel.onTouchReleaseScaleCurve(_touchReleaseAnimationTime.Advance());
    if (_touchReleaseAnimationTime.time > feel.onTouchReleaseScaleCurve.Duration())
      _touchReleaseAnimationTime.Stop();
  }
  if (_onCollisionAnimationTime.IsRunning()) {
    const auto& curve = feel.onCollisionScaleCurve;
    offset += Vector3(curve.Evaluate(_onCollisionAnimationTime.Advance()) * collisionScaleFactor, 0);
    if (_onCollisionAnimationTime.time > std::max(curve.x.Duration(), curve.y.Duration()))
      _onCollisionAnimationTime.Stop();
  }
  if (_grabAnimationTime.IsRunning()) {
    _grabScale = Vector3(feel.onGrabScaleCurve.Evaluate(_grabAnimationTime.Advance()), 0);
    offset += _grabScale;
  } else if (_grabReleaseAnimationTime.IsRunning()) {
    offset += _grabScale * feel.onGrabReleaseScaleCurve(_grabReleaseAnimationTime.Advance());
    if (_grabReleaseAnimationTime.time > feel.onGrabReleaseScaleCurve.Duration()) {
      _grabReleaseAnimationTime.Stop();
      _grabScale = {};
    }
  }
  return offset;
}

// All that is held sways in step.
void KitchenToy::Dance() {
  const float share = Clamp01(10 * Time::DeltaTime());
  float sign = 1;
  if (IsGrabbed() && Dot(connectedTentacles.front()->HandUp(), graphicsPivot->Up()) < 0) sign = -1;
  _bobbingWeight = Lerp(_bobbingWeight, IsGrabbed() ? 1 : 0, share);
  _bobbingLerpedSign = Lerp(_bobbingLerpedSign, sign, share);
  const float degrees = _toyManager->bobbingRotationCurve(static_cast<float>(Time::Now()));
  graphicsPivot->SetLocalRotation(
      _originalGraphicsLocalRotation *
      Quaternion::AngleAxis(_bobbingLerpedSign * _bobbingWeight * degrees, {0, 0, 1}));
}

void KitchenToy::PlaySwoosh() const {
  const float note = 4 * Clamp01(_rigidbody->Velocity().x);
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::swooshEffect), Owner().Position(),
                           AudioManager::kOwnVolume, Utils::ComputeNotePitch(note));
}

void KitchenToy::OnContactBegin(const Contact2D& contact) {
  if (!_toyManager) return;
  PlayCollision(contact);
  if (contact.relativeVelocity.Length() > 0.5f && !_onCollisionAnimationTime.IsRunning())
    _onCollisionAnimationTime.Start();
}

void KitchenToy::PlayCollision(const Contact2D& contact) {
  const Ref<KitchenToy> other = _toyManager->GetToy(*contact.other);
  const bool isHeardFromOther = other && (other->IsNode() || other->Get<KitchenVacuum>());
  if (IsNode() || isHeardFromOther || !collisionSoundEffect) return;
  const float volume = _toyManager->soundToVelocityCurve(contact.relativeVelocity.Length()) *
                       collisionSoundEffect->GetVolume();
  if (volume <= 0 || Time::Now() - _lastSoundEffectTriggerTime <= 0.1) return;
  _lastSoundEffectTriggerTime = Time::Now();
  _toyManager->PlayLimitedCollisionEffect(collisionSoundEffect, volume, Owner());
}

// --- Fingers

bool KitchenToy::HasTouch() const { return node ? node->HasTouch() : _hasTouch; }

void KitchenToy::OnDragStart(const Vector3&, ObjectDragger&) {
  _originalFrequency = _dragJoint ? _dragJoint->Frequency() : 0;
  if (IsNode()) return;
  _hasTouch = true;
  if (!_touchAnimationTime.IsRunning()) {
    _touchAnimationTime.Start();
    AudioManager::PlayEffect(pickUpSoundEffect, Owner().Position());
  }
  _touchReleaseAnimationTime.Stop();
  for (const auto& tentacle : connectedTentacles) tentacle->OnToyDragStart();
}

// Whoever hangs on many others follows more softly.
void KitchenToy::OnDragUpdate(const Vector3&, ObjectDragger&) {
  if (!_dragJoint) return;
  const Curve& softness = Kitchen::Instance()->nodesManager->weightToFrequencyMultiplierCurve;
  _dragJoint->SetFrequency(_originalFrequency * (group ? softness(group->liftingWeight) : 1));
}

void KitchenToy::OnDragEnd(const Vector3&, ObjectDragger&) {
  if (toyShape != ToyShapeEnum::None) Tracking::CatchTouches(NameOf(toyShape));
  if (_dragJoint) _dragJoint->SetFrequency(_originalFrequency);
  if (_rigidbody->Velocity().Length() > 3) PlaySwoosh();
  if (IsNode()) return;
  _hasTouch = false;
  if (!_touchReleaseAnimationTime.IsRunning()) {
    _touchAnimationTime.Stop();
    _touchReleaseAnimationTime.Start();
    const float pitch = toyShape == ToyShapeEnum::Ukelele
                            ? Utils::ComputeNotePitch(static_cast<float>(Random::Range(0, 4)))
                            : Toolkit::kOwnPitch;
    AudioManager::PlayEffect(releaseSoundEffect, Owner().Position(), AudioManager::kOwnVolume, pitch);
  }
  for (const auto& tentacle : connectedTentacles) tentacle->OnToyDragEnd();
  CountTaps();
}

// Twice: it gets free. Once: what drives it turns round or stops.
void KitchenToy::CountTaps() {
  const bool isQuick = _lastTapTime >= 0 && Time::Now() - _lastTapTime < 1.5f * STTouch::timeForTap;
  _lastTapTime = Time::Now();
  _tapCount = isQuick ? _tapCount + 1 : 1;
  if (isQuick) return DisconnectFromJoints();
  for (const Ref<Joint2D>& joint : _joints) {
    if (Ref<WheelJoint2D> wheel = joint.As<WheelJoint2D>()) {
      JointMotor2D motor = wheel->Motor();
      motor.speed = -motor.speed;
      wheel->SetMotor(motor);
    } else if (Ref<HingeJoint2D> hinge = joint.As<HingeJoint2D>()) {
      hinge->SetUseMotor(!hinge->UseMotor());
      if (!hinge->UseMotor()) _rigidbody->SetAngularVelocity(_rigidbody->AngularVelocity() / 2);
    }
  }
}

// --- Who reaches for it

void KitchenToy::GrabTick(KitchenToy& grabbing) {
  if (_grabbingToy != &grabbing) {
    _grabbingToy = &grabbing;
    OnGrabStart();
  }
  _isGrabbingTarget = true;
  _grabbingTime = _isGrabbing ? _grabbingTime + Time::DeltaTime() : 0;
  _isGrabbing = true;
  if (node) node->OnGrabUpdate(grabbing);
}

void KitchenToy::OnGrabStart() {
  if (node) return node->OnGrabStart(*_grabbingToy);
  if (_grabAnimationTime.IsRunning()) return;
  _grabAnimationTime.Start();
  _grabReleaseAnimationTime.Stop();
}

void KitchenToy::OnGrabEnd() {
  if (node && _grabbingToy) return node->OnGrabEnd(*_grabbingToy);
  if (_grabReleaseAnimationTime.IsRunning()) return;
  _grabAnimationTime.Stop();
  _grabReleaseAnimationTime.Start();
}

bool KitchenToy::IsPulledBy(const KitchenMonsterTentacle& tentacle) const {
  if (_hasTouch || (node && node->HasTouch())) return true;
  return std::ranges::any_of(connectedTentacles,
                             [&](const auto& other) { return other != &tentacle && other->IsNodePulled(); });
}

bool KitchenToy::IsAvailableForRecycling() const {
  return isDispensible && !_hasTouch && !_isGrabbing && !_isGrabbingTarget && !group && !IsNode();
}

// --- Joints

void KitchenToy::ConnectToJoint(Ref<Joint2D> joint, KitchenNodeMonster& holder,
                                KitchenMonsterTentacle& tentacle) {
  joint->SetConnectedBody(_rigidbody);
  _joints.push_back(std::move(joint));
  connectedNodes.emplace_back(&holder);
  connectedTentacles.emplace_back(&tentacle);
}

void KitchenToy::ReleaseFromJoint(KitchenNodeMonster& holder, KitchenMonsterTentacle& tentacle, bool pulled) {
  const auto found = std::ranges::find(connectedTentacles, &tentacle);
  if (found != connectedTentacles.end()) {
    const auto index = found - connectedTentacles.begin();
    tentacle.ReleaseToy();
    Destroy(_joints[static_cast<size_t>(index)]);
    _joints.erase(_joints.begin() + index);
    connectedNodes.erase(connectedNodes.begin() + index);
    connectedTentacles.erase(found);
    _releaseTimer = kGrabPause;
    holder.Manager().UpdateGroup(std::exchange(group, nullptr));
    if (node)
      group = node->group;
    else if (IsGrabbed())
      group = connectedNodes.front()->group;
  }
  if (pulled) OnToyImpact(true);
}

void KitchenToy::DisconnectFromJoints() {
  if (_joints.empty()) return;
  Vector2 direction(0, 1);
  for (const Ref<Joint2D>& joint : _joints) {
    if (!joint) continue;
    const Vector2 way = Owner().Position().XY() - joint->Owner().Position().XY();
    joint->Owner().Get<Rigidbody2D>()->AddForceAtPosition(way * -100, Owner().Position().XY(),
                                                          ForceMode2D::kImpulse);
    Destroy(joint);
    direction += way;
  }
  _joints.clear();
  for (const auto& tentacle : connectedTentacles) tentacle->ReleaseToy();
  connectedTentacles.clear();
  connectedNodes.clear();
  direction = direction.Normalized();
  _rigidbody->SetVelocity(_rigidbody->Velocity() + direction * Random::Range(10.0f, 20.0f));
  const float spin = Random::Range(10.0f, 20.0f) * (direction.x >= 0 ? 1 : -1);
  _rigidbody->SetAngularVelocity(_rigidbody->AngularVelocity() + spin);
  _releaseTimer = kGrabPause;
  if (const Ref<Kitchen> kitchen = Kitchen::Instance())
    kitchen->nodesManager->UpdateGroup(std::exchange(group, nullptr));
}

void KitchenToy::OnImpactToyGroupGroup() {
  OnToyImpact(false);
  if (!group) return;
  for (const auto& member : std::vector(group->monsterNodes))
    for (const auto& tentacle : std::vector(member->tentacles))
      if (const Ref<KitchenToy> held = tentacle->GetGrabbedToy()) held->OnToyImpact(false);
}

// --- All of them

void KitchenToysManager::Fields(FieldVisitor& f) {
  f("onTouchPressScaleCurve", onTouchPressScaleCurve),
      f("onTouchReleaseScaleCurve", onTouchReleaseScaleCurve);
  f("onTouchPressWhenGrabbedScaleCurve", onTouchPressWhenGrabbedScaleCurve);
  f("onCollisionScaleCurve", onCollisionScaleCurve), f("onGrabScaleCurve", onGrabScaleCurve);
  f("onGrabReleaseScaleCurve", onGrabReleaseScaleCurve), f("bobbingRotationCurve", bobbingRotationCurve);
  f("soundToVelocityCurve", soundToVelocityCurve);
}

void KitchenToysManager::Tick() {
  _resetCollisionCounterTimer -= Time::DeltaTime();
  if (_resetCollisionCounterTimer >= 0) return;
  _availableCollisions = MAX_COLLISIONS_PER_SECOND;
  _resetCollisionCounterTimer = 1;
}

Ref<KitchenToy> KitchenToysManager::GetToy(const Collider2D& collider) const {
  const Rigidbody2D* body = collider.AttachedBody();
  return (body ? body->Owner() : collider.Owner()).Get<KitchenToy>();
}

void KitchenToysManager::PlayLimitedCollisionEffect(const AudioManager::Effect& effect, float volume,
                                                    const SceneObject& place) {
  if (_availableCollisions <= 0) return;
  --_availableCollisions;
  AudioManager::PlayEffect(effect, place.Position(), volume);
}

}  // namespace Creakhall
