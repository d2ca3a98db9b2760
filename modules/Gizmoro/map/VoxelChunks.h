#pragma once
// The blocks: 60 x 60 columns of up to eight, drawn in 36 chunks. A change redraws its chunk and those that
// see it.
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace Gizmoro {

struct Block {
  uint8_t type = 0;         // 0: empty; otherwise a colour of the palette, counted from 1
  int display = 0;          // which sides are seen: see BlockSide
  int x = 0, y = 0, z = 0;  // kept with it
  void Fields(engine::FieldVisitor& f) {
    f("type", type), f("display", display), f("x", x), f("y", y), f("z", z);
  }
};

enum BlockSide { kTop = 1, kRight = 2, kLeft = 4, kBottom = 8, kBack = 16, kFront = 32 };

// A mesh of block sides. Corners are darkened by what stands around them.
class BlockHelper {
 public:
  explicit BlockHelper(engine::Mesh& mesh);
  // Four shades, in the order of the side's corners.
  void AddSide(BlockSide side, const engine::Vector3& at, int type, const uint8_t* shades);
  // One quarter of the picture, by its lower left corner.
  void AddGround(const engine::Vector3& at, int type, const uint8_t* shades, engine::Vector2 quarter);
  void AddBlock(const engine::Vector3& at, int type, bool onGround);  // all sides of one that stands alone
  void Finish();

 private:
  struct Look {
    float dark, share;  // of itself, and with each shade
    engine::Vector2 corner{0, 0};
    float size = 1;  // of the picture's part
  };
  void Add(const engine::Vector3 (&corners)[4], const engine::Vector3& at, int type, const uint8_t* shades,
           const Look& look);
  engine::Mesh& mesh_;
};

class VoxelChunks {
 public:
  static constexpr int kSide = 60, kHeight = 8, kChunk = 10, kWidth = 6, kShades = 24;
  VoxelChunks();
  ~VoxelChunks();

  // Places are those of the world: columns stand around whole numbers from -29 to 30. Outside there is
  // nothing, and nothing changes.
  static bool IsInside(const engine::Vector3& p);
  int blockHeightForPosition(const engine::Vector3& p) const;  // of the column
  int lowestBlockHeight(
      const engine::Vector3& p) const;  // 1 + the lowest block's level; -1 when there is none
  bool hasBlockAtPosition(const engine::Vector3& p, int height) const;  // heights are counted from 1
  Block removeBlockAtPosition(const engine::Vector3& p);                // the top one
  Block removeBlockAtPosition(const engine::Vector3& p, int height);
  void BreakBottomBlock(const engine::Vector3& p) { removeBlockAtPosition(p, 1); }
  void BreakBottomThree(const engine::Vector3& p);
  void addBlockAtPosition(const engine::Vector3& p, const Block& block);  // on top
  void addBlockAtPosition(const engine::Vector3& p, const Block& block, int level);
  void paintAtPosition(const engine::Vector3& p,
                       int type);  // the highest that has another colour, or else the ground
  void paintGroundAtPosition(const engine::Vector3& p, int type);
  engine::Vector3 blockCoordinatesForWorldPosition(
      const engine::Vector3& p) const;  // of the column, at its height

  int Changes() const { return changes_; }  // how often a block or the ground has changed

  // --- As it is stored
  std::string Types() const;  // a byte a cell
  std::string GroundColors() const { return {ground_.begin(), ground_.end()}; }
  std::string Shadows() const { return {shadows_.begin(), shadows_.end()}; }
  std::string Neighbors() const { return {neighbors_.begin(), neighbors_.end()}; }
  const std::vector<Block>& Blocks() const { return blocks_; }
  void Load(const std::string& types, const std::string& ground, const std::string& shadows);
  void RandomGround();

 private:
  struct Chunk {
    engine::Ref<engine::SceneObject> object;
    engine::Ref<engine::MeshRenderer> blocks, ground;
    std::array<engine::Vector2, kChunk * kChunk> quarters;  // of the ground's picture, for each cell
  };
  static int Column(const engine::Vector3& p);  // its index; -1 outside
  static int Cell(int x, int level, int z) { return level + kHeight * (z * kSide + x); }
  bool Filled(int x, int level, int z) const;  // false outside
  void MakeChunk(int cx, int cz);
  static void CreateUVS(Chunk& chunk);
  void Changed(int column);
  void UpdateShadow(int column);
  void DrawChunk(int cx, int cz);
  void DrawBlocks(int cx, int cz);
  void DrawGround(int cx, int cz);
  void Shade(int x, int level, int z);
  int changes_ = 0;
  std::vector<Block> blocks_;
  std::vector<uint8_t> neighbors_, shadows_, ground_;
  std::array<Chunk, kWidth * kWidth> chunks_;
};

}  // namespace Gizmoro
