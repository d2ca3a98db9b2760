#pragma once
// Who and what lies where in the kitchen, and who holds what: taken when somebody leaves, laid out again when
// he comes back, and written by hand for the first visit.
#include "engine/scene/Asset.h"
#include "modules/Creakhall/kitchen/KitchenShapes.h"

namespace Creakhall {

class Kitchen;
class KitchenNodeMonster;

class SerializedKitchenNodeStructure : public engine::Asset {
 public:
  struct KitchenNodeStructureItem {
    engine::Vector3 position;
    float rotation = 0;  // degrees
    void Fields(engine::FieldVisitor& f) { f("position", position), f("rotation", rotation); }
  };
  struct KitchenNodeStructureToyInfo : KitchenNodeStructureItem {
    ToyShapeEnum toyShape = ToyShapeEnum::None;
    void Fields(engine::FieldVisitor& f) {
      KitchenNodeStructureItem::Fields(f);
      f("toyShape", toyShape);
    }
  };
  struct KitchenNodeStructureNodeInfo : KitchenNodeStructureItem {
    NodeShapeEnum nodeShape = NodeShapeEnum::Sphere;
    NodePersonality nodePersonality = NodePersonality::Normal;
    bool isOnEyed = false, isMouthless = false;
    std::vector<int> tentacleConnections;  // toys by their place in the list, then blobs
    void Fields(engine::FieldVisitor& f);
  };
  struct KitchenNodeStructure {
    std::vector<KitchenNodeStructureNodeInfo> nodes;
    std::vector<KitchenNodeStructureToyInfo> toys;
    void Fields(engine::FieldVisitor& f) { f("nodes", nodes), f("toys", toys); }
  };
  using Blobs = std::vector<engine::Ref<KitchenNodeMonster>>;

  void Fields(engine::FieldVisitor& f) override { f("nodeStructure", nodeStructure); }
  static KitchenNodeStructure Save(const Kitchen& kitchen);
  static void Load(const Kitchen& kitchen, const KitchenNodeStructure& structure);
  static int IndexOf(const Blobs& blobs,
                     const KitchenNodeStructureNodeInfo& nodeInfo);  // -1: none is like it

  KitchenNodeStructure nodeStructure;
};

}  // namespace Creakhall
