#pragma once
// Owns every food of the restaurant, and moves it between the stations, the tray and the plate.
#include <unordered_map>

#include "modules/Rollmira/food/FlyingFood.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "modules/Rollmira/food/Physics2DProxy.h"
#include "modules/Rollmira/tray/TrayPlateType.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/visit/Visit.h"

namespace Rollmira {

class SceneFood;
class Station;
enum class EffectType;
enum class StationType;

class FoodManager : public Toolkit::MasterBehaviour {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  using Instance = Ref<FoodInstance>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Unsetup() override;

  // --- Making and destroying
  Instance CreateFoodInstance(const Ref<FoodBlueprint>& blueprint, bool createTrashObjects = false);
  Instance CreateFoodInstance(const FoodInstance& base);  // a further piece of that food
  Ref<Food> CreateFood(const Instance& food);
  Ref<TrayFood> CreateTrayFood(const Instance& food);
  Ref<PlatingFood> CreatePlatingFood(const Instance& food, bool wasTapInTray = false);
  void DestroyFoodInstance(Instance food);  // and all that shows it or belongs to it
  void DestroyFood(Ref<Food> body);
  void DestroyTrayFood(Ref<TrayFood> trayFood);
  void DestroyPlatingFood(Ref<PlatingFood> platedFood);
  // It flies off; `direction` is its way in one frame.
  void ThrowAwayFood(const Instance& food, const Vector3& direction, bool animate = true);
  void ScaleDownTrayFood(TrayFood& trayFood, bool animate = true);
  // Too many pieces of one food: the smallest goes.
  void LimitFoodCuts(int cutGroupID);

  // --- Where food is
  Instance TouchToFoodInstance(STTouch& touch);
  Ref<Food> TouchToFood(const STTouch& touch) const;
  Ref<Food> GetFood(const engine::Collider2D* collider) const;
  Ref<Food> Raycast(engine::Vector2 from, engine::Vector2 way, float distance) const;
  std::vector<Ref<Food>> OverlapBoxToFood(engine::Vector2 point, engine::Vector2 size) const;
  Ref<Food> GetLastInteractedFood() const;
  Ref<Food> GetOldestInteractedFood() const;
  size_t GetFoodCount() const { return foodInstances_.size(); }
  const std::vector<Instance>& FoodInstances() const { return foodInstances_; }
  void SetPhysicsConfiguration(const Station& station);
  void ReleaseMemory();  // of looks that no food has now

  // --- From place to place
  Ref<TrayFood> PassFoodToTray(Food& food, TrayPlateType type = TrayPlateType::Normal);
  Ref<TrayFood> PassFoodToTray(PlatingFood& food, TrayPlateType type = TrayPlateType::Normal);
  // None when the station refuses it: it is back on its plate then. At the presentation it becomes plated.
  Ref<SceneFood> PassTrayFoodToScene(TrayFood& trayFood, bool animateTransition = true,
                                     bool forceSpawn = false, bool wasTapInTray = false,
                                     bool skipSpawnCheck = false);
  void MoveFoodToTray();
  void SetLastPlateSpawnTimeToNow() { lastPlateSpawnTime_ = GameTime(); }
  void PrepareFoodForStationTransition(Food& food);
  // On top of what lies there, beside other food in a pan, always on the screen.
  Vector3 GetSpawnPosition(SceneFood& food, Vector3 position, bool clampPosition = false,
                           engine::SceneObject* spawnOnFoodTrans = nullptr, bool isFoodDragged = false) const;

  std::vector<Ref<engine::Mesh>> GetParticleBitMeshes(const FoodInstance& food);
  // So many bits of that food fly off, along the rotation.
  void SpawnFoodParticlesAt(const FoodInstance& food, EffectType type, const Vector3& position,
                            const engine::Quaternion& rotation, int count);
  static const FoodBehaviourSettings& BehaviourOf(const FoodInstance& food);
  // --- How it is drawn
  static Ref<engine::Material> GetMaterial(const FoodInstance& food,
                                           MaterialType type = MaterialType::Normal);

  std::vector<Ref<Food>> sceneFoods;
  std::vector<Ref<TrayFood>> trayFoods;
  std::vector<Ref<PlatingFood>> platingFoods;
  FoodBehaviourSettings defaultFoodBehaviour;  // of what has none of its own
  float foodAreaCoverage = 0;                  // of all that lies at the station

  static constexpr float defaultGrabbingRadius = 0.5f, grabbingVerticalOffset = 0.2f;
  static inline Toolkit::PerVisit<float> grabbingRadius{defaultGrabbingRadius};

 private:
  static float GameTime();
  void FetchSceneFood();
  void OnStationTransition();
  void OnStationSelect();
  void MoveFoodToTrayTemporalPlates();
  void MoveFoodFromToStation();
  void RestoreFoodFromTrayTemporalPlates();
  void LimitSceneFood();
  void ReturnOneToTray();
  void ReturnLostFood();
  void LimitTrayFood(const TrayFood& newest);
  void CountArea();
  void SetPhysicsOf(Food& food) const;
  Vector3 BesideTheMachine(SceneFood& food, Vector3 target) const;
  void LieDown(TrayFood& trayFood, SceneFood& food, float sizeInTray) const;
  Ref<TrayFood> PassToTray(SceneFood& food, TrayPlateType type);
  void Remove(SceneFood& food);
  Vector3 FreePlaceNear(const SceneFood& food, const Vector3& position) const;
  Vector3 SpawnInPan(SceneFood& food, Vector3 position) const;
  Ref<engine::SceneObject> foodPrefab, trayFoodPrefab, platingFoodPrefab;
  // One for each look, shared by all pieces.
  struct Materials {
    struct Entry {
      engine::Watch look;
      Ref<engine::Material> material;
      Ref<engine::Mesh> bit;
    };
    Entry& Get(const Ref<Toolkit::FoodMesh>& look);
    std::unordered_map<const Toolkit::FoodMesh*, Entry> all;
  };
  std::array<Materials, 5> materials_;
  Physics2DProxy physics_;
  std::vector<Instance> foodInstances_;
  std::vector<ThrownFood> thrownFoods_;
  std::vector<Rollmira::ScaleDownTrayFood> scaleDownFoods_;
  int foodIDs_ = 0;
  bool isTransitioning_ = false, movesFoodToTray_ = false;
  float transitionTime_ = 0, lastPlateSpawnTime_ = -1;
  int64_t lastChangeFrame_ = -1;
};

}  // namespace Rollmira
