/*
 * Builds one pot out of members: its transforms, its plant, a cloud spawner and the steps of its
 * sequence. The steps share one sequenciable base and work through its hooks, such as OnActivated,
 * ActiveTick and OnCompleted. Parts reach each other through the pot: the plant, for instance,
 * asks openingSequence whether it is completed before a poke on the pot counts, and hands its
 * wobbles to cloudSpawner. Many animations here are a curve with a timer in seconds beside it, and
 * a timer that starts at 10 lies past the end of its curve, so the animation is at rest until the
 * timer is set back.
 */
#pragma once
// The fruit pot. Off with its lid; a planet is planted and rained on, sun and moon make it grow, and its
// fruit is pulled.
#include "modules/Creakhall/topfloor/fruitpot/FruitPotPlant.h"
#include "modules/Creakhall/topfloor/fruitpot/SkyObjects.h"

namespace Creakhall {

class TopFloorFruitPot;
using FruitPotPart = TopFloorMagicObjectSubComponent<TopFloorFruitPot>;
using TopFloorFruitPotSequenciableSubComponent =
    TopFloorMagicObjectSequenciableSubComponent<TopFloorFruitPot>;

struct TopFloorPot {
  // The plant relies on two of these: its stem rises from the position of spawnPivot, and touches
  // are projected onto the plane at the z of holeTransform. Moving either one moves the plant or
  // the way it follows a finger.
  engine::Ref<engine::SceneObject> spawnPivot, holeTransform, lidTransform, bodyTopTransform,
      bodyBottomTransform, secondaryFeedbackTransform;  // the last one is around the hole
  void Fields(engine::FieldVisitor& f) {
    f("spawnPivot", spawnPivot), f("holeTransform", holeTransform), f("lidTransform", lidTransform);
    f("bodyTopTransform", bodyTopTransform);
    f("bodyBottomTransform", bodyBottomTransform);
    f("secondaryFeedbackTransform", secondaryFeedbackTransform);
  }
};

// Owns the pot's squash and stretch all the time; others add to it.
class TopFloorFruitPotOpening : public TopFloorFruitPotSequenciableSubComponent {
 public:
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void OnResetMagicObject() override;
  // popTime_ starts at 10 and pop_ has its last key at 0.7, so this is false before the lid goes.
  // The lid pops because the step has completed, so IsCompleted() and this can both be true for a
  // while.
  bool IsDoingOpening() const { return popTime_ < pop_.Duration(); }
  engine::Vector2 potPlantingExtraScale, potPlantingBottomExtraScale;  // across, up

 private:
  void OnCompleted() override { PopLid(); }
  void PopLid();
  engine::Vector2 Pull(float seconds);
  void FlyLid(float seconds);
  // Keys are time:value. hint_ and pop_ begin and end at 0, so they leave the pot's shape as they
  // found it, while onTouch_ ends at -0.09 and so still has an effect at its last key.
  engine::Curve onTouch_{"0:0 0.08:-0.14 0.2:-0.06 0.35:-0.09"},
      hint_{"0:0 0.1:0.16 0.25:-0.1 0.4:0.05 0.55:0"},
      pop_{"0:0 0.06:-0.28 0.2:0.32 0.36:-0.16 0.52:0.08 0.7:0"};
  engine::Vector3 top_, bottom_, topPlace_, lidPlace_, lidVelocity_;
  engine::Quaternion lidRotation_;
  engine::Ref<STTouch> touch_;
  engine::Vector2 squeeze_;
  float start_ = 0, held_ = 0, pulledFar_ = 0, hintTime_ = 10, popTime_ = 10;
  bool popped_ = false;
  AudioManager::Source limitSource_;
};

class TopFloorFruitPotPlanting : public TopFloorFruitPotSequenciableSubComponent {
 public:
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnResetMagicObject() override;

 private:
  enum class Phase { Empty, GoingIn, Deciding, SpittingOut, SinkingIn };
  void OnActivated() override;
  void OnCompleted() override;
  void PlantObject(const engine::Ref<TopFloorFruitPotAstronomicalBody>& object);
  // Phase and clock change together, so that each phase counts time_ from its own zero. Setting
  // phase_ alone would start the new phase with the old one's seconds.
  void Go(Phase phase) {
    phase_ = phase;
    time_ = 0;
  }
  void Decide();
  void OpenHole(float seconds);
  float PotScale(float seconds);
  // goIn_ and shrink_ both last 0.35 seconds, so moving and shrinking end together; change them as
  // a pair. chew_ starts and ends at 0, which lets it loop without a jump.
  engine::Curve goIn_ = engine::Curve::Ease(0, 1, 0.35f), shrink_{"0:1 0.15:1.12 0.35:0.75"},
                chew_{"0:0 0.15:-0.12 0.3:0.1 0.45:0 loop"}, spitOut_{"0:0 0.12:-0.2 0.35:2.2"};
  // How swollen it is while it decides, over the share of that; how that goes, over the seconds in which the
  // sprout comes out.
  engine::Curve potScalePlantedDecidingCurve{"0:0 0.3:0.08 1:0.2"},
      potScaleDecidedSproutComingOutCurve{"0:1 0.35:0.7 0.8:1.1 1:1.4 1.12:-0.7 1.3:0.4 1.5:0"};
  engine::Ref<TopFloorFruitPotAstronomicalBody> object_;
  Phase phase_ = Phase::Empty;
  float time_ = 0, decision_ = 1, open_ = 0, potScaleDeciding_ = 0, sproutComingOutTime_ = -1;
  bool near_ = false;
  engine::Vector3 from_, hole_;
  engine::Quaternion fromRotation_;
};

class TopFloorFruitPotWatering : public TopFloorFruitPotSequenciableSubComponent {
 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  float waterFactor_ = 0, fullyWateredTime_ = 0;  // seconds
};

// Sun and moon each fill a power of the plant while they circle it.
class TopFloorFruitPotGrowing : public TopFloorFruitPotSequenciableSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("angleToVisibilityFactorCurve", angleToVisibilityFactorCurve);
    f("distanceToPlantEmitCountCurve", distanceToPlantEmitCountCurve);
  }
  void Setup() override;
  void Tick() override;
  void OnResetMagicObject() override;

 private:
  static constexpr float kMagicRate = 14;  // particles a second
  // Holds what differs between the two bodies, so that Feed and Sparkle can serve both sun_ and
  // moon_ while each keeps its own orbit flag and its own countdown to the next sparks.
  struct Energy {
    engine::Ref<TopFloorFruitPotAstronomicalBody> body;
    engine::Ref<engine::ParticleSystem> particles;
    bool isOrbiting = false;
    float untilSparks = 0;
  };
  void OnCompleted() override;
  bool IsAtroOrbiting(const TopFloorFruitPotAstronomicalBody& body) const;
  void Feed(Energy& energy, float& power, float seconds);
  void Sparkle(Energy& energy, float seconds) const;
  void Sing(bool any);
  void Shine() const;
  Vector3 PlantPoint() const;
  static const engine::Ref<engine::ParticleSystem>& Magic();
  float GetAngle(const TopFloorFruitPotAstronomicalBody& body) const;
  // Linear between its two keys, so a body at 90 degrees, beside the pot, gets 0.21.
  engine::Curve angleToVisibilityFactorCurve{"linear 0:0.08 180:0.34"};  // 0: behind the pot, 180: before it
  // Falls with distance: 4 at one unit, 2.5 at 4.5 units and 1 at eight.
  engine::Curve distanceToPlantEmitCountCurve{"linear 1:4 8:1"};
  Energy sun_, moon_;
  bool receives_ = false;
  AudioManager::Source source_;
};

class TopFloorFruitPullingFruit : public TopFloorFruitPotSequenciableSubComponent {
 public:
  void OnResetMagicObject() override { pulledTime_ = 0; }
  // The share of the needed pulling time, not capped here. TopFloorFruit::LateTick reads it and
  // sets its own limits, 0.5 while a finger holds the plant and 1 otherwise.
  float GetNormalizedSolvedTime() const { return pulledTime_ / fruitPullTimeToGoToNextStep_; }

 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  float pulledTime_ = 0, fruitPullTimeToGoToNextStep_ = 1;
  int pulledCount_ = 0;
};

class TopFloorFruitPotFruitOnPlates : public TopFloorFruitPotSequenciableSubComponent {
 public:
  void OnResetMagicObject() override;

 private:
  void ActiveTick() override;
  void OnCompleted() override;
};

// On the beat a cloud comes out when there is none. It also leans and wobbles the pot.
class TopFloorFruitPotCloudSpawner : public FruitPotPart {
 public:
  void Fields(engine::FieldVisitor& f) override { f("cloudSpawners", cloudSpawners); }
  void Setup() override;
  void Unsetup() override;
  void Tick() override;
  void OnResetMagicObject() override {
    canSpawn_ = fromSides_ = false;
    next_ = 0;
  }
  void SetSpawningEnabled(bool enabled, bool disableCloud);
  // Raises both flags at once, since fromSides_ is only a choice of place and canSpawn_ is the
  // permission. OnResetMagicObject lowers both again and puts next_ back to 0.
  void SpawnFromSides() {
    fromSides_ = canSpawn_ = true;
    next_ = 1;
    wait_ = 1.5f;
  }
  // The axis is the direction turned a quarter about the vertical, so {0, 0, 1} gives {1, 0, 0}.
  // Height is ignored and the length is kept as it comes. A startTime above 0 skips the beginning
  // of the wobble.
  void AnimateRotation(const Vector3& direction, float startTime = 0) {
    axis_ = {direction.z, 0, -direction.x};
    wobble_ = startTime;
  }
  float HoleSpawnScale() const { return holeSpawnScaleCurve_(holeSpawnTime_); }  // it puffs as a cloud leaves

 private:
  // Only the pivot and the note are exposed as fields. spawnAnimationTime is running state, and
  // its start at 10 lies beyond the last key of spawnScale_ at 0.4.
  struct CloudSpawner {
    engine::Ref<engine::SceneObject> spawnPivot;
    int soundNote = 0;
    float spawnAnimationTime = 10;
    void Fields(engine::FieldVisitor& f) { f("spawnPivot", spawnPivot), f("soundNote", soundNote); }
  };
  void OnBeat();
  void SpawnCloud();
  void Shoot(const Vector3& from, const Vector3& way);
  engine::Quaternion Lean(float seconds);
  std::vector<CloudSpawner> cloudSpawners;  // at its sides
  engine::Listening heard_;
  engine::Curve wobbleCurve_{"0:0 0.1:9 0.25:-7 0.4:4 0.55:-2 0.7:0"},
      twistCurve_{"0:0 0.15:4 0.35:-3 0.55:0"}, spawnScale_{"0:1 0.1:1.5 0.25:0.85 0.4:1"},
      holeSpawnScaleCurve_{"0:0 0.08:0.3 0.2:-0.1 0.35:0"},
      releaseRotationAnimationCurve_{"0:1 0.12:-0.6 0.28:0.3 0.45:-0.12 0.6:0"};
  bool canSpawn_ = false, fromSides_ = false;
  size_t next_ = 0;
  // The timers that start at 10 are past the last keys of their curves, the longest of which ends
  // at 0.7. A wobble is started by putting wobble_ back, as AnimateRotation does.
  float wait_ = 0, sinceBeat_ = 0, wobble_ = 10, holeSpawnTime_ = 10, releaseTime_ = 10;
  engine::Quaternion plantPullRotation_;
  engine::Vector3 axis_{0, 0, 1};
};

class TopFloorFruitPot : public TopFloorMagicObject, public ITopFloorOrbitable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  // The plant's PokePot uses potCollider without checking it, so this has to run before the first
  // touch on the pot.
  void Setup() override { potCollider = Get<engine::Collider3D>(); }
  void OnShowMagicObject() override;
  void OnHideMagicObject() override;
  // Refuses touches from the moment the fruit is pulled, which covers the steps after that one.
  bool CanReceiveTouches() const override { return !pullingFruitSequence.IsCompleted(); }

  engine::SceneObject& GetOrbitable() override { return Owner(); }
  // orbitTransform gives both the centre and, by its up, the axis of the orbit, and is used
  // unchecked, so it must be set before something orbits the pot.
  Vector3 GetOrbitLocation() const override { return orbitTransform->Position(); }
  Vector3 GetOrbitNormal() const override { return orbitTransform->Up(); }
  float GetOrbitRadius() const override { return orbitRadius; }

  TopFloorPot pot;
  TopFloorFruitPotPlant plant;
  TopFloorFruitPotCloudSpawner cloudSpawner;
  TopFloorFruitPotOpening openingSequence;
  TopFloorFruitPotPlanting plantingSequence;
  TopFloorFruitPotWatering wateringSequence;
  TopFloorFruitPotGrowing growingSequence;
  TopFloorFruitPullingFruit pullingFruitSequence;
  TopFloorFruitPotFruitOnPlates puttingFruitOnPlatesSequence;
  TopFloorEndingSequenciableSubComponent endingSequence;
  engine::Ref<engine::Collider3D> potCollider;

 private:
  engine::Ref<engine::SceneObject> orbitTransform;
  float orbitRadius = 2.3f;
};

}  // namespace Creakhall
