#pragma once
// What grows by itself where it likes the place: flowers, bushes, reeds, stones.
#include "engine/render/Mesh.h"
#include "modules/Wildmere/habitat/HabitatSO.h"

namespace Wildmere {

class FoodGameObject;

class SubFoilageObject final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  engine::Ref<engine::Mesh> SharedMesh, SharedLODMesh;  // the simple one may be missing
  const engine::Ref<engine::Mesh>& GetMesh(bool useLOD) const {
    return useLOD && SharedLODMesh ? SharedLODMesh : SharedMesh;
  }
  bool VisibleInOverView = false;
  bool TreeHugger = false;       // grows at the foot of trees
  bool DontAllowPlates = false;  // never in the company of a plate
  bool RotateWithGround = false;
  float Radius = 0.5f;
  bool Solid = false;                  // animals walk around it
  bool WaterFoilage = false;           // grows in water...
  engine::Vector2 WaterDepth{0, 100};  // ...so deep
  bool BottomFoilage = false;          // ...on its ground
  engine::Vector2 ScaleRange{1, 1};
};

// A habitat and what grows there.
class SubFoilageHabitat final : public HabitatSO {
 public:
  using Object = engine::Ref<SubFoilageObject>;
  using Food = engine::Ref<FoodGameObject>;
  void Fields(engine::FieldVisitor& f) override;
  int MaxSubFoilagePerBioSphere = 10;
  float FoodMinSpawnDelay = 5;
  std::vector<Food> Foods;  // templates
  float PlateChance = 0, RareObjectChance = 0;
  std::vector<Object> Plates, RereObjects, Objects;  // a plate comes with a few others around it
  float TreeHugeDistance = 2;
  const Object& GetRandomObject() const { return Any(Objects); }
  const Object& GetRandomPlate() const { return Any(Plates); }
  const Object& GetRandomRareObject() const { return Any(RereObjects); }
  const Food& GetRandomFood() const { return Any(Foods); }
};

}  // namespace Wildmere
