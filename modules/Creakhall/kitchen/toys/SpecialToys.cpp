/*
 * Gives three kinds of toy their behaviour on top of KitchenToy. The cracker and the bottle share
 * a fuse: something lights it, their Tick asks Burn each frame whether it has run out, and Shake
 * makes the graphics tremble meanwhile. The cracker then pushes its surroundings and goes back to
 * the dispenser, while the bottle passes through spraying, empty and refilled, with its flight
 * done in FixedTick. The magnet has no fuse and works by switching a joint and changing its
 * strength.
 */
#include "modules/Creakhall/kitchen/toys/SpecialToys.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics2d/Physics2D.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

// --- With a fuse

void KitchenToyWithFuse::Setup() {
  KitchenToy::Setup();
  // Shake places the graphics around this spot; adding to the current position instead would let
  // them wander off.
  graphicsOrigLocalPos_ = graphicsPivot->LocalPosition();
}

void KitchenToyWithFuse::LiteFuse() {
  // A burning fuse is left alone, so further knocks cannot put the bang off.
  if (fuseLit_) return;
  fuseLit_ = true;
  fuseTime_ = 0;
}

void KitchenToyWithFuse::OnToyImpact(bool) { LiteFuse(); }

void KitchenToyWithFuse::SetParticleSystems(bool play) const {
  for (const Ref<ParticleSystem>& system : particles) play ? system->Play() : system->Stop();
}

// Returns true in a single frame for each lighting, as it puts the fuse out when it does.
bool KitchenToyWithFuse::Burn() {
  if (!fuseLit_) return false;
  fuseTime_ += Time::DeltaTime();
  if (fuseTime_ < FUSE_TIME) return false;
  fuseLit_ = false;
  return true;
}

void KitchenToyWithFuse::Shake(float strength) const {
  // Zero strength puts the graphics back exactly in their place, so callers go on calling this
  // when nothing trembles.
  const Vector3 way = strength > 0 ? Random::InsideSphere() * strength : Vector3();
  graphicsPivot->SetLocalPosition(graphicsOrigLocalPos_ + way);
}

// --- The cracker

void KitchenToyCracker::Fields(FieldVisitor& f) {
  KitchenToyWithFuse::Fields(f);
  f("explosionLayers", explosionLayers), f("particles", particles);
}

void KitchenToyCracker::Tick() {
  KitchenToyWithFuse::Tick();
  // Burn comes first: in the frame of the bang the fuse is already out, so Shake sets the graphics
  // straight before BlowUp. Until then the trembling grows, to 0.1 after half a second.
  const bool goesOff = Burn();
  Shake(fuseLit_ ? 0.2f * Clamp01(fuseTime_) : 0);
  if (goesOff) BlowUp();
}

void KitchenToyCracker::BlowUp() {
  // Taken before the joints are cut, so that the comparison below uses the group it was in when it
  // went off.
  const auto before = group;
  DisconnectFromJoints();
  const Vector2 at = Owner().Position().XY();
  std::array<Ref<Collider2D>, 32> found;
  const int count = Physics2D::OverlapCircle(at, EXPLOSION_RADIUS, found, {.layers = explosionLayers});
  for (int i = 0; i < count; ++i) {
    const Ref<Rigidbody2D> body(found[static_cast<size_t>(i)]->AttachedBody());
    if (!body || body == &Body()) continue;
    const Vector2 way = found[static_cast<size_t>(i)]->Owner().Position().XY() - at;
    // The direction is normalized, so everything within the radius gets the same push, near or
    // far. A body with several colliders in the circle gets one for each.
    body->AddForceAtPosition(way.Normalized() * EXPLOSION_FORCE, at, ForceMode2D::kImpulse);
    const Ref<KitchenToy> other = body->Get<KitchenToy>();
    // Members of its own group are pushed but not set off. Passing false only lights another
    // cracker's fuse, so a row of them goes off one after another, not all within this call.
    if (other && (!before || other->group != before)) other->OnToyImpact(false);
  }
  EnableColliders(false);
  SetParticleSystems(true);
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::toyCrackerExplodeEffect), Owner().Position());
  Kitchen::Instance()->toyDispenser->RecycleToy(*this);
}

void KitchenToyCracker::OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) {
  KitchenToyWithFuse::OnDragEnd(dragPosition, dragger);
  if (dragger.IsTapped()) LiteFuse();
}

// A pull skips the fuse and goes off at once; any other impact leaves the usual second.
void KitchenToyCracker::OnToyImpact(bool pulled) { pulled ? BlowUp() : LiteFuse(); }

// --- The bottle

void KitchenToySodaBottle::Fields(FieldVisitor& f) {
  KitchenToyWithFuse::Fields(f);
  f("shootOutTransform", shootOutTransform), f("sodaBottleRenderer", sodaBottleRenderer);
  f("avoidMask", avoidMask), f("sodaBuildUpVolume", sodaBuildUpVolume), f("particles", particles);
}

void KitchenToySodaBottle::LiteFuse() {
  // While it sprays or is empty it cannot be lit; it has to refill first.
  if (!shoot_ && !used_) KitchenToyWithFuse::LiteFuse();
}

void KitchenToySodaBottle::Spray(float volume) {
  sodaLoop_ = AudioManager::PlayLoop(Sound(&KitchenAudioHub::toySodaSprayLoop), sodaLoop_, Owner().Position(),
                                     volume, 1);
}

void KitchenToySodaBottle::Tick() {
  KitchenToyWithFuse::Tick();
  const float seconds = Time::DeltaTime();
  currentShakeMagnitude_ = std::max(currentShakeMagnitude_ - seconds, 0.0f);
  // Remembered before Burn, which clears fuseLit_, so that the last frame of the fuse still counts
  // as burning.
  const bool burns = fuseLit_;
  if (Burn()) {
    shoot_ = true;
    shootTime_ = 0;
    SetParticleSystems(true);
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::toySodaOpenEffect), Owner().Position(), 2);
  }
  if (burns) {
    currentShakeMagnitude_ = 0.2f * Clamp01(fuseTime_);
    Spray(sodaBuildUpVolume(fuseTime_));
  }
  if (shoot_) {
    shootTime_ += seconds;
    Spray(1);
    currentShakeMagnitude_ = 0.05f;
    // The share of the spraying time that has passed: 2 of 8 seconds give 0.25. The shader gets it
    // at the end of the frame.
    inflateAmmount_ = GetPrecentageUsed();
    if (shootTime_ > SHOOT_TIME) {
      shoot_ = false;
      used_ = true;
      resetTime_ = 0;
      SetParticleSystems(false);
    }
  }
  Refill();
  Shake(currentShakeMagnitude_);
  if (sodaBottleRenderer) sodaBottleRenderer->OwnMaterial().SetFloat("_inflateAmmount", inflateAmmount_);
}

void KitchenToySodaBottle::Refill() {
  // The time only runs while the bottle is empty, and stands still once this condition has been
  // met.
  if (used_ && (resetTime_ += Time::DeltaTime()) >= RESET_TIME) {
    used_ = false;
    resetShake_ = true;
    resetShakeTime_ = 0;
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::toySodaResetEffect), Owner().Position(), 2);
  }
  if (!resetShake_) return;
  resetShakeTime_ += Time::DeltaTime();
  currentShakeMagnitude_ = 0.11f;
  // resetTime_ has reached RESET_TIME by now, so this comes to about zero: the bottle stays at its
  // spent shape for the whole wait and springs back in one go, with a short shake.
  inflateAmmount_ = 1 - resetTime_ / RESET_TIME;
  resetShake_ = resetShakeTime_ < RESET_SHAKE_TIME;
}

void KitchenToySodaBottle::FixedTick() {
  if (!shoot_) return;
  // While it gets out of a corner its velocity is set directly, so the flying force and the
  // steering are left out.
  if (LeavesCorner()) return PushBack();
  // Half of the direction is its own and half is straight up: lying on its side, it is driven at
  // 45 degrees upwards.
  Body().AddForce((Vector2(0, 1) + Owner().Up().XY()).Normalized() * FLY_FORCE);
  AvoidWalls();
  PushBack();
}

// Its force always points up, too: where it is stuck, it makes for the middle of the picture for a while.
bool KitchenToySodaBottle::LeavesCorner() {
  static constexpr float kPatience = 0.5f, kTime = 0.9f, kSpeed = 9, kStill = 0.5f, kTurn = 8;
  const float seconds = Time::FixedDeltaTime();
  const Vector2 place = Owner().Position().XY();
  // Compares with the place one physics step ago. At a step of 0.02 seconds, less than 0.01 units
  // counts as standing still.
  const bool isStill = Distance(std::exchange(lastPlace_, place), place) < kStill * seconds;
  // One counter does two jobs. Up to 0.5 it adds up the time spent still, and goes back to zero on
  // movement, a grab or a touch; from there to 1.4 it times the escape, which nothing cuts short
  // in here.
  if (cornerTime_ <= kPatience) {
    cornerTime_ = isStill && !IsGrabbed() && !HasTouch() ? cornerTime_ + seconds : 0;
    return false;
  }
  cornerTime_ = cornerTime_ > kPatience + kTime ? 0 : cornerTime_ + seconds;
  const Vector2 way = (Game::Instance()->mainCamera->Owner().Position().XY() - place).Normalized();
  Body().SetVelocity(way * kSpeed);
  Body().SetAngularVelocity(kTurn * SignedAngle(Owner().Up(), way, {0, 0, 1}));
  return true;
}

// The longer a wall stays before it, the harder it turns.
void KitchenToySodaBottle::AvoidWalls() {
  const Vector2 up = Owner().Up().XY();
  std::array<RaycastHit2D, 4> hits;
  const int count =
      Physics2D::Raycast(Owner().Position().XY(), up, LOOK_AHEAD_DISTANCE, hits, {.layers = avoidMask});
  const bool isBlocked = std::any_of(hits.begin(), hits.begin() + count, [&](const RaycastHit2D& hit) {
    return &hit.collider->Owner() != &Owner();
  });
  if (!isBlocked) {
    stuckTime_ = 0;
    return;
  }
  const Vector2 normal = hits[0].normal;
  const float side = up.x * normal.y - up.y * normal.x;
  const float degrees = std::acos(Clamp(Dot(up, normal), -1.0f, 1.0f)) / kDegToRad;
  const float torque = side >= 0 || degrees == 0 ? -AVOID_TORQUE_FORCE : AVOID_TORQUE_FORCE;
  // The angle is between its nose and the wall's normal. Head-on, at 180 degrees, the factor is -1
  // and the torque is full; along the wall, at 90, it is zero. A wall that stays ahead for a
  // second doubles it.
  Body().AddTorque(torque * (90 - degrees) / 90 * (stuckTime_ + 1));
  stuckTime_ += Time::FixedDeltaTime();
}

void KitchenToySodaBottle::PushBack() const {
  const Vector2 mouth = shootOutTransform->Position().XY(),
                behind = mouth - Owner().Up().XY() * PUSH_BACK_DISTANCE;
  std::array<Ref<Collider2D>, 16> found;
  const int count = Physics2D::OverlapCircle(behind, 1, found, {.layers = avoidMask});
  for (int i = 0; i < count; ++i) {
    const Collider2D& other = *found[static_cast<size_t>(i)];
    // The way from the mouth is not normalized, so within the circle the force grows with
    // distance: 1.5 units away means 3000.
    if (Rigidbody2D* body = other.AttachedBody(); body && &body->Owner() != &Owner())
      body->AddForce((other.Owner().Position().XY() - mouth) * PUSH_BACK_FORCE);
  }
}

void KitchenToySodaBottle::OnContactBegin(const Contact2D& contact) {
  KitchenToyWithFuse::OnContactBegin(contact);
  const Ref<KitchenToy> other = shoot_ && contact.otherBody ? contact.otherBody->Get<KitchenToy>() : nullptr;
  // Only a spraying bottle passes the impact on, and not to members of its own group.
  if (other && (!group || other->group != group)) other->OnImpactToyGroupGroup();
}

void KitchenToySodaBottle::OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) {
  if (dragger.IsTapped()) OnImpactToyGroupGroup();
  KitchenToyWithFuse::OnDragEnd(dragPosition, dragger);
}

void KitchenToySodaBottle::OnRecycle() {
  // Ends every phase, so that it does not come out again burning or empty. fuseTime_ and
  // resetTime_ can stay, because they are zeroed when their phase begins.
  fuseLit_ = shoot_ = used_ = resetShake_ = false;
  shootTime_ = inflateAmmount_ = currentShakeMagnitude_ = 0;
  SetParticleSystems(false);
}

// --- The magnet

void KitchenToyMagnet::Fields(FieldVisitor& f) {
  KitchenToy::Fields(f);
  f("relativeJoint2D", relativeJoint2D);
}

void KitchenToyMagnet::OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) {
  KitchenToy::OnDragStart(dragPosition, dragger);
  // Weak while a finger carries it, so the joint gives way to the drag; OnDragEnd makes it a
  // thousand times stronger.
  relativeJoint2D->SetMaxForce(50);
}

void KitchenToyMagnet::OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) {
  KitchenToy::OnDragEnd(dragPosition, dragger);
  relativeJoint2D->SetMaxForce(50000);
  relativeJoint2D->SetEnabled(false);  // so that it holds on here, not where it was before
  relativeJoint2D->SetEnabled(true);
}

void KitchenToyMagnet::Tick() {
  KitchenToy::Tick();
  // Checked every frame, so a joint that OnDragEnd has switched on does not hold against whoever
  // has grabbed the magnet.
  if (IsGrabbed()) relativeJoint2D->SetEnabled(false);
}

}  // namespace Creakhall
