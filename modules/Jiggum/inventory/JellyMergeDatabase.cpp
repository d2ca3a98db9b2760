/*
 * Finds what a mixture of jellies turns into. A table of recipes is searched from the top, and the
 * first that fits gives one of its results by chance. A mixture without a recipe gives an empty
 * Item, which tests as false.
 */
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
    // The sizes are compared first because is_permutation reads as many kinds from the recipe as
    // the mixture has. Bouncy with Red fits the recipe Red, Bouncy; Red, Red, Bouncy doesn't.
    return kinds.size() == Recipe.size() && std::is_permutation(kinds.begin(), kinds.end(), Recipe.begin());
  }
};

Item JellyMergeDatabase::MergeResultFromCompoundType(CompoundType mixture) {
  using J = JellyType;
  using O = JObjectType;
  // Built at the first call and kept. Every case needs at least one result, as the pick below
  // doesn't check. No two recipes are alike; a second one with the same kinds would never be
  // reached.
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
      {{J::Grass, J::Yellow}, {Item(O::Berries_Red), Item(O::Berries_Blue)}},
      {{J::Grass, J::Sticky}, {Item(O::Eggplant)}},
      {{J::Grass, J::Magic}, {Item(O::BeanStalk)}},
      {{J::Grass, J::Dance}, {Item(O::Mushroom_Var)}},
      {{J::Brick, J::Magic}, {Item(O::Diamond)}},
      {{J::Brick, J::Dance}, {Item(O::Trumpet)}},
      {{J::Brick, J::Crumbling}, {Item(O::Skeleton_Bone), Item(O::Skeleton_BoneX), Item(O::Skeleton_Skull)}},
      {{J::Water, J::Sticky}, {Item(O::Fish), Item(O::Fish_Big)}},
      {{J::Water, J::Crumbling}, {Item(O::Cloud_Rain), Item(O::Cloud_Snow), Item(O::Cloud_Thunder)}},
      {{J::Sticky, J::Crumbling}, {Item(O::Turd)}},
  };
  for (const JellyMergeCase& merge : cases)
    if (merge.Fits(mixture))
      return merge
          .Results[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(merge.Results.size())))];
  return {};
}

}  // namespace Jiggum
