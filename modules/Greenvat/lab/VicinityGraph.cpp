#include "modules/Greenvat/lab/VicinityGraph.h"

#include <algorithm>

#include "modules/Greenvat/character/CharacterPlant.h"

using namespace engine;

namespace Greenvat {

const VicinityGraph::VicinityInfo* VicinityGraph::Node::VicinityInfoForPlant(
    const CharacterPlant& other) const {
  const auto found = std::ranges::find(edges, &other, &VicinityInfo::toPlant);
  return found == edges.end() ? nullptr : &*found;
}

const VicinityGraph::Node* VicinityGraph::GetNodeForPlant(const CharacterPlant& plant) const {
  const auto found = std::ranges::find(_graph, &plant, &Node::plant);
  return found == _graph.end() ? nullptr : &*found;
}

void VicinityGraph::Build() {
  _graph.clear();
  for (const Ref<CharacterPlant>& plant : _plants) {
    _graph.push_back({plant.Get(), {}});
    for (const Ref<CharacterPlant>& other : _plants) _graph.back().edges.push_back({other.Get()});
  }
}

void VicinityGraph::Tick() {
  if (!std::ranges::equal(_graph, _plants, {}, &Node::plant, [](const auto& plant) { return plant.Get(); }))
    Build();
  for (size_t i = 0; i < _graph.size(); ++i)
    for (size_t j = i + 1; j < _graph.size(); ++j) {
      const Vector3 way = _plants[j]->Movement().position - _plants[i]->Movement().position;
      VicinityInfo &there = _graph[i].edges[j], &back = _graph[j].edges[i];
      there.distance = back.distance = way.Length();
      there.direction = way.Normalized();
      back.direction = there.direction * -1;
    }
}

}  // namespace Greenvat
