#pragma once
// The plant in the fruit pot: a stem that the sun draws up, and on it a bulb on springs that can be pulled,
// and that grows through five shapes until it bears fruit.
#include "modules/Creakhall/topfloor/Food.h"
#include "modules/Creakhall/topfloor/MagicObject.h"

namespace Creakhall {

class TopFloorFruitPot;

class TopFloorFruitPotPlant : public TopFloorMagicObjectSubComponent<TopFloorFruitPot> {
 public:
  enum class State { None, Sprout, BulbSmall, BulbMedium, BulbLarge, Fruit };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void OnResetMagicObject() override;

  void Grow();
  void FullyGrow();
  bool IsFullyGrown() const { return state_ == State::Fruit && transition_ > kTransition; }
  bool IsPlantVisible() const { return state_ != State::None; }
  void HideStem() { hideStem_ = 0; }
  void ShowGrowing() { growing_ = 0.1f; }  // to be called for as long as something makes it grow
  void ReleaseTouch();
  const engine::Ref<STTouch>& GetTouch() const { return touch_; }
  bool IsReactingToTapping() const { return !touch_ && tapped_ > 0; }
  engine::SceneObject& Bulb() const { return *bulbTransform; }
  engine::SceneObject& PiecePivot(size_t plate) const { return *fruitPieces.at(plate); }

  float offsetGrowFactor = 0, glowGrowFactor = 0;  // the sun's power, and the moon's
  float touchPullNormalized = 0;                   // 1: as far as it likes to be pulled
  float touchPullReachedLimitTime = -1;            // seconds; below 0: it isn't pulled too far

 private:
  static constexpr float kTransition = 0.7f;
  Vector3 TouchToPosition(const STTouch& touch) const;
  bool IsInterestedInTouch(const STTouch& touch) const;
  bool PokePot(const STTouch& touch);
  float StemHeight(float seconds);
  void MorphLevels(float seconds);
  Vector3 PullTarget(float seconds, float& stiffness, float& damping);
  void MoveBulb(float seconds);
  void BendStem() const;
  void GrowRoots(float seconds);
  bool IsFruit() const { return state_ == State::Fruit; }

  engine::Ref<engine::SceneObject> figure, bulbTransform;
  std::vector<engine::Ref<engine::SceneObject>> stem;    // from the earth upwards
  std::vector<engine::Ref<engine::SceneObject>> petals;  // each chain from its foot, one after the other
  std::vector<engine::Ref<engine::SceneObject>> fruitPieces, roots;  // where the pieces hang, by plate
  engine::Curve bulbSizes{"linear 1:0.36 2:0.62 3:0.82 4:1 5:1.05"},
      petalAngles{"linear 1:0 3:0 4:14 5:34"};  // over the levels
  engine::Curve levelHeights{"linear 1:0.35 2:0.85 3:1.35 4:1.85 5:2.2"},
      appear_{"0:0 0.25:1.25 0.45:0.9 0.7:1"}, press_{"0:0 0.07:-0.2 0.2:0.12 0.4:0"};
  engine::Curve wobble_{"0:0 0.1:0.1 0.2:-0.06 0.3:0 loop"}, reach_{"linear 0:0 1.2:0.95 3.6:1.7 9.6:2.3"},
      rootScale_{"0:0 0.5:1.15 0.8:1"};

  State state_ = State::None;
  float time_ = 0, transition_ = 10, growing_ = 0, growingWeight_ = 0, hideStem_ = -1, height_ = 0,
        rootTime_ = -1, pressTime_ = 10, tapped_ = 0, tapTime_ = 0;
  float previousSun_ = 0;
  float limitWeight_ = 0;
  bool sank_ = false;
  Vector3 grow_, offset_, velocity_, up_{0, 1, 0};  // grow_: where the bulb belongs
  float size_ = 0;                                  // of the bulb
  engine::Ref<STTouch> touch_;
  AudioManager::Source growSource_, indicatorSource_, limitSource_;
};

// A piece of the fruit. It hangs on the plant until it jumps.
class TopFloorFruit : public TopFloorFoodBase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;

 private:
  int plateIndex = 0;
  engine::Curve onTouchStartScaleCurve_{"0:0 0.08:-0.18 0.2:-0.08"},
      onTouchEndScaleCurve_{"0:-0.08 0.1:0.12 0.22:-0.05 0.35:0"}, newPullingScaleCurve_{"0:0 2:0.12 6:0.3"};
  float touchTime_ = 10, pullStrength_ = 0;
  bool wasHeld_ = false;
};

}  // namespace Creakhall
