#pragma once
// All the food of the kitchen: on the table, in the tool, in the tray, in the glass. It makes it, gives it to
// fingers, hears what it hits, and takes it along from scene to scene.
#include <map>

#include "engine/animation/Curve.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/tools/LiquidState.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/physics2d/B2DModule.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

// From these amounts on a food counts as done.
struct CookingThresholds {
  float Fryed = 0.5f, Boiled = 0.5f, Baked = 0.5f, DeepFryed = 0.5f;
  void Fields(engine::FieldVisitor& f) {
    f("Fryed", Fryed), f("Boiled", Boiled), f("Baked", Baked), f("DeepFryed", DeepFryed);
  }
};

class FoodController : public Toolkit::SingleBehaviour<FoodController>,
                       private Toolkit::B2DCollisionListener {
 public:
  using Food = engine::Ref<FoodInstance>;
  using Foods = std::vector<Food>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  engine::Event<FoodGameObject*> OnFoodGameObjectSpawned;
  engine::Event<FoodInstance*> OnFoodGameObjectDestroyed;
  // It hit a body of another kind (FoodBody::Kind), hard, at this speed.
  engine::Event<FoodGameObject*, int, engine::Vector2> OnFoodCollision;

  // --- Making food
  // A tool may say how much smaller food becomes (and turn it), and where it lies.
  engine::Delegate<float(const FoodInstance&, float&)> OnComputeFoodSpawnScale;
  engine::Delegate<engine::Vector2(FoodGameObject&)> OnComputeFoodSpawnPosition;
  static float ToolScale();  // of all food in it
  Food CreateFoodInstance(
      const engine::Ref<FoodBlueprint>& blueprint);  // a whole one, not in the kitchen yet
  // In the tool, or on the table. A finger may hold it at once.
  engine::Ref<FoodGameObject> CreateFood(const Food& food, Toolkit::STTouch* touch, engine::Vector2 position,
                                         float degrees = 0);

  // --- Taking it along
  void SelectFood(const Food& food);  // with all other pieces of it
  void AddSelectFood(const Food& food);
  void AddSelectAllTouchedFood();
  void ForceSelectFood();  // the first one when none was chosen
  void RemoveSelectedFoodFromTable();
  void RestoreSelectedFoodToToolCircular(engine::Vector2 centre, float radius, bool randomPush);
  void RestoreSelectedFoodToToolLinear(engine::Vector2 centre, engine::Vector2 line, bool randomPush);
  void RestoreToolFoodToTable(engine::Vector2 centre, engine::Vector2 line);

  // --- Taking it away
  void DestroyFoodGameObject(FoodGameObject& food);
  void MakeFoodFallDown(FoodGameObject& food);
  void SendAllFoodToTray(const FoodGameObject* keep);
  void ReleaseAllActiveFood(bool forget);
  void CheckMaxFood();
  int ComputeTotalFood() const;
  void CheckMaxSlices(const Food& piece);
  void AddCachedFoodInstance(const Food& food) { cachedFood_.push_back(food); }
  void Forget(const Food& food);  // it lies in the tray now

  // --- Drinks
  void MoveToLiquidFood(const Food& food);
  void ClearLiquidFood() { liquidFood.clear(); }

  // --- Questions
  const Foods& GetActiveFood() const { return activeFood_; }
  const Foods& GetTableFood() const { return tableFood_; }
  engine::Ref<FoodGameObject> GetRandomActiveFood() const;
  engine::Ref<FoodGameObject> HitTestLine(engine::Vector2 from, engine::Vector2 to) const;  // the topmost
  engine::Ref<FoodGameObject> HitTestPoint(engine::Vector2 at) const;        // the topmost there, or near it
  static bool CanCombine(const FoodGameObject& a, const FoodGameObject& b);  // they'd not be too many pieces
  void AttachFoodToFood(FoodInstance& receiverFood, FoodInstance& attachedFood, engine::Vector2 position,
                        float angle);
  static bool CheckFoodOverlap(const FoodGameObject& a, const FoodGameObject& b);
  // What lies where this one does.
  std::vector<engine::Ref<FoodGameObject>> Overlapping(const FoodGameObject& food) const;
  void MoveToFront(const Food& food);
  void AddPiece(const engine::Ref<FoodGameObject>& piece, const FoodGameObject& of);  // after a cut

  static engine::Vector2 FingerOf(const Toolkit::STTouch& touch) { return touch.ScreenPositionAtZ(0).XY(); }
  static bool IsOnButton(const Toolkit::STTouch& touch);
  static bool IsFresh(const Toolkit::STTouch& touch);            // just pressed, and nobody's yet
  static FoodGameObject* FoodOf(const Toolkit::STTouch& touch);  // that it carries; null when it carries none

  engine::Ref<engine::Material> FoodFrontMaterial;
  engine::Ref<engine::Sprite> ShadowPicture;
  engine::Curve FoodEatCurve = engine::Curve::Ease(0, 1, 0.6f),
                FoodEatScaleCurve = engine::Curve::Ease(0, 0.85f, 0.65f), FoodSelectPopScaleCurve;
  float FoodEatTime = 0.5f;  // seconds
  CookingThresholds Thresholds;
  float LiftingDelay = 0;  // seconds from the touch on
  float LiftingDelayCuttingBoard = 0.1f;
  float liftOffset = 0.25f;  // of held food above the finger
  LiquidState Liquid;        // of the glass
  Foods liquidFood;

 private:
  struct Hit {
    Toolkit::BodyHandle body;
    int other;
    engine::Vector2 speed;
  };
  void OnTouch(const Toolkit::TouchList& touches);
  void ReleaseForgottenFood(const Toolkit::TouchList& touches);
  void OnToolWillBeDestroyed();
  void OnToolDestroyed();
  engine::Ref<FoodGameObject> InstanceFoodObject(const Food& food, engine::Vector2 position, float degrees,
                                                 bool quickInit = true);
  void RestoreSelected(engine::Delegate<engine::Vector2(int, int)> place, bool randomPush);
  static engine::Vector2 SolveSpawnPoint(const FoodInstance& food, engine::Vector2 at, float scale);
  void LimitOrigins(int most);
  void PutAway(const Food& food, bool intoTray);
  // --- What food hits
  void OnContactFilter(Toolkit::FixtureHandle a, Toolkit::FixtureHandle b, bool& answer);
  void OnCollisionBegin(int thisIndex, int otherIndex, const Toolkit::B2DCollisionData& data) override;
  void Sound(const Hit& hit);

  Foods activeFood_, tableFood_, toolFood_, cachedFood_, selectedFood_;  // active: in drawing order
  std::vector<Hit> hits_;                                                // of this frame's steps
  std::map<uint32_t, std::vector<int>> playedSounds_;  // by body, the kinds that it was heard hitting lately
  std::map<int, int> indexSoundTypes_;                 // how often each kind was heard lately
  double playSoundsTime_ = 0;
  engine::Ref<Toolkit::DeviceLockFilter> SmallScreenFilter;
  int nextInstanceID_ = 0;
  float fingerSize = 0.25f;
};

}  // namespace Simmerly
