#pragma once
// The juicer: its button shuts the lid, and the ground of the jar sinks in jerks until all food has become
// juice.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class JuicerController : public Toolkit::SingleBehaviour<JuicerController> {
 public:
  enum class State { Default, PreMixing, Mixing, EmptyMixing, ClosingLid } state = State::Default;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  float MixLimit() const { return mixLimit_; }  // the height below which food counts as mixed
  static float GetHighestPoint(const FoodGameObject& food);
  static float GetLowestPoint(const FoodGameObject& food);

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Press();
  // --- Food comes
  float ComputeFoodSpawnScale(const FoodInstance& food, float& degrees);
  engine::Vector2 ComputeSpawnPosition(FoodGameObject& food);
  void OnFoodGameObjectSpawned(FoodGameObject* food);
  bool MakeRoomFor(FoodGameObject& food);
  engine::Routine AbsorbFoodDelayed(engine::Ref<FoodGameObject> food);
  engine::Routine DoubleCheckFullLimit(engine::Ref<FoodGameObject> food, engine::Ref<FoodGameObject> highest);
  // --- It mixes
  engine::Routine PrepareForMixing();  // a heap settles first
  engine::Routine CloseLid();
  engine::Routine EmptyMix();
  void OnMixFinished(const FoodGameObject* newFood);
  void FindHighest();
  void Mix();
  void Shake();
  void BuildJar();
  engine::Rect Jar() const;

  engine::Ref<engine::SceneObject> machine, lid, button, FoodSpawnerTransform;
  engine::Ref<engine::SkinnedMeshRenderer> body;
  engine::Rect jar;                                     // its inside, from the object
  float FullLimit = 3;                                  // above its ground
  float StartMixingDelay = 0.15f, FailSafeTime = 0.2f;  // seconds; the latter of one frame in each wiggle
  float ShakeFrequency = 0.02f, ShakeRotationAmount = 1.5f;
  Toolkit::BodyHandle ground_, walls_[2];
  engine::Ref<FoodGameObject> highest_;
  engine::Vector3 shake_, topShake_;  // degrees, to where they are shaken
  double startTime_ = 0, lastShakeTime_ = 0;
  float highestY_ = 0, mixLimit_ = 0, mixingTime_ = 0, timeSinceLastSpawn_ = 5, colliderRotationValue_ = 0.1f,
        scale_ = 1, foodWidth_ = 1, pressed_ = 0, lidAngle_ = 158, lidSpeed_ = 1;
  int lastSpawnedFoodOriginId_ = -1, foodPieceIndex_ = 0;
  bool touchLocked_ = false;
  KeptLoop blendFoodSource_;
};

}  // namespace Simmerly
