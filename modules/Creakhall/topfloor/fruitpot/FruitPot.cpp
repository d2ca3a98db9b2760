/*
 * Runs the fruit pot, a chain of steps: the lid is pulled off, a body from the sky is planted, a
 * cloud waters the plant, sun and moon feed it, and its fruit is pulled and lands on plates. A
 * step watches touches or the sky's bodies and calls Complete once its condition is met. The steps
 * meet in shared state: planting writes extra scales that the opening's Tick puts on the pot,
 * growing raises two factors on the plant, and several steps steer the cloud spawner. Some of them
 * therefore have work to do outside their own turn.
 */
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;
using Fx = Creakhall::TopFloorFruitPotSoundFx;

namespace Creakhall {

static TopFloorFruitPotObjectManager& Sky() { return *TopFloor::Here().fruitPotObjectManager; }

// --- The pot

void TopFloorFruitPot::Fields(FieldVisitor& f) {
  TopFloorMagicObject::Fields(f);
  f("pot", pot), f("plant", plant), f("cloudSpawner", cloudSpawner), f("endingSequence", endingSequence),
      f("growingSequence", growingSequence);
  f("orbitTransform", orbitTransform), f("orbitRadius", orbitRadius);
}

// The steps in their order.
void TopFloorFruitPot::Init() {
  InitSubComponent(openingSequence);
  InitSubComponent(plantingSequence);
  InitSubComponent(wateringSequence);
  InitSubComponent(growingSequence);
  InitSubComponent(pullingFruitSequence);
  InitSubComponent(puttingFruitOnPlatesSequence);
  InitSubComponent(endingSequence);
  InitSubComponent(plant);
  InitSubComponent(cloudSpawner);
}

void TopFloorFruitPot::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
  AudioManager::PlayEffect(FruitPotSound(&Fx::opening_appearEffect));
}

void TopFloorFruitPot::OnHideMagicObject() {
  TopFloorMagicObject::OnHideMagicObject();
  // The sky's bodies and the fruit belong to managers of the floor and not to the pot, so hiding
  // the pot has to reset them separately.
  Sky().ResetObjects();
  TopFloor::Here().fruitManager->ResetObjects();
}

// --- Off with the lid

static Vector3 Squashed(const Vector3& scale, Vector2 by) {
  // by.x goes to both horizontal axes and by.y to the height, so {-0.1, 0.1} makes a thing slimmer
  // and taller. The values are added to the scale, not multiplied with it.
  return {scale.x + by.x, scale.y + by.y, scale.z + by.x};
}

void TopFloorFruitPotOpening::Setup() {
  // Tick builds the pot's shape anew from these resting values, so they must be read before it
  // first changes the pot.
  const TopFloorPot& pot = magicObject->pot;
  top_ = pot.bodyTopTransform->LocalScale();
  bottom_ = pot.bodyBottomTransform->LocalScale();
  topPlace_ = pot.bodyTopTransform->LocalPosition();
  lidPlace_ = pot.lidTransform->LocalPosition();
  lidRotation_ = pot.lidTransform->LocalRotation();
}

void TopFloorFruitPotOpening::OnTouchStart(STTouch& touch) {
  if (touch_ || !IsActive() || popped_ || touch.Used) return;
  RaycastHit3D hit;
  if (magicObject->potCollider->Raycast(touch.ToRay(), 100, hit)) {
    touch.Used = true;
    touch_ = &touch;
    // Taken at the pot's depth, as in Pull, so that the difference of the two heights is how far
    // the finger has risen.
    start_ = TouchAtZ(touch, trans->Position().z).y;
    held_ = pulledFar_ = 0;
    AudioManager::PlayEffect(FruitPotSound(&Fx::opening_touchPressEffect), &touch);
  } else if (hintTime_ > hint_.Duration()) {
    hintTime_ = 0;
    AudioManager::PlayEffect(FruitPotSound(&Fx::opening_touchOutsideIndicationEffect), &touch);
  }
}

void TopFloorFruitPotOpening::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  // A slide opens the pot even if the pull never reached the limit in Pull.
  if (touch.VerticallySlided())
    PopLid();
  else if (held_ > 0.1f)
    AudioManager::PlayEffect(FruitPotSound(&Fx::opening_touchReleaseEffect), &touch);
  touch_ = nullptr;
}

void TopFloorFruitPotOpening::PopLid() {
  // A slide in OnTouchEnd and the limit in Pull both lead here. The exchange lets only the first
  // through until the next reset, so the step completes and the bodies spawn once.
  if (std::exchange(popped_, true)) return;
  AudioManager::PlayEffect(FruitPotSound(&Fx::planting_openLidEffect));
  popTime_ = 0;
  touch_ = nullptr;
  lidVelocity_ = {0, 25, 10};
  Complete();
  Sky().SpawnObjects();
}

void TopFloorFruitPotOpening::OnResetMagicObject() {
  touch_ = nullptr;
  popped_ = false;
  // PopLid and a touch beside the pot start these curves by setting the time to 0, so a reset must
  // use another value.
  popTime_ = hintTime_ = 10;
  potPlantingExtraScale = potPlantingBottomExtraScale = squeeze_ = {};
  magicObject->pot.lidTransform->SetActive(true);
  magicObject->pot.lidTransform->SetLocalPosition(lidPlace_);
  magicObject->pot.lidTransform->SetLocalRotation(lidRotation_);
}

// Has to go on after the lid is off: the lid is still flying then, and the planting step relies on
// this to show its extra scales.
void TopFloorFruitPotOpening::Tick() {
  const float seconds = Time::DeltaTime();
  hintTime_ += seconds;
  popTime_ += seconds;
  // Pull may call PopLid, which sets popTime_ and popped_, so it must come before both are read;
  // the pop then begins in this same frame. Once let go, the squeeze loses 9 * seconds of itself,
  // 15% per frame at 60 frames a second, and the min keeps a long frame from pushing it past 0.
  squeeze_ = touch_ ? Pull(seconds) : squeeze_ * (1 - std::min(1.0f, 9 * seconds));
  const float hint = hint_(hintTime_), pop = pop_(popTime_),
              breath = 0.012f * std::sin(static_cast<float>(Time::Now()) * 2.3f);
  const Vector2 upper =
      squeeze_ + Vector2(-hint, hint) + Vector2(-pop, pop) + potPlantingExtraScale + Vector2(-breath, breath);
  const Vector2 lower = Vector2(-pop, pop) * 0.7f + potPlantingBottomExtraScale;
  const TopFloorPot& pot = magicObject->pot;
  pot.bodyTopTransform->SetLocalScale(Squashed(top_, upper));
  pot.bodyBottomTransform->SetLocalScale(Squashed(bottom_, lower));
  pot.bodyTopTransform->SetLocalPosition(
      {topPlace_.x, topPlace_.y * (1 + lower.y), topPlace_.z});  // it stays on the lower part
  // Until it pops, the lid rides on the upper part, and an upward pull lifts it a little more: a
  // squeeze_.y of 0.5 adds 0.4.
  if (popped_)
    FlyLid(seconds);
  else
    pot.lidTransform->SetLocalPosition(
        {lidPlace_.x, lidPlace_.y * (1 + 0.9f * upper.y) + std::max(0.0f, squeeze_.y) * 0.8f, lidPlace_.z});
}

// It stretches after the finger. Too far for a moment, and the lid gives way.
Vector2 TopFloorFruitPotOpening::Pull(float seconds) {
  held_ += seconds;
  const float far = TouchAtZ(*touch_, trans->Position().z).y - start_, press = onTouch_(held_);
  // Counts only time on end spent more than 1 above the start; sinking back clears it. Past 0.2
  // seconds the lid pops.
  pulledFar_ = far > 1 ? pulledFar_ + seconds : 0;
  if (pulledFar_ > 0)
    limitSource_ = AudioManager::PlayLoop(FruitPotSound(&Fx::opening_touchPullReachedLimitLoop), limitSource_,
                                          0.0f, 0.5f + 0.5f * std::min(1.0f, far - 0.5f + 2.5f * pulledFar_));
  // A finger 1 unit up gives a stretch of 0.35, which makes the pot 0.35 taller and 0.14 slimmer,
  // apart from the press. Above 0.25 it trembles, and at 0.5 it stretches no further.
  const float stretch = Clamp(far * 0.35f, -0.25f, 0.5f),
              strain = stretch > 0.25f ? 0.03f * std::sin(held_ * 70) : 0;
  if (pulledFar_ > 0.2f) PopLid();
  return {-press - stretch * 0.4f, press + stretch + strain};
}

void TopFloorFruitPotOpening::FlyLid(float seconds) {
  SceneObject& lid = *magicObject->pot.lidTransform;
  if (!lid.ActiveSelf()) return;
  lid.Translate(lidVelocity_ * seconds, true);
  // Starting at 25 upward and losing 100 per second, the lid begins to fall after a quarter of a
  // second. Its spin is taken from the velocity and changes along with it.
  lidVelocity_.y -= 100 * seconds;
  lidVelocity_.z = Lerp(lidVelocity_.z, 0, seconds);
  lid.Rotate(Vector3(lidVelocity_.z, lidVelocity_.y, -lidVelocity_.x) * (200 * seconds));
  if (lid.Position().y < -6) lid.SetActive(false);
}

// --- Something goes in

void TopFloorFruitPotPlanting::Setup() { hole_ = magicObject->pot.holeTransform->LocalScale(); }

void TopFloorFruitPotPlanting::OnActivated() {
  // LateTick uses object_ in every phase but Empty without asking whether it is set, so the phase
  // and the object have to be cleared together.
  Go(Phase::Empty);
  object_ = nullptr;
  magicObject->cloudSpawner.SetSpawningEnabled(true, false);
}

void TopFloorFruitPotPlanting::OnCompleted() {
  // A planted body was already switched off at the end of SinkingIn, so this takes away the planet
  // only if it is still out.
  if (Sky().planet->Owner().IsActive()) {
    Sky().planet->OnPlantStart();
    Sky().planet->Owner().SetActive(false);
  }
  magicObject->cloudSpawner.SpawnFromSides();
}

void TopFloorFruitPotPlanting::OnResetMagicObject() {
  Go(Phase::Empty);
  object_ = nullptr;
  open_ = potScaleDeciding_ = 0;
  sproutComingOutTime_ = -1;
  near_ = false;
}

void TopFloorFruitPotPlanting::PlantObject(const Ref<TopFloorFruitPotAstronomicalBody>& object) {
  object_ = object;
  from_ = object->Owner().Position();
  fromRotation_ = object->Owner().Rotation();
  object->OnPlantStart();
  Go(Phase::GoingIn);
  // Clouds stop while a body is taken in and judged; the end of SpittingOut allows them again.
  magicObject->cloudSpawner.SetSpawningEnabled(false, false);
  magicObject->cloudSpawner.AnimateRotation({0, 0, 1});
  AudioManager::PlayEffect(FruitPotSound(&Fx::planting_genericPlanet_putInPotStartEffect));
}

// The hole opens for what is held near it.
void TopFloorFruitPotPlanting::OpenHole(float seconds) {
  static constexpr float kNear = 3.5f;
  const Vector3 hole = magicObject->pot.spawnPivot->Position();
  // Once a body is on its way in, object_ counts as the one held near, whether or not a finger
  // still has it.
  const Ref<TopFloorFruitPotAstronomicalBody> held =
      phase_ == Phase::Empty ? Sky().GetClosestTouchedObject(hole, kNear) : object_;
  const bool near = static_cast<bool>(held);
  if (near != std::exchange(near_, near))
    AudioManager::PlayEffect(near ? FruitPotSound(&Fx::planting_potHole_openDueToPlanetGrabEffect)
                                  : FruitPotSound(&Fx::planting_potHole_closeDueToPlanetReleaseEffect));
  // Runs from 0 at the hole to 1 at the edge of the reach and beyond. A body held 1.75 away gives
  // 0.5, so the hole heads for half open; while deciding and sinking in it shuts, although the
  // body is right there.
  const float distance = near ? Distance(held->Owner().Position(), hole) / kNear : 1;
  open_ = Lerp(open_, phase_ == Phase::Deciding || phase_ == Phase::SinkingIn ? 0 : 1 - Clamp01(distance),
               10 * seconds);
  const float wider = 0.35f * open_ + magicObject->cloudSpawner.HoleSpawnScale();
  magicObject->pot.holeTransform->SetLocalScale(Squashed(hole_, {wider, 0}));
  magicObject->pot.secondaryFeedbackTransform->SetLocalScale(Squashed(hole_, {0.4f * wider, 0}));
  // Taken only from above and within 0.25 * 3.5 = 0.875 of the hole. The phase must be Empty, or a
  // body already in the pot would be replaced.
  if (near && phase_ == Phase::Empty && held->Owner().Position().y > hole.y && distance < 0.25f)
    PlantObject(held);
}

// It swells as it makes up its mind, and goes on when this step is over: with a jolt the sprout comes out.
float TopFloorFruitPotPlanting::PotScale(float seconds) {
  // Returns before potScaleDeciding_ is written again, so the curve scales the swelling that was
  // reached when the decision fell.
  if (sproutComingOutTime_ >= 0) {
    const float before = std::exchange(sproutComingOutTime_, sproutComingOutTime_ + seconds);
    // True only in the frame that passes one second, so the swing starts once, whatever the frame
    // rate.
    if (before < 1 && sproutComingOutTime_ >= 1) magicObject->cloudSpawner.AnimateRotation({1, 0, 0});
    const float settled = potScaleDecidedSproutComingOutCurve(sproutComingOutTime_);
    if (sproutComingOutTime_ > potScaleDecidedSproutComingOutCurve.Duration()) sproutComingOutTime_ = -1;
    return potScaleDeciding_ * settled;
  }
  // The swelling is held here as well, with a jolt of 0.3 on top that fades within a third of a
  // second.
  if (phase_ == Phase::SpittingOut) return potScaleDeciding_ + 0.3f * (1 - Clamp01(time_ * 3));
  potScaleDeciding_ = phase_ == Phase::Deciding ? potScalePlantedDecidingCurve(time_ / decision_) : 0;
  return potScaleDeciding_ + (phase_ == Phase::Deciding ? chew_(time_) : 0);
}

void TopFloorFruitPotPlanting::Tick() {
  if (IsActive() && !magicObject->openingSequence.IsDoingOpening()) OpenHole(Time::DeltaTime());
  // The step can complete before the sprout's curve has run out, and the second condition lets
  // that finish. Afterwards the extra scales are no longer written here and keep their last values
  // until the opening is reset.
  if (!IsActive() && sproutComingOutTime_ < 0) return;
  const float chew = PotScale(Time::DeltaTime());
  magicObject->openingSequence.potPlantingExtraScale = {-chew + 0.12f * open_, chew};
  magicObject->openingSequence.potPlantingBottomExtraScale = {-0.5f * chew, 0.5f * chew};
}

void TopFloorFruitPotPlanting::LateTick() {
  if (!IsActive() || phase_ == Phase::Empty) return;
  time_ += Time::DeltaTime();
  SceneObject& body = object_->Owner();
  // The body's place in the pot lies a little below the mouth, and each phase that moves it works
  // from there.
  const Vector3 inside = magicObject->pot.spawnPivot->Position() - Vector3(0, 0.35f, 0);
  switch (phase_) {
    case Phase::GoingIn:
      body.SetPosition(Lerp(from_, inside, goIn_(time_)));
      body.SetRotation(Slerp(fromRotation_, Quaternion(), goIn_(time_)));
      body.SetLocalScale(shrink_(time_));
      if (time_ > goIn_.Duration()) Decide();
      return;
    case Phase::Deciding:
      body.SetPosition(inside + Vector3(0, 0.5f * chew_(time_), 0));
      if (time_ < decision_) return;
      if (object_->isPlantable) {
        AudioManager::PlayEffect(FruitPotSound(&Fx::planting_plantedSeedPlanetEffect));
        // Starts along with the sinking and not after it, so the pot settles while the body is
        // still going down.
        sproutComingOutTime_ = 0;
        return Go(Phase::SinkingIn);
      }
      magicObject->cloudSpawner.AnimateRotation(
          {Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)});
      return Go(Phase::SpittingOut);
    case Phase::SpittingOut:
      body.SetPosition(inside + Vector3(0, spitOut_(time_), 0));
      body.SetLocalScale(Lerp(0.75f, 1, time_ * 4));
      if (time_ < spitOut_.Duration()) return;
      // OnPlantEnd is the counterpart of OnPlantStart in PlantObject. Emptying object_ here keeps
      // OpenHole from taking the body for one still inside.
      std::exchange(object_, nullptr)->OnPlantEnd();
      magicObject->cloudSpawner.SetSpawningEnabled(true, false);
      return Go(Phase::Empty);
    case Phase::SinkingIn:
      // Sinks one unit per second and is switched off after 0.7 seconds. Complete has to come
      // last, because OnCompleted looks at which bodies are still out.
      body.SetPosition(inside - Vector3(0, time_, 0));
      if (time_ < 0.7f) return;
      object_->StopParticles();
      body.SetActive(false);
      return Complete();
    case Phase::Empty:
      return;
  }
}

void TopFloorFruitPotPlanting::Decide() {
  Go(Phase::Deciding);
  // PotScale stretches its swelling curve over this time: with 1.5 drawn, 0.75 seconds is the
  // middle. The sound for a refused body comes at once, well before it is spat out.
  decision_ = Random::Range(1.0f, 2.0f);
  if (!object_->isPlantable)
    AudioManager::PlayEffect(FruitPotSound(&Fx::planting_genericPlanet_PutInPotNegativeFeedbackEffect));
}

// --- Rain

void TopFloorFruitPotWatering::OnActivated() {
  AudioManager::PlayEffect(FruitPotSound(&Fx::watering_bulbAppearEffect));
  magicObject->plant.Grow();
  waterFactor_ = fullyWateredTime_ = 0;
}

void TopFloorFruitPotWatering::ActiveTick() {
  const float seconds = Time::DeltaTime();
  // Rain adds up over several showers and is not lost in between: 0.6 and 0.5 seconds make 1.1,
  // which is enough. Then one more second passes, with or without rain, before the step ends.
  if (waterFactor_ > 1) {
    magicObject->plant.ShowGrowing();
    if ((fullyWateredTime_ += seconds) > 1) Complete();
  } else if (Sky().cloud->IsRainingOver(magicObject->plant.Bulb().Position()) ||
             Sky().cloud->IsRainingInto(*magicObject->potCollider)) {
    if (waterFactor_ == 0) AudioManager::PlayEffect(FruitPotSound(&Fx::watering_bulbRainHitEffect));
    waterFactor_ += seconds;
    magicObject->plant.ShowGrowing();
  }
}

void TopFloorFruitPotWatering::OnCompleted() {
  magicObject->plant.Grow();
  // The second argument also sends away the cloud that is out, as no more rain is needed.
  magicObject->cloudSpawner.SetSpawningEnabled(false, true);
  AudioManager::PlayEffect(FruitPotSound(&Fx::watering_bulbOpenDueToRainEffect));
}

// --- Sun and moon

void TopFloorFruitPotGrowing::Setup() {
  for (Energy* energy : {&sun_, &moon_}) {
    energy->body = energy == &sun_ ? Sky().sun : Sky().moon;
    // Sun and moon each get a stream of their own, so that one can stop while the other goes on.
    energy->particles =
        Instantiate(
            &TopFloor::Here().particlesHub->fruitPotParticles.energizeFlowerParticlesTemplate->Owner())
            ->Get<ParticleSystem>();
    energy->particles->Stop();
  }
}

void TopFloorFruitPotGrowing::OnResetMagicObject() {
  // Cleared directly and not through Sing, so a reset or the end of the step plays no sound for
  // the energy running out.
  receives_ = false;
  for (Energy* energy : {&sun_, &moon_}) {
    energy->isOrbiting = false;
    energy->particles->Stop();
  }
  TopFloor::Here().particlesHub->fruitPotParticles.flowerMagicParticles->Stop();
}

void TopFloorFruitPotGrowing::OnCompleted() {
  magicObject->plant.FullyGrow();
  // Tick returns at once when the step is completed, so nothing raises the two factors again after
  // this.
  magicObject->plant.offsetGrowFactor = magicObject->plant.glowGrowFactor = 0;
  OnResetMagicObject();
  TopFloor::Here().travellersManager->ReactionObject();
}

bool TopFloorFruitPotGrowing::IsAtroOrbiting(const TopFloorFruitPotAstronomicalBody& body) const {
  // Tick does not ask whether the step is active, so this has to: outside it neither body counts
  // as circling, and the factors can only fall.
  return IsActive() && (body.orbit.IsCircling(*trans) ||
                        Distance(body.Owner().Position(), magicObject->plant.Bulb().Position()) < 2);
}

float TopFloorFruitPotGrowing::GetAngle(const TopFloorFruitPotAstronomicalBody& body) const {
  const Vector3 way = body.Owner().Position() - trans->Position();
  // 0 is towards +z and 180 towards -z. Left and right count alike, so (1, 0, 1) and (-1, 0, 1)
  // both give 45.
  return std::abs(std::atan2(way.x, way.z)) * kRadToDeg;
}

// Strongest before the pot; without it the plant soon forgets.
void TopFloorFruitPotGrowing::Feed(Energy& energy, float& power, float seconds) {
  const bool orbits = IsAtroOrbiting(*energy.body);
  // While the body circles, the factor rises by twice the curve's value per second; otherwise it
  // falls by 1, so a full one is gone after a second away. Both changes wait until the plant is
  // visible.
  const float rate = orbits ? 2 * angleToVisibilityFactorCurve(GetAngle(*energy.body)) : -1;
  if (magicObject->plant.IsPlantVisible()) power = Clamp01(power + rate * seconds);
  // The burst comes only on the change to circling. The flag must be renewed before Sparkle, which
  // reads it.
  if (std::exchange(energy.isOrbiting, orbits) != orbits && orbits) {
    energy.particles->Play();
    energy.particles->Emit(10);
    Magic()->Emit(1);
  }
  if (!orbits && energy.particles->IsEmitting()) energy.particles->Stop();
  Sparkle(energy, seconds);
}

// From the body to the plant: a stream while it circles, else a few sparks now and then.
void TopFloorFruitPotGrowing::Sparkle(Energy& energy, float seconds) const {
  const Vector3 from = energy.body->Owner().Position(), way = PlantPoint() - from;
  energy.particles->Owner().SetPosition(from);
  // With no distance there is no direction to look in, so the last rotation is kept.
  if (way.Length() > 0.01f) energy.particles->Owner().SetRotation(Quaternion::LookRotation(way));
  energy.untilSparks -= seconds;
  // The wait also runs down while the body circles, so sparks can come as soon as it leaves its
  // orbit.
  if (energy.isOrbiting || energy.untilSparks > 0 || !magicObject->plant.IsPlantVisible() ||
      !energy.body->Owner().IsActive() || energy.body->IsHiding())
    return;
  energy.particles->Emit(static_cast<int>(distanceToPlantEmitCountCurve(way.Length())) * Random::Range(1, 3));
  energy.untilSparks = Random::Range(0.25f, 0.75f);
}

Vector3 TopFloorFruitPotGrowing::PlantPoint() const {
  return magicObject->plant.Bulb().Position() + magicObject->plant.Bulb().Up() * 0.5f;
}

const Ref<ParticleSystem>& TopFloorFruitPotGrowing::Magic() {
  return TopFloor::Here().particlesHub->fruitPotParticles.flowerMagicParticles;
}

void TopFloorFruitPotGrowing::Sing(bool any) {
  // The start and end sounds play only when this changes, while the loop is renewed in each frame
  // with energy. Passing from sun to moon without a gap therefore stays one long sound.
  if (any != std::exchange(receives_, any))
    AudioManager::PlayEffect(any ? FruitPotSound(&Fx::growingPlant_openBulbReceivingEnergyStartEffect)
                                 : FruitPotSound(&Fx::growingPlant_openBulbReceivingEnergyEndEffect));
  if (any)
    source_ = AudioManager::PlayLoop(FruitPotSound(&Fx::growingPlant_openBulbReceivingEnergyLoop), source_);
}

// The flower shines as much as it has of both.
void TopFloorFruitPotGrowing::Shine() const {
  const TopFloorFruitPotPlant& plant = magicObject->plant;
  const float share = (plant.offsetGrowFactor * (moon_.isOrbiting ? 1 : 0.25f) +
                       plant.glowGrowFactor * (sun_.isOrbiting ? 1 : 0.25f)) *
                      0.5f;
  Magic()->Owner().SetPosition(PlantPoint());
  // Runs from 0.2 to 2 times kMagicRate; a share of 0.5 gives 1.1.
  Magic()->emission.rateOverTime = kMagicRate * (0.2f + 1.8f * Clamp01(share));
  if (plant.offsetGrowFactor + plant.glowGrowFactor > 0)
    Magic()->Play();
  else if (Magic()->IsEmitting())
    Magic()->Stop();
}

void TopFloorFruitPotGrowing::Tick() {
  if (IsCompleted()) return;
  TopFloorFruitPotPlant& plant = magicObject->plant;
  const float seconds = Time::DeltaTime();
  // The sun fills offsetGrowFactor and the moon glowGrowFactor. Both must be fed first, because
  // Sing and Shine read the two isOrbiting flags.
  Feed(sun_, plant.offsetGrowFactor, seconds);
  Feed(moon_, plant.glowGrowFactor, seconds);
  Sing(sun_.isOrbiting || moon_.isOrbiting);
  if (moon_.isOrbiting) plant.ShowGrowing();
  Shine();
  if (plant.IsFullyGrown()) Complete();
}

// --- The harvest

void TopFloorFruitPullingFruit::OnActivated() {
  Sky().sun->Hide();
  Sky().moon->Hide();
  // Stays on beyond this step; the reset of the step with the plates switches it off.
  TopFloor::Here().plateManager->SetWaitingForObjects(true);
  pulledCount_ = 0;
  pulledTime_ = 0;
}

void TopFloorFruitPullingFruit::ActiveTick() {
  TopFloorFruitPotPlant& plant = magicObject->plant;
  const float pull = plant.touchPullNormalized;
  if (pull < 2) {
    pulledTime_ = 0;
    return;
  }
  pulledTime_ += Time::DeltaTime();
  const float share = GetNormalizedSolvedTime();
  // A fruit comes off when the share passes 1, or already above 0.1 if the pull is harder than
  // 4.5. A pull below 2 has cleared the time before this point.
  if (share <= 0.1f || (share <= 1 && pull <= 4.5f)) return;
  // Tapping ends the step in one go, without the fruit jumping off one by one; OnCompleted then
  // sees to the plates.
  if (plant.IsReactingToTapping()) {
    magicObject->cloudSpawner.AnimateRotation({0, 0, 1});
    AudioManager::PlayEffect(FruitPotSound(&Fx::pullingFruit_fullyGrownFruitJumpOffStemEffect));
    return Complete();
  }
  if (plant.GetTouch()) magicObject->cloudSpawner.AnimateRotation(-TouchAtZ(*plant.GetTouch(), 0), 0.25f);
  Ref<TopFloorFoodBase> jumped;
  const bool more = TopFloor::Here().fruitManager->PutRandomFoodOnPlate(jumped);
  if (jumped) {
    // The notes climb by two with each fruit: 0, 2, 4. The count moves only when something jumped,
    // so an empty turn leaves no gap in the scale.
    const float pitch = Utils::ComputeNotePitch(2 * static_cast<float>(pulledCount_++));
    AudioManager::PlayEffect(FruitPotSound(&Fx::pullingFruit_fullyGrownFruitJumpOffStemEffect),
                             jumped->Owner().Position(), AudioManager::kOwnVolume, pitch);
    AudioManager::PlayEffect(FruitPotSound(&Fx::growingPlant_openBulbPullCrackEffect),
                             jumped->Owner().Position(), AudioManager::kOwnVolume, pitch);
  }
  if (!more) return Complete();
  // Time and touch are both given up after a fruit, so the next one takes a fresh pull.
  pulledTime_ = 0;
  plant.ReleaseTouch();
}

void TopFloorFruitPullingFruit::OnCompleted() {
  TopFloor::Here().fruitManager->PutFoodOnPlates(true);
  magicObject->plant.HideStem();
}

void TopFloorFruitPotFruitOnPlates::ActiveTick() {
  if (TopFloor::Here().plateManager->ArePlatesReady()) Complete();
}
void TopFloorFruitPotFruitOnPlates::OnCompleted() { TopFloor::Here().fruitManager->PutFoodOnPlates(false); }
void TopFloorFruitPotFruitOnPlates::OnResetMagicObject() {
  TopFloor::Here().plateManager->SetWaitingForObjects(false);
}

// --- Clouds

void TopFloorFruitPotCloudSpawner::Setup() {
  const Ref<Toolkit::AudioMarkerData> drums =
      TopFloor::Here().musicSequencer->MarkersOf(TopFloorInstrumentType::Drums);
  if (drums) heard_.To(drums->OnMarkerTrigger, this, &TopFloorFruitPotCloudSpawner::OnBeat);
}

void TopFloorFruitPotCloudSpawner::Unsetup() { heard_.End(); }

void TopFloorFruitPotCloudSpawner::SetSpawningEnabled(bool enabled, bool disableCloud) {
  canSpawn_ = enabled;
  if (disableCloud) Sky().cloud->Disappear();
}

void TopFloorFruitPotCloudSpawner::OnBeat() {
  sinceBeat_ = 0;
  // There is one cloud at a time: the last must be dead before another comes. A beat that finds a
  // condition unmet is lost, and the next one tries again.
  if (canSpawn_ && wait_ <= 0 && !Sky().IsShootingOut() && Sky().cloud->IsDead()) SpawnCloud();
}

// Out of a spout they fly three times as fast and as far.
void TopFloorFruitPotCloudSpawner::SpawnCloud() {
  static constexpr float kCloudWay = 0.75f;
  const bool side = fromSides_ && !cloudSpawners.empty();
  if (side) {
    // The spouts take turns through next_. With none set up, the cloud comes from the hole even
    // when the sides are asked for.
    CloudSpawner& spawner = cloudSpawners[next_++ % cloudSpawners.size()];
    const Vector3 from = spawner.spawnPivot->Position(), away = from - trans->Position();
    AnimateRotation(away);
    // Tick plays the spout's scale curve from this time, so 0 starts it afresh.
    spawner.spawnAnimationTime = 0;
    AudioManager::PlayEffect(FruitPotSound(&Fx::planting_shootCloudSideEffect), 0.0f,
                             0.5f + 0.5f * Clamp01(-away.z),
                             Utils::ComputeNotePitch(static_cast<float>(spawner.soundNote)));
    return Shoot(from, spawner.spawnPivot->Up() * (3 * kCloudWay));
  }
  holeSpawnTime_ = 0;
  AudioManager::PlayEffect(FruitPotSound(&Fx::planting_shootCloudTopEffect));
  Shoot(magicObject->pot.spawnPivot->Position(), Vector3(-1.1f, 0.9f, 0).Normalized() * kCloudWay);
}

void TopFloorFruitPotCloudSpawner::Shoot(const Vector3& from, const Vector3& way) {
  // The length of way belongs to the cloud's flight. The puff needs only the direction, so it sits
  // 0.6 before the mouth for spout and hole alike.
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->fruitPotParticles.cloudPuffParticles,
                               from + way.Normalized() * 0.6f);
  Sky().cloud->SpawnAt(from, way);
}

// It leans a little with the plant that is pulled, and swings back when that is let go.
Quaternion TopFloorFruitPotCloudSpawner::Lean(float seconds) {
  const TopFloorFruitPotPlant& plant = magicObject->plant;
  if (plant.GetTouch()) {
    releaseTime_ = 0;
    // A tenth of the bulb's tilt, so 30 degrees give 3. It is stored because the swing after the
    // release starts from the last lean, when the touch is already gone.
    return plantPullRotation_ = Slerp(Quaternion(), Quaternion::FromTo({0, 1, 0}, plant.Bulb().Up()), 0.1f);
  }
  releaseTime_ += seconds;
  return Slerp(Quaternion(), plantPullRotation_, releaseRotationAnimationCurve_(releaseTime_));
}

// Without drums there is a beat of its own.
void TopFloorFruitPotCloudSpawner::Tick() {
  const float seconds = Time::DeltaTime();
  wait_ = std::max(0.0f, wait_ - seconds);
  wobble_ += seconds;
  holeSpawnTime_ += seconds;
  // OnBeat sets the count back to 0, so this stays quiet as long as the drums come at least every
  // three seconds.
  if ((sinceBeat_ += seconds) > 3) OnBeat();
  for (CloudSpawner& spawner : cloudSpawners)
    spawner.spawnPivot->SetLocalScale(spawnScale_(spawner.spawnAnimationTime += seconds));
  // An axis close to zero length has no usable direction, so z takes its place.
  const Vector3 axis = axis_.Length() > 0.01f ? axis_.Normalized() : Vector3(0, 0, 1);
  trans->SetLocalRotation(Quaternion::AngleAxis(wobbleCurve_(wobble_), axis) *
                          Quaternion::AngleAxis(twistCurve_(wobble_), {0, 0, 1}) * Lean(seconds));
}

}  // namespace Creakhall
