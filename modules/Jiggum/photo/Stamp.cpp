/*
 * Turns the contents of an area into jellies and objects that can be collected, drawn and placed.
 * The constructor fills the matrix and then connects it, and the mesh reads that same matrix when
 * it is first drawn. Place leaves the stamp as it is, so a caller can spread the work over several
 * calls by moving first on.
 */
#include "modules/Jiggum/photo/Stamp.h"

#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/inventory/InventoryManager.h"

using namespace engine;

namespace Jiggum {

Stamp::Stamp(const AreaData& area) : jellies_(area.Width(), area.Height()) {
  const auto each = [&](const auto& visit) {
    for (int y = 0; y < Height(); ++y)
      for (int x = 0; x < Width(); ++x) visit(Cell{x, y});
  };
  each([&](Cell cell) {
    jellies_.SetJelly(cell, area.JellyAt(cell.x, cell.y));
    if (std::unique_ptr<JellyObject> object = area.ObjectAt(cell.x, cell.y))
      objects_.push_back(std::move(object));
  });
  // A second pass, because Connect reads the neighbours and needs them filled in already.
  each([&](Cell cell) { Connect(cell); });
}

void Stamp::Connect(Cell cell) {
  Jelly jelly = jellies_.GetJelly(cell);
  if (!jelly) return;
  std::array<Jelly, 8> neighbours;
  const auto eachSide = [&](const auto& visit) {
    for (size_t i = 0; i < 8; ++i) {
      const Cell side = cell + OffsetFromConnection(AllConnections[i]);
      // Beyond the border a neighbour keeps its default value, so the stamp grows together only
      // within itself.
      if (jellies_.Contains(side)) visit(side, neighbours[i]);
    }
  };
  eachSide([&](Cell side, Jelly& neighbour) { neighbour = jellies_.GetJelly(side); });
  JellyManager::UpdateConnections(jelly, neighbours, false);
  // UpdateConnections worked on copies; both sides of a connection have to go back into the
  // matrix.
  eachSide([&](Cell side, const Jelly& neighbour) { jellies_.SetJelly(side, neighbour); });
  jellies_.SetJelly(cell, jelly);
}

void Stamp::CollectItems() const {
  std::vector<CompoundType> patterns;
  for (const int64_t data : jellies_.Data()) {
    const CompoundType type = Jelly::FromInt64(data).CompoundType;
    if (type.FilledCount() > 1)
      patterns.push_back(type);
    else if (type != CompoundType() && JellyHub::Get().IsJellyTypeMergeResult(type[0]))
      InventoryManager::AddFound(Item(type[0]));
  }
  const size_t most = InventoryManager::MAX_PATTERN_JELLIES;
  // Drops from the front, so the last patterns stay: of five with room for three, the first two
  // go.
  if (patterns.size() > most) patterns.erase(patterns.begin(), patterns.end() - static_cast<ptrdiff_t>(most));
  if (InventoryManager::Current()) InventoryManager::Current()->AddItems(patterns);
  for (const auto& object : objects_) InventoryManager::AddFound(Item(object->Blueprint->Type));
}

void Stamp::Draw(Vector2 corner, JellyDrawing& drawing, ObjectLayers& layers) {
  mesh_.RenderCombined({Vector3(corner, Depth::JellyStart)}, drawing);
  for (const auto& object : objects_)
    layers.Painter(object->Blueprint->BackgroundObject ? ObjectLayer::Behind : ObjectLayer::Front)
        .Paint(*object, corner + object->Foot());
}

// Pieces are numbered cell by cell in rows, then object by object. In a stamp of 4 by 3, piece 6
// is cell (2, 1) and piece 12 the first object. Empty cells count too, so a call may place fewer
// than count.
bool Stamp::Place(Realm& realm, Cell corner, size_t first, size_t count) const {
  const size_t jellies = jellies_.Data().size(), all = jellies + objects_.size();
  for (size_t i = first; i < std::min(first + count, all); ++i) {
    if (i >= jellies) {
      // A clone goes into the world, so the stamp can be placed again.
      auto object = objects_[i - jellies]->Clone();
      object->GridPosition = corner + object->GridPosition;
      realm.AddObject(std::move(object), {.fromBulkPlacement = true});
      continue;
    }
    const Cell place{static_cast<int>(i) % Width(), static_cast<int>(i) / Width()}, cell = corner + place;
    const Jelly jelly = jellies_.GetJelly(place);
    if (!jelly || realm.jellies.IsCharacterOccupying(cell)) continue;
    realm.jellies.RemoveJellyAtPosition(cell, JellyAnimationFlag::NONE, false);
    // Hands over the type alone; the connections made inside the stamp stay behind.
    realm.jellies.DropJellyAtPosition(Jelly(jelly.CompoundType), cell, JellyAnimationFlag::NONE);
  }
  return first + count >= all;
}

}  // namespace Jiggum
