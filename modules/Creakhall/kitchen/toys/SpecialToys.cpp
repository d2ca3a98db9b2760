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
  _graphicsOrigLocalPos = graphicsPivot->LocalPosition();
}

void KitchenToyWithFuse::LiteFuse() {
  if (_fuseLit) return;
  _fuseLit = true;
  _fuseTime = 0;
}

void KitchenToyWithFuse::OnToyImpact(bool) { LiteFuse(); }

void KitchenToyWithFuse::SetParticleSystems(bool play) const {
  for (const Ref<ParticleSystem>& system : particles) play ? system->Play() : system->Stop();
}

bool KitchenToyWithFuse::Burn() {
  if (!_fuseLit) return false;
  _fuseTime += Time::DeltaTime();
  if (_fuseTime < FUSE_TIME) return false;
  _fuseLit = false;
  return true;
}

void KitchenToyWithFuse::Shake(float strength) const {
  const Vector3 way = strength > 0 ? Random::InsideSphere() * strength : Vector3();
  graphicsPivot->SetLocalPosition(_graphicsOrigLocalPos + way);
}

// --- The cracker

void KitchenToyCracker::Fields(FieldVisitor& f) {
  KitchenToyWithFuse::Fields(f);
  f("explosionLayers", explosionLayers), f("particles", particles);
}

void KitchenToyCracker::Tick() {
  KitchenToyWithFuse::Tick();
  const bool goesOff = Burn();
  Shake(_fuseLit ? 0.2f * Clamp01(_fuseTime) : 0);
  if (goesOff) BlowUp();
}

void KitchenToyCracker::BlowUp() {
  const auto before = group;
  DisconnectFromJoints();
  const Vector2 at = Owner().Position().XY();
  std::array<Ref<Collider2D>, 32> found;
  const int count = Physics2D::OverlapCircle(at, EXPLOSION_RADIUS, found, {.layers = explosionLayers});
  for (int i = 0; i < count; ++i) {
    const Ref<Rigidbody2D> body(found[static_cast<size_t>(i)]->AttachedBody());
    if (!body || body == &Body()) continue;
    const Vector2 way = found[static_cast<size_t>(i)]->Owner().Position().XY() - at;
    body->AddForceAtPosition(way.Normalized() * EXPLOSION_FORCE, at, ForceMode2D::kImpulse);
    const Ref<KitchenToy> other = body->Get<KitchenToy>();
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

void KitchenToyCracker::OnToyImpact(bool pulled) { pulled ? BlowUp() : LiteFuse(); }

// --- The bottle

void KitchenToySodaBottle::Fields(FieldVisitor& f) {
  KitchenToyWithFuse::Fields(f);
  f("shootOutTransform", shootOutTransform), f("sodaBottleRenderer", sodaBottleRenderer);
  f("avoidMask", avoidMask), f("sodaBuildUpVolume", sodaBuildUpVolume), f("particles", particles);
}

void KitchenToySodaBottle::LiteFuse() {
  if (!_shoot && !_used) KitchenToyWithFuse::LiteFuse();
}

void KitchenToySodaBottle::Spray(float volume) {
  _sodaLoop = AudioManager::PlayLoop(Sound(&KitchenAudioHub::toySodaSprayLoop), _sodaLoop, Owner().Position(),
                                     volume, 1);
}

void KitchenToySodaBottle::Tick() {
  KitchenToyWithFuse::Tick();
  const float seconds = Time::DeltaTime();
  _currentShakeMagnitude = std::max(_currentShakeMagnitude - seconds, 0.0f);
  const bool burns = _fuseLit;
  if (Burn()) {
    _shoot = true;
    _shootTime = 0;
    SetParticleSystems(true);
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::toySodaOpenEffect), Owner().Position(), 2);
  }
  if (burns) {
    _currentShakeMagnitude = 0.2f * Clamp01(_fuseTime);
    Spray(sodaBuildUpVolume(_fuseTime));
  }
  if (_shoot) {
    _shootTime += seconds;
    Spray(1);
    _currentShakeMagnitude = 0.05f;
    _inflateAmmount = GetPrecentageUsed();
    if (_shootTime > SHOOT_TIME) {
      _shoot = false;
      _used = true;
      _resetTime = 0;
      SetParticleSystems(false);
    }
  }
  Refill();
  Shake(_currentShakeMagnitude);
  if (sodaBottleRenderer) sodaBottleRenderer->OwnMaterial().SetFloat("_inflateAmmount", _inflateAmmount);
}

void KitchenToySodaBottle::Refill() {
  if (_used && (_resetTime += Time::DeltaTime()) >= RESET_TIME) {
    _used = false;
    _resetShake = true;
    _resetShakeTime = 0;
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::toySodaResetEffect), Owner().Position(), 2);
  }
  if (!_resetShake) return;
  _resetShakeTime += Time::DeltaTime();
  _currentShakeMagnitude = 0.11f;
  _inflateAmmount = 1 - _resetTime / RESET_TIME;
  _resetShake = _resetShakeTime < RESET_SHAKE_TIME;
}

void KitchenToySodaBottle::FixedTick() {
  if (!_shoot) return;
  Body().AddForce((Vector2(0, 1) + Owner().Up().XY()).Normalized() * FLY_FORCE);
  AvoidWalls();
  PushBack();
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
    _stuckTime = 0;
    return;
  }
  const Vector2 normal = hits[0].normal;
  const float side = up.x * normal.y - up.y * normal.x;
  const float degrees = std::acos(Clamp(Dot(up, normal), -1.0f, 1.0f)) / kDegToRad;
  const float torque = side >= 0 || degrees == 0 ? -AVOID_TORQUE_FORCE : AVOID_TORQUE_FORCE;
  Body().AddTorque(torque * (90 - degrees) / 90 * (_stuckTime + 1));
  _stuckTime += Time::FixedDeltaTime();
}

void KitchenToySodaBottle::PushBack() const {
  const Vector2 mouth = shootOutTransform->Position().XY(),
                behind = mouth - Owner().Up().XY() * PUSH_BACK_DISTANCE;
  std::array<Ref<Collider2D>, 16> found;
  const int count = Physics2D::OverlapCircle(behind, 1, found, {.layers = avoidMask});
  for (int i = 0; i < count; ++i) {
    const Collider2D& other = *found[static_cast<size_t>(i)];
    if (Rigidbody2D* body = other.AttachedBody(); body && &body->Owner() != &Owner())
      body->AddForce((other.Owner().Position().XY() - mouth) * PUSH_BACK_FORCE);
  }
}

void KitchenToySodaBottle::OnContactBegin(const Contact2D& contact) {
  KitchenToyWithFuse::OnContactBegin(contact);
  const Ref<KitchenToy> other = _shoot && contact.otherBody ? contact.otherBody->Get<KitchenToy>() : nullptr;
  if (other && (!group || other->group != group)) other->OnImpactToyGroupGroup();
}

void KitchenToySodaBottle::OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) {
  if (dragger.IsTapped()) OnImpactToyGroupGroup();
  KitchenToyWithFuse::OnDragEnd(dragPosition, dragger);
}

void KitchenToySodaBottle::OnRecycle() {
  _fuseLit = _shoot = _used = _resetShake = false;
  _shootTime = _inflateAmmount = _currentShakeMagnitude = 0;
  SetParticleSystems(false);
}

// --- The magnet

void KitchenToyMagnet::Fields(FieldVisitor& f) {
  KitchenToy::Fields(f);
  f("relativeJoint2D", relativeJoint2D);
}

void KitchenToyMagnet::OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) {
  KitchenToy::OnDragStart(dragPosition, dragger);
  relativeJoint2D->SetMaxForce(50);
}

void KitchenToyMagnet::OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) {
  KitchenToy::OnDragEnd(dragPosition, dragger);
  relativeJoint2D->SetMaxForce(50000);
}

}  // namespace Creakhall
