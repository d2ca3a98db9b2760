/*
 * Holds the island's blocks and ground colours in flat arrays and turns them into one block mesh
 * and one ground mesh per chunk. An edit finds its column from a world position, changes the
 * array, and then redraws the chunks concerned from scratch. Shade works out the visible sides and
 * corner darkness just before the block mesh is filled, while the ground takes its darkness from
 * shadows_, which must be up to date before drawing. BlockHelper writes the vertices for both.
 */
#include "modules/Gizmoro/map/VoxelChunks.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/map/World.h"

using namespace engine;

namespace Gizmoro {

namespace {

// In the four upright sides corners 0 and 3 are the lower ones and 1 and 2 the upper; AddBlock
// relies on this. Five sides with four shades fill slots 0 to 19 of a cell, and the bottom has
// none of its own.
struct Side {
  BlockSide side;
  int slot;  // of its first corner's shade
  float dark;
  Vector3 corners[4];
  int out[3];  // the way that it looks
};
// Seen from outside the corners run clockwise.
const Side kSides[] = {
    {kTop, 0, 0, {{0, 1, 0}, {0, 1, 1}, {1, 1, 1}, {1, 1, 0}}, {0, 1, 0}},
    {kRight, 4, 0.15f, {{1, 0, 0}, {1, 1, 0}, {1, 1, 1}, {1, 0, 1}}, {1, 0, 0}},
    {kLeft, 8, 0.09f, {{0, 0, 1}, {0, 1, 1}, {0, 1, 0}, {0, 0, 0}}, {-1, 0, 0}},
    {kFront, 12, 0.18f, {{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}}, {0, 0, -1}},
    {kBack, 16, 0.05f, {{1, 0, 1}, {1, 1, 1}, {0, 1, 1}, {0, 0, 1}}, {0, 0, 1}},
    {kBottom, -1, 0, {{0, 0, 0}, {1, 0, 0}, {1, 0, 1}, {0, 0, 1}}, {0, -1, 0}},
};
constexpr uint8_t kUnderneath[] = {4, 4, 4, 4};

}  // namespace

// --- Sides

BlockHelper::BlockHelper(Mesh& mesh) : mesh_(mesh) { mesh_.Clear(); }

// Appends four corners and two triangles. The light falls by shade * share + dark: a right side
// with shade 4 loses 0.4 + 0.15 and keeps 0.45 of its colour. Ground of type 0 asks for palette
// index -1, which colorForBlockType clamps to 0.
void BlockHelper::Add(const Vector3 (&corners)[4], const Vector3& at, int type, const uint8_t* shades,
                      const Look& look) {
  static const Vector2 uvs[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  auto first = static_cast<uint32_t>(mesh_.positions.size());
  Color color = World::Instance()->colorForBlockType(type - 1);
  for (int i = 0; i < 4; ++i) {
    float light = 1 - Clamp01(static_cast<float>(shades[i]) * look.share + look.dark);
    mesh_.positions.push_back(at + corners[i]);
    mesh_.uv.push_back(look.corner + uvs[i] * look.size);
    mesh_.colors.push_back(Color(color.r * light, color.g * light, color.b * light, 1));
  }
  mesh_.triangles[0].insert(mesh_.triangles[0].end(),
                            {first, first + 1, first + 2, first + 2, first + 3, first});
}

// Takes a single side: a mask of several matches no entry and draws nothing.
void BlockHelper::AddSide(BlockSide which, const Vector3& at, int type, const uint8_t* shades) {
  for (const Side& side : kSides)
    if (side.side == which) Add(side.corners, at, type, shades, {side.dark, 0.1f});
}
void BlockHelper::AddGround(const Vector3& at, int type, const uint8_t* shades, Vector2 quarter) {
  Add(kSides[0].corners, at, type, shades, {0, 0.075f, quarter, 0.5f});
}
void BlockHelper::AddBlock(const Vector3& at, int type, bool onGround) {
  // Standing on the ground darkens the lower two corners by 4, as Shade does for level 0.
  const uint8_t dark = onGround ? 4 : 0, sides[] = {dark, 0, 0, dark}, none[] = {0, 0, 0, 0},
                under[] = {6, 6, 6, 6};
  AddSide(kTop, at, type, none);
  for (BlockSide side : {kRight, kLeft, kBack, kFront}) AddSide(side, at, type, sides);
  AddSide(kBottom, at, type, under);
}
void BlockHelper::Finish() {
  mesh_.RecalculateBounds();
  mesh_.Changed();
}

// --- Places

VoxelChunks::VoxelChunks()
    : blocks_(kSide * kSide * kHeight),
      neighbors_(blocks_.size() * kShades),
      shadows_(kSide * kSide),
      ground_(kSide * kSide) {
  for (int cx = 0; cx < kWidth; ++cx)
    for (int cz = 0; cz < kWidth; ++cz) MakeChunk(cx, cz);
}
VoxelChunks::~VoxelChunks() {
  for (Chunk& chunk : chunks_) Destroy(chunk.object.Get());
}

// Rounds to the nearest column: 3.2 gives floor(32.7) = 32, and 3.5 gives 33. Floor matters at the
// border, since -29.6 has to become -1 and count as outside, where a plain cast would give 0.
static int Index(float value) { return static_cast<int>(std::floor(value + 29.5f)); }
int VoxelChunks::Column(const Vector3& p) {
  int x = Index(p.x), z = Index(p.z);
  return x < 0 || z < 0 || x >= kSide || z >= kSide ? -1 : z * kSide + x;
}
bool VoxelChunks::IsInside(const Vector3& p) { return Column(p) >= 0; }
bool VoxelChunks::Filled(int x, int level, int z) const {
  return x >= 0 && z >= 0 && level >= 0 && x < kSide && z < kSide && level < kHeight &&
         blocks_[static_cast<size_t>(Cell(x, level, z))].type != 0;
}

// Searches from the top, so gaps do not count: blocks at levels 0 and 4 give 5. An empty column
// and a place outside both give 0.
int VoxelChunks::blockHeightForPosition(const Vector3& p) const {
  int column = Column(p);
  for (int level = kHeight; column >= 0 && level > 0; --level)
    if (blocks_[static_cast<size_t>(column * kHeight + level - 1)].type) return level;
  return 0;
}
int VoxelChunks::lowestBlockHeight(const Vector3& p) const {
  int column = Column(p);
  if (column < 0) return 0;
  for (int level = 0; level < kHeight - 1; ++level)
    if (blocks_[static_cast<size_t>(column * kHeight + level)].type) return level + 1;
  return -1;
}
bool VoxelChunks::hasBlockAtPosition(const Vector3& p, int height) const {
  return height > 0 && IsInside(p) && Filled(Index(p.x), height - 1, Index(p.z));
}
// Gives the column's low corner, not its middle: x = 3.2 has index 32 and comes back as 2.5.
Vector3 VoxelChunks::blockCoordinatesForWorldPosition(const Vector3& p) const {
  if (!IsInside(p)) return {};
  return {static_cast<float>(Index(p.x)) - 29.5f, static_cast<float>(blockHeightForPosition(p)),
          static_cast<float>(Index(p.z)) - 29.5f};
}

// --- Changes

Block VoxelChunks::removeBlockAtPosition(const Vector3& p) {
  // An empty column has height 0, for which the other overload returns a Block of type 0.
  return removeBlockAtPosition(p, blockHeightForPosition(p));
}
Block VoxelChunks::removeBlockAtPosition(const Vector3& p, int height) {
  if (!hasBlockAtPosition(p, height)) return {};
  int column = Column(p);
  Block& block = blocks_[static_cast<size_t>(column * kHeight + height - 1)];
  Block taken = block;
  // Only the type is cleared, and nothing above moves down, so a column may have gaps.
  block.type = 0;
  Changed(column);
  return taken;
}

void VoxelChunks::BreakBottomThree(const Vector3& p) {
  for (int height = 1; height <= 3; ++height) removeBlockAtPosition(p, height);
}

void VoxelChunks::addBlockAtPosition(const Vector3& p, const Block& block) {
  addBlockAtPosition(p, block, blockHeightForPosition(p));
}
// Replaces whatever is at that level. On a full column the overload above passes level 8, which is
// refused here, so the block is not added and nothing is redrawn.
void VoxelChunks::addBlockAtPosition(const Vector3& p, const Block& block, int level) {
  int column = Column(p);
  if (column < 0 || level < 0 || level >= kHeight) return;
  blocks_[static_cast<size_t>(column * kHeight + level)] = block;
  Changed(column);
}

// Blocks that already have the colour are passed over, so repeated strokes work their way down.
// With blue at level 0 and red at 1 and 2, painting red changes level 0 first, and the next stroke
// reaches the ground.
void VoxelChunks::paintAtPosition(const Vector3& p, int type) {
  int column = Column(p);
  for (int level = kHeight - 1; column >= 0 && level >= 0; --level) {
    Block& block = blocks_[static_cast<size_t>(column * kHeight + level)];
    if (!block.type || block.type == type) continue;
    block.type = static_cast<uint8_t>(type);
    ++changes_;
    // One chunk is enough, as a colour alters no shade or shadow, in this chunk or beside it.
    return DrawBlocks(Index(p.x) / kChunk, Index(p.z) / kChunk);
  }
  paintGroundAtPosition(p, type);
}
void VoxelChunks::paintGroundAtPosition(const Vector3& p, int type) {
  int column = Column(p);
  if (column < 0) return;
  ground_[static_cast<size_t>(column)] = static_cast<uint8_t>(type);
  ++changes_;
  DrawGround(Index(p.x) / kChunk, Index(p.z) / kChunk);
}

// The lowest block decides, because the loop goes down and overwrites: blocks at levels 3 and 0
// give 5, then 8. The nearer a block is to the ground, the darker its shadow; 0 means none.
void VoxelChunks::UpdateShadow(int column) {
  uint8_t shadow = 0;
  for (int level = kHeight - 2; level >= 0; --level)
    if (blocks_[static_cast<size_t>(column * kHeight + level)].type)
      shadow = static_cast<uint8_t>(kHeight - level);
  shadows_[static_cast<size_t>(column)] = shadow;
}

// Corners are shaded by what stands beyond the chunk's edge, too.
void VoxelChunks::Changed(int column) {
  ++changes_;
  // Has to come before the drawing, since DrawGround reads shadows_.
  UpdateShadow(column);
  int x = column % kSide, z = column / kSide;
  // Shading looks one column around, so a change at x = 10 covers 9 to 11 and redraws chunks 0 and
  // 1, while one at x = 5 stays within chunk 0. At a corner of a chunk up to four are redrawn.
  for (int cx = std::max(0, x - 1) / kChunk; cx <= std::min(kSide - 1, x + 1) / kChunk; ++cx)
    for (int cz = std::max(0, z - 1) / kChunk; cz <= std::min(kSide - 1, z + 1) / kChunk; ++cz)
      DrawChunk(cx, cz);
}

// --- Storing

std::string VoxelChunks::Types() const {
  // Bytes follow the order of Cell: the eight levels of a column together, then the next x, then
  // the next z. Load expects the same order.
  std::string types;
  types.reserve(blocks_.size());
  for (const Block& block : blocks_) types.push_back(static_cast<char>(block.type));
  return types;
}

// Short input leaves the rest at 0, and surplus bytes are ignored.
static void Take(std::vector<uint8_t>& list, const std::string& bytes) {
  std::fill(list.begin(), list.end(), uint8_t{0});
  std::copy_n(bytes.begin(), std::min(bytes.size(), list.size()), list.begin());
}

// The shadows are taken as given and not worked out from the blocks; a column's own is renewed
// when one of its blocks changes. Sides and corner shades need no storing, as drawing computes
// them anew. Changes() does not count a load.
void VoxelChunks::Load(const std::string& types, const std::string& ground, const std::string& shadows) {
  for (size_t i = 0; i < blocks_.size(); ++i)
    blocks_[i] = {i < types.size() ? static_cast<uint8_t>(types[i]) : uint8_t{0}};
  Take(ground_, ground);
  Take(shadows_, shadows);
  for (int i = 0; i < kWidth * kWidth; ++i) DrawChunk(i / kWidth, i % kWidth);
}

void VoxelChunks::RandomGround() {
  // The cast cuts off the fraction: a random 0.5 gives 37.5 and so 37.
  for (uint8_t& color : ground_) color = static_cast<uint8_t>(33 + 9 * Random::Value());
  for (int i = 0; i < kWidth * kWidth; ++i) DrawGround(i / kWidth, i % kWidth);
}

// --- Drawing

void VoxelChunks::MakeChunk(int cx, int cz) {
  Chunk& chunk = chunks_[static_cast<size_t>(cx * kWidth + cz)];
  Ref<SceneObject> holder = engine::World::Find("WorldHolder");
  chunk.object = SceneObject::Create("Chunk " + std::to_string(cx) + "-" + std::to_string(cz), holder.Get());
  // Half a unit before the first column, so that columns are centred on whole numbers: chunk 3
  // starts at 0.5 and holds those from 1 to 10.
  chunk.object->SetPosition(
      {static_cast<float>(cx * kChunk) - 29.5f, 0, static_cast<float>(cz * kChunk) - 29.5f});
  Ref<SceneObject> ground = SceneObject::Create("Ground Chunk", chunk.object.Get());
  chunk.blocks = chunk.object->Add<MeshRenderer>();
  chunk.ground = ground->Add<MeshRenderer>();
  // World sets its instance and both materials before it creates the chunks, which this relies on.
  World& world = *World::Instance();
  chunk.blocks->SetSharedMaterial(world.blockMaterial);
  chunk.ground->SetSharedMaterial(world.groundMaterial);
  for (const Ref<MeshRenderer>& renderer : {chunk.blocks, chunk.ground})
    renderer->SetSharedMesh(MakeAsset<Mesh>());
  CreateUVS(chunk);
}

// Chosen once for each cell and kept, so the ground's pattern does not jump when a chunk is
// redrawn.
void VoxelChunks::CreateUVS(Chunk& chunk) {
  auto half = [] { return Random::Value() > 0.5f ? 0.5f : 0.f; };
  for (Vector2& quarter : chunk.quarters) quarter = {half(), half()};
}

void VoxelChunks::DrawChunk(int cx, int cz) {
  DrawBlocks(cx, cz);
  DrawGround(cx, cz);
}

void VoxelChunks::DrawBlocks(int cx, int cz) {
  Chunk& chunk = chunks_[static_cast<size_t>(cx * kWidth + cz)];
  Ref<Mesh> mesh = chunk.blocks->SharedMesh();
  BlockHelper sides(*mesh);
  for (int x = 0; x < kChunk; ++x)
    for (int level = 0; level < kHeight; ++level)
      for (int z = 0; z < kChunk; ++z) {
        int column = cx * kChunk + x, row = cz * kChunk + z, cell = Cell(column, level, row);
        // Comes before the test for empty cells, so that the shades of a removed block are reset
        // to 0 as well. It also sets the display bits read below.
        Shade(column, level, row);
        const Block& block = blocks_[static_cast<size_t>(cell)];
        if (!block.type) continue;
        Vector3 at{static_cast<float>(x), static_cast<float>(level), static_cast<float>(z)};
        for (const Side& side : kSides)
          if (block.display & side.side)
            sides.AddSide(
                side.side, at, block.type,
                side.slot < 0 ? kUnderneath : &neighbors_[static_cast<size_t>(cell * kShades + side.slot)]);
      }
  sides.Finish();
}

// Which sides are seen, and how many blocks crowd each corner.
void VoxelChunks::Shade(int x, int level, int z) {
  int cell = Cell(x, level, z);
  uint8_t* shades = &neighbors_[static_cast<size_t>(cell * kShades)];
  std::fill_n(shades, kShades, uint8_t{0});
  Block& block = blocks_[static_cast<size_t>(cell)];
  if (!block.type) return;
  block.display = 0;
  for (const Side& side : kSides) {
    int ox = side.out[0], oy = side.out[1], oz = side.out[2];
    // Nobody sees the highest level from above, nor the lowest from below.
    bool edge = level + oy < 0 || level + oy >= kHeight;
    if (!edge && !Filled(x + ox, level + oy, z + oz)) block.display |= side.side;
    if (side.slot < 0) continue;
    for (int i = 0; i < 4; ++i) {
      const Vector3& corner = side.corners[i];
      // The two ways along the side toward this corner.
      int wx = ox             ? 0
               : corner.x > 0 ? 1
                              : -1,
          wy = oy             ? 0
               : corner.y > 0 ? 1
                              : -1,
          wz = oz             ? 0
               : corner.z > 0 ? 1
                              : -1;
      // Together with the diagonal these are the three cells that touch the corner in the layer
      // before the side. For a top side they lie one level up, at x + wx, at z + wz and at both. A
      // wall along x + 1 fills two of them, so the corner gets 2 * 2 = 4 and loses 0.4 of its
      // light.
      int a[3] = {ox ? 0 : wx, ox ? wy : 0, 0}, b[3] = {0, oz ? wy : 0, oz ? 0 : wz};
      int crowd = Filled(x + ox + a[0], level + oy + a[1], z + oz + a[2]) +
                  Filled(x + ox + b[0], level + oy + b[1], z + oz + b[2]) +
                  Filled(x + ox + wx, level + oy + wy, z + oz + wz);
      shades[side.slot + i] = static_cast<uint8_t>(2 * crowd + (level == 0 && !oy && corner.y == 0 ? 4 : 0));
    }
  }
  // Something overhead darkens the whole top side: by 3 with one free cell between, by 2 with two.
  // A block directly above needs no case, since it hides the side.
  int roof = level < 6 && Filled(x, level + 2, z) ? 3 : level < 5 && Filled(x, level + 3, z) ? 2 : 0;
  for (int i = 0; i < 4; ++i) shades[i] = static_cast<uint8_t>(shades[i] + roof);
}

void VoxelChunks::DrawGround(int cx, int cz) {
  const Chunk& chunk = chunks_[static_cast<size_t>(cx * kWidth + cz)];
  BlockHelper cells(*chunk.ground->SharedMesh());
  // Columns beyond the island cast no shadow, which lets the corners below look past the border.
  auto shadow = [&](int x, int z) {
    return x >= 0 && z >= 0 && x < kSide && z < kSide ? shadows_[static_cast<size_t>(z * kSide + x)]
                                                      : uint8_t{0};
  };
  for (int i = 0; i < kChunk * kChunk; ++i) {
    int x = cx * kChunk + i / kChunk, z = cz * kChunk + i % kChunk;
    uint8_t shades[4];
    for (int corner = 0; corner < 4; ++corner) {
      // Follows the corner order of the top side, which AddGround uses. If only the column at x -
      // 1 has a shadow, corners 0 and 1 of an unshadowed cell get 2 and lose 0.15 of their light.
      int wx = corner < 2 ? -1 : 1, wz = corner == 1 || corner == 2 ? 1 : -1;
      shades[corner] =
          static_cast<uint8_t>(shadow(x, z) + 2 * ((shadow(x + wx, z) > 0) + (shadow(x, z + wz) > 0) +
                                                   (shadow(x + wx, z + wz) > 0)));
    }
    // At -1 the top corners, which have y = 1, lie at height 0, right under the blocks of level 0.
    cells.AddGround({static_cast<float>(i / kChunk), -1, static_cast<float>(i % kChunk)},
                    ground_[static_cast<size_t>(z * kSide + x)], shades,
                    chunk.quarters[static_cast<size_t>(i)]);
  }
  cells.Finish();
}

}  // namespace Gizmoro
