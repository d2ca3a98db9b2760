#pragma once
// What stands ready on the table. A finger on it, or on what waits in it, pulls one out, and another one
// grows in its place.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/laboratory/LabIngredient.h"

namespace Creakhall {

class LabBaseIngredientContainer : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void PlayIntro();  // until then it isn't there
  virtual void RecycleThing(LabThing& /*thing*/) {}
  virtual void Explode(float /*strength*/) {}
  engine::Curve appearScaleCurve{"0:0 0.25:1.2 0.4:0.95 0.5:1"};

 protected:
  bool IsThere() const { return introTime_ >= 0; }
  void Squash() { touchedTime_ = 0; }

 private:
  engine::Curve introductionCurve{"0:0 0.3:1.15 0.45:0.93 0.6:1"},
      touchedCurve{"0:0 0.08:-0.12 0.25:0.1 0.4:0"};
  AudioManager::Effect introEffect;
  Vector3 scale_;
  float introTime_ = -1, touchedTime_ = 10;
};

struct IngredientStartingPosition {
  std::vector<engine::Ref<engine::SceneObject>> transforms;  // one of them, each time
  float throwExtraPushFactor = 1;
  int meshVariantIndex = -1;                   // any
  engine::Ref<engine::Animation> touchedPart;  // what moves when it is taken; none: the whole container
  engine::Ref<LabIngredient> currentIngredient;
  void Fields(engine::FieldVisitor& f);
};

class LabIngredientContainer : public LabBaseIngredientContainer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void RecycleThing(LabThing& thing) override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  IngredientStartingPosition* FindTouched(const STTouch& touch);
  void PlayPull(const IngredientStartingPosition& position);
  void SpawnNew(IngredientStartingPosition& position);
  engine::Ref<engine::SceneObject> ingredientTemplate;
  engine::Ref<engine::Collider3D> interactionCollider;
  std::vector<IngredientStartingPosition> startingPositions;
  std::unique_ptr<Toolkit::ReusePool<LabIngredient>> ingredientPool_;
  Toolkit::StrengthBasedParticleSystem hitParticles_;
};

}  // namespace Creakhall
