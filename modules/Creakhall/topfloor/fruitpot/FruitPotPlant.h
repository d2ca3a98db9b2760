#pragma once
// The plant in the fruit pot: a stem that the sun draws up, and on it a bulb on springs that can be pulled,
// and that grows through five shapes until it bears fruit.
#include "engine/animation/Animation.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/topfloor/Food.h"
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "toolkit/effects/JiggleBone.h"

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

  float touchPullReachedLimitWeight = 0;  // how much that counts by now

 private:
  static constexpr float kTransition = 0.7f;
  // How the bulb looks at each level, and what it does there: once, all the time, when it is poked, and while
  // it feels that it grows. Names of clips; none: nothing.
  struct PlantGrowLevel {
    std::string blendShape, animationClip, idleClip, pokeClip, sunReactionClip;
    void Fields(engine::FieldVisitor& f) {
      f("blendShape", blendShape), f("animationClip", animationClip), f("idleClip", idleClip);
      f("pokeClip", pokeClip), f("sunReactionClip", sunReactionClip);
    }
  };
  // One piece of a root grows as large and as fast as it likes, and turns aside.
  struct SubRoot {
    engine::Ref<engine::SceneObject> growPivot;
    float growScaleRandom = 1, growSpeedRandom = 1, growOffset = 0;
  };
  const PlantGrowLevel& Level() const { return growLevels.at(static_cast<size_t>(state_) - 1); }
  void SetUpRoots();
  void PlayClip(const std::string& once);
  void ReactToSun();
  void ShowShape(State level, float weight) const;
  Vector3 TouchToPosition(const STTouch& touch) const;
  bool IsInterestedInTouch(const STTouch& touch) const;
  bool PokePot(const STTouch& touch);
  float StemHeight(float seconds);
  void MorphLevels(float seconds);
  Vector3 PullTarget(float seconds, float& stiffness, float& damping);
  void MoveBulb(float seconds);
  void BendStem() const;
  void ColorStem(float seconds);
  void NodAfter(const Vector3& pull, float seconds);
  void GrowRoots(float seconds);
  bool IsFruit() const { return state_ == State::Fruit; }

  engine::Ref<engine::SceneObject> figure, bulbTransform;
  std::vector<engine::Ref<engine::SceneObject>> stem;    // from the earth upwards
  std::vector<engine::Ref<engine::SceneObject>> petals;  // each chain from its foot, one after the other
  std::vector<engine::Ref<engine::SceneObject>> fruitPieces, roots;  // where the pieces hang, by plate
  std::vector<engine::Ref<engine::SceneObject>> bulbSeeds;           // rows of them
  std::vector<PlantGrowLevel> growLevels;
  engine::Ref<engine::Animation> bulbAnimation;
  engine::Ref<engine::Material> rootMaterial, seedMaterial;
  std::vector<SubRoot> subRoots_;
  engine::Curve bulbSizes{"linear 1:0.36 2:0.62 3:0.82 4:1 5:1.05"},
      petalAngles{"linear 1:0 3:0 4:14 5:34"};  // over the levels
  engine::Curve levelHeights{"linear 1:0.35 2:0.85 3:1.35 4:1.85 5:2.2"},
      appear_{"0:0 0.25:1.25 0.45:0.9 0.7:1"}, press_{"0:0 0.07:-0.2 0.2:0.12 0.4:0"};
  engine::Curve wobble_{"0:0 0.1:0.1 0.2:-0.06 0.3:0 loop"}, reach_{"linear 0:0 1.2:0.95 3.6:1.7 9.6:2.3"},
      rootScale_{"0:0 0.5:1.15 0.8:1"};
  // Over the level's share of the whole way, and the sun's power: how much thicker the stem is.
  engine::Curve stemScaleBasedOnGrowLevel{"0:0 1:0.07"}, sproutStemScaleCurve{"0:-0.05 0.4:0"},
      genericBulbBlendShapeLevelAppearAnimation = engine::Curve::Ease(0, 1),
      angleToGrowIndicatorFactorCurve{"linear 0:1 180:3"};  // 180: the moon stands before the pot

  State state_ = State::None;
  float time_ = 0, transition_ = 10, growing_ = 0, growingWeight_ = 0, hideStem_ = -1, height_ = 0,
        rootTime_ = -1, pressTime_ = 10, tapped_ = 0, tapTime_ = 0;
  float previousSun_ = 0;
  float growTime_ = 0;
  bool sank_ = false;
  Vector3 grow_, offset_, velocity_, up_{0, 1, 0}, upVelocity_;  // grow_: where the bulb belongs
  float size_ = 0;                                               // of the bulb
  engine::Ref<STTouch> touch_;
  AudioManager::Source growSource_, indicatorSource_, limitSource_;
};

// A piece of the fruit. It hangs on the plant until it jumps.
class TopFloorFruit : public TopFloorFoodBase {
 public:
  TopFloorFruit() {
    jumpHeight_ = engine::Curve("0:0 0.15:1.3 0.305:0 0.4:0.22 0.5:0");
    jumpOffHitGroundTime_ = 0.3052039f;
  }
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;
  // The plate that waits for it finds it there.
  void JumpOffToPlate(TopFloorPlate& plate, bool animate) override;
  void Reset() override;
  bool IsItemReady() const override { return HasJumped() && !IsInAir(); }

 private:
  int plateIndex = 0;
  engine::Ref<Toolkit::JiggleBone> jiggleBone;
  engine::Curve onTouchStartScaleCurve_{"0:0 0.08:-0.18 0.2:-0.08"},
      onTouchEndScaleCurve_{"0:-0.08 0.1:0.12 0.22:-0.05 0.35:0"}, newPullingScaleCurve_{"0:0 2:0.12 6:0.3"},
      newPullingReachedLimitScaleCurve_{"0:0 0.5:0.12 1:0.22 3:0.4"};  // over the seconds of that
  float touchTime_ = 10, pullStrength_ = 0;
  bool wasHeld_ = false;
};

}  // namespace Creakhall
