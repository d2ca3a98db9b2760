// Fingers, the knife and the kitchen's bodies feel a food by its outline.
#include <cmath>
#include <filesystem>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "modules/Simmerly/food/FoodInstance.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Simmerly;

namespace {

// Where a food is seen from the front, as a fine grid.
class Seen {
 public:
  // Only the first submesh is drawn into the grid. The extra column and row hold the far edge: a
  // width of 0.255 gives 25 + 1 = 26 cells.
  explicit Seen(const Mesh& mesh) : box_(mesh.BoundsOfPositions()) {
    columns_ = static_cast<int>(box_.Size().x / kCell) + 1;
    rows_ = static_cast<int>(box_.Size().y / kCell) + 1;
    cells_.resize(static_cast<size_t>(columns_ * rows_));
    const std::vector<uint32_t>& corners = mesh.triangles[0];
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
      Fill({mesh.positions[corners[i]].XY(), mesh.positions[corners[i + 1]].XY(),
            mesh.positions[corners[i + 2]].XY()});
  }

  template <class F>
  void ForEach(const F& f) const {
    for (int y = 0; y < rows_; ++y)
      for (int x = 0; x < columns_; ++x) f(At(x, y), cells_[static_cast<size_t>(y * columns_ + x)]);
  }

 private:
  static constexpr float kCell = 0.01f;
  Vector2 At(int x, int y) const {
    // Cells are judged by their middle, so the first lies 0.005 in from the corner of the box.
    return box_.Min().XY() + Vector2(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f) * kCell;
  }
  // Only cells within the triangle's own box are tried. The upper ends are capped at the grid, and
  // the lower ones can't fall below zero, since the box holds all corners.
  void Fill(const std::array<Vector2, 3>& corner) {
    auto [low, high] = std::minmax({corner[0].y, corner[1].y, corner[2].y});
    auto [left, right] = std::minmax({corner[0].x, corner[1].x, corner[2].x});
    Vector2 from = (Vector2(left, low) - box_.Min().XY()) / kCell,
            to = (Vector2(right, high) - box_.Min().XY()) / kCell;
    for (int y = static_cast<int>(from.y); y <= std::min(static_cast<int>(to.y), rows_ - 1); ++y)
      for (int x = static_cast<int>(from.x); x <= std::min(static_cast<int>(to.x), columns_ - 1); ++x) {
        float side[3];
        for (size_t i = 0; i < 3; ++i) side[i] = Cross(corner[(i + 1) % 3] - corner[i], At(x, y) - corner[i]);
        // A middle is inside when it lies on the same side of all three edges. Both signs count,
        // because triangles may wind either way, and so does a point right on an edge.
        if ((side[0] >= 0 && side[1] >= 0 && side[2] >= 0) || (side[0] <= 0 && side[1] <= 0 && side[2] <= 0))
          cells_[static_cast<size_t>(y * columns_ + x)] = true;
      }
  }
  Bounds box_;
  int columns_ = 0, rows_ = 0;
  std::vector<bool> cells_;
};

}  // namespace

TEST_F(WorldTest, EachFoodIsFeltWhereItIsSeen) {
  Types::AddFolders();
  std::filesystem::path content = std::filesystem::path(VORNALET).parent_path().parent_path() / "content";
  ASSERT_TRUE(Resources::Open((content / "store").string()));
  std::shared_ptr<Bundle> toy = Bundle::Open((content / "simmerly-resources").string());
  ASSERT_TRUE(toy);
  int foods = 0;
  for (const std::string& path : toy->AssetPaths()) {
    Ref<FoodBlueprint> kind = toy->Load<FoodBlueprint>(path);
    // The bundle holds other assets too; what doesn't load as a FoodBlueprint is passed over.
    if (!kind) continue;
    ++foods;
    Ref<FoodInstance> food = FoodInstance::Create(kind, 1);
    // These are numbers of cells. With 1000 seen, more than 970 of them must be felt, and fewer
    // than 120 may be felt beside the picture.
    float seen = 0, felt = 0, beside = 0;
    Seen(*food->DisplayMesh).ForEach([&](Vector2 at, bool isSeen) {
      bool isFelt = food->Covers(at);
      seen += isSeen;
      felt += isSeen && isFelt;
      beside += isFelt && !isSeen;
    });
    EXPECT_GT(felt, 0.97f * seen) << path;
    EXPECT_LT(beside, 0.12f * seen) << path;
  }
  // A bundle without foods would skip every check above and pass.
  EXPECT_GT(foods, 30);
}
