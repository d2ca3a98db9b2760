#include "modules/Creakhall/laboratory/LabIngredient.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Toolkit::STTouch;

namespace Creakhall {

static constexpr float kGravity = 9.81f;

// --- Anything that is carried

void LabThing::Fields(FieldVisitor& f) {
  f("mixItem", mixItem), f("takeEffect", takeEffect), f("throwEffect", throwEffect);
  f("breakEffect", breakEffect), f("collideEffect", collideEffect), f("velocityToSound", velocityToSound);
}

void LabThing::OnCreate() {
  _rigidbody = Get<Rigidbody3D>();
  _collider = Get<Collider3D>();
}

Flask& LabThing::TheFlask() { return *Laboratory::Here().mainFlask; }

void LabThing::PrepareForRecycle() {
  LetGo();
  _retainCount = 0;
  _dragedFromContainer = false;
  _dragedFromContainerTime = 0;
  _collider->SetIsTrigger(false);
  _shadow.Drop();
  Owner().SetActive(false);
}

void LabThing::LetGo() {
  if (_objectDragger) _objectDragger->ForceTouchRelease();
  _objectDragger = nullptr;
}

void LabThing::Tick() {
  if (_dragedFromContainer) _dragedFromContainerTime += Time::DeltaTime();
  if (HasShadow())
    _shadow.Tick(Owner(), {0.8f, 0.01f, 0.8f}, Laboratory::Here().tableTransform->Position().y + 0.02f);
}

// In the air it hangs behind the finger.
void LabThing::OnDragStart(const Vector3&, ObjectDragger& dragger) {
  _objectDragger = &dragger;
  _rigidbody->SetDrag(5);
  _rigidbody->SetAngularDrag(8);
  if (!_dragedFromContainer) AudioManager::PlayEffect(takeEffect, Owner().Position());
}

void LabThing::OnDragUpdate(const Vector3&, ObjectDragger& dragger) {
  if (!dragger.IsTapped()) _dragedFromContainer = true;
}

void LabThing::OnDragEnd(const Vector3&, ObjectDragger&) {
  _objectDragger = nullptr;
  _rigidbody->SetDrag(0.5f);
  _rigidbody->SetAngularDrag(0.8f);
  PlayThrow();
}

void LabThing::PlayThrow() const {
  if (_rigidbody->Velocity().Length() > 5) AudioManager::PlayEffect(throwEffect, Owner().Position());
}

void LabThing::PlayCollision(float speed) const {
  const float volume = collideEffect ? velocityToSound(speed) * collideEffect->GetVolume() : 0;
  if (volume > 0) AudioManager::PlayEffect(collideEffect, Owner().Position(), volume);
}

// --- Ingredients

void LabIngredient::Fields(FieldVisitor& f) {
  LabThing::Fields(f);
  f("throwExtraPushFactor", throwExtraPushFactor), f("meshVariants", meshVariants);
}

void LabIngredient::SetMeshVariantIndex(int index) {
  const int count = static_cast<int>(meshVariants.size());
  if (count == 0) return;
  const int one = index < 0 ? Random::Range(0, count) : index % count;
  GetBelow<MeshRenderer>(Inactive::kInclude)->SetSharedMesh(meshVariants[static_cast<size_t>(one)]);
}

void LabIngredient::WaitAt(SceneObject& place, float extraPush, int meshVariantIndex) {
  SetMeshVariantIndex(meshVariantIndex);
  throwExtraPushFactor = extraPush;
  Owner().SetParent(&place);
  Owner().SetLocalPosition({});
  Owner().SetLocalRotation({});
  Owner().SetLocalScale(0.001f);
  SetState(StateEnum::Idle);
  Owner().SetActive(true);
  appearTime_ = 0;
}

bool LabIngredient::IsInterestedInTouch(const STTouch& touch) const {
  return !IsDragged() && Utils::DistanceToRay(Owner().Position(), touch.ToRay()) < 0.45f;
}

void LabIngredient::SetState(StateEnum state) {
  _state = state;
  _collider->SetEnabled(state != StateEnum::Idle);
  _rigidbody->SetDetectCollisions(state != StateEnum::Idle && state != StateEnum::Pulling);
  _rigidbody->SetIsKinematic(state == StateEnum::Idle || state == StateEnum::Pulling ||
                             state == StateEnum::GoingInsideFlask);
  _collider->SetIsTrigger(state == StateEnum::GoingInsideFlask || state == StateEnum::BounceOffFlask);
}

void LabIngredient::OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) {
  SetState(StateEnum::Dragging);
  appearTime_ = -1;
  Owner().SetLocalScale(1);
  LabThing::OnDragStart(dragPosition, dragger);
}

void LabIngredient::OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) {
  const bool wasTapped = dragger.IsTapped();
  LabThing::OnDragEnd(dragPosition, dragger);
  if (_state != StateEnum::Dragging) return;
  SetState(StateEnum::Falling);
  if (wasTapped) Toss();
}

void LabIngredient::PlayThrow() const {
  const float speed = velocityToSound(std::abs(_rigidbody->Velocity().x));
  if (speed > 0.4f)
    AudioManager::PlayEffect(throwEffect, Owner().Position(), AudioManager::kOwnVolume, speed);
}

// It lands in the flask, or nearly.
void LabIngredient::Toss() {
  const Vector3 way = TheFlask().GetOpening() + Vector3(0, 0.2f, 0) - Owner().Position();
  const float up = (way.y + kGravity / 2) * Random::Range(0.99f, 1.04f) * throwExtraPushFactor;
  _rigidbody->SetDrag(0);
  _rigidbody->SetVelocity({way.x * Random::Range(0.98f, 1.01f), up, way.z * Random::Range(0.98f, 1.01f)});
  const float spin = Random::Range(10.0f, 20.0f) * (Random::Value() < 0.5f ? -1 : 1);
  _rigidbody->SetAngularVelocity(Cross(way, {0, 1, 0}).Normalized() * spin);
  AudioManager::PlayEffect(throwEffect, Owner().Position(), AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(static_cast<float>(_pressPitch)));
  _pressPitch = (_pressPitch + 1) % 5;
  _dragedFromContainer = true;
}

void LabIngredient::OnContactBegin(const Contact3D& contact) {
  const bool isFlask = contact.other->Owner().GetAbove<Flask>() == &TheFlask();
  const Vector3 opening = TheFlask().GetOpening();
  if (isFlask && Distance(_collider->ClosestPoint(opening), opening) < TheFlask().OpeningRadius()) {
    LetGo();
    TheFlask().CanBeFilled() ? GoInside() : BounceOff();
  } else if (_state == StateEnum::Falling) {
    const Ref<LabIngredient> other = contact.other->Owner().Get<LabIngredient>();
    if (!other || other->mixItem.componentType != mixItem.componentType) return Burst();
  }
  if (!_dragedFromContainer || _dragedFromContainerTime >= 0.2f)
    PlayCollision(contact.relativeVelocity.Length());
}

void LabIngredient::Burst() {
  AudioManager::PlayEffect(breakEffect, Owner().Position());
  Laboratory::Here().particleEffects->Play("Splash", Owner().Position(), mixItem.color);
  SetState(StateEnum::Disappearing);
  container->RecycleThing(*this);
}

// A flask that is sucked empty blows it away.
void LabIngredient::BounceOff() {
  SetState(StateEnum::BounceOffFlask);
  const Vector3 aside = Cross(_rigidbody->Velocity(), {0, 1, 0}) * Random::Range(0.5f, 1.0f) *
                        (Random::Value() < 0.5f ? -1.0f : 1.0f);
  _rigidbody->SetAngularVelocity(_rigidbody->AngularVelocity() + aside * 100);
  _rigidbody->SetVelocity(_rigidbody->Velocity() + aside + Vector3(0, Random::Range(6.0f, 8.0f), 0));
}

// --- Into the flask

void LabIngredient::GoInside() {
  const Vector3 velocity = _rigidbody->Velocity(), way = TheFlask().GetOpening() - Owner().Position();
  const bool wasDropped = _state == StateEnum::Dragging;
  SetState(StateEnum::GoingInsideFlask);
  _goingInsideFlaskTime = 0;
  _goingIntoFlaskSpeed = Clamp(velocity.Length(), 2.0f, 10.0f);
  _jumpAxisRotation = Cross({way.x, 0, way.z}, {0, 1, 0}).Normalized();
  _doingJumpInsideFlask = !wasDropped && std::hypot(way.x, way.z) > 0.2f * TheFlask().OpeningRadius();
  _jumpVelocity = {0, Random::Range(2.0f, 3.0f), 0};
}

void LabIngredient::GoingInsideFlaskTick(float seconds) {
  const Vector3 place = Owner().Position(), level = TheFlask().GetLiquidLevelPosition();
  _goingInsideFlaskTime += seconds;
  Vector3 next = place;
  if (_doingJumpInsideFlask) {
    next += _jumpVelocity * seconds;
    next.x = Lerp(next.x, level.x, Clamp01(6 * seconds));
    next.z = Lerp(next.z, level.z, Clamp01(6 * seconds));
    _jumpVelocity.y -= 10 * seconds;
  } else {
    _goingIntoFlaskSpeed += seconds * (5 + 25 * Clamp01(2 * _goingInsideFlaskTime));
    const Vector3 throat(level.x, std::min(place.y, TheFlask().GetOpening().y - 0.6f), level.z);
    next = MoveTowards(place, place.y > throat.y + 0.1f ? throat : level - Vector3(0, 0.2f, 0),
                       _goingIntoFlaskSpeed * seconds);
  }
  Owner().Rotate(_jumpAxisRotation * (1000 * seconds), true);
  Owner().SetPosition(next);
  Owner().SetLocalScale(0.75f);
  if (next.y > level.y) return;
  TheFlask().MixItem(mixItem);
  TheFlask().AnimatedFill(Flask::kShareOfItem, mixItem.color);
  SetState(StateEnum::Disappearing);
  container->RecycleThing(*this);
}

void LabIngredient::Tick() {
  LabThing::Tick();
  const float seconds = Time::DeltaTime();
  if (appearTime_ >= 0) {
    appearTime_ += seconds;
    Owner().SetLocalScale(std::max(0.001f, container->appearScaleCurve(appearTime_)));
    if (appearTime_ > container->appearScaleCurve.Duration()) appearTime_ = -1;
  }
  if (_state == StateEnum::GoingInsideFlask) GoingInsideFlaskTick(seconds);
  const bool isLost = Owner().Position().y < Laboratory::Here().floorTransform->Position().y - 3;
  if (isLost && _state != StateEnum::Idle && _state != StateEnum::Dragging) container->RecycleThing(*this);
}

}  // namespace Creakhall
