#include "modules/Creakhall/topfloor/Orbits.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"

using namespace engine;

namespace Creakhall {

static TopFloorOrbitManager& Manager() { return *TopFloor::Here().orbitManager; }

// --- Whom it circles

void TopFloorOrbitObject::Reset() {
  inOrbitOf = startInOrbitOf_;
  touch_ = nullptr;
  _velocity = {};
  _spring.RestAt({});
  waggleTime_ = -1;
}

bool TopFloorOrbitObject::IsReady() const { return _active && trans->IsActive(); }
bool TopFloorOrbitObject::IgnoresPot() const { return sinceShootOut_ < SHOOT_OUT_IGNORE_TIME; }

void TopFloorOrbitObject::LeaveOrbit() {
  if (_inOrbit && _orbitable) _orbitable->OnOrbitEnd(*this);
  _inOrbit = false;
}

void TopFloorOrbitObject::SetActive(bool active) {
  touch_ = nullptr;
  _active = active;
  if (!active) {
    LeaveOrbit();
    _orbitable = nullptr;
  }
}

void TopFloorOrbitObject::SetNewOrbit(SceneObject& anchor) {
  inOrbitOf = &anchor;
  _inOrbit = true;
  _linearVelocity = _velocity.Length();
  _dir = 0;
  sinceNewOrbit_ = 0;
  _inOrbitPos = _unModPos = trans->Position();
  Ref<ITopFloorOrbitable> orbitable = anchor.Get<ITopFloorOrbitable>();
  _orbitable = orbitable ? &*orbitable : nullptr;
  if (_orbitable) _orbitable->OnOrbitStart(*this);
}

void TopFloorOrbitObject::ShootUpIntoOrbit() {
  SetNewOrbit(*inOrbitOf);
  _velocity = {0, 25, 0};
  sinceShootOut_ = 0;
}

Vector3 TopFloorOrbitObject::Tangent() const {
  return Cross(_orbitable->GetOrbitNormal(), _inOrbitPos - _orbitable->GetOrbitLocation()).Normalized();
}

// The way in which it came, else any.
float TopFloorOrbitObject::GetCurrentDir() {
  if (_dir != 0 || !_orbitable) return _dir == 0 ? 1 : _dir;
  const Vector3 way = ProjectOnPlane(_velocity, _orbitable->GetOrbitNormal());
  return _dir = way.Length() > 0.001f ? Sign(Dot(Tangent(), way)) : Random::Value() < 0.5f ? 1 : -1;
}

// --- Every frame

void TopFloorOrbitObject::Tick() {
  const float seconds = Time::DeltaTime();
  for (float* clock :
       {&sinceTouch_, &sinceTap_, &sinceRelease_, &sinceNewOrbit_, &sinceShootOut_, &sinceSwoosh_})
    *clock += seconds;
  if (!_active || seconds <= 0) return;
  if (touch_ && !touch_->Tapped())
    _unModPos = FollowFinger(seconds);
  else if (_inOrbit && _orbitable)
    _unModPos = Circle(seconds);
  trans->SetPosition(Waggle(_unModPos, seconds));
  Hum();
}

void TopFloorOrbitObject::Hum() {
  const float speed = _velocity.Length(), volume = inOrbitVolumeFromSpeed(speed);
  if (volume > 0)
    orbitSource_ =
        AudioManager::PlayLoop(FruitPotSound(&TopFloorFruitPotSoundFx::planting_genericPlanet_orbitLoop),
                               orbitSource_, trans->Position(), volume, inOrbitPitchFromSpeed(speed));
}

// On its orbit it stretches towards the finger; farther away it lets go.
Vector3 TopFloorOrbitObject::FollowFinger(float seconds) {
  static const Vector3 kBelowFinger{0, -0.75f, 0};
  const Vector3 finger = TouchAtZ(*touch_, trans->Position().z) + kBelowFinger;
  Vector3 target;
  if (_inOrbit && ((finger - _inOrbitPos).Length() < DRAG_AWAY_DISTANCE || sinceTouch_ < DRAG_AWAY_TIME)) {
    target = _inOrbitPos + (finger - _inOrbitPos) * DRAG_AWAY_PART;
  } else {
    LeaveOrbit();
    target = Manager().GetTouchPosition(*touch_) + kBelowFinger;
  }
  target = Manager().ClampTargetPosition(target, *this);
  _spring.value = _unModPos;
  const Vector3 result = Manager().ClampTargetPosition(
      _spring.Tick(target, seconds, {.stiffness = toTarget, .damping = damping}), *this);
  _velocity = (result - _unModPos) / seconds;
  return result;
}

void TopFloorOrbitObject::SetSpeed(float seconds) {
  const float dir = GetCurrentDir(), fast = std::abs(_linearVelocity);
  if (sinceTap_ < Manager().tapSpeed.Duration())
    _linearVelocity = dir * Manager().tapSpeed(sinceTap_) * 1.2f;
  else if (sinceRelease_ < Manager().releaseSpeed.Duration())
    _linearVelocity = dir * Manager().releaseSpeed(sinceRelease_) * releaseMagnitude_ * 1.2f;
  else if (fast <= DEFAULT_LINEAR_SPEED)
    _linearVelocity = Clamp(_linearVelocity + dir * DEFAULT_ACCELERATION * seconds, -DEFAULT_LINEAR_SPEED,
                            DEFAULT_LINEAR_SPEED);
  else
    _linearVelocity = dir * (fast - Manager().deceleration(fast) * seconds);
}

Vector3 TopFloorOrbitObject::Circle(float seconds) {
  SetSpeed(seconds);
  const Vector3 normal = _orbitable->GetOrbitNormal(), center = _orbitable->GetOrbitLocation();
  const float radius = _orbitable->GetOrbitRadius(),
              degrees = _linearVelocity / std::max((trans->Position() - center).Length(), radius) * kRadToDeg;
  _inOrbitPos = center + Quaternion::AngleAxis(degrees * seconds, normal) * (_inOrbitPos - center);
  const Vector3 outwards = ProjectOnPlane(_inOrbitPos - center, normal).Normalized();
  _inOrbitPos =
      Lerp(_inOrbitPos, center + outwards * radius,
           seconds *
               (sinceTap_ < Manager().tapSpeed.Duration() ? 2 : Manager().intoRotationSpeed(sinceNewOrbit_)));
  _velocity = _velocity * (1 - std::min(seconds * DEFAULT_DAMPING, 1.0f));
  _inOrbitPos += _velocity * seconds;
  bool collided = false;
  const Vector3 free = Manager().ClampTargetPosition(_inOrbitPos, *this, &collided);
  if (collided) _inOrbitPos = free;
  return _inOrbitPos;
}

// Let go after a pull up or down it swings like a spring, until it hits something.
Vector3 TopFloorOrbitObject::Waggle(const Vector3& place, float seconds) {
  if (waggleTime_ < 0) return place;
  const Curve& curve = Manager().releaseWaggle;
  const float before = curve(waggleTime_), now = curve(waggleTime_ += seconds);
  bool collided = false;
  const Vector3 result = Manager().ClampTargetPosition(place - _releaseOffset * now, *this, &collided);
  if (collided) {
    _inOrbitPos = result;
    _velocity += _releaseOffset * ((now - before) / seconds);
  }
  if (collided || waggleTime_ >= curve.Duration()) waggleTime_ = -1;
  return result;
}

// --- Fingers

void TopFloorOrbitObject::OnTouchStart(STTouch& touch) {
  if (touch_) return;
  touch.Used = true;
  touch_ = &touch;
  sinceTouch_ = 0;
  _unModPos = trans->Position();
  _spring.RestAt(_unModPos);
}

void TopFloorOrbitObject::OnTouchUpdate(const Toolkit::TouchList& touches) {
  if (!_active) return;
  if (touch_) {
    if (touch_->Ended()) Release(*std::exchange(touch_, nullptr));
    return;
  }
  if (_inOrbit && _orbitable)
    for (const STTouch* touch : touches)
      if (touch->State == Toolkit::STTouchState::Hold) Swipe(*touch);
}

void TopFloorOrbitObject::Release(const STTouch& touch) {
  if (touch.Tapped()) {
    sinceTap_ = 0;
  } else if (_inOrbit && _orbitable) {
    _releaseOffset = _inOrbitPos - trans->Position();
    const float angle = _releaseOffset.Length() > 0.01f ? Angle(_releaseOffset, {0, 1, 0}) : 0;
    if (angle > RELEASE_ANGLE && angle < 180 - RELEASE_ANGLE) {
      _dir = Sign(Dot(Tangent(), _releaseOffset));
      releaseMagnitude_ =
          Manager().releaseMagnitude(_releaseOffset.Length() / (DRAG_AWAY_DISTANCE * DRAG_AWAY_PART));
      _inOrbitPos = trans->Position();
      sinceRelease_ = 0;
    } else {
      waggleTime_ = 0;
    }
  } else {
    SetNewOrbit(Manager().GetClosestOrbitable(touch));
    const float speed = _velocity.Length(), volume = swoshVolumeFromSpeed(speed);
    if (volume <= 0 || sinceSwoosh_ < 0.1f) return;
    sinceSwoosh_ = 0;
    AudioManager::PlayEffect(FruitPotSound(&TopFloorFruitPotSoundFx::planting_genericPlanet_moveSwooshEffect),
                             0.0f, volume, swoshPitchFromSpeed(speed));
  }
}

// A finger that passes takes it along.
void TopFloorOrbitObject::Swipe(const STTouch& touch) {
  const float z = trans->Position().z;
  const Vector3 now = TouchAtZ(touch, z),
                before = Toolkit::WhereRayMeets(Game::Instance()->mainCamera->ScreenRay(touch.PrevPosition),
                                                Plane({0, 0, 1}, {0, 0, z}));
  const Vector3 way = now - before, nearest = before + way * Clamp01(Dot(trans->Position() - before, way) /
                                                                     std::max(way.SqrLength(), 0.0001f));
  if (way.Length() < 0.02f || Distance(nearest, trans->Position()) > objectRadius) return;
  const float pushed = _linearVelocity + SWIPE_ACCERLEATION * Dot(way, Tangent());
  _dir = Sign(pushed);
  _linearVelocity = Clamp(pushed, -SWIPE_MAX_SPEED, SWIPE_MAX_SPEED);
}

// --- What is in the way

Vector3 TopFloorOrbitManager::GetTouchPosition(const Toolkit::STTouch& touch) const {
  Vector3 position = TouchAtZ(touch, dragPlane->Position().z);
  position.z += dragPlaneCurver(std::abs(position.x)) * dragPlaneVerticalCurver(position.y);
  return position;
}

Vector3 TopFloorOrbitManager::ClampTargetPosition(Vector3 position, TopFloorOrbitObject& moving,
                                                  bool* collided) const {
  TopFloor& room = TopFloor::Here();
  const Vector3 from = moving.trans->Position();
  const float radius = moving.objectRadius;
  bool hit = false;
  for (const Ref<TopFloorFruitPotAstronomicalBody>& body : room.fruitPotObjectManager->bodies) {
    if (&body->orbit == &moving || !body->orbit.IsReady()) continue;
    const Vector3 away = position - body->Owner().Position();
    if (const float overlap = body->orbit.objectRadius + radius - away.Length(); overlap > 0) {
      position += away.Normalized() * overlap;
      hit = true;
    }
  }
  for (const Ref<TopFloorMonster>& traveller : room.travellersManager->travellers)
    position = Collide(*traveller->monsterCollider, position, from, radius, hit);
  if (!room.fruitPotObjectManager->IsShootingOut() && !moving.IgnoresPot())
    position = Collide(*room.fruitPot->potCollider, position, from, radius, hit);
  const float lowest = TopFloor::Table().Position().y + radius;
  if (position.y < lowest) {
    position.y = lowest;
    hit = true;
  }
  if (collided) *collided = hit;
  return position;
}

Vector3 TopFloorOrbitManager::Collide(const Collider3D& collider, const Vector3& to, const Vector3& from,
                                      float radius, bool& collided) const {
  const Vector3 way = to - from;
  if (!collider.Owner().IsActive() || way.Length() < 0.01f) return to;
  RaycastHit3D hit;
  if (collider.Raycast({from, way.Normalized()}, way.Length(), hit))
    return collided = true, hit.point + hit.normal * radius;
  const Vector3 nearest = collider.ClosestPoint(to), away = to - nearest;
  if (away.Length() > radius || away.Length() < 0.0001f) return to;
  return collided = true, nearest + away.Normalized() * radius;
}

SceneObject& TopFloorOrbitManager::GetClosestOrbitable(const Toolkit::STTouch& touch) const {
  TopFloor& room = TopFloor::Here();
  std::vector<ITopFloorOrbitable*> all{&*room.fruitPot};
  for (const Ref<TopFloorMonster>& traveller : room.travellersManager->travellers) all.push_back(&*traveller);
  auto distance = [&](const ITopFloorOrbitable* one) {
    return Distance(one->GetOrbitLocation(), TouchAtZ(touch, one->GetOrbitLocation().z));
  };
  return (*std::ranges::min_element(all, {}, distance))->GetOrbitable();
}

}  // namespace Creakhall
