#pragma once
// Trees: they are planted small, grow while somebody tends them, and stand until they are cut or drown. Birds
// sit on them.
#include <memory>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "modules/Wildmere/land/MeshCombiner.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class AnimalPopulation;

enum class TreeCategory { None = -1, Pine, Birch, Spruce, Alder, Oak };
inline std::span<const engine::EnumName> EnumNames(TreeCategory) {
  static constexpr engine::EnumName names[] = {{"None", -1},  {"Pine", 0},  {"Birch", 1},
                                               {"Spruce", 2}, {"Alder", 3}, {"Oak", 4}};
  return names;
}

// A kind of tree.
class NatureObject final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::Mesh> SharedMesh;
  float Radius = 1, StemRadius = 0.3f;          // full grown
  std::vector<engine::Vector3> BirdPlacements;  // where birds sit
};

// A species, and how it is planted.
class TreeBrush final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Ref<NatureObject>& GetRandomTree() const;
  TreeCategory BrushId = TreeCategory::None;
  std::vector<engine::Ref<NatureObject>> Trees;
  engine::Ref<AnimalPopulation> animalPopulation;  // who likes it
  float BrushRadius = 4, BrushDelay = 0.1f;
  float TreesMinMaxGrowth = 0.9f, TreesMaxMaxGrowth = 1.1f;
};

// Who sits on trees.
class Percher {
 public:
  virtual ~Percher() = default;
  virtual void FlyOffTree() = 0;  // it is gone
};

class TreeObjectInstance final : public NatureObjectInstance {
 public:
  using Vector3 = engine::Vector3;
  TreeObjectInstance(const engine::Ref<TreeBrush>& brush, const engine::Ref<NatureObject>& kind,
                     engine::Vector2 at);

  bool Update(float seconds);  // false: nothing is left of it
  void StandOnGround();
  bool Grow(float seconds);  // while it is tended; true when that makes it full grown
  void GrowTo(float growth);
  bool CutDown(engine::Vector2 way);  // false when it falls already
  bool IsCut() const { return cutDuration_ > 0; }

  const TreeBrush& OriginTreeBrush() const { return *brush_; }
  const NatureObject& MasterObject() const { return *kind_; }
  const engine::Ref<engine::Mesh>& GetMesh() const override { return kind_->SharedMesh; }
  float ShadowRadius() const override { return kind_->Radius * 1.15f; }
  float ViewScale() const override;
  int Density = 0;  // trees around it

  bool HasAvailableBirdPlacements() const;
  int SubscribeBirdInterest(Percher& bird);  // a free perch, or -1
  void UnsubscribeBirdInterest(const Percher& bird);
  Vector3 BirdPlacement(int perch) const {
    return Place().Point(kind_->BirdPlacements[static_cast<size_t>(perch)]);
  }
  void SendBirdsOff();

 private:
  void Bounce(float seconds);
  bool Fall(float seconds);
  engine::Ref<TreeBrush> brush_;
  engine::Ref<NatureObject> kind_;
  CollisionCircle crown_, stem_;
  std::vector<Percher*> perches_;
  float growth_, maxGrowth_, growPower_ = 0, degrowTimer_ = 0, speed_ = 0;
  bool isTended_ = false;
  float cutTimer_ = 0, cutDuration_ = 0;
  engine::Quaternion standing_, lying_;
  Vector3 fallsTo_;
};

class TreeController final : public Toolkit::SingleBehaviour<TreeController> {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // None where another tree stands, or water.
  TreeObjectInstance* PlaceTree(Vector2 at, const engine::Ref<TreeBrush>& brush,
                                const engine::Ref<NatureObject>& kind);
  void GenerateVegetation();
  TreeObjectInstance* NearestTree(Vector2 at, bool withFreePerch = false) const;  // but for one right here
  int GetNumberOfTrees() const { return static_cast<int>(trees_.size()); }
  const engine::Ref<TreeBrush>& Brush(TreeCategory species) const {
    return m_TreeBrushes.at(static_cast<size_t>(species));
  }

 private:
  void OnGroundChanged();
  void GenerateDenseForest(Vector2 at, const engine::Ref<TreeBrush>& brush, float trees);
  void GeneratePathForest(Vector2 at, const engine::Ref<TreeBrush>& brush, float trees);
  void Count(Vector2 at, int change);
  std::vector<engine::Ref<TreeBrush>> m_TreeBrushes;  // in the order of the species
  int m_InitialForests = 5;
  Vector2 m_ForestsTreeRange{10, 20};
  float m_DenseForestPercentage = 0.5f, m_ForestTreesInnerSpread = 3, m_ForestSpread = 1,
        m_TreeDensityRadius = 10;
  int m_ForestIterations = 5;
  std::vector<std::unique_ptr<TreeObjectInstance>> trees_;
};

}  // namespace Wildmere
