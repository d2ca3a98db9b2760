/*
 * Collects pointers to a segment's trees and smaller plants, from which Combine builds joint
 * meshes. Adding or removing a plant does not touch the mesh; it changes with the next Combine.
 */
#pragma once
// The plants of one segment that rest are drawn as one mesh.
#include "modules/Wildmere/plants/SubFoilageInstance.h"
#include "modules/Wildmere/plants/TreeObjectInstance.h"

namespace Wildmere {

class TreeCombiner {
 public:
  void AddTree(TreeObjectInstance& tree) { trees_.push_back(&tree); }
  void RemoveTree(const TreeObjectInstance& tree) { std::erase(trees_, &tree); }
  void Combine(bool useLODMeshs);
  engine::Ref<engine::Mesh> mesh, shadowMesh;  // none without trees
  engine::Bounds Bounds;

 private:
  // Not owned. A tree must be removed before it is destroyed, because Combine writes to each one.
  std::vector<TreeObjectInstance*> trees_;
};

class SubFoilageCombiner {
 public:
  static constexpr int kMostVertices = 0x8000;
  void AddObject(SubFoilageInstance& obj) { objects_.push_back(&obj); }
  void RemoveObject(const SubFoilageInstance& obj) { std::erase(objects_, &obj); }
  void Combine(bool useLODMeshs, bool isOverView);
  engine::Ref<engine::Mesh> mesh;
  engine::Bounds Bounds;

 private:
  std::vector<SubFoilageInstance*> objects_;
};

}  // namespace Wildmere
