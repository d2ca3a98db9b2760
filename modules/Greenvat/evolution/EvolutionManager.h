#pragma once
// A plant becomes another one: it brings out a seed, which hovers until it is tapped, falls into a patch of
// earth before a veil, opens, and the new plant grows out of it.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/cameras/CameraMask.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/evolution/Seed.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Greenvat {

enum class EvoSeedSpawnType { Spit, Fart };

class EvolutionManager
    : public Toolkit::SingleBehaviour<EvolutionManager, Toolkit::SinglePolicy::kHolderClears>,
      public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  enum class FlowState {
    None,
    ZoomIn,
    SeedSpawning,
    SeedFlyingIn,
    SeedIdle,
    SeedFlyingDown,
    PlantScaling,
    FadeOut,
    Complete
  };
  static constexpr float WAIT_AFTER_ZOOM_TIME = 10, FADE_OUT_TIME = 2, WAIT_FOR_JINGLE_TIME = 1,
                         PAUSE_BEFORE_SCALING_UP_TIME = 0.5f, SEED_HEARTBEAT_RATE = 1;
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;
  void OnDestroy() override;

  // Ignored while one is under way. Without a plant somebody else brings the seed.
  void Evolve(CharacterPlant* parent, const EvolutionInfo& evolutionInfo);
  void OnSeedShouldSpawn(CharacterPlant* plant, const Vector3& spawnPosition, EvoSeedSpawnType spawnType);
  bool IsEvolving() const { return curState_ != FlowState::None && curState_ != FlowState::SeedIdle; }
  bool CanEvolve() const {
    return (curState_ == FlowState::None || curState_ == FlowState::ZoomIn) && !HasSpawnedSeed();
  }
  bool IsWaitingForSeedSpawn() const {
    return curState_ != FlowState::SeedIdle && curState_ != FlowState::SeedFlyingDown;
  }
  bool CanSpawnSeed() const {
    return curState_ == FlowState::SeedSpawning && canSpawnSeed_ && !HasSpawnedSeed();
  }
  bool HasSpawnedSeed() const { return seed_.Alive(); }
  FlowState State() const { return curState_; }
  void DisableSeedSpawning() { canSpawnSeed_ = false; }
  void SetOriginalCameraPositionOnZoomOut(const Vector3& position) { returnPosition_ = position; }

  // While it is locked, all touches end here.
  bool ShouldReceiveTouch(const Toolkit::STTouch&) override { return lockInput_; }
  void ReceiveTouch(Toolkit::STTouch&) override {}
  int GetTouchPriority() const override { return 6; }

  engine::Event<> FadeOutComplete, FadeInComplete;  // all is white; the room is back
  engine::Event<float> FadeUpdate;                  // how much of the room is back

 private:
  struct SeedFlyingSpline {
    float time = 1;
    engine::Curve sizeCurve = engine::Curve::Linear(0, 1), splineInterpolationCurve = sizeCurve;
    float rotationSpeed = 0;  // degrees a second at its start
    engine::Ref<Toolkit::RudizazevaSpline> spline;
    void Fields(engine::FieldVisitor& f);
    Vector3 PointAt(float share) const { return spline->GetPoint(splineInterpolationCurve(share) * 0.999f); }
    void StartAt(const Vector3& place, const Vector3& shift) const;
  };
  void Enter(FlowState state);
  void Step(float seconds);
  void ZoomIn();
  void FlyIn();
  void Hover();
  void FlyDown();
  void ScalePlant();
  void LeapOut(float share);
  void FinishScaling();
  void ShowBeforeVeil(ParticleSystemHub::Effect ParticleSystemHub::*effect) const;
  void FadeBack();
  void SeedWasClicked();
  void SeedWasOpened();
  void MoveCamera(float share, const engine::Ref<engine::SceneObject>& target, bool isCentredOnPlant);
  void LockInput(bool locks);
  void Reset();

  float zoomInTime = 2.5f, waitAfterFlyDown = 1.3f, plantScaleUpTime = 1.7f;
  engine::Ref<engine::SceneObject> cameraZoomInTarget, cameraZoomInTargetSeedFlyDown, dirtPatch, seedPrefab,
      veil, chartOpener;
  engine::Curve zoomCurve = engine::Curve::Ease(0, 1), seedIdleX, seedIdleY, seedIdleScale, landingBounce,
                plantScaleUpCurve, leap,
                approach;  // of the new plant, while it grows: up, and towards the child
  float seedGrowth = 1;    // of a seed that has landed
  SeedFlyingSpline spitSpline, fartSpline, flyDownSpline;

  FlowState curState_ = FlowState::None;
  EvolutionInfo currentEvolution_;
  engine::Ref<CharacterPlant> curPlant_;
  engine::Ref<Seed> seed_;
  engine::Ref<CameraMask> cameraMask_;
  SeedFlyingSpline* curSpline_ = nullptr;
  SceneAudioHub::Source seedLooping_;
  Vector3 originalCameraPosition_, seedIdleBasePosition_, stands_;
  std::optional<Vector3> returnPosition_;
  float stateTimer_ = 0, nextBeat_ = 0;
  bool lockInput_ = false, touchReceiverRegistered_ = false, canSpawnSeed_ = true, hasPlayedJingle_ = false,
       hasLanded_ = false, isUp_ = false;
};

}  // namespace Greenvat
