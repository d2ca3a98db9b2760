/*
 * Carries an ingredient from its container into the flask, or to its end on the way. WaitAt puts
 * it in place, a drag makes it Dragging, and the release makes it Falling, with a toss added after
 * a tap. OnContactBegin then decides: near the opening it goes inside or bounces off, and
 * elsewhere a falling one may burst. Once inside, Tick moves it by hand until it reaches the
 * liquid, where it is mixed in and handed back to its container. LabThing supplies the drag
 * handling, sounds and shadow beneath all this.
 */
#include "modules/Creakhall/laboratory/LabIngredient.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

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
  rigidbody_ = Get<Rigidbody3D>();
  collider_ = Get<Collider3D>();
}

Flask& LabThing::TheFlask() { return *Laboratory::Here().mainFlask; }

// Lets go first, while the thing is still active, then undoes what one use left behind, such as
// the trigger flag from the flask. The state and growth of an ingredient are reset in WaitAt
// instead.
void LabThing::PrepareForRecycle() {
  LetGo();
  retainCount_ = 0;
  dragedFromContainer_ = false;
  dragedFromContainerTime_ = 0;
  collider_->SetIsTrigger(false);
  shadow_.Drop();
  Owner().SetActive(false);
}

void LabThing::LetGo() {
  if (objectDragger_) objectDragger_->ForceTouchRelease();
  objectDragger_ = nullptr;
}

void LabThing::Tick() {
  // Counts only once the thing has left its container; OnContactBegin keeps knocks silent for the
  // first 0.2 seconds of it.
  if (dragedFromContainer_) dragedFromContainerTime_ += Time::DeltaTime();
  if (HasShadow())
    shadow_.Tick(Owner(), {0.8f, 0.01f, 0.8f}, Laboratory::Here().tableTransform->Position().y + 0.02f);
}

// In the air it hangs behind the finger.
void LabThing::OnDragStart(const Vector3&, ObjectDragger& dragger) {
  objectDragger_ = &dragger;
  rigidbody_->SetDrag(5);
  rigidbody_->SetAngularDrag(8);
  if (!dragedFromContainer_) AudioManager::PlayEffect(takeEffect, Owner().Position());
}

void LabThing::OnDragUpdate(const Vector3&, ObjectDragger& dragger) {
  // A touch that still counts as a tap doesn't take the thing out; Toss sets the flag for taps.
  if (!dragger.IsTapped()) dragedFromContainer_ = true;
}

void LabThing::OnDragEnd(const Vector3&, ObjectDragger&) {
  objectDragger_ = nullptr;
  rigidbody_->SetDrag(0.5f);
  rigidbody_->SetAngularDrag(0.8f);
  PlayThrow();
}

void LabThing::PlayThrow() const {
  if (rigidbody_->Velocity().Length() > 5) AudioManager::PlayEffect(throwEffect, Owner().Position());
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
  // Indices wrap around: 7 with three variants gives 1. The search below includes inactive objects
  // because WaitAt chooses the mesh before it activates the owner.
  const int one = index < 0 ? Random::Range(0, count) : index % count;
  GetBelow<MeshRenderer>(Inactive::kInclude)->SetSharedMesh(meshVariants[static_cast<size_t>(one)]);
}

void LabIngredient::WaitAt(SceneObject& place, float extraPush, int meshVariantIndex) {
  SetMeshVariantIndex(meshVariantIndex);
  throwExtraPushFactor = extraPush;
  Owner().SetParent(&place);
  Owner().SetLocalPosition({});
  Owner().SetLocalRotation({});
  // Starts almost at nothing; the appearTime_ of 0 set below lets Tick grow it along the
  // container's curve.
  Owner().SetLocalScale(0.001f);
  SetState(StateEnum::Idle);
  Owner().SetActive(true);
  appearTime_ = 0;
}

bool LabIngredient::IsInterestedInTouch(const STTouch& touch) const {
  return !IsDragged() && Utils::DistanceToRay(Owner().Position(), touch.ToRay()) < 0.45f;
}

// The physics flags follow from the state, so change state_ only through here. Idle and Pulling
// are kinematic and collide with nothing. GoingInsideFlask is kinematic because its tick sets the
// position, and a trigger so that the glass doesn't stop it. BounceOffFlask is a trigger too but
// still moves by its velocity.
void LabIngredient::SetState(StateEnum state) {
  state_ = state;
  collider_->SetEnabled(state != StateEnum::Idle);
  rigidbody_->SetDetectCollisions(state != StateEnum::Idle && state != StateEnum::Pulling);
  rigidbody_->SetIsKinematic(state == StateEnum::Idle || state == StateEnum::Pulling ||
                             state == StateEnum::GoingInsideFlask);
  collider_->SetIsTrigger(state == StateEnum::GoingInsideFlask || state == StateEnum::BounceOffFlask);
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
  // An ingredient that has already left Dragging, for the flask perhaps, must not be turned back
  // into a falling one.
  if (state_ != StateEnum::Dragging) return;
  SetState(StateEnum::Falling);
  if (wasTapped) Toss();
}

void LabIngredient::PlayThrow() const {
  const float speed = velocityToSound(std::abs(rigidbody_->Velocity().x));
  if (speed > 0.4f)
    AudioManager::PlayEffect(throwEffect, Owner().Position(), AudioManager::kOwnVolume, speed);
}

// It lands in the flask, or nearly.
void LabIngredient::Toss() {
  const Vector3 way = TheFlask().GetOpening() + Vector3(0, 0.2f, 0) - Owner().Position();
  // Aims for a flight of one second, so the way itself serves as the sideways velocity. To rise by
  // 1 it starts at 1 + 4.905 = 5.905, and gravity takes 4.905 back within that second. This needs
  // the drag of 0 set below, which replaces the value from OnDragEnd.
  const float up = (way.y + kGravity / 2) * Random::Range(0.99f, 1.04f) * throwExtraPushFactor;
  rigidbody_->SetDrag(0);
  rigidbody_->SetVelocity({way.x * Random::Range(0.98f, 1.01f), up, way.z * Random::Range(0.98f, 1.01f)});
  const float spin = Random::Range(10.0f, 20.0f) * (Random::Value() < 0.5f ? -1 : 1);
  rigidbody_->SetAngularVelocity(Cross(way, {0, 1, 0}).Normalized() * spin);
  AudioManager::PlayEffect(throwEffect, Owner().Position(), AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(static_cast<float>(pressPitch_)));
  pressPitch_ = (pressPitch_ + 1) % 5;
  dragedFromContainer_ = true;
}

void LabIngredient::OnContactBegin(const Contact3D& contact) {
  const bool isFlask = contact.other->Owner().GetAbove<Flask>() == &TheFlask();
  const Vector3 opening = TheFlask().GetOpening();
  // Measured from the nearest point of the ingredient, so its edge is enough to get in, even while
  // it is dragged. Touching the flask elsewhere counts as hitting any other thing: a falling
  // ingredient bursts unless it met one of its own kind.
  if (isFlask && Distance(collider_->ClosestPoint(opening), opening) < TheFlask().OpeningRadius()) {
    LetGo();
    TheFlask().CanBeFilled() ? GoInside() : BounceOff();
  } else if (state_ == StateEnum::Falling) {
    const Ref<LabIngredient> other = contact.other->Owner().Get<LabIngredient>();
    if (!other || other->mixItem.componentType != mixItem.componentType)
      return Burst(contact.relativeVelocity.Length());
  }
  if (!dragedFromContainer_ || dragedFromContainerTime_ >= 0.2f)
    PlayCollision(contact.relativeVelocity.Length());
}

// Its pieces fly on where it flew.
void LabIngredient::Burst(float speed) {
  AudioManager::PlayEffect(breakEffect, Owner().Position());
  const Vector3 way = rigidbody_->Velocity();
  // A body nearly at rest has no direction to look along, so its pieces get the plain rotation.
  particles->Play(Owner().Position(), way.Length() > 0.01f ? Quaternion::LookRotation(way) : Quaternion(),
                  speed, false);
  SetState(StateEnum::Disappearing);
  container->RecycleThing(*this);
}

// A flask that is sucked empty blows it away.
void LabIngredient::BounceOff() {
  SetState(StateEnum::BounceOffFlask);
  // Level and at right angles to the flight, half to all of its sideways speed, to either side.
  // From (3, -4, 0) a factor of 0.5 gives (0, 0, 1.5) or its opposite; a straight fall gives
  // nothing.
  const Vector3 aside = Cross(rigidbody_->Velocity(), {0, 1, 0}) * Random::Range(0.5f, 1.0f) *
                        (Random::Value() < 0.5f ? -1.0f : 1.0f);
  rigidbody_->SetAngularVelocity(rigidbody_->AngularVelocity() + aside * 100);
  rigidbody_->SetVelocity(rigidbody_->Velocity() + aside + Vector3(0, Random::Range(6.0f, 8.0f), 0));
}

// --- Into the flask

void LabIngredient::GoInside() {
  // The velocity and the old state are read before SetState makes the body kinematic and
  // overwrites the state.
  const Vector3 velocity = rigidbody_->Velocity(), way = TheFlask().GetOpening() - Owner().Position();
  const bool wasDropped = state_ == StateEnum::Dragging;
  SetState(StateEnum::GoingInsideFlask);
  goingInsideFlaskTime_ = 0;
  goingIntoFlaskSpeed_ = Clamp(velocity.Length(), 2.0f, 10.0f);
  jumpAxisRotation_ = Cross({way.x, 0, way.z}, {0, 1, 0}).Normalized();
  // Only a thrown ingredient that arrives off the middle hops in: with an opening radius of 0.5,
  // from more than 0.1 aside.
  doingJumpInsideFlask_ = !wasDropped && std::hypot(way.x, way.z) > 0.2f * TheFlask().OpeningRadius();
  jumpVelocity_ = {0, Random::Range(2.0f, 3.0f), 0};
}

void LabIngredient::GoingInsideFlaskTick(float seconds) {
  const Vector3 place = Owner().Position(), level = TheFlask().GetLiquidLevelPosition();
  goingInsideFlaskTime_ += seconds;
  Vector3 next = place;
  if (doingJumpInsideFlask_) {
    next += jumpVelocity_ * seconds;
    next.x = Lerp(next.x, level.x, Clamp01(6 * seconds));
    next.z = Lerp(next.z, level.z, Clamp01(6 * seconds));
    jumpVelocity_.y -= 10 * seconds;
  } else {
    // The pull grows from 5 to 30 over the first half second; after 0.2 seconds it is 15.
    goingIntoFlaskSpeed_ += seconds * (5 + 25 * Clamp01(2 * goingInsideFlaskTime_));
    // First to a point 0.6 below the opening, above the middle of the liquid, so that it doesn't
    // cut through the glass; from there straight down. The last goal lies 0.2 under the surface,
    // so the check for having reached the liquid is sure to be met.
    const Vector3 throat(level.x, std::min(place.y, TheFlask().GetOpening().y - 0.6f), level.z);
    next = MoveTowards(place, place.y > throat.y + 0.1f ? throat : level - Vector3(0, 0.2f, 0),
                       goingIntoFlaskSpeed_ * seconds);
  }
  Owner().Rotate(jumpAxisRotation_ * (1000 * seconds), true);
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
  if (state_ == StateEnum::GoingInsideFlask) GoingInsideFlaskTick(seconds);
  // Catches what fell past the floor, such as an ingredient that bounced off and passes through
  // things as a trigger. Waiting and held ones are left alone.
  const bool isLost = Owner().Position().y < Laboratory::Here().floorTransform->Position().y - 3;
  if (isLost && state_ != StateEnum::Idle && state_ != StateEnum::Dragging) container->RecycleThing(*this);
}

}  // namespace Creakhall
