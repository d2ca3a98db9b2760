#pragma once
// What lies ready on the table: salt, flowers and eyes in their containers, and vials on their arms. A finger
// takes one out; let go near the flask, or just tapped, it finds its own way in.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Creakhall/laboratory/Flask.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/pools/ReusePool.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class LabBaseIngredientContainer;

// Follows the finger that took it, and flies when that lets go.
class LabThing : public Toolkit::MasterBehaviour, public Toolkit::Reusable {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void WaitAt(engine::SceneObject& place);
  void StartDragging(STTouch& touch);
  void PrepareForRecycle();
  bool IsTouched() const { return static_cast<bool>(touch_); }
  bool IsTapped() const { return touch_ && touch_->Tapped(); }
  const LabMixItem& GetMixItem() const { return mixItem; }
  LabBaseIngredientContainer* container = nullptr;  // where it came from

 protected:
  enum class State { Waiting, Dragging, Falling, GoingInsideFlask } _state = State::Waiting;
  virtual bool WantsIntoFlask() const;  // while it is dragged or falls
  virtual void GoingInsideFlaskStart() {}
  virtual void GoingInsideFlaskTick(float /*seconds*/) {}
  void MixIntoFlask();
  void Break();  // what misses the flask
  static Flask& TheFlask();

 private:
  void Drag(float seconds);
  void Release();
  void JumpTo(const Vector3& goal, float seconds);
  void Fall(float seconds);
  LabMixItem mixItem;
  AudioManager::Effect takeEffect, throwEffect, breakEffect;
  engine::Ref<STTouch> touch_;
  Vector3 velocity_, spin_;
  Toolkit::OwnShadow shadow_;
};

class LabIngredient : public LabThing {
  void GoingInsideFlaskStart() override { time_ = 0; }
  void GoingInsideFlaskTick(float seconds) override;
  float time_ = 0;
};

// Turns over above the flask and pours itself in.
class Vial : public LabThing {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void GoingInsideFlaskStart() override;
  void GoingInsideFlaskTick(float seconds) override;
  engine::Ref<engine::SceneObject> liquid;
  engine::Ref<engine::ParticleSystem> stream;
  Vector3 from_;
  float time_ = 0;
  bool hasMixed_ = false;
};

class LabBaseIngredientContainer : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void PlayIntro();  // until then it isn't there
  void RecycleThing(LabThing& thing) { things_->ForceRecycle(thing); }
  virtual void Explode(float /*strength*/) {}

 protected:
  virtual void OnPulled(size_t startingPosition) = 0;
  void SpawnNew(size_t startingPosition);
  struct StartingPosition {
    engine::Ref<engine::SceneObject> place;
    engine::Ref<LabThing> current;
    float appearTime = 0;
  };
  std::vector<StartingPosition> positions_;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  StartingPosition* FindTouched(const STTouch& touch);
  std::vector<engine::Ref<engine::SceneObject>> ingredientTemplates,
      startingPositions;  // one of them, anywhere
  engine::Ref<engine::Collider3D> interactionCollider;
  engine::Curve introductionCurve{"0:0 0.3:1.15 0.45:0.93 0.6:1"},
      touchedCurve{"0:0 0.08:-0.12 0.25:0.1 0.4:0"}, appearScaleCurve{"0:0 0.25:1.2 0.4:0.95 0.5:1"};
  AudioManager::Effect introEffect;
  std::unique_ptr<Toolkit::ReusePool<LabThing>> things_;
  Vector3 scale_;
  float introTime_ = -1, touchedTime_ = 10;
};

class LabIngredientContainer : public LabBaseIngredientContainer {
  void OnPulled(size_t startingPosition) override { SpawnNew(startingPosition); }
};

// An arm that holds one vial. Without it, it goes in and fetches a new one.
class VialSpawner : public LabBaseIngredientContainer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Explode(float strength) override;

 private:
  void OnPulled(size_t startingPosition) override;
  engine::Ref<engine::SceneObject> arm;
  engine::Curve inOutCurve{"ease 0 1 0.45"};
  Vector3 outPosition_, way_{0, 1.6f, 0};
  float stateTime_ = -1, swing_ = 0, swingSpeed_ = 0;
  bool hasNew_ = false;
};

}  // namespace Creakhall
