/*
 * Takes vials through a cycle of hanging, pouring and breaking. A VialSpawner arm goes in, hangs
 * up a vial from VialManager and comes out; dragging the vial off sends the arm in for the next.
 * The physics step turns the held vial over and moves liquid into the flask, and the frame step
 * shows the level and steers the VialSpiller stream. A hard hit, a fall below the floor or too
 * many vials end in Disappear, which has the manager play the break and give the vial back to its
 * pool.
 */
#include "modules/Creakhall/laboratory/Vials.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void Vial::Fields(FieldVisitor& f) {
  LabThing::Fields(f);
  f("liquid", liquid), f("spillPivot", spillPivot), f("stream", stream), f("pourSpeed", pourSpeed);
}

void Vial::Restart(VialSpawner& spawner) {
  vialSpawner_ = &spawner;
  amount_ = Flask::kShareOfItem;
  hasMixed_ = hasPoured_ = isPouring_ = false;
  rigidbody_->SetVelocity({});
  rigidbody_->SetAngularVelocity({});
  rigidbody_->SetDrag(0.5f);
  rigidbody_->SetAngularDrag(0.8f);
}

void Vial::OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) {
  LabThing::OnDragStart(dragPosition, dragger);
  draggingPos_ = dragPosition;
  if (vialSpawner_) vialSpawner_->DettachVial();
  vialSpawner_ = nullptr;
  dragedFromContainer_ = true;
}

void Vial::OnDragUpdate(const Vector3& dragPosition, ObjectDragger& dragger) {
  LabThing::OnDragUpdate(dragPosition, dragger);
  draggingPos_ = dragPosition;
}

// --- What it pours

void VialSpiller::SetTargetVial(const Ref<SceneObject>& spout, const Color& color) {
  ParticleSystem& particles = *Get<ParticleSystem>();
  particles.main.startColor = color;
  // The stream jumps to the spout only when it was not following, and starts only when it had no
  // spout, so calling this each frame does not restart it.
  if (!std::exchange(followsVial_, true)) Owner().SetPosition(spout->Position());
  if (!std::exchange(spout_, spout)) particles.Play();
}

void VialSpiller::Stop() {
  if (std::exchange(spout_, nullptr)) Get<ParticleSystem>()->Stop();
  followsVial_ = false;
}

void VialSpiller::OnLateFrame() {
  static constexpr float kWithin = 0.9f, kSinks = 7, kDepth = 0.8f;  // units a second; below the opening
  if (!spout_) return;
  const Flask& flask = *Laboratory::Here().mainFlask;
  const Vector3 opening = flask.GetOpening();
  Vector3 place = followsVial_ ? spout_->Position() : Owner().Position();
  const Vector3 aside(place.x - opening.x, 0, place.z - opening.z);
  const float most = kWithin * flask.OpeningRadius();
  // Once the vial strays past 90% of the opening's radius the stream lets go of it. With a radius
  // of 1 and a vial 1.5 aside it is pulled back to 0.9, and then it sinks at 7 a second to 0.8
  // below the opening.
  if (followsVial_ && aside.Length() > most) {
    followsVial_ = false;
    place = Vector3(opening.x, place.y, opening.z) + aside.Normalized() * most;
  }
  if (!followsVial_) place.y = std::max(opening.y - kDepth, place.y - kSinks * Time::DeltaTime());
  Owner().SetPosition(place);
}

// --- Over the flask

// The nearer the opening, the more upside down.
void Vial::TurnOver() {
  const Vector3 opening = TheFlask().GetOpening();
  const float radius = TheFlask().OpeningRadius();
  const float away = std::hypot(draggingPos_.x - opening.x, draggingPos_.z - opening.z);
  // 1 at the centre, 0 from 2.4 radii on; at 1.2 radii it is 0.5, a tilt of 86 degrees.
  const float share = 1 - SmoothStep(0, 1, Clamp01(away / (2.4f * radius)));
  const float side = draggingPos_.x < opening.x ? -1 : 1;
  const bool isAbove = Owner().Position().y > opening.y;
  const Quaternion goal = Quaternion::AngleAxis(isAbove ? 172 * share * side : 0, {0, 0, 1});
  rigidbody_->MoveRotation(Slerp(rigidbody_->Rotation(), goal, Clamp01(20 * Time::FixedDeltaTime())));
}

void Vial::FixedTick() {
  const bool canPour = amount_ > 0 && TheFlask().CanBeFilled();
  if (IsDragged()) {
    TurnOver();
    const bool isOver = canPour && TheFlask().IsOverOpening(spillPivot->Position(), 1.6f);
    // Up points down once the tilt passes 90 degrees. The flask is told of the item once, before
    // the first Pour. hasPoured_ outlasts the drag, so a vial that is let go runs on until it is
    // empty or the flask takes no more.
    if (isOver && Owner().Up().y < 0) {
      if (!std::exchange(hasMixed_, true)) TheFlask().MixItem(mixItem);
      hasPoured_ = isOverFlask_ = true;
    }
  }
  isPouring_ = hasPoured_ && canPour;
  if (isPouring_) Pour();
}

void Vial::Pour() {
  // The last step takes just what is left, so amount_ ends at 0 and the flask gets no more than
  // the vial held.
  const float poured = std::min(amount_, pourSpeed * Time::FixedDeltaTime());
  amount_ -= poured;
  TheFlask().Fill(poured, mixItem.color);
}

void Vial::Tick() {
  LabThing::Tick();
  liquid->SetLocalScale({1, std::max(0.01f, amount_ / Flask::kShareOfItem), 1});
  // The flag comes from the physics step. A frame without such a step finds it cleared, but the
  // stream keeps running as long as isPouring_ holds.
  if (std::exchange(isOverFlask_, false)) stream->SetTargetVial(spillPivot, mixItem.color);
  if (!isPouring_) stream->Stop();
  if (Owner().Position().y < Laboratory::Here().floorTransform->Position().y - 3) Disappear();
}

Color Vial::GetColor() const {
  return Lerp({1, 1, 1, 1}, mixItem.color, Clamp01(amount_ / Flask::kShareOfItem));
}

// --- Away

void Vial::OnContactBegin(const Contact3D& contact) {
  const float speed = contact.relativeVelocity.Length();
  // A vial just pulled off may bump its holder without breaking.
  const bool isSafe = dragedFromContainer_ && dragedFromContainerTime_ < INVULNERABLE_TIME &&
                      contact.other == Laboratory::Here().vialHolderCillider;
  if (!vialSpawner_ && !IsDragged() && !isSafe && speed > 3) return Disappear();
  PlayCollision(speed);
}

void Vial::Disappear() {
  AudioManager::PlayEffect(breakEffect, Owner().Position());
  stream->Stop();
  Laboratory::Here().vialManager->Break(*this, GetColor());
}

// --- All of them

Vial& VialManager::Get(SceneObject& vialTemplate) {
  std::unique_ptr<Pool>& pool = pools_[&vialTemplate];
  // One pool for each template, made at first use. The lambda holds the template by reference, so
  // the template must outlive the pool.
  if (!pool)
    pool = std::make_unique<Pool>(1, [&vialTemplate] {
      const Ref<SceneObject> one = Instantiate(&vialTemplate);
      one->SetActive(false);
      return &*one->Get<Vial>();
    });
  Vial& vial = pool->GetRetainedReusable();
  vial.Owner().SetActive(true);
  vials_.emplace_back(&vial);
  if (vials_.size() > kMostVials) {
    const auto oldest = std::ranges::find_if(vials_, [](const Ref<Vial>& one) { return one->IsFree(); });
    // vials_ is in the order of handing out, so the first free one is the oldest. The copy of the
    // Ref is needed because Disappear ends in Recycle, which erases this very entry.
    if (oldest != vials_.end() && *oldest != &vial) Ref<Vial>(*oldest)->Disappear();
  }
  return vial;
}

void VialManager::Recycle(Vial& vial) {
  std::erase(vials_, &vial);
  // Each pool is offered the vial, so ForceRecycle has to cope with one from another pool.
  for (const auto& [from, pool] : pools_) pool->ForceRecycle(vial);
}

void VialManager::Break(Vial& vial, const Color& color) {
  const Vector3 way = vial.Body().Velocity();
  if (!particles_.HasBeenInstantiated())
    particles_ = Laboratory::Here().particlesHub->vialBreakParticles.CreateInstance("Break Particles");
  particles_.SetStartColor(color);
  particles_.Play(vial.Owner().Position(), {}, way.Length(), false);
  Recycle(vial);
}

void VialManager::ResetMixing() const {
  for (const Ref<Vial>& vial : vials_) vial->ResetMixing();
}

// --- Arms

void VialSpawner::Fields(FieldVisitor& f) {
  LabBaseIngredientContainer::Fields(f);
  f("joint", joint), f("arm", arm), f("support", support), f("door", door), f("vialTemplate", vialTemplate);
  f("inOutCurve", inOutCurve), f("doorOpenCurve", doorOpenCurve), f("doorCloseCurve", doorCloseCurve);
}

void VialSpawner::Setup() {
  LabBaseIngredientContainer::Setup();
  outPosition_ = arm->LocalPosition();
  // The arm stands out in the scene; its place inside is 0.9 further along z.
  inPosition_ = outPosition_ + Vector3(0, 0, 0.9f);
  doorOriginalLocalPosition_ = door->LocalPosition();
  MoveDoor(doorOpenCurve, 1);
}

void VialSpawner::SetState(State state) {
  state_ = state;
  stateTime_ = 0;
}

void VialSpawner::MoveDoor(const Toolkit::Vector2AnimationCurve& curve, float share) const {
  const Vector2 way = curve.Evaluate(share);
  door->SetLocalPosition(doorOriginalLocalPosition_ + Vector3(0, way.y, way.x));
}

void VialSpawner::HangNew() {
  vial_ = &Laboratory::Here().vialManager->Get(*vialTemplate);
  vial_->Owner().SetParent(nullptr);
  vial_->Owner().SetLocalScale(1);
  vial_->Owner().SetPosition(joint->Owner().Position() - Vector3(0, 0.62f, 0));
  vial_->Owner().SetRotation({});
  vial_->Restart(*this);
  // It stays without collisions until the arm is out again, so it cannot knock against the door on
  // the way. It already hangs 0.62 below the joint when the joint takes hold.
  vial_->Body().SetDetectCollisions(false);
  joint->SetConnectedBody(&vial_->Body());
  support->objectToFollow = &vial_->Owner();
}

void VialSpawner::DettachVial() {
  joint->SetConnectedBody(nullptr);
  support->objectToFollow = nullptr;
  vial_ = nullptr;
  SetState(State::GoingIn);
}

void VialSpawner::Explode(float strength) {
  if (state_ != State::Idle || !vial_) return;
  // A strength of 1 adds a swing of 1 to 3, to a random side.
  const float push = strength * Random::Range(1.0f, 3.0f) * (Random::Value() < 0.5f ? -1 : 1);
  vial_->Body().SetAngularVelocity(vial_->Body().AngularVelocity() + Vector3(0, 0, push));
}

void VialSpawner::Tick() {
  LabBaseIngredientContainer::Tick();
  if (!IsThere()) return;
  const float length = inOutCurve.Duration();
  stateTime_ += Time::DeltaTime();
  if (state_ == State::Idle) {
    if (!vial_) SetState(State::GoingIn);
    return;
  }
  const bool goesIn = state_ == State::GoingIn;
  // Going out plays the same curve backwards: at a share of 0.25 the arm is still 0.75 of the way
  // in, tilted by 1.5 degrees.
  const float share = inOutCurve(stateTime_);
  arm->SetLocalPosition(Lerp(outPosition_, inPosition_, goesIn ? share : 1 - share));
  arm->SetLocalEulerAngles({0, 0, 2 * (goesIn ? share : 1 - share)});
  MoveDoor(goesIn ? doorCloseCurve : doorOpenCurve, stateTime_ / length);
  if (stateTime_ <= length) return;
  if (goesIn)
    HangNew();
  else
    vial_->Body().SetDetectCollisions(true);
  SetState(goesIn ? State::GoingOut : State::Idle);
}

}  // namespace Creakhall
