#pragma once
// The healed guest in the kitchen: it leans towards food, eats what touches its mouth, and gets sleepy when
// all is gone.
#include "engine/physics2d/Colliders2D.h"
#include "modules/Critterdoc/feeding/Food.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class Feed_Animal : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void BiteSound(const Food& food) { Say(EatAudio, food.FetchBiteSound()); }
  void AteFoodPiece(engine::Ref<Food> food) { BiteSound(*food); }

 private:
  // A part that leans towards the food.
  struct ParallaxObject {
    engine::Ref<engine::SceneObject> ObjectTransform;
    engine::Vector2 ParallaxMultiplier{1, 1};
    engine::Vector3 savePos, targPos;
    void Fields(engine::FieldVisitor& f) {
      f("ObjectTransform", ObjectTransform), f("ParallaxMultiplier", ParallaxMultiplier);
    }
  };
  using Foods = std::vector<engine::Ref<Food>>;

  void Lean();
  engine::Ref<Food> WatchedFood() const;
  engine::Ref<Food> FoodInMouth() const;
  void PlayAll(const char* clip) const;
  float LengthOfFirst(const char* clip) const;  // that has one
  bool Finish(Food& food);
  bool tryFinishFood(const engine::Ref<Food>& food);
  bool Bite(Food& food);
  bool EatSomeFood(const engine::Ref<Food>& food, bool ignoreBusy);
  engine::Routine OfferFood();
  engine::Routine BrokenOfferFood();
  engine::Routine ChewAll();
  engine::Routine EatFoodCustom();
  void ShowReaction();
  engine::Routine GoToCharSel(float waitTime);

  std::vector<ParallaxObject> ParallaxObjects;
  float ParallaxSpeed = 7;
  int eatPieces = 1;
  float customChewTime = 0, eatDelay = 0;
  engine::Ref<engine::SceneObject> FeedTransform;
  int amountOfFoodsLeft_ = 0;
  bool busyEating_ = false, chewing_ = false;
  bool hasBrokenEat_ = false;  // eats in three phases
  Foods MyFoods;
  std::vector<engine::Ref<SpriteAnimsHelper>> AnimalSpriteAnimHelpers;
  engine::Ref<engine::AudioSource> EatAudio;
  engine::Ref<Food> saveFood_;  // that was in the mouth last
};

// Knows which foods touch the mouth: by its trigger, or by asking one after the other.
class MouthScript : public engine::Component, public engine::ITrigger2DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("checkSpeed", checkSpeed); }
  void OnStart() override;
  void OnTriggerEnter(engine::Collider2D& other) override { Tell(other, true); }
  void OnTriggerExit(engine::Collider2D& other) override { Tell(other, false); }

 private:
  static void Tell(engine::Collider2D& other, bool touches);
  bool IsMetBy(const Food& food) const;
  engine::Routine CheckInTurn();
  float checkSpeed = 0.15f;
  std::vector<engine::Ref<Food>> MyFoods;
};

// Brings the guest, and walls beside the screen.
class Feed_Scene : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("LeftWall", LeftWall), f("RightWall", RightWall); }
  void OnCreate() override;
  void OnStart() override;

 private:
  engine::Ref<engine::BoxCollider2D> LeftWall, RightWall;
};

}  // namespace Critterdoc
