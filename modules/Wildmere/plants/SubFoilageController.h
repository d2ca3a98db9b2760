#pragma once
// Places undergrowth and food, where there is room for them.
#include <memory>

#include "engine/animation/Curve.h"
#include "modules/Wildmere/food/FoodCategory.h"
#include "modules/Wildmere/plants/SubFoilageInstance.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class BioSphere;

class SubFoilageController final : public Toolkit::SingleBehaviour<SubFoilageController> {
 public:
  using Vector2 = engine::Vector2;
  using Food = engine::Ref<FoodGameObject>;
  void Fields(engine::FieldVisitor& f) override;
  void OnDestroy() override;

  // None where there is no room, or where it is too wet or too dry.
  using Plant = std::shared_ptr<SubFoilageInstance>;
  Plant SpawnSubFoilage(const SubFoilageHabitat& habitat, const engine::Ref<SubFoilageObject>& obj,
                        Vector2 pos, float scale, bool useCollsion);
  void Remove(SubFoilageInstance& inst);

  Food SpawnFood(const Food& food, Vector2 pos, BioSphere& bs, const SubFoilageHabitat& originHabitat);
  Food SpawnFeedFood(const Food& food, Vector2 pos);  // into the child's hand
  Food GetFeedFood(FoodCategory category) const;      // its template; none when there isn't one
  std::vector<FoodGameObject*> GetFoodInRadius(Vector2 position, float radius) const;
  void CheckFoodAmount();  // when too much lies about, the oldest goes
  void ActivateFood() { ShowFood(true); }
  void DeactivateFood() { ShowFood(false); }
  void RemoveFood(FoodGameObject& fgo);
  engine::Curve EateCurve = engine::Curve::Linear(0, 1);  // how much of it is gone while it is chewed

 private:
  void ShowFood(bool show);
  Food Make(const Food& food, Vector2 pos, engine::SceneObject* parent);
  std::vector<Food> FeedFoods;
  int MaxFeedableFood = 15;
  std::vector<Food> foodGameObjects_;
  std::vector<Plant> plants_;
};

}  // namespace Wildmere
