#pragma once
// What a photo holds, with its jellies grown together. It can be drawn, and put into the world piece by
// piece.
#include "modules/Jiggum/photo/AreaData.h"
#include "modules/Jiggum/render/JellyMatrixMesh.h"

namespace Jiggum {

class ObjectLayers;
class Realm;

class Stamp {
 public:
  explicit Stamp(const AreaData& area);
  Stamp(const Stamp&) = delete;
  int Width() const { return jellies_.Width; }
  int Height() const { return jellies_.Height; }
  void CollectItems() const;  // what is new in it goes into the inventory

  void Draw(engine::Vector2 corner, JellyDrawing& drawing, ObjectLayers& layers);
  // So many pieces from that one on, with the lower left one there. True when there are no more.
  bool Place(Realm& realm, Cell corner, size_t first, size_t count) const;

 private:
  void Connect(Cell cell);
  JellyMatrix jellies_;
  std::vector<std::unique_ptr<JellyObject>> objects_;  // where they stand in it
  JellyMatrixMesh mesh_{jellies_, {}};
};

}  // namespace Jiggum
