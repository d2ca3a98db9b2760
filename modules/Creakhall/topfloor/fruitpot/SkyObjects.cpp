/*
 * Moves what a pot throws into the air. The manager shoots the bodies out one after the other and
 * hands each over to its orbit, while the cloud starts with SpawnAt and steers itself through its
 * states until it is high enough to be dead. A new touch goes through the manager to one object,
 * which keeps it until it ends or is released. The rain is a single particle system from the hub,
 * not a part of the cloud, so the manager fades it each frame even when the cloud is switched off.
 */
#include "modules/Creakhall/topfloor/fruitpot/SkyObjects.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouchState;
using Fx = Creakhall::TopFloorFruitPotSoundFx;

namespace Creakhall {

static ParticleSystem& RainDrops() { return *TopFloor::Here().particlesHub->fruitPotParticles.rainParticles; }
static Vector3 Hole() { return TopFloor::Here().fruitPot->pot.spawnPivot->Position(); }

// --- What they share

void TopFloorFruitPotObject::_Setup() {
  // The pose is noted before the base setup runs, so nothing done there can slip into what Reset
  // puts back. The hiding and appearing curves multiply the scale noted here.
  initPosition_ = Owner().LocalPosition();
  initRotation_ = Owner().LocalRotation();
  initScale_ = Owner().LocalScale();
  MasterBehaviour::_Setup();
}

void TopFloorFruitPotObject::_Tick() {
  MasterBehaviour::_Tick();
  shadow_.Tick(Owner(), shadowSize, TopFloor::ShadowPlane());
}

void TopFloorFruitPotObject::ReleaseTouch() {
  // The touch is cleared before OnTouchEnd is called, so HasTouch() is already false in there and
  // a second release does nothing.
  if (Ref<STTouch> touch = std::exchange(touch_, nullptr)) OnTouchEnd(*touch);
}

void TopFloorFruitPotObject::Reset() {
  // Dropped without OnTouchEnd, so a reset plays no release effect. Who wants one has to call
  // ReleaseTouch first.
  touch_ = nullptr;
  Owner().SetLocalPosition(initPosition_);
  Owner().SetLocalRotation(initRotation_);
  Owner().SetLocalScale(initScale_);
}

void TopFloorFruitPotObject::OnTouch(const Toolkit::TouchList&) {
  if (touch_ && touch_->Ended()) ReleaseTouch();
}

bool TopFloorFruitPotObject::IsInterestedInTouch(const STTouch& touch, float& distance) const {
  if (touch_) return false;
  // Measured at the object's own depth and to the collider's bounds, not to its middle. The bounds
  // give the square, hence the root: 0.81 becomes 0.9 and is near enough, 1.44 becomes 1.2 and is
  // not.
  distance = std::sqrt(touchCollider->GetBounds().SqrDistance(TouchAtZ(touch, Owner().Position().z)));
  return distance < 1;
}

// --- Planet, sun and moon

void TopFloorFruitPotAstronomicalBody::Fields(FieldVisitor& f) {
  TopFloorFruitPotObject::Fields(f);
  f("isPlantable", isPlantable), f("orbit", orbit), f("touchPressEffect", touchPressEffect);
  f("touchReleaseEffect", touchReleaseEffect);
}

void TopFloorFruitPotAstronomicalBody::OnTouchStart(STTouch& touch) {
  orbit.OnTouchStart(touch);
  TopFloorParticlesHub::PlayAt(TopFloor::Here().fruitPotObjectManager->touchParticleSystems,
                               Owner().Position());
  AudioManager::PlayEffect(touchPressEffect, &touch);
}

void TopFloorFruitPotAstronomicalBody::OnTouchEnd(STTouch& touch) {
  AudioManager::PlayEffect(touchReleaseEffect, &touch);
}

void TopFloorFruitPotAstronomicalBody::OnTouch(const Toolkit::TouchList& touches) {
  // The base goes first and lets go of a touch that has ended. The orbit then gets the whole list,
  // whether this body is held or not.
  TopFloorFruitPotObject::OnTouch(touches);
  orbit.OnTouchUpdate(touches);
}

void TopFloorFruitPotAstronomicalBody::OnPlantStart() {
  // A hand still on it is let go first, with the release effect, and from then on isPlanted_
  // refuses new touches until OnPlantEnd or Reset.
  ReleaseTouch();
  orbit.SetActive(false);
  isPlanted_ = true;
}
void TopFloorFruitPotAstronomicalBody::OnPlantEnd() {
  isPlanted_ = false;
  orbit.SetActive(true);
  orbit.ShootUpIntoOrbit();
}

void TopFloorFruitPotAstronomicalBody::Tick() {
  static constexpr float DISAPEAR_TIME = 0.85f;
  if (!IsHiding()) return;
  // The flash comes once, in the frame whose step crosses its moment. The curve runs 0.4 s, so
  // that moment is 0.34 s: a frame from 0.33 to 0.35 plays it, the next one starts behind it.
  const float longest = hideScale.Duration(), flash = DISAPEAR_TIME * longest,
              before = std::exchange(hideTime_, hideTime_ + Time::DeltaTime());
  Owner().SetLocalScale(initScale_ * hideScale(hideTime_));
  if (before < flash && hideTime_ >= flash)
    TopFloor::Here().fruitPotObjectManager->PlayDisapearParticle(Owner().Position());
  if (hideTime_ > longest) Owner().SetActive(false);
}

// Sparks behind it while it is moved by hand, and for a while after that and after each new orbit.
void TopFloorFruitPotAstronomicalBody::LateTick() {
  static constexpr float kAfterOrbit = 3, kAfterDrag = 1.5f;  // seconds
  // Made on the first late tick, so Hide or Reset may come before there is a trail. That is why
  // StopParticles tests for it.
  if (!trail_) {
    trail_ =
        Instantiate(&TopFloor::Here().particlesHub->fruitPotParticles.planetTrailParticlesTemplate->Owner())
            ->Get<ParticleSystem>();
    trail_->Stop();
  }
  trail_->Owner().SetPosition(Owner().Position());
  if (const bool dragged = HasTouch(); std::exchange(isDragged_, dragged) != dragged) {
    if (dragged)
      trail_->Play();
    else
      trail_->Emit(5);
  }
  if (const bool inOrbit = orbit.IsInOrbit(); std::exchange(isInOrbit_, inOrbit) != inOrbit) {
    trail_->Emit(inOrbit ? 10 : 5);
    // Entering and leaving the orbit both set the clock to 3 s. Nothing starts the trail here
    // beyond the burst; the clock just decides when it is stopped.
    trailTime_ = kAfterOrbit;
  }
  if (isDragged_) {
    // The clock stands still while the body is held. 3 s left over from an orbit change are still
    // 3 s on release, and anything below 1.5 s is raised to that.
    trailTime_ = std::max(trailTime_, kAfterDrag);
  } else if (trailTime_ > 0) {
    trailTime_ -= Time::DeltaTime();
    if (trailTime_ <= 0) trail_->Stop();
  }
}

void TopFloorFruitPotAstronomicalBody::StopParticles() {
  if (trail_) trail_->Stop();
}

void TopFloorFruitPotAstronomicalBody::Reset() {
  TopFloorFruitPotObject::Reset();
  StopParticles();
  isPlanted_ = false;
  hideTime_ = -1;
  trailTime_ = 0;
  orbit.SetActive(false);
  orbit.Reset();
}

// Who holds it stops the seed; the ring goes on.
void TopFloorPlanetRotation::Tick() {
  static constexpr float ACCELERATION = 90, DECELERATION = 180, MAX_SPEED = 90;  // degrees
  const float seconds = Time::DeltaTime(), time = static_cast<float>(Time::Now());
  const bool touched = body_->orbit.IsTouched();
  // The seed needs a second to reach full speed from rest, and half a second to stop from it. The
  // ring's speed is left as it is during a touch, so a ring that was still speeding up stays that
  // slow.
  seedSpeed_ =
      MoveTowards(seedSpeed_, touched ? 0 : MAX_SPEED, (touched ? DECELERATION : ACCELERATION) * seconds);
  if (!touched) ringSpeed_ = MoveTowards(ringSpeed_, MAX_SPEED, ACCELERATION * seconds);
  seedRocks_ = MoveTowards(seedRocks_, touched ? 0.1f : 0.15f, seconds);
  ringRocks_ = MoveTowards(ringRocks_, touched ? 0.1f : 0.5f, seconds);
  seedAngle_ = Repeat(seedAngle_ + seedSpeed_ * seconds, 360);
  ringAngle_ = Repeat(ringAngle_ + ringSpeed_ * seconds, 360);
  // Leans the upright axis towards a point on a circle, so a running angle makes it circle like a
  // spinning top. The radius sets the lean: 0.1 is about 6 degrees, 0.5 about 27.
  auto tilt = [](float degrees, float radius) {
    const float angle = degrees * kDegToRad;
    return Quaternion::FromTo({0, 1, 0}, {radius * std::cos(angle), 1, radius * std::sin(angle)});
  };
  // The spin stands on the right, so the seed turns about its own axis and is leaned afterwards.
  // Swapped, it would swing around the upright axis instead.
  seedPivot->SetRotation(tilt(-seedRockAngle_(0.5f * time), seedRocks_) *
                         Quaternion::AngleAxis(seedAngle_, {0, 1, 0}));
  seedPivot->SetLocalPosition({0, seedHoverPosition_(0.2f * time) * 0.05f, 0});
  ringPivot->SetRotation(tilt(ringRockAngle_(0.5f * time), ringRocks_) *
                         Quaternion::AngleAxis(-ringAngle_, {0, 1, 0}));
}

// --- The cloud

void TopFloorFruitPotCloud::Fields(FieldVisitor& f) {
  TopFloorFruitPotObject::Fields(f);
  f("blobs", blobs), f("rainParticlesPivot", rainParticlesPivot);
  f("shakeFactorToCloudColorGradient", shakeFactorToCloudColorGradient);
}

void TopFloorFruitPotCloud::Setup() {
  // Rate and width are kept as they were at the start, because SetRainStrength overwrites both.
  // Scaling the current values would shrink the rain further with each call.
  rainRate_ = RainDrops().emission.rateOverTime.Multiplier();
  rainWidth_ = RainDrops().shape.scale.x;
  for (const Ref<SceneObject>& blob : blobs) {
    // Homes are local and are later read as offsets from the cloud itself, which fits blobs that
    // hang directly under it. Places are in the world, so that the blobs can lag behind.
    homes_.push_back(blob->LocalPosition());
    places_.push_back(blob->Position());
  }
}

void TopFloorFruitPotCloud::SpawnAt(const Vector3& position, const Vector3& direction) {
  Owner().SetActive(true);
  state_ = State::Appear;
  start_ = position;
  way_ = direction;
  time_ = shake_ = shownShake_ = keepShake_ = rise_ = 0;
  rained_ = false;
  velocity_ = {};
  Owner().SetPosition(position);
  // Without this the blobs would come trailing in from where the last cloud left them. A rain that
  // still fades is not cut off here; the new cloud waits for it in Rain.
  for (Vector3& place : places_) place = position;
}

void TopFloorFruitPotCloud::Disappear() {
  if (state_ == State::Dead) return;
  ReleaseTouch();
  state_ = State::Disappearing;
  LeaveRain();
}

void TopFloorFruitPotCloud::Reset() {
  TopFloorFruitPotObject::Reset();
  EndRain();
}

void TopFloorFruitPotCloud::OnTouchStart(STTouch& touch) {
  // A grab also ends the flight out of the pot, since Tick moves the cloud along the curve in the
  // Appear state alone. The touch counts as a full shake that holds for 2 s, so holding it is
  // enough for rain.
  state_ = State::Interacted;
  shake_ = 1;
  keepShake_ = 2;
  // Starts the comparison at this finger; otherwise the first Follow would take the way from an
  // older touch for a wild shake.
  fingerBefore_ = TopFloor::Here().fruitPotObjectManager->TouchToPosition(touch);
  fingerVelocity_ = {};
  AudioManager::PlayEffect(FruitPotSound(&Fx::planting_cloudTouchPressEffect), &touch);
}

void TopFloorFruitPotCloud::OnTouchEnd(STTouch& touch) {
  AudioManager::PlayEffect(FruitPotSound(&Fx::planting_cloudTouchReleaseEffect), &touch);
}

void TopFloorFruitPotCloud::Tick() {
  if (state_ == State::Dead) return;
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  Owner().SetLocalScale(initScale_ * appearScaleCurve(time_));
  if (state_ == State::Appear) {
    Owner().SetPosition(start_ + way_ * appearOffsetCurve_(time_));
    if (time_ > appearOffsetCurve_.Duration()) state_ = State::Interacted;
  } else if (touch_) {
    Follow(seconds);
  } else {
    Drift(seconds);
  }
  Rain(seconds);
  MoveBlobs(seconds);
  // Height ends it in whatever state it is. The state changes before the object is switched off,
  // so FadeRain lets the remaining rain drift on by itself instead of pinning it to the cloud.
  if (Owner().Position().y < 8.5f) return;
  state_ = State::Dead;
  LeaveRain();
  Owner().SetActive(false);
}

// Shaken to and fro it gets darker, and rains on.
void TopFloorFruitPotCloud::Follow(float seconds) {
  // No time has passed, for example while the game is paused, and the speed below would divide by
  // zero.
  if (seconds <= 0) return;
  const Vector3 finger = TopFloor::Here().fruitPotObjectManager->TouchToPosition(*touch_),
                speed = (finger - fingerBefore_) / seconds;
  // Compares this frame's speed with the last one's. Below 0 the finger turned back, a small
  // positive value is a slow creep, and above 1000 it is very fast, such as 32 units a second
  // twice in the same direction. A finger at rest gives 0 and adds nothing.
  const float same = Dot(speed, fingerVelocity_);
  if (same < 0 || (same > 0.0001f && same < 0.5f) || same > 1000) {  // not a steady drag
    shake_ = std::min(1.0f, shake_ + 10 * seconds);
    keepShake_ = std::min(4.0f, keepShake_ + 1);
  }
  fingerBefore_ = finger;
  fingerVelocity_ = speed;
  rise_ = 0;
  const Vector3 target = TopFloor::Here().fruitPotObjectManager->ClampPosition(finger, 1);
  // A spring towards the target with strong damping. At 60 frames a second two thirds of the speed
  // stay and 1.67 times the gap is added. The pull counts at most 1/30 s, so a long frame can't
  // fling the cloud away.
  velocity_ = velocity_ * (1 - std::min(20 * seconds, 1.0f)) +
              (target - Owner().Position()) * (100 * std::min(seconds, 1 / 30.0f));
  if (velocity_.Length() > 20) velocity_ = velocity_.Normalized() * 20;
  Owner().SetPosition(Owner().Position() + velocity_ * seconds);
}

void TopFloorFruitPotCloud::Drift(float seconds) {
  velocity_ = Lerp(velocity_, Vector3(), 2.5f * seconds);
  // A disappearing cloud gains 3 units a second each second and is at its full 4 after 1.33 s.
  // Otherwise it creeps up: in full rain it takes about 10 s to reach 2, and much longer when dry.
  rise_ = MoveTowards(rise_, state_ == State::Disappearing ? 4.0f : 2.0f,
                      (state_ == State::Disappearing ? 3 : rainFactorToUpSpeedCurve_(shownShake_)) * seconds);
  Owner().SetPosition(
      TopFloor::Here().fruitPotObjectManager->ClampPosition(Owner().Position() + velocity_ * seconds, 0) +
      Vector3(0, rise_ * seconds, 0));
}

void TopFloorFruitPotCloud::Rain(float seconds) {
  keepShake_ = std::max(0.0f, keepShake_ - seconds);
  // The shake fades when the hold time has run out, from full to nothing in 2 s. What is shown
  // follows it smoothly, so colour, rain and volume don't jump.
  if (keepShake_ == 0) shake_ = std::max(0.0f, shake_ - 0.5f * seconds);
  shownShake_ = Lerp(shownShake_, state_ == State::Disappearing ? 0 : shake_, 5 * seconds);
  for (const Ref<SceneObject>& blob : blobs)
    blob->GetBelow<Renderer>()->OwnMaterial().SetMainColor(shakeFactorToCloudColorGradient(shownShake_));
  // The drops are still busy with the rain that was left behind. Moving them now would tear it
  // away, so new rain waits until that has faded.
  if (rainFade_ > 0) return;
  ParticleSystem& rain = RainDrops();
  rain.Owner().SetPosition(rainParticlesPivot->Position());
  // Drops fall from 0.15 on, but IsRaining asks for more than 0.2. A last thin drizzle is
  // therefore seen without watering anything.
  if (shownShake_ < 0.15f || state_ == State::Disappearing) {
    if (rain.IsEmitting()) rain.Stop();
    return;
  }
  // The starting sound comes once per spawn, even if the rain stops and is shaken loose again.
  if (!std::exchange(rained_, true))
    AudioManager::PlayEffect(FruitPotSound(&Fx::planting_cloudRainStartEffect), Owner().Position());
  SetRainStrength(RainStrength());
  if (!rain.IsEmitting()) rain.Play();
  rainSource_ = AudioManager::PlayLoop(FruitPotSound(&Fx::planting_cloudRainLoop), rainSource_,
                                       Owner().Position(), shownShake_ * GetRainVolume());
}

// The more it is shaken, the denser and wider it falls.
void TopFloorFruitPotCloud::SetRainStrength(float strength) {
  RainDrops().emission.rateOverTime.SetMultiplier(rainRate_ * strength);
  RainDrops().shape.scale.x = rainWidth_ * strength;
}

void TopFloorFruitPotCloud::LeaveRain() {
  // A second call changes nothing, so a cloud that disappears and later dies high up doesn't start
  // the fade anew.
  if (rainFade_ > 0 || !RainDrops().IsEmitting()) return;
  rainFade_ = RainStrength();
  rainVelocity_ = {velocity_.x, std::max(velocity_.y, 2.0f), velocity_.z};
}

// Thinner and thinner, under the cloud as long as that leaves, and then where it was left.
void TopFloorFruitPotCloud::FadeRain(float seconds) {
  static constexpr float kFade = 1.5f;
  if (rainFade_ <= 0) return;
  // A full rain takes 1.5 s to fade; one left at half strength starts from 0.5 and is gone after
  // 0.75 s.
  rainFade_ -= seconds / kFade;
  if (rainFade_ <= 0) return EndRain();
  SceneObject& rain = RainDrops().Owner();
  rain.SetPosition(state_ == State::Disappearing ? rainParticlesPivot->Position()
                                                 : rain.Position() + rainVelocity_ * seconds);
  SetRainStrength(rainFade_);
  rainSource_ = AudioManager::PlayLoop(FruitPotSound(&Fx::planting_cloudRainLoop), rainSource_,
                                       rain.Position(), rainFade_ * GetRainVolume());
}

void TopFloorFruitPotCloud::EndRain() {
  rainFade_ = 0;
  RainDrops().Stop();
}

// Half as loud where it is hardly seen.
float TopFloorFruitPotCloud::GetRainVolume() const {
  const float height = Game::Instance()->mainCamera->WorldToViewport(Owner().Position()).y;
  // Full volume in the middle four fifths of the screen's height, then down to half at the edge.
  // At a height of 0.95 the distance is 0.9, halfway through the last fifth, which gives 0.75.
  return 1 - 0.5f * Clamp01((std::abs(height - 0.5f) * 2 - 0.8f) / 0.2f);
}

bool TopFloorFruitPotCloud::IsRainingOver(const Vector3& position) const {
  const Vector3 rain = rainParticlesPivot->Position();
  // Only x and height count, not depth. The place must be more than 0.5 below the pivot, and the
  // 0.6 stays the same however wide the drops fall.
  return IsRaining() && std::abs(position.x - rain.x) < 0.6f && position.y - rain.y < -0.5f;
}

bool TopFloorFruitPotCloud::IsRainingInto(const Collider3D& pot) const {
  const Bounds bounds = pot.GetBounds();
  const Vector3 rain = rainParticlesPivot->Position();
  return IsRaining() && std::abs(bounds.center.x - rain.x) < bounds.extents.x && rain.y > bounds.Max().y;
}

// They grow out of its middle, and trail a little.
void TopFloorFruitPotCloud::MoveBlobs(float seconds) {
  for (size_t i = 0; i < blobs.size(); ++i) {
    // The offsets open within half a second. The blobs then bob by 0.05, each 1.3 radians after
    // the one before, so they don't rise together.
    const Vector3 home =
        Owner().TransformPoint(homes_[i] * Clamp01(time_ * 2) +
                               Vector3(0, 0.05f * std::sin(time_ * 2 + static_cast<float>(i) * 1.3f), 0));
    places_[i] = Lerp(places_[i], home, 20 * seconds);
    const Vector3 behind = places_[i] - home;
    // A short leash: however fast the cloud is pulled, no blob is left more than 0.25 behind its
    // home.
    if (behind.Length() > 0.25f) places_[i] = home + behind.Normalized() * 0.25f;
    blobs[i]->SetPosition(places_[i]);
  }
}

// --- All of them

void TopFloorFruitPotObjectManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorFruitPotObjectManager::OnTouch},
                                                     STTouchPriority::PLAYER + 1);
}

void TopFloorFruitPotObjectManager::PlayDisapearParticle(const Vector3& place) const {
  TopFloorParticlesHub::PlayAt(disapearParticleSystemsFlash, place);
  TopFloorParticlesHub::PlayAt(disapearParticleSystemsPollen, place);
}

void TopFloorFruitPotObjectManager::Park() {
  next_ = kNobody;
  for (const Ref<TopFloorFruitPotObject>& object : All()) object->Owner().SetActive(false);
}

std::vector<Ref<TopFloorFruitPotObject>> TopFloorFruitPotObjectManager::All() const {
  std::vector<Ref<TopFloorFruitPotObject>> all(bodies.begin(), bodies.end());
  all.push_back(cloud);
  return all;
}

void TopFloorFruitPotObjectManager::ResetObjects() {
  // Comes before the resets because it lets go of a held cloud properly, while Reset would drop
  // the touch in silence. Reset doesn't switch objects off, so Park does that last.
  cloud->Disappear();
  for (const Ref<TopFloorFruitPotObject>& object : All()) object->Reset();
  Park();
}

void TopFloorFruitPotObjectManager::Tick() {
  // Stands before the early return, since rain may have to fade long after the last body is out.
  cloud->FadeRain(Time::DeltaTime());
  if (!IsShootingOut()) return;
  TopFloorFruitPotAstronomicalBody& body = *bodies[next_];
  body.Owner().SetActive(true);
  time_ += Time::DeltaTime();
  body.Owner().SetPosition(Hole() + Vector3(0, shootOutOffset_(time_), 0));
  body.Owner().SetLocalScale(shootOutScale_(time_));
  if (time_ < shootOutOffset_.Duration()) return;
  // The next body starts its curves from the beginning. After the last one next_ equals the number
  // of bodies and the shooting is over; three bodies take about 1.8 s.
  time_ = 0;
  ++next_;
  body.orbit.SetActive(true);
  body.orbit.ShootUpIntoOrbit();
}

Vector3 TopFloorFruitPotObjectManager::TouchToPosition(const STTouch& touch) const {
  return TouchAtZ(touch, Hole().z) - Vector3(0, 1.5f, 0);
}

Vector3 TopFloorFruitPotObjectManager::ClampPosition(Vector3 position, float zPushFactor) const {
  static constexpr float kRoomRadius = 7;
  const Vector3 table = TopFloor::Table().Position();
  position.x = Utils::SoftClampPositional(position.x, {table.x - kRoomRadius, table.x + kRoomRadius}, 1);
  position.y = Utils::SoftClampPositional(position.y, {table.y, 1000}, 0.2f);
  // The depth is asked with x and y already clamped. A factor of 0, as for the drifting cloud,
  // leaves out that push. The 1000 above leaves the height practically open.
  position.z = Utils::SoftClampPositional(position.z, {table.z - kRoomRadius, table.z + kRoomRadius}, 2) +
               TopFloor::Here().orbitManager->GetDepthAt(position) * zPushFactor;
  return position;
}

Ref<TopFloorFruitPotAstronomicalBody> TopFloorFruitPotObjectManager::GetClosestTouchedObject(
    const Vector3& position, float minDist) const {
  Ref<TopFloorFruitPotAstronomicalBody> closest;
  // minDist shrinks to the best distance so far, so the caller's limit and the search share one
  // test. Without a held body within reach the result is empty.
  for (const Ref<TopFloorFruitPotAstronomicalBody>& body : bodies)
    if (const float distance = Distance(body->Owner().Position(), position);
        body->HasTouch() && distance < minDist) {
      closest = body;
      minDist = distance;
    }
  return closest;
}

// What belongs to the plant or the pot before it stays theirs.
void TopFloorFruitPotObjectManager::OnTouch(const Toolkit::TouchList& touches) {
  if (!TopFloor::Here().fruitPot->IsActive()) return;
  const std::vector<Ref<TopFloorFruitPotObject>> all = All();
  for (STTouch* touch : touches) {
    if (touch->State != STTouchState::Press || touch->Used) continue;
    Ref<TopFloorFruitPotObject> nearest;
    float least = 1000, distance = 0;
    // The distance is read after the object has agreed, as a refusal may leave the previous one's
    // value in it. One already held refuses, so a second finger can get the next nearest. On a tie
    // the earlier one wins, and the cloud comes last.
    for (const Ref<TopFloorFruitPotObject>& object : all)
      if (object->Owner().IsActive() && object->IsInterestedInTouch(*touch, distance) && distance < least) {
        nearest = object;
        least = distance;
      }
    if (nearest) {
      touch->Used = true;
      nearest->ReceiveTouch(*touch);
    }
  }
  // Runs after the new touches are given out, so an object hears of its touch and gets the list in
  // the same round. This is also where ended touches are let go.
  for (const Ref<TopFloorFruitPotObject>& object : all)
    if (object->Owner().IsActive()) object->OnTouch(touches);
}

}  // namespace Creakhall
