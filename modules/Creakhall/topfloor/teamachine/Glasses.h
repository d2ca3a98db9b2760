#pragma once
// The tea glasses. They fly off the machine and land upside down, one in the other. A touch turns one up;
// then it can be pushed under the stream and onto a plate.
#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"
#include "modules/Creakhall/topfloor/Plates.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class TopFloorGlass : public Toolkit::MasterBehaviour, public ITopFloorPlateObject {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(drinkingSequence); }
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void Appear(const Vector3& from, const Vector3& to);  // it tumbles through the air
  void OnTouchStart(STTouch& touch);
  void DropGlass();
  const engine::Ref<STTouch>& GetTouch() const { return touch_; }
  void Fill(const engine::Color& color);
  void FillCompletely() {
    isUpsideDown_ = false;
    fillCount_ += maxFills;
  }
  void SetTargetPosition(const Vector3& place);  // at once
  void Reset();
  bool IsUpsideDown() const { return upsideDownWeight_ > 0.99f; }
  bool IsFilled() const { return fillCount_ >= maxFills; }
  float Radius() const { return kRadius * Owner().LocalScale().x; }
  float Height() const { return kHeight * Owner().LocalScale().x; }
  float GetTopY() const { return Owner().Position().y + Height(); }

  bool IsItemReady() const override { return IsFilled(); }
  bool IsTouched() const override { return static_cast<bool>(touch_); }
  engine::SceneObject& GetAnimatedTransform() override { return *drinkingSequence.graphicsPivot; }
  engine::SceneObject& GetEyesPivotTransform() override { return *drinkingSequence.eyesPivot; }
  float GetEatingParticlesScale() const override { return 3 * Radius(); }
  void StartConsuming(engine::SceneObject& eatingPivot, bool autoConsume) override {
    isServed_ = true;
    drinkingSequence.StartConsumptionRitual(eatingPivot, autoConsume);
  }
  void StopConsuming() override { drinkingSequence.StopConsumptionRitual(); }
  TopFloorPlateObjectType GetPlateObjectType() const override { return TopFloorPlateObjectType::Glass; }

 private:
  static constexpr float kRadius = 0.44f, kHeight = 0.9f;  // of its shape
  void Flip(float seconds);
  void Fly();
  void Move(float seconds);
  Vector3 Follow(float seconds);
  Vector3 Fall(float seconds, bool& lands);
  Vector3 TouchToPosition(const STTouch& touch) const;
  void Tilt(const Vector3& place, float seconds);
  void PlayEffect(const AudioManager::Effect& effect, float semitones = 0) const;
  void ShowLiquid(float seconds);
  void Steam() const;
  void CastShadow();

  TopFloorConsumableEndSequence drinkingSequence;
  engine::Ref<engine::SceneObject> flipPivot, liquid;  // what turns over; scaled up with its level
  int maxFills = 3, notePitch = 0;
  // Its height over the time since it was touched; how much of that is left after it was let go.
  Curve pickUpCurve{"0:0 0.12:0.34 0.2:0.3"}, releaseCurve{"0:1 0.12:0 0.18:0.25 0.24:0"};
  float releaseHitGroundTime = 0.12f;
  // The flight, over its seconds: 1 is where it began.
  Curve appearPositionCurve_ = Curve::Linear(1, 0, 0.9f),
        appearHeightCurve_{"0:1 0.3:1.7 0.75:0 0.82:0.12 0.9:0"}, appearRotationCurve_{"0:-560 0.75:0"},
        appearScaleCurve_{"0:1 0.2:-0.15 0.35:0"};
  // As it turns up, over the seconds.
  Curve upsideDownRotationCurve_{"0:180 0.3:-14 0.45:0"},
      upsideDownOffsetCurve_{"0:0 0.15:0.55 0.35:0 0.45:0"};
  // Over how far the glass leans, in degrees: the tea stays level, and within it.
  Curve rotationToScaleCurve{"0:1 25:0.84 45:0.7 90:0.6"}, rotationToOffsetCurve{"0:0 45:0.1 90:0.2"};
  Toolkit::SpringFeel toFinger_{.stiffness = 200, .damping = 20}, tilt_{.stiffness = 100, .damping = 10};

  engine::Ref<STTouch> touch_;
  int fillCount_ = 0;
  bool isUpsideDown_ = true, isServed_ = false, hasDoneTouchPress_ = false;
  float appearTime_ = -1, upsideDownAnimationTime_ = 0, upsideDownWeight_ = 1, releaseTime_ = 10,
        sinceTouch_ = 10, sincePress_ = 10, sinceFill_ = 10, level_ = 0;
  Vector3 appearStartPosition_, appearEndPosition_, originalScale_, startingOffset_, pickUpPosition_,
      releasePosition_, prevPosition_;
  float planeHeight_ = 0;  // on which it follows the finger
  Toolkit::Spring3D place_, up_;
  Toolkit::Shadow* shadow_ = nullptr;
  Vector3 liquidPlace_;
  engine::Ref<engine::ParticleSystem> liquidParticles_;
};

// The tea's way down. It ends at the rim of the glass that it fills.
class TopFloorWaterStreamParticles : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  void FillClosestGlass(const engine::Vector3& place);  // where it lands

 private:
  float fadeStart_ = 0, defaultFadeStart_ = 0;  // heights in the world
};

class TopFloorGlassManager : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("glasses", glasses); }
  void Setup() override;
  void LateSetup() override { HideGlasses(); }
  void SpawnGlasses(const Vector3& from);
  void HideGlasses();
  void SetGlassesMoveble(bool movable);
  void FillAllGlasses();
  bool AreAllGlassesFilled() const;
  Vector3 GetGlassPosition() const { return glasses.front()->Owner().Position(); }
  engine::Ref<TopFloorGlass> GetGlassUnderStream(const Vector3& place) const;  // where it lands; may be none
  void PutGlassesOnPlates();
  // Beside what is larger, and on the table.
  Vector3 ClampGlassPosition(const TopFloorGlass& glass, Vector3 position) const;
  // A velocity for who stands behind the machine, unless that moves on by itself.
  Vector3 WayIntoSight(const TopFloorGlass& glass) const;
  // On the plate that is there, or on a glass that lies upside down.
  float GetGlassHeight(const Vector3& position, const TopFloorGlass& glass) const;
  std::vector<engine::Ref<TopFloorGlass>> glasses;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<TopFloorGlass> GlassUnder(const Toolkit::STTouch& touch) const;  // may be none
  bool movable_ = false;
};

}  // namespace Creakhall
