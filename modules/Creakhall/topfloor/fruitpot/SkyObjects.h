/*
 * Lays down how the flying things share one base, which holds a single touch, the pose to return
 * to and the shadow. The bodies leave their movement to an orbit and add being planted and hiding;
 * the cloud moves itself and decides where it rains. The manager keeps them all, and asks each
 * through the base's virtual methods whether it wants a finger, so a new kind of object needs no
 * change in the touch code beyond being listed in All.
 */
#pragma once
// What shoots out of the pot: a planet that wants to be planted, a sun and a moon, and a cloud that can be
// shaken.
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/Orbits.h"

namespace Creakhall {

class TopFloorFruitPotObject : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  // Derived classes call this from their own Fields; left out, the shadow size and the collider
  // would not be visited.
  void Fields(engine::FieldVisitor& f) override {
    f("shadowSize", shadowSize), f("touchCollider", touchCollider);
  }
  void _Setup() override;
  void _Tick() override;
  bool HasTouch() const { return static_cast<bool>(touch_); }
  void ReceiveTouch(STTouch& touch) {
    // Set before the handler runs, so that HasTouch() is true in there. An older touch would be
    // overwritten without its end, so ask IsInterestedInTouch first, which refuses while one is
    // held.
    touch_ = &touch;
    OnTouchStart(touch);
  }
  virtual void ReleaseTouch();
  virtual void Reset();
  virtual void OnTouch(const Toolkit::TouchList& touches);
  // The distance means something only when the answer is true.
  virtual bool IsInterestedInTouch(const STTouch& touch, float& distance) const;

 protected:
  virtual void OnTouchStart(STTouch& /*touch*/) {}
  virtual void OnTouchEnd(STTouch& /*touch*/) {}
  engine::Ref<STTouch> touch_;
  Vector3 initScale_;

 private:
  Vector3 shadowSize{1, 1, 1}, initPosition_;
  engine::Quaternion initRotation_;
  engine::Ref<engine::Collider3D> touchCollider;
  Toolkit::OwnShadow shadow_;
};

// It is free in its orbit, planted, or hiding, and can be grabbed in the first case alone.
// Overrides of Reset and OnTouch call the base first, as the touch is kept there.
class TopFloorFruitPotAstronomicalBody : public TopFloorFruitPotObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(orbit); }
  void Tick() override;
  void LateTick() override;
  void Reset() override;
  void OnTouch(const Toolkit::TouchList& touches) override;
  bool IsInterestedInTouch(const STTouch& touch, float& distance) const override {
    return !isPlanted_ && !IsHiding() && TopFloorFruitPotObject::IsInterestedInTouch(touch, distance);
  }
  void OnPlantStart();
  void OnPlantEnd();  // it was the wrong one
  // Starts the clock and stops the orbit; Tick then shrinks the body and switches it off.
  void Hide() {
    hideTime_ = 0;
    orbit.SetActive(false);
    StopParticles();
  }
  // Stays true after the body has vanished, until Reset sets the time back to -1.
  bool IsHiding() const { return hideTime_ >= 0; }
  void StopParticles();

  TopFloorOrbitObject orbit;
  bool isPlantable = false;

 private:
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  engine::Ref<Toolkit::SAEffect> touchPressEffect, touchReleaseEffect;
  engine::Ref<engine::ParticleSystem> trail_;
  engine::Curve hideScale{"0:1 0.1:1.25 0.4:0"};
  // The last two hold the previous frame's answer, so LateTick can tell the moment of a change.
  bool isPlanted_ = false, isDragged_ = false, isInOrbit_ = false;
  float hideTime_ = -1, trailTime_ = 0;
};

// Turns a planet's seed and its ring, each rocking in its own way.
class TopFloorPlanetRotation : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("seedPivot", seedPivot), f("ringPivot", ringPivot); }
  // Tick uses the body without a test, so this needs one to be found here.
  void Setup() override { body_ = Get<TopFloorFruitPotAstronomicalBody>(); }
  void Tick() override;

 private:
  engine::Ref<engine::SceneObject> seedPivot, ringPivot;
  // Tick feeds these half the real time, so the seed's lean goes round in 4 s and the ring's in 6
  // s, in opposite directions. The hovering runs at a fifth and takes 5 s.
  engine::Curve seedRockAngle_{"linear 0:0 2:360 loop"}, ringRockAngle_{"linear 0:0 3:360 loop"},
      seedHoverPosition_{"0:-1 0.5:1 1:-1 loop"};
  engine::Ref<TopFloorFruitPotAstronomicalBody> body_;
  float seedSpeed_ = 0, ringSpeed_ = 0, seedAngle_ = 0, ringAngle_ = 0, seedRocks_ = 0, ringRocks_ = 0;
};

// Goes from Dead through Appear to Interacted, and either floats up until it is Dead again or is
// sent off through Disappearing.
class TopFloorFruitPotCloud : public TopFloorFruitPotObject {
 public:
  enum class State { Dead, Appear, Interacted, Disappearing };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  // The direction's length counts: the curve ends at 2, so a vector of length 1 brings the cloud 2
  // units away after 0.9 s.
  void SpawnAt(const Vector3& position, const Vector3& direction);
  void Disappear();
  void Reset() override;
  void FadeRain(float seconds);  // goes on when the cloud is gone
  bool IsInterestedInTouch(const STTouch& touch, float& distance) const override {
    return (state_ == State::Appear || state_ == State::Interacted) &&
           TopFloorFruitPotObject::IsInterestedInTouch(touch, distance);
  }
  bool IsDead() const { return state_ == State::Dead; }
  bool IsRaining() const { return state_ == State::Interacted && shownShake_ > 0.2f; }
  bool IsRainingOver(const Vector3& position) const;
  bool IsRainingInto(const engine::Collider3D& pot) const;

 private:
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void Follow(float seconds);
  void Drift(float seconds);
  void Rain(float seconds);
  void LeaveRain();
  // Nothing up to a shake of 0.1, half at 0.35, and full from 0.6 on.
  float RainStrength() const { return engine::Clamp01(2 * (shownShake_ - 0.1f)); }
  void SetRainStrength(float strength);
  void EndRain();
  void MoveBlobs(float seconds);
  float GetRainVolume() const;
  std::vector<engine::Ref<engine::SceneObject>> blobs;
  engine::Ref<engine::SceneObject> rainParticlesPivot;
  engine::Gradient shakeFactorToCloudColorGradient;
  engine::Curve appearScaleCurve{"0:0.2 0.25:1.2 0.5:0.92 0.75:1"}, appearOffsetCurve_{"0:0 0.5:1.6 0.9:2"};
  engine::Curve rainFactorToUpSpeedCurve_{"0:0.06 1:0.2"};  // who rains is lighter
  State state_ = State::Dead;
  // shake_ is what the finger causes and shownShake_ what follows it on screen. keepShake_ is the
  // seconds before shake_ may fade, rise_ the speed upwards.
  float time_ = 0, shake_ = 0, shownShake_ = 0, keepShake_ = 0, rise_ = 0;
  bool rained_ = false;
  float rainFade_ = 0, rainRate_ = 0, rainWidth_ = 0;  // rainFade_: how strong what was left still is
  Vector3 rainVelocity_;
  Vector3 start_, way_, velocity_, fingerBefore_, fingerVelocity_;
  // Both run in step with blobs, one entry for each, filled once in Setup.
  std::vector<Vector3> homes_, places_;
  AudioManager::Source rainSource_;
};

// Shoots them out one after the other, and gives each finger to the nearest.
class TopFloorFruitPotObjectManager : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override {
    f("bodies", bodies), f("cloud", cloud), f("planet", planet), f("sun", sun), f("moon", moon);
    f("touchParticleSystems", touchParticleSystems);
    f("disapearParticleSystemsFlash", disapearParticleSystemsFlash);
    f("disapearParticleSystemsPollen", disapearParticleSystemsPollen);
  }
  void Setup() override;
  void LateSetup() override { Park(); }
  void Tick() override;
  // Just winds the clock; Tick does the shooting. The bodies are not reset here.
  void SpawnObjects() {
    next_ = 0;
    time_ = 0;
  }
  void ResetObjects();
  bool IsShootingOut() const { return next_ < bodies.size(); }
  Vector3 TouchToPosition(const STTouch& touch) const;  // what is held hangs below the finger
  // Softly into the room, and at its sides as far back as the travellers sit, by that share.
  Vector3 ClampPosition(Vector3 position, float zPushFactor) const;
  engine::Ref<TopFloorFruitPotAstronomicalBody> GetClosestTouchedObject(const Vector3& position,
                                                                        float minDist) const;
  std::vector<engine::Ref<TopFloorFruitPotAstronomicalBody>> bodies;  // in the order in which they come
  engine::Ref<TopFloorFruitPotCloud> cloud;
  // The shooting and the touches go by bodies, so one that is named here but missing there would
  // neither come out nor be held.
  engine::Ref<TopFloorFruitPotAstronomicalBody> planet, sun, moon;
  void PlayDisapearParticle(const Vector3& place) const;
  TopFloorParticlesHub::Particles touchParticleSystems, disapearParticleSystemsFlash,
      disapearParticleSystemsPollen;

 private:
  // The largest size there is, so it is never below the number of bodies and IsShootingOut() is
  // false.
  static constexpr size_t kNobody = ~size_t{0};
  void Park();
  void OnTouch(const Toolkit::TouchList& touches);
  std::vector<engine::Ref<TopFloorFruitPotObject>> All() const;
  // Over seconds: from half a unit below the hole to 1.8 above it. The offset's length decides
  // when the orbit takes over, so the scale should have reached its end by then.
  engine::Curve shootOutScale_{"0:0.1 0.25:0.8 0.45:1.15 0.6:1"}, shootOutOffset_{"0:-0.5 0.3:0.5 0.6:1.8"};
  size_t next_ = kNobody;
  float time_ = 0;
};

}  // namespace Creakhall
