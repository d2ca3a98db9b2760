#pragma once
// All the food of the kitchen: on the table, in the tool, in the tray, in the glass. It makes it, gives it to
// fingers, and takes it along from scene to scene.
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/tools/LiquidState.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class FoodController : public Toolkit::SingleBehaviour<FoodController> {
 public:
  using Food = engine::Ref<FoodInstance>;
  using Foods = std::vector<Food>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

  engine::Event<FoodGameObject*> OnFoodGameObjectSpawned, OnFoodLanded;
  engine::Event<FoodInstance*> OnFoodGameObjectDestroyed;

  // --- Making food
  // A tool may say how much smaller food becomes (and turn it), and where it lies.
  engine::Delegate<float(const FoodInstance&, float&)> OnComputeFoodSpawnScale;
  engine::Delegate<engine::Vector2(const FoodInstance&, engine::Vector2)> OnComputeFoodSpawnPosition;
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
  void RestoreSelectedFoodToToolCircular(engine::Vector2 centre, float radius);
  void RestoreSelectedFoodToToolLinear(engine::Vector2 centre, engine::Vector2 line);
  void RestoreToolFoodToTable(engine::Vector2 centre, engine::Vector2 line);

  // --- Taking it away
  void DestroyFoodGameObject(FoodGameObject& food);
  void SendAllFoodToTray(const FoodGameObject* keep);
  void ReleaseAllActiveFood();
  void CheckMaxFood();
  void CheckMaxSlices(const Food& piece);
  void AddCachedFoodInstance(const Food& food) { cachedFood.push_back(food); }
  void Forget(const Food& food);  // it lies in the tray now

  // --- Drinks
  void MoveToLiquidFood(const Food& food);
  void ClearLiquidFood() { liquidFood.clear(); }

  // --- Questions
  const Foods& GetActiveFood() const { return activeFood; }
  const Foods& GetTableFood() const { return tableFood; }
  engine::Ref<FoodGameObject> GetRandomActiveFood() const;
  engine::Ref<FoodGameObject> HitTestLine(engine::Vector2 from, engine::Vector2 to) const;  // the topmost
  engine::Ref<FoodGameObject> HitTestPoint(engine::Vector2 at) const;  // the topmost there, or near it
  void MoveToFront(const Food& food);
  void AddPiece(const engine::Ref<FoodGameObject>& piece, const FoodGameObject& of);  // after a cut

  static engine::Vector2 FingerOf(const Toolkit::STTouch& touch) { return touch.ScreenPositionAtZ(0).XY(); }
  static bool IsOnButton(const Toolkit::STTouch& touch);
  static bool IsFresh(const Toolkit::STTouch& touch);            // just pressed, and nobody's yet
  static FoodGameObject* FoodOf(const Toolkit::STTouch& touch);  // that it carries; null when it carries none

  // Three knocks of all food are heard within a moment.
  bool TakeKnock();

  engine::Ref<engine::Material> FoodFrontMaterial;
  engine::Ref<engine::Sprite> ShadowPicture;
  float LiftingDelay = 0;  // seconds from the touch on
  float LiftingDelayCuttingBoard = 0.1f;
  LiquidState Liquid;  // of the glass
  Foods liquidFood;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void ReleaseForgottenFood(const Toolkit::TouchList& touches);
  void GiveTouch(Toolkit::STTouch& touch, FoodGameObject& food);
  void FeedPatiently(FoodGameObject& food);
  void OnToolWillBeDestroyed();
  void OnToolDestroyed();
  engine::Ref<FoodGameObject> InstanceFoodObject(const Food& food, engine::Vector2 position, float degrees);
  void RestoreSelected(engine::Delegate<engine::Vector2(int, int)> place);
  engine::Vector2 SolveSpawnPoint(const FoodInstance& food, engine::Vector2 at, float scale) const;

  Foods activeFood, tableFood, toolFood, cachedFood, selectedFood;  // active: in drawing order
  int nextInstanceID = 0;
  double firstAnticipateTime = 0, soundWindow_ = 0;
  int knocks_ = 0;
  float fingerSize = 0.6f;
  size_t MaxTableFood = 30, MaxSlicesPerFood = 12;
};

}  // namespace Simmerly
