/*
 * Keeps a table of distance and direction between all plants of a list it doesn't own. Tick
 * rebuilds the table when the list has changed and then measures each pair, so answers are as old
 * as the last Tick. Pointers to nodes and edges last only until the next rebuild.
 */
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
  const auto found = std::ranges::find(graph_, &plant, &Node::plant);
  return found == graph_.end() ? nullptr : &*found;
}

void VicinityGraph::Build() {
  graph_.clear();
  for (const Ref<CharacterPlant>& plant : plants_) {
    graph_.push_back({plant.Get(), {}});
    for (const Ref<CharacterPlant>& other : plants_) graph_.back().edges.push_back({other.Get()});
  }
}

void VicinityGraph::Tick() {
  // Order counts as well as membership, because the loop below uses one index for plants, nodes
  // and edges alike.
  if (!std::ranges::equal(graph_, plants_, {}, &Node::plant, [](const auto& plant) { return plant.Get(); }))
    Build();
  for (size_t i = 0; i < graph_.size(); ++i)
    for (size_t j = i + 1; j < graph_.size(); ++j) {
      const Vector3 way = plants_[j]->Movement().position - plants_[i]->Movement().position;
      VicinityInfo &there = graph_[i].edges[j], &back = graph_[j].edges[i];
      there.distance = back.distance = way.Length();
      there.direction = way.Normalized();
      back.direction = there.direction * -1;
    }
}

}  // namespace Greenvat
