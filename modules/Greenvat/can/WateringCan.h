#pragma once
// Waters the pots. Carried, it hangs from the finger, tips over a pot, and flies home when it is let go. An
// empty one is full again after an hour.
#include <array>

#include "engine/animation/Curve.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Greenvat/pots/PottedPlant.h"
#include "modules/Greenvat/room/LabShelf.h"
#include "modules/Greenvat/stations/nutrition/LiquidCondiment.h"
#include "toolkit/effects/ShadowManager.h"

namespace Greenvat {

class WateringCan : public UpdateManagedBehaviour,
                    public ISetuppable,
                    public ITickable,
                    public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  using Vector2 = engine::Vector2;
  static constexpr float DRAGGING_Z_POSITION = -5, MAX_WATER_LEVEL = 10, MIN_DRAGGING_POSITION = 1.5f,
                         MAX_DRAGGING_POSITION = 25, MIN_WATERING_HEIGHT = 5, MAX_WATERING_HEIGHT = 18,
                         RETURNING_SPEED = 10, kRadius = 1.5f;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }
  bool Idle() const { return !panState_ && returningLerp_ >= 1; }
  void AddDrop(float share);  // of a full can
  Vector3 Opening() const { return Owner().TransformPoint({0, 2.4f, 0}); }

 private:
  void UpdateWaterLevel();  // by the clock
  void Carry(float seconds);
  void SaveWaterLevel() const;
  void LeadCamera() const;
  bool IsLeftBehind() const;
  Vector3 GetPositionAtPotZ() const;
  PottedPlant* FindPot(float spout, float& distance) const;
  void Tip(const PottedPlant* pot, float seconds);
  void Pour(float seconds);
  void StartWatering(PottedPlant& target);
  void EndWatering();
  void Release();
  void FlyHome(float seconds);
  void SetCameraFollow(float seconds);
  void ShowWater() const;
  Vector3 Muzzle() const { return muzzleTransform->Position(); }

  engine::Ref<LabShelf> shelf;
  engine::Ref<engine::SceneObject> muzzleTransform, waterLevelPivot;
  engine::Ref<engine::ParticleSystem> particles;
  std::vector<engine::Ref<PottedPlant>> pots;
  engine::Curve pickupScaleCurve{"0:1 0.1:1.15 0.22:0.96 0.35:1.05"},
      returnHeightCurve{"0:0 0.5:0.7 0.8:0.35 1:0"};
  float wateringGrowThreshold = 2;

  HeldTouch panState_;
  Toolkit::OwnShadow shadow_;
  SceneAudioHub::Source loopSource_;
  engine::Ref<PottedPlant> curWateringPlant_;
  engine::Ref<engine::SceneObject> home_, cameraFollowTransform_;
  Vector3 originalPosition_, draggingTargetOffset_, releasePosition_;
  float draggingHorizontalRemapping_ = 1;  // how much it follows the finger aside
  float wateringDragOffsetLerp_ = 0;       // how much the view keeps to the pot
  Vector2 draggingVelocity_;
  float normalizedWaterLevel_ = 1, returningLerp_ = 1.1f, returningTime_ = 1, draggingTime_ = 0,
        wateringTime_ = 0, upright_ = 1, tip_ = 0, swing_ = 0, releaseTip_ = 0;
  bool isWatering_ = false, hasPlayedReturnSound_ = false;
};

// Drips into the can all the time, and ten times at once when somebody hits the ceiling hard.
class Cistern : public UpdateManagedBehaviour, public ISetuppable, public ITickable {
 public:
  static constexpr float SECONDS_BETWEEN_DROPS = 4, CAN_AWAY_HIT_POSITION = 12.15f,
                         WATER_LEVEL_RAISE_ON_CEIL_SMASH = 0.3f;
  static constexpr int FRANTIC_DROPS_ON_CEIL_SMASH = 10;
  void Fields(engine::FieldVisitor& f) override {
    f("can", can), f("drop", drop), f("franticDripFillDistributionCurve", franticDripFillDistributionCurve);
  }
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void CeilingSmashed();

 private:
  struct Drop {
    engine::Ref<engine::SceneObject> object;
    float fall = -1, speed = 0;  // fall below 0: it waits for its turn
  };
  void LetFall();
  void Land();
  engine::Ref<WateringCan> can;
  engine::Ref<engine::SceneObject> drop;
  std::vector<Drop> drops_;
  float timeToNextDrop_ = 8, pitch_ = 1;
  engine::Curve franticDripFillDistributionCurve = engine::Curve::Linear(0.6f, 1.4f);  // the first ones most
  std::array<float, FRANTIC_DROPS_ON_CEIL_SMASH> franticDropsFillDistribution_{};
  int franticDripAmount_ = 0, franticDripCollisionCount_ = 0;
  bool isFrantic_ = false;
};

}  // namespace Greenvat
