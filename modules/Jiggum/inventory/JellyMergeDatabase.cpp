#include "modules/Jiggum/inventory/JellyMergeDatabase.h"

#include <algorithm>
#include <vector>

#include "engine/core/Random.h"

namespace Jiggum {

struct JellyMergeCase {
  std::vector<JellyType> Recipe;
  std::vector<Item> Results;  // any of them

  // Each kind as often as the recipe has it, in whatever order.
  bool Fits(CompoundType mixture) const {
    std::vector<JellyType> kinds;
    for (int i = 0; i < mixture.FilledCount(); ++i) kinds.push_back(mixture[i]);
    return kinds.size() == Recipe.size() && std::is_permutation(kinds.begin(), kinds.end(), Recipe.begin());
  }
};

Item JellyMergeDatabase::MergeResultFromCompoundType(CompoundType mixture) {
  using J = JellyType;
  using O = JObjectType;
  static const std::vector<JellyMergeCase> cases = {
      {{J::Red, J::Bouncy}, {Item(J::SuperBounce)}},
      {{J::Brick, J::Water}, {Item(J::Transport)}},
      {{J::Yellow, J::Crumbling}, {Item(J::ConveyorDR), Item(J::ConveyorUL)}},
      {{J::Magic, J::Water}, {Item(J::TransparentMagic)}},
      {{J::Grass, J::Red}, {Item(O::Apple)}},
      {{J::Grass, J::Water}, {Item(O::Tree1), Item(O::Flower)}},
      {{J::Bouncy, J::Yellow}, {Item(O::Donut)}},
      {{J::Water, J::Bouncy}, {Item(O::Cloud)}},
      {{J::Dance, J::Yellow}, {Item(O::DiscoBall)}},
      {{J::Red, J::Crumbling}, {Item(O::Bomb), Item(O::Fireworks)}},
      {{J::Magic, J::Red}, {Item(O::Balloon), Item(O::HeartFruit)}},
      {{J::Magic, J::Yellow}, {Item(O::Rainbow)}},
  };
  for (const JellyMergeCase& merge : cases)
    if (merge.Fits(mixture)) return merge.Results[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(merge.Results.size())))];
  return {};
}

}  // namespace Jiggum
