/*
 * Moves a body round an anchor and lets fingers disturb that. Each tick picks one source for its
 * place, the finger or the circle, lays the swing after a release over it and writes the result to
 * the transform. inOrbitPos_ is the place on the orbit, unModPos_ the place without the swing, and
 * velocity_ the leftover of drags and launches, apart from the speed along the orbit. Touch calls
 * leave clocks, direction and speed behind, which the next tick turns into motion. The manager
 * supplies the curves, keeps moves out of obstacles and finds the nearest anchor.
 */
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
  velocity_ = {};
  spring_.RestAt({});
  waggleTime_ = -1;
}

bool TopFloorOrbitObject::IsReady() const { return active_ && trans->IsActive(); }
bool TopFloorOrbitObject::IgnoresPot() const { return sinceShootOut_ < SHOOT_OUT_IGNORE_TIME; }

void TopFloorOrbitObject::LeaveOrbit() {
  if (inOrbit_ && orbitable_) orbitable_->OnOrbitEnd(*this);
  inOrbit_ = false;
}

void TopFloorOrbitObject::SetActive(bool active) {
  touch_ = nullptr;
  active_ = active;
  if (!active) {
    // Must come before orbitable_ is cleared, since LeaveOrbit reports the end to it.
    LeaveOrbit();
    orbitable_ = nullptr;
  }
}

void TopFloorOrbitObject::SetNewOrbit(SceneObject& anchor) {
  inOrbitOf = &anchor;
  inOrbit_ = true;
  // Takes over how fast it came, without a sign; dir_ 0 makes GetCurrentDir work the direction out
  // anew.
  linearVelocity_ = velocity_.Length();
  dir_ = 0;
  sinceNewOrbit_ = 0;
  inOrbitPos_ = unModPos_ = trans->Position();
  Ref<ITopFloorOrbitable> orbitable = anchor.Get<ITopFloorOrbitable>();
  orbitable_ = orbitable ? &*orbitable : nullptr;
  if (orbitable_) orbitable_->OnOrbitStart(*this);
}

void TopFloorOrbitObject::ShootUpIntoOrbit() {
  // Comes before the launch speed is set, as SetNewOrbit would turn those 25 units a second into
  // speed along the orbit. inOrbitOf must be set.
  SetNewOrbit(*inOrbitOf);
  velocity_ = {0, 25, 0};
  sinceShootOut_ = 0;
}

Vector3 TopFloorOrbitObject::Tangent() const {
  return Cross(orbitable_->GetOrbitNormal(), inOrbitPos_ - orbitable_->GetOrbitLocation()).Normalized();
}

// The way in which it came, else any.
float TopFloorOrbitObject::GetCurrentDir() {
  if (dir_ != 0 || !orbitable_) return dir_ == 0 ? 1 : dir_;
  const Vector3 way = ProjectOnPlane(velocity_, orbitable_->GetOrbitNormal());
  // Kept in dir_, so a coin toss for a body that hardly moves is made once and later calls agree.
  return dir_ = way.Length() > 0.001f ? Sign(Dot(Tangent(), way)) : Random::Value() < 0.5f ? 1 : -1;
}

// --- Every frame

void TopFloorOrbitObject::Tick() {
  const float seconds = Time::DeltaTime();
  for (float* clock :
       {&sinceTouch_, &sinceTap_, &sinceRelease_, &sinceNewOrbit_, &sinceShootOut_, &sinceSwoosh_})
    *clock += seconds;
  // The clocks above run on while inactive. A frame of no length stops here because FollowFinger
  // and Waggle divide by seconds.
  if (!active_ || seconds <= 0) return;
  if (touch_ && !touch_->Tapped())
    unModPos_ = FollowFinger(seconds);
  else if (inOrbit_ && orbitable_)
    unModPos_ = Circle(seconds);
  trans->SetPosition(Waggle(unModPos_, seconds));
  Hum();
}

void TopFloorOrbitObject::Hum() {
  // Circling itself isn't in velocity_, so this follows drags, launches and bounces.
  const float speed = velocity_.Length(), volume = inOrbitVolumeFromSpeed(speed);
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
  // Within 1.6 units, or for the first 0.4 seconds, it goes only 0.8 of the way: a finger 1 unit
  // off moves it 0.8. Once LeaveOrbit has run it follows in full until it gets a new orbit.
  if (inOrbit_ && ((finger - inOrbitPos_).Length() < DRAG_AWAY_DISTANCE || sinceTouch_ < DRAG_AWAY_TIME)) {
    target = inOrbitPos_ + (finger - inOrbitPos_) * DRAG_AWAY_PART;
  } else {
    LeaveOrbit();
    target = Manager().GetTouchPosition(*touch_) + kBelowFinger;
  }
  target = Manager().ClampTargetPosition(target, *this);
  spring_.value = unModPos_;
  const Vector3 result = Manager().ClampTargetPosition(
      spring_.Tick(target, seconds, {.stiffness = toTarget, .damping = damping}), *this);
  // Taken from the way really gone, so a release carries on with the speed of the drag.
  velocity_ = (result - unModPos_) / seconds;
  return result;
}

void TopFloorOrbitObject::SetSpeed(float seconds) {
  const float dir = GetCurrentDir(), fast = std::abs(linearVelocity_);
  // A tap wins over a fling, and both override the speed while their curves last: 0.1 seconds
  // after a tap it is 8 * 1.2 = 9.6. Afterwards it slows by the deceleration curve until the
  // default speed takes over.
  if (sinceTap_ < Manager().tapSpeed.Duration())
    linearVelocity_ = dir * Manager().tapSpeed(sinceTap_) * 1.2f;
  else if (sinceRelease_ < Manager().releaseSpeed.Duration())
    linearVelocity_ = dir * Manager().releaseSpeed(sinceRelease_) * releaseMagnitude_ * 1.2f;
  else if (fast <= DEFAULT_LINEAR_SPEED)
    linearVelocity_ = Clamp(linearVelocity_ + dir * DEFAULT_ACCELERATION * seconds, -DEFAULT_LINEAR_SPEED,
                            DEFAULT_LINEAR_SPEED);
  else
    linearVelocity_ = dir * (fast - Manager().deceleration(fast) * seconds);
}

Vector3 TopFloorOrbitObject::Circle(float seconds) {
  SetSpeed(seconds);
  const Vector3 normal = orbitable_->GetOrbitNormal(), center = orbitable_->GetOrbitLocation();
  // Speed over distance gives the turn: 1.2 at 2 units is 0.6 radians, about 34 degrees, a second.
  // The radius is the least distance used, so it doesn't whirl round when close to the centre.
  const float radius = orbitable_->GetOrbitRadius(),
              degrees = linearVelocity_ / std::max((trans->Position() - center).Length(), radius) * kRadToDeg;
  inOrbitPos_ = center + Quaternion::AngleAxis(degrees * seconds, normal) * (inOrbitPos_ - center);
  const Vector3 outwards = ProjectOnPlane(inOrbitPos_ - center, normal).Normalized();
  inOrbitPos_ =
      Lerp(inOrbitPos_, center + outwards * radius,
           seconds *
               (sinceTap_ < Manager().tapSpeed.Duration() ? 2 : Manager().intoRotationSpeed(sinceNewOrbit_)));
  velocity_ = velocity_ * (1 - std::min(seconds * DEFAULT_DAMPING, 1.0f));
  inOrbitPos_ += velocity_ * seconds;
  bool collided = false;
  const Vector3 free = Manager().ClampTargetPosition(inOrbitPos_, *this, &collided);
  if (collided) inOrbitPos_ = free;
  return inOrbitPos_;
}

// Let go after a pull up or down it swings like a spring, until it hits something.
Vector3 TopFloorOrbitObject::Waggle(const Vector3& place, float seconds) {
  if (waggleTime_ < 0) return place;
  const Curve& curve = Manager().releaseWaggle;
  const float before = curve(waggleTime_), now = curve(waggleTime_ += seconds);
  bool collided = false;
  // The curve starts at 1, which is the spot where it was let go. Released 1 unit below its place,
  // it stands 0.6 above it when the curve is at -0.6.
  const Vector3 result = Manager().ClampTargetPosition(place - releaseOffset_ * now, *this, &collided);
  if (collided) {
    inOrbitPos_ = result;
    // The swing moves against releaseOffset_ times the change of the curve, so the plus sign
    // throws it back from what it hit.
    velocity_ += releaseOffset_ * ((now - before) / seconds);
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
  unModPos_ = trans->Position();
  spring_.RestAt(unModPos_);
}

void TopFloorOrbitObject::OnTouchUpdate(const Toolkit::TouchList& touches) {
  if (!active_) return;
  if (touch_) {
    if (touch_->Ended()) Release(*std::exchange(touch_, nullptr));
    return;
  }
  if (inOrbit_ && orbitable_)
    for (const STTouch* touch : touches)
      if (touch->State == Toolkit::STTouchState::Hold) Swipe(*touch);
}

void TopFloorOrbitObject::Release(const STTouch& touch) {
  if (touch.Tapped()) {
    sinceTap_ = 0;
  } else if (inOrbit_ && orbitable_) {
    releaseOffset_ = inOrbitPos_ - trans->Position();
    const float angle = releaseOffset_.Length() > 0.01f ? Angle(releaseOffset_, {0, 1, 0}) : 0;
    // The offset points from the body back to its orbit. Within 45 degrees of straight up or down
    // it swings; otherwise it is flung that way, like a sling. A pull of 0.64 is half of 1.6 * 0.8
    // and reads the curve at 0.5.
    if (angle > RELEASE_ANGLE && angle < 180 - RELEASE_ANGLE) {
      dir_ = Sign(Dot(Tangent(), releaseOffset_));
      releaseMagnitude_ =
          Manager().releaseMagnitude(releaseOffset_.Length() / (DRAG_AWAY_DISTANCE * DRAG_AWAY_PART));
      inOrbitPos_ = trans->Position();
      sinceRelease_ = 0;
    } else {
      waggleTime_ = 0;
    }
  } else {
    SetNewOrbit(Manager().GetClosestOrbitable(touch));
    const float speed = velocity_.Length(), volume = swoshVolumeFromSpeed(speed);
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
  // Takes the nearest point of the finger's whole path, so a quick swipe that jumps over the body
  // still counts. The max avoids a division by zero.
  const Vector3 way = now - before, nearest = before + way * Clamp01(Dot(trans->Position() - before, way) /
                                                                     std::max(way.SqrLength(), 0.0001f));
  if (way.Length() < 0.02f || Distance(nearest, trans->Position()) > objectRadius) return;
  // Only the part along the orbit counts: 0.1 units that way add 1 unit a second.
  const float pushed = linearVelocity_ + SWIPE_ACCERLEATION * Dot(way, Tangent());
  dir_ = Sign(pushed);
  linearVelocity_ = Clamp(pushed, -SWIPE_MAX_SPEED, SWIPE_MAX_SPEED);
}

// --- What is in the way

Vector3 TopFloorOrbitManager::GetTouchPosition(const Toolkit::STTouch& touch) const {
  Vector3 position = TouchAtZ(touch, dragPlane->Position().z);
  position.z += GetDepthAt(position);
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
    // Two radii of 0.5 at a distance of 0.8 overlap by 0.2, and it is pushed out by that much.
    if (const float overlap = body->orbit.objectRadius + radius - away.Length(); overlap > 0) {
      position += away.Normalized() * overlap;
      hit = true;
    }
  }
  for (const Ref<TopFloorMonster>& traveller : room.travellersManager->travellers)
    position = Collide(*traveller->monsterCollider, position, from, radius, hit);
  if (!room.fruitPotObjectManager->IsShootingOut() && !moving.IgnoresPot())
    position = Collide(*room.fruitPot->potCollider, position, from, radius, hit);
  // The table comes last so that no earlier push can leave it below the top.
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
  // A ray along the way catches a fast move that would pass right through; the check below catches
  // a place that is merely too near.
  if (collider.Raycast({from, way.Normalized()}, way.Length(), hit))
    return collided = true, hit.point + hit.normal * radius;
  const Vector3 nearest = collider.ClosestPoint(to), away = to - nearest;
  if (away.Length() > radius || away.Length() < 0.0001f) return to;
  return collided = true, nearest + away.Normalized() * radius;
}

SceneObject& TopFloorOrbitManager::GetClosestOrbitable(const Toolkit::STTouch& touch) const {
  TopFloor& room = TopFloor::Here();
  // The pot makes sure the list isn't empty, and being first it wins a tie.
  std::vector<ITopFloorOrbitable*> all{&*room.fruitPot};
  for (const Ref<TopFloorMonster>& traveller : room.travellersManager->travellers) all.push_back(&*traveller);
  auto distance = [&](const ITopFloorOrbitable* one) {
    return Distance(one->GetOrbitLocation(), TouchAtZ(touch, one->GetOrbitLocation().z));
  };
  return (*std::ranges::min_element(all, {}, distance))->GetOrbitable();
}

}  // namespace Creakhall
