#pragma once
// What grows by itself where it likes the place: flowers, bushes, reeds, stones.
#include <memory>

#include "modules/Wildmere/habitat/Habitat.h"
#include "modules/Wildmere/land/MeshCombiner.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class BioSphere;
class FoodGameObject;

class SubFoilageObject final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::Mesh> SharedMesh;
  bool VisibleInOverView = false;
  bool TreeHugger = false;       // grows at the foot of trees
  bool DontAllowPlates = false;  // never in the company of a plate
  bool RotateWithGround = false;
  bool Solid = false;                  // animals walk around it
  bool WaterFoilage = false;           // grows in water...
  engine::Vector2 WaterDepth{0, 100};  // ...so deep
  bool BottomFoilage = false;          // ...on its ground
  float Radius = 0.5f;
  engine::Vector2 ScaleRange{1, 1};
};

// A habitat and what grows there.
class SubFoilageHabitat final : public HabitatSO {
 public:
  using Objects = std::vector<engine::Ref<SubFoilageObject>>;
  void Fields(engine::FieldVisitor& f) override;
  int MaxSubFoilagePerBioSphere = 10;
  float FoodMinSpawnDelay = 5;
  std::vector<engine::Ref<FoodGameObject>> Foods;  // templates
  float PlateChance = 0, RareObjectChance = 0;
  Objects Plates, RereObjects, Common;  // a plate comes with a few others around it
  float TreeHugeDistance = 2;
};

class SubFoilageInstance final : public NatureObjectInstance {
 public:
  SubFoilageInstance(const engine::Ref<SubFoilageObject>& kind, const SubFoilageHabitat& habitat,
                     const BioSphere& cell, engine::Vector2 at, float scale, bool hasCircle);
  bool Update(float seconds);  // false: it has withered
  void UpdateDepth();
  void Die(bool fast);
  bool IsOf(const BioSphere& cell) const { return &cell_ == &cell && !dies_; }
  bool IsOf(const SubFoilageHabitat& habitat) const { return &habitat_ == &habitat; }
  const engine::Ref<engine::Mesh>& GetMesh() const override { return kind_->SharedMesh; }
  bool VisibleInOverView() const override { return kind_->VisibleInOverView; }

 private:
  engine::Ref<SubFoilageObject> kind_;
  const SubFoilageHabitat& habitat_;
  const BioSphere& cell_;
  std::unique_ptr<CollisionCircle> circle_;
  engine::Quaternion turn_;
  float fullScale_, grown_ = 0, wait_ = 0;
  bool dies_ = false;
};

class SubFoilageController final : public Toolkit::SingleBehaviour<SubFoilageController> {
 public:
  void OnStart() override;
  void OnFrame() override;
  // False where there is no room, or where it is too wet or too dry.
  bool SpawnSubFoilage(const SubFoilageHabitat& habitat, const engine::Ref<SubFoilageObject>& kind,
                       const BioSphere& cell, engine::Vector2 at, float scale, bool hasCircle = true);
  int CountOf(const BioSphere& cell) const;
  void Wither(const BioSphere& cell, const SubFoilageHabitat& habitat);

 private:
  void OnGroundChanged();
  std::vector<std::unique_ptr<SubFoilageInstance>> all_;
};

}  // namespace Wildmere
