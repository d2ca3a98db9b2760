#pragma once
// Plants and removes trees, knows the nearest one, and makes the first forests.
#include <memory>

#include "modules/Wildmere/land/KdTree.h"
#include "modules/Wildmere/plants/TreeObjectInstance.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class TreeController final : public Toolkit::SingleBehaviour<TreeController> {
 public:
  using Vector2 = engine::Vector2;
  using Brush = engine::Ref<TreeBrush>;
  using Kind = engine::Ref<NatureObject>;
  void Fields(engine::FieldVisitor& f) override;
  void OnDestroy() override;

  // None where another tree or a nest is.
  TreeObjectInstance* PlaceTree(Vector2 position, const Brush& treeBrush, const Kind& treeObject,
                                bool ignoreCollision);
  void RemoveTree(TreeObjectInstance& treeObjectInstance);
  void GenerateVegetation();
  void GeneratePathForest(Vector2 position, const Brush& treeBrush, const Kind& treeObject, float numTrees,
                          int spread);
  void GenerateDenseForest(Vector2 position, const Brush& treeBrush, const Kind& treeObject, float numTrees);
  // But for one right there.
  TreeObjectInstance* NearestTree(Vector2 position) const;
  TreeObjectInstance* NearestAvailableTree(Vector2 position) const;  // with a free perch
  int GetNumberOfTrees() const { return birdPlacements_.Count(); }

  std::vector<Brush> treeBrushes;  // in the order of the species

 private:
  int InitialForests = 5;
  Vector2 ForestsTreeRange{10, 20};
  float DenseForestPercentage = 0.5f, ForestTreesInnerSpread = 3, ForestSpread = 1, TreeDensityRadius = 10;
  int ForestIterations = 5;
  KdTree<TreeObjectInstance*> birdPlacements_;  // all that stand
  std::vector<std::unique_ptr<TreeObjectInstance>> trees_;
};

}  // namespace Wildmere
