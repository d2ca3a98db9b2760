/*
 * Plants, removes and finds trees, and grows the first forests. Three records must agree: trees_
 * owns the trees, birdPlacements_ finds them by position, and each tree's Density counts the
 * others found within TreeDensityRadius. PlaceTree and RemoveTree update all three, so a tree
 * should come and go through them. The forest generators simply make many tries with PlaceTree,
 * which returns null where a crown or a nest is in the way.
 */
#include "modules/Wildmere/plants/TreeController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void TreeController::Fields(FieldVisitor& f) {
  f("treeBrushes", treeBrushes), f("InitialForests", InitialForests), f("ForestsTreeRange", ForestsTreeRange);
  f("DenseForestPercentage", DenseForestPercentage), f("ForestTreesInnerSpread", ForestTreesInnerSpread);
  f("ForestIterations", ForestIterations), f("ForestSpread", ForestSpread),
      f("TreeDensityRadius", TreeDensityRadius);
}

// Whoever sits on them goes with the scene, too.
void TreeController::OnDestroy() {
  for (const auto& tree : trees_) tree->Segment = nullptr;
  trees_.clear();
}

TreeObjectInstance* TreeController::PlaceTree(Vector2 position, const Brush& treeBrush,
                                              const Kind& treeObject, bool ignoreCollision) {
  NatureController& nature = *NatureController::Instance();
  // Adjusted before anything else, so that the tests, circles, index and height all use the same
  // spot.
  position = nature.PosSafe2D(position, treeObject->Radius);
  if (!ignoreCollision && WildmereLib::TestCollisionMasked(position, treeObject->Radius,
                                                           CollisionMask::Tree | CollisionMask::Nest))
    return nullptr;
  // Collected before the new crown is placed, or the tree would count itself. With three
  // neighbours, each gains one and the new tree starts at 3.
  const auto around =
      CollisionRefObject::GetAll<TreeObjectInstance>(position, TreeDensityRadius, CollisionMask::Tree);
  for (TreeObjectInstance* other : around) ++other->Density;
  CollisionRef crown = nullptr, stem = nullptr;
  const int segmentId = WildmereLib::PlaceCollision(position, treeObject->Radius, CollisionMask::Tree, crown);
  // The stem has a smaller role of its own: undergrowth and food test for TreeStem and not for
  // Tree, so they can settle beneath a crown.
  WildmereLib::PlaceCollision(position, treeObject->StemRadius, CollisionMask::TreeStem, stem);
  // Drawn ahead of the call because C++ leaves the order of arguments open; this way the sequence
  // of random numbers is fixed.
  const float lean = Random::Range(-5.0f, 5.0f), turn = Random::Range(0.0f, 360.0f);
  trees_.push_back(std::make_unique<TreeObjectInstance>(
      treeObject, crown, stem, InWorld(position, WildmereLib::GetDepth(position)),
      Quaternion::Euler(lean, turn, Random::Range(-5.0f, 5.0f))));
  TreeObjectInstance& tree = *trees_.back();
  tree.Density = static_cast<int>(around.size());
  tree.OriginTreeBrush = treeBrush;
  tree.MaxGrowth = Random::Range(treeBrush->TreesMinMaxGrowth, treeBrush->TreesMaxMaxGrowth);
  birdPlacements_.Add(position, &tree);
  nature.AddTreeToSegment(segmentId, tree);
  return &tree;
}

void TreeController::RemoveTree(TreeObjectInstance& tree) {
  // Copied first, since it serves as the key of the index and as the centre of the search.
  const Vector2 stood = tree.CollisionPosition;
  birdPlacements_.Remove(stood);
  // The tree's own circle is still in place, so its own Density may drop too, which no longer
  // matters.
  for (TreeObjectInstance* other :
       CollisionRefObject::GetAll<TreeObjectInstance>(stood, TreeDensityRadius, CollisionMask::Tree))
    --other->Density;
  tree.Destroy();
  // Frees the tree; the reference passed in is dead from here on.
  std::erase_if(trees_, [&tree](const auto& owned) { return owned.get() == &tree; });
}

static auto Beside(Vector2 asked) {
  return [asked](Vector2, const KdPosition<TreeObjectInstance*>& tree) {
    // Passes over trees within 1 of the asked position, so a search from a tree's own place yields
    // a different tree.
    return Distance(tree.position, asked) > 1;
  };
}
TreeObjectInstance* TreeController::NearestTree(Vector2 position) const {
  return birdPlacements_.NearestNeighbor(position, Beside(position)).data;
}
TreeObjectInstance* TreeController::NearestAvailableTree(Vector2 position) const {
  return birdPlacements_
      .NearestNeighbor(position,
                       [&](Vector2 point, const KdPosition<TreeObjectInstance*>& tree) {
                         return Beside(position)(point, tree) && tree.data->HasAvailableBirdPlacements();
                       })
      .data;
}

// --- The first forests

static Vector2 AnyStep() {
  // The integer Range leaves out its upper bound, as the index into treeBrushes below also
  // requires. Each axis steps by -1, 0 or 1, and both may be 0.
  const int x = Random::Range(-1, 2);
  return {static_cast<float>(x), static_cast<float>(Random::Range(-1, 2))};
}
static Vector2 Anywhere(float size) {
  // Keeps 5 percent away from each edge: on a land of size 200, from 10 to 190.
  const float x = Random::Range(0.05f, 0.95f);
  return Vector2(x, Random::Range(0.05f, 0.95f)) * size;
}

void TreeController::GenerateVegetation() {
  const NatureController& nature = *NatureController::Instance();
  // back() needs at least one brush in the list.
  const float size = nature.Size, radius = treeBrushes.back()->GetRandomTree()->Radius,
              forests = static_cast<float>(InitialForests);
  // Pi cancels out: size 100, radius 2 and 8 forests give 0.3 * sqrt(10000) = 30. More forests
  // move closer together.
  const float apart = 0.3f * std::sqrt(size * size * 2 * kPi * radius * radius / forests / kPi);
  Vector2 at = Anywhere(size);
  for (int i = 0; i < InitialForests; ++i) {
    const Brush& brush =
        treeBrushes[static_cast<size_t>(Random::Range(0, static_cast<int>(treeBrushes.size())))];
    const Kind& kind = brush->GetRandomTree();
    // Each step starts from the last position, so the dense forests follow a random walk; path
    // forests below draw a fresh start instead.
    at = nature.PosSafe2D(at + AnyStep() * Random::Range(apart * ForestSpread, 2 * apart * ForestSpread), 0);
    const float numTrees = Random::Range(ForestsTreeRange.x, ForestsTreeRange.y);
    // DenseForestPercentage is a fraction: with 8 forests and 0.25, the first two are dense.
    if (static_cast<float>(i) / forests < DenseForestPercentage)
      GenerateDenseForest(at, brush, kind, numTrees);
    else
      GeneratePathForest(Anywhere(size), brush, kind, numTrees, ForestIterations);
  }
}

// A close grid of tries, of which only those have room that keep apart.
void TreeController::GenerateDenseForest(Vector2 position, const Brush& treeBrush, const Kind& treeObject,
                                         float numTrees) {
  const float half = treeObject->Radius / 2;
  // numTrees sets the size of the grid, not the number of trees: radius 2 and 30 trees give a side
  // of 12, hence 24 by 24 tries, one unit apart before the random shift.
  const int side = static_cast<int>(treeObject->Radius * numTrees * 0.2f);
  for (int i = -side; i < side; ++i)
    for (int j = -side; j < side; ++j) {
      const float x = Random::Range(-half, half);
      const Vector2 at = position + Vector2(static_cast<float>(i), static_cast<float>(j)) +
                         Vector2(x, Random::Range(-half, half));
      if (TreeObjectInstance* tree = PlaceTree(at, treeBrush, treeObject, false))
        tree->GrowTo(Random::Range(treeBrush->TreesMinMaxGrowth, treeBrush->TreesMaxMaxGrowth));
    }
}

// Groups along a way that winds through the land.
void TreeController::GeneratePathForest(Vector2 position, const Brush& treeBrush, const Kind& treeObject,
                                        float numTrees, int spread) {
  const NatureController& nature = *NatureController::Instance();
  const float inner = treeObject->Radius * ForestTreesInnerSpread;
  // Counting starts at 1, so a spread of 5 makes four groups, and 1 or less makes none.
  for (int step = 1; step < spread; ++step) {
    position = nature.PosSafe2D(position + AnyStep().Normalized() * Random::Range(inner, 2 * inner), 0);
    // Rounds up, so 6.2 means seven tries; those without room are dropped and not repeated.
    for (int i = 0; i < CeilToInt(numTrees); ++i) {
      const Vector2 place = nature.PosSafe2DWithScatter(
          position + Heading(Random::Range(0.0f, 360.0f)) * treeBrush->BrushRadius, treeObject->Radius);
      if (TreeObjectInstance* tree = PlaceTree(place, treeBrush, treeObject, false))
        tree->GrowTo(tree->MaxGrowth);
    }
  }
}

}  // namespace Wildmere
