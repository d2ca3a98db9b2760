/*
 * Splits a matrix into blocks that are drawn from combined meshes at rest and tile by tile while
 * they blend. UpdateMesh compares what the tiles show with how the matrix looks now and starts the
 * blends; Render draws these until all tiles of the block are at rest and then combines it anew.
 * SetAnimationFlag only marks a tile and its block for the next UpdateMesh there, so it comes
 * first. The matrix is held by reference and must outlive this object.
 */
#include "modules/Jiggum/render/JellyMatrixMesh.h"

#include "modules/Jiggum/world/SectionManager.h"

using namespace engine;

namespace Jiggum {

void MeshHub::Fields(FieldVisitor& f) {
  f("JellyMergeCurve", JellyMergeCurve), f("JellySnapCurve", JellySnapCurve);
  f("JellyPrepareCurve", JellyPrepareCurve);
}

// The columns are rounded up: a matrix 10 wide has three, the last one 2 cells wide. The blocks
// are stored row by row, which NodeAt relies on.
JellyMatrixMesh::JellyMatrixMesh(const JellyMatrix& matrix, Vector2 corner)
    : matrix_(matrix), corner_(corner), columns_((matrix.Width + kNode - 1) / kNode) {
  for (int y = 0; y < matrix.Height; y += kNode)
    for (int x = 0; x < matrix.Width; x += kNode) {
      Node& node = nodes_.emplace_back();
      node.low = {x, y};
      node.size = {std::min(kNode, matrix.Width - x), std::min(kNode, matrix.Height - y)};
      node.tiles.resize(static_cast<size_t>(node.size.x * node.size.y));
    }
}

JellyMatrixMesh::Node& JellyMatrixMesh::NodeAt(Cell cell) {
  // With three columns, cell (5, 9) is in block 1 + 2 * 3 = 7. Nothing checks the range, so the
  // cell must lie in the matrix.
  return nodes_[static_cast<size_t>(cell.x / kNode + cell.y / kNode * columns_)];
}

void JellyMatrixMesh::SetAnimationFlag(Cell cell, JellyAnimationFlag flag, int existingConnections) {
  Node& node = NodeAt(cell);
  const Cell at = cell - node.low;
  // Counts by the block's own width, which is smaller than kNode at a cut-off edge.
  node.tiles[static_cast<size_t>(at.x + at.y * node.size.x)].SetAnimationFlag(flag, existingConnections);
  // Makes the block count as changed even if its looks still agree.
  node.invalid = true;
}

// Below the surface the ground of a pool is earth, straight along the water.
Jelly JellyMatrixMesh::SeenAt(Cell cell) const {
  static const CompoundType kGround(JellyType::Grass), kWater(JellyType::Water);
  Jelly jelly = matrix_.GetJelly(cell);
  if (jelly.CompoundType != kGround || jelly.Connections == EveryConnection) return jelly;
  // Neighbours outside the matrix, or at height 0 and above, count as empty, so only what lies
  // below the surface joins.
  const auto typeAt = [&](JellyConnection side) {
    const Cell there = cell + OffsetFromConnection(side);
    return matrix_.Contains(there) && PositionOf(there).y < 0 ? matrix_.GetJelly(there).CompoundType
                                                              : CompoundType();
  };
  bool isWet = false;
  for (const JellyConnection side : AllConnections)
    if (typeAt(side) == kWater) {
      jelly.Connections |= side;
      isWet = true;
    }
  // The odd entries are taken as corners between the entries before and after them, with 7
  // wrapping round to 0. A corner of ground is closed only when both its sides are, and only if
  // water was found.
  for (size_t i = 1; isWet && i < AllConnections.size(); i += 2) {
    const int sides = AllConnections[i - 1] | AllConnections[(i + 1) % AllConnections.size()];
    if ((jelly.Connections & sides) == sides && typeAt(AllConnections[i]) == kGround)
      jelly.Connections |= AllConnections[i];
  }
  return jelly;
}

// --- What changes

bool JellyMatrixMesh::ValidateMeshState(Node& node) {
  // Takes the mark away, so one call of SetAnimationFlag starts the tiles no more than once.
  bool differs = std::exchange(node.invalid, false);
  EachTile(node, [&](JellyTile& tile, Cell cell) { differs |= !tile.Agrees(SeenAt(cell)); });
  return differs;
}

void JellyMatrixMesh::UpdateMesh(const JellyMatrix::Area& area, JellyDrawing& drawing) {
  for (Node& node : nodes_) {
    // This is one past the last cell: a block ending at cell 3 is looked at even if the area
    // begins at 4.
    const Cell high = node.low + node.size;  // neighbours may look different, too
    const bool overlaps = node.low.x <= area.high.x && high.x >= area.low.x && node.low.y <= area.high.y &&
                          high.y >= area.low.y;
    // A block never combined needs no blend, as its first drawing reads the matrix anyway. The
    // validation stands last because it uses up the mark, which blocks outside the area must keep.
    if (!overlaps || !node.isCombined || !ValidateMeshState(node)) continue;
    node.isBlending = true;
    EachTile(node,
             [&](JellyTile& tile, Cell cell) { tile.StartBlendTo(SeenAt(cell), PositionOf(cell), drawing); });
  }
}

// Ground and the walls of rooms hide all behind them; of the surface only the upper edge is open, where no earth
// is.
static bool Fills(const Jelly& jelly, float height) {
  static const CompoundType kGround(JellyType::Grass);
  static constexpr int kSurface = Left | Right | Down | DownLeft | DownRight;
  return (jelly.CompoundType == kGround ||
          jelly.CompoundType == SectionManager::InsideBaseJellyCompoundType) &&
         (jelly.Connections == EveryConnection ||
          (height == -1 && (jelly.Connections & kSurface) == kSurface));
}

void JellyMatrixMesh::UpdateCombineMesh(Node& node, JellyDrawing& drawing) {
  for (auto& [type, mesh] : node.batches) mesh->Clear();
  if (node.topgrowth) node.topgrowth->Clear();
  // Makes the mesh on first use and ensures the one triangle list that the appending functions
  // write to. The emptying is done above.
  const auto emptied = [](Ref<Mesh>& mesh) -> Mesh& {
    if (!mesh) mesh = MakeAsset<Mesh>();
    mesh->triangles.resize(1);
    return *mesh;
  };
  node.isFilled = true;
  EachTile(node, [&](JellyTile& tile, Cell cell) {
    // Baked from the same look that ValidateMeshState compares with later; the bare matrix would
    // differ beside water.
    const Jelly jelly = SeenAt(cell);
    tile.Bake(jelly, drawing);
    // Stands before the return, so that an empty cell makes the block hollow.
    node.isFilled &= Fills(jelly, PositionOf(cell).y);
    if (!jelly) return;
    // Without corner_, which is added when drawing, so RenderCombined can put the same meshes
    // elsewhere.
    const Vector2 at(static_cast<float>(cell.x), static_cast<float>(cell.y));
    JellyMeshLibrary::Append(emptied(node.batches[JellyHub::Get().RenderTypeOf(jelly.CompoundType)]),
                             jelly.Connections, jelly.CompoundType, at);
    if (const JellyBlueprint* growth =
            JellyHub::Get().GetValidTopGrowth(jelly.Connections, jelly.CompoundType))
      JellyMeshLibrary::AppendTopgrowth(emptied(node.topgrowth), *growth, at + Vector2(0.5f, 1));
  });
  // Drops render types that no longer occur here. An empty top growth mesh is kept, and RenderNode
  // passes over it.
  std::erase_if(node.batches, [](const auto& batch) { return batch.second->positions.empty(); });
  for (auto& [type, mesh] : node.batches) {
    mesh->RecalculateBounds();
    mesh->Changed();
  }
  if (node.topgrowth) {
    node.topgrowth->RecalculateBounds();
    node.topgrowth->Changed();
  }
  node.isCombined = true;
}

// --- Drawn

void JellyMatrixMesh::RenderNode(Node& node, const JelliesRenderer::Place& place, JellyDrawing& drawing,
                                 bool topgrowth) const {
  for (const auto& [type, mesh] : node.batches) drawing.renderer.RenderJellyMesh(type, mesh, place);
  if (topgrowth && node.topgrowth && !node.topgrowth->positions.empty())
    drawing.renderer.RenderJellyTopgrowthMesh(node.topgrowth, place);
}

void JellyMatrixMesh::Render(const Rect& frustum, JellyDrawing& drawing) {
  for (Node& node : nodes_) {
    const Vector2 low = PositionOf(node.low);
    if (!frustum.Overlaps({low.x, low.y, static_cast<float>(node.size.x), static_cast<float>(node.size.y)}))
      continue;
    if (node.isBlending) {
      bool isDone = true;
      // Each tile must be drawn, so the results are gathered with &=, where && would stop at the
      // first unfinished one.
      EachTile(node, [&](JellyTile& tile, Cell cell) { isDone &= tile.Render(PositionOf(cell), drawing); });
      node.isBlending = !isDone;
      // The tiles have already drawn themselves in this frame; the new meshes show from the next
      // one on.
      if (isDone) UpdateCombineMesh(node, drawing);
      continue;
    }
    if (!node.isCombined) UpdateCombineMesh(node, drawing);
    RenderNode(node, {Vector3(corner_, Depth::JellyStart)}, drawing, true);
  }
}

// Doesn't look for changes: once a block is combined, later edits of the matrix don't show here.
void JellyMatrixMesh::RenderCombined(const JelliesRenderer::Place& place, JellyDrawing& drawing,
                                     bool renderTopgrowth) {
  for (Node& node : nodes_) {
    if (!node.isCombined) UpdateCombineMesh(node, drawing);
    RenderNode(node, place, drawing, renderTopgrowth);
  }
}

// A blending block keeps its isBlending, so the next Render that sees it asks the tiles again and
// combines it once they rest.
void JellyMatrixMesh::Reset(JellyDrawing& drawing) {
  for (Node& node : nodes_)
    for (JellyTile& tile : node.tiles) tile.StopBlend(drawing);
}

}  // namespace Jiggum
