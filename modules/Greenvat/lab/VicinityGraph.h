#pragma once
// How far each plant of the room is from every other one, and which way.
#include "modules/Greenvat/lab/PlantsTouchProxy.h"

namespace Greenvat {

class VicinityGraph {
 public:
  struct VicinityInfo {
    const CharacterPlant* toPlant;
    float distance = 0;
    engine::Vector3 direction;  // none to itself
  };
  struct Node {
    const CharacterPlant* plant;
    std::vector<VicinityInfo> edges;
    const VicinityInfo* VicinityInfoForPlant(const CharacterPlant& other) const;
  };
  explicit VicinityGraph(const PlantsTouchProxy::Plants& plants) : plants_(plants) {}
  void Tick();
  const Node* GetNodeForPlant(const CharacterPlant& plant) const;  // none for who isn't there

 private:
  void Build();
  const PlantsTouchProxy::Plants& plants_;
  std::vector<Node> graph_;
};

}  // namespace Greenvat
