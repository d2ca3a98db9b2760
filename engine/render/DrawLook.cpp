/*
 * Boils a draw down to one number for its looks and finds the tiles it can touch. Read leads:
 * material, property blocks and textures are mixed with the mesh, then the tint and, for shaders
 * that ask for it, the time; Place adds the position last. Each step mixes into the number so far,
 * so the order of steps is part of the result. OfMesh has to run before Place, since it fills in
 * the bounds, and needsDepth must be set by then too. The material's share is kept between draws
 * in a row that use the same one.
 */
#include "engine/render/DrawLook.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <unordered_map>

#include "engine/core/Time.h"
#include "engine/render/PixelVersions.h"
#include "engine/render/ShaderSource.h"
#include "engine/render/VertexLayout.h"

namespace engine {

namespace {

// The count goes in first because OfBytes doesn't mix in a length: without it, values moving from
// the end of one list to the start of the next could give the same number.
template <class T>
uint64_t OfList(uint64_t look, const std::vector<T>& list) {
  return DrawLook::OfBytes(DrawLook::Mix(look, list.size()), list.data(), list.size() * sizeof(T));
}

uint64_t OfTexture(uint64_t look, const Texture* texture) {
  if (!texture) return DrawLook::Mix(look, 0);
  // The pixel version stands in for the pixels themselves, so a texture that is written to again
  // gets a new number without being read.
  look =
      DrawLook::Mix(look, static_cast<uint64_t>(texture->InstanceId()) << 32 | PixelVersions::Of(*texture));
  return DrawLook::Mix(
      look, static_cast<uint64_t>(texture->Filter()) << 8 | static_cast<uint64_t>(texture->Wrap()));
}

// What a shader's code asks for.
struct Asks {
  bool time = false;      // its pictures change with every frame
  bool place = false;     // they change with every way
  bool vertices = false;  // it draws beyond the mesh's own place
};
// Searches the shader's text once for each InstanceId and keeps the answer. The map is on the heap
// and stays there, so it outlasts other statics at exit.
const Asks& AsksOf(const Shader& shader) {
  static auto& known = *new std::unordered_map<int32_t, Asks>;
  const auto [found, isNew] = known.try_emplace(shader.InstanceId());
  Asks& asks = found->second;
  for (int i = 0; isNew && i < shader.PassCount(); ++i) {
    const ShaderPass& pass = shader.Pass(i);
    const std::string all = pass.vertex.text + pass.fragment.text + pass.functions.text;
    asks.time |= Mentions(all, "Time");
    asks.vertices |= Mentions(pass.vertex.text, "position");
    for (const char* place : {"worldPosition", "worldNormal", "Eye", "View", "Projection"})
      asks.place |= Mentions(all, place);
  }
  return asks;
}

uint64_t OfEntry(uint64_t look, const PropertyBlock::Entry& entry) {
  look = DrawLook::OfBytes(DrawLook::Mix(look, static_cast<uint64_t>(entry.id)), &entry.value.vector,
                           sizeof(Vector4));
  look = OfTexture(look, entry.value.texture.Get());
  return entry.value.vectors.empty() ? look : OfList(look, entry.value.vectors);
}

// Takes the bits as they are, without rounding: even 0 and -0 count as different.
uint64_t OfNumber(uint64_t look, float number) {
  return DrawLook::Mix(look, std::bit_cast<uint32_t>(number));
}

}  // namespace

uint64_t DrawLook::OfBytes(uint64_t look, const void* bytes, size_t size) {
  auto from = static_cast<const char*>(bytes);
  uint64_t value = 0;
  for (; size >= sizeof(value); size -= sizeof(value), from += sizeof(value)) {
    std::memcpy(&value, from, sizeof(value));
    look = Mix(look, value);
  }
  value = 0;
  // The last 1 to 7 bytes go in with zeros behind them: 12 bytes make one full word and one half
  // filled.
  if (size > 0) std::memcpy(&value, from, size);
  return size > 0 ? Mix(look, value) : look;
}

// Holds a reference to the viewpoint, which must outlive this object. toClip_ is worked out once,
// so the matrices must stay the same while draws are read.
DrawLook::DrawLook(const Viewpoint& at, int columns, int rows)
    : at_(at), toClip_(at.projection * at.view), columns_(columns), rows_(rows) {}

TileArea DrawLook::AreaOf(const Rect& pixels) const {
  auto tile = [](float pixel, int most) {
    // Clamped before the cast, as a float that doesn't fit into an int has no defined result. The
    // upper limit is the count itself, so that an area's end can lie one past the last tile.
    return Clamp(static_cast<int>(std::floor(Clamp(pixel, -1e6f, 1e6f) / TileTurn::kTile)), 0, most);
  };
  return {tile(pixels.x, columns_), tile(pixels.y, rows_),
          tile(pixels.XMax() + TileTurn::kTile - 1, columns_),
          tile(pixels.YMax() + TileTurn::kTile - 1, rows_)};
}

uint64_t DrawLook::OfMaterial(const DrawItem& item) {
  const Material* material = item.material.Get();
  // Draws in a row often share a material, so its part is worked out when the pointer changes.
  // Nothing but the pointer is compared: a material and the global properties must keep their
  // values while one DrawLook reads.
  if (material != material_) {
    material_ = material;
    const Shader& shader = *material->GetShader();
    uint64_t look = Mix(0, static_cast<uint64_t>(shader.InstanceId()));
    if (!shader.Source().keywords.empty())
      look = Mix(look, reinterpret_cast<uintptr_t>(shader.Program(0, material->Keywords())));
    for (const PropertyBlock::Entry& entry : material->Properties().Entries()) look = OfEntry(look, entry);
    // Global properties count just where the shader has them; otherwise a change to one would make
    // unrelated draws look changed.
    for (const PropertyBlock::Entry& entry : GlobalProperties().Entries())
      if (shader.HasProperty(entry.id)) look = OfEntry(look, entry);
    materialLook_ = look;
  }
  // The lowest bit is keepsShader and the pass sits above it: pass 2 that keeps its shader gives
  // 5.
  uint64_t look = Mix(materialLook_, static_cast<uint64_t>(item.pass) << 1 | item.keepsShader);
  look = OfTexture(look, item.texture.Get());
  if (item.block)
    for (const PropertyBlock::Entry& entry : item.block->Entries()) look = OfEntry(look, entry);
  return look;
}

// What is joined with others is read anew for each picture, changed or not; others count as they are uploaded.
uint64_t DrawLook::OfMesh(const DrawItem& item, Bounds& bounds) const {
  const Mesh& mesh = *item.mesh;
  uint64_t look = Mix(static_cast<uint64_t>(mesh.topology), static_cast<uint64_t>(item.submesh));
  // Large meshes are told apart by id and version instead of by content, so two equal copies get
  // different numbers. Smaller ones are read in full, and equal content gives an equal number
  // whichever mesh it is in.
  if (mesh.VertexCount() > kLargestJoined) {
    bounds = mesh.IsOnlyDrawn() ? mesh.GetBounds() : mesh.BoundsOfPositions();
    return Mix(look, static_cast<uint64_t>(mesh.InstanceId()) << 32 | mesh.Version());
  }
  bounds = mesh.BoundsOfPositions();
  look = OfList(look, mesh.positions);
  look = OfList(look, mesh.uv);
  look = OfList(look, mesh.colors);
  look = OfList(look, mesh.triangles[item.submesh]);
  const Shader& shader = *item.material->GetShader();
  // Normals and tangents are left out here, so a change to them alone doesn't change the number of
  // such a draw.
  if (shader.CanJoin() && !AsksOf(shader).place && !at_.replacement && mesh.uv2.empty()) return look;
  look = OfList(OfList(look, mesh.uv2), mesh.normals);
  return OfList(look, mesh.tangents);
}

// Flat things are where their corners are, in small steps; all others count as moved when anything has.
void DrawLook::Place(const DrawItem& item, const Bounds& bounds) {
  const Shader& shader = *item.material->GetShader();
  const Matrix4 m = toClip_ * item.matrix;
  const Vector3 low = bounds.center - bounds.extents, size = bounds.extents * 2;
  const float w = m.At(3, 0) * low.x + m.At(3, 1) * low.y + m.At(3, 2) * low.z + m.At(3, 3);
  // The most that w can change across the box, so w at each corner lies between w - tilt and w +
  // tilt. With 5 at the low corner and a tilt of 2, no corner falls below 3.
  const float tilt =
      std::fabs(m.At(3, 0)) * size.x + std::fabs(m.At(3, 1)) * size.y + std::fabs(m.At(3, 2)) * size.z;
  const Rect& view = at_.viewport;
  auto pixel = [&](const Vector3& point) {
    const Vector3 clip = m.Project(point);
    return Vector2(view.x + (clip.x + 1) / 2 * view.width, view.y + (clip.y + 1) / 2 * view.height);
  };

  Rect seen = view;
  // Dividing by a w of zero or less would throw corners to the wrong side, and a shader that
  // shifts vertices may draw outside the bounds. In both cases the whole viewport counts as
  // touched.
  if (w - tilt > 0 && !AsksOf(shader).vertices) {
    Vector2 least(1e9f, 1e9f), most(-1e9f, -1e9f);
    for (int corner = 0; corner < 8; ++corner) {
      const Vector2 at =
          pixel(low + Vector3(corner & 1 ? size.x : 0, corner & 2 ? size.y : 0, corner & 4 ? size.z : 0));
      least = {std::min(least.x, at.x), std::min(least.y, at.y)};
      most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    // Lines and points cover pixels beside their positions, so they get a wider margin than
    // triangles.
    const float edge = item.mesh->topology == Mesh::Topology::kTriangles ? 0.5f : 2;
    const float left = std::max(view.x, least.x - edge), bottom = std::max(view.y, least.y - edge);
    seen = {left, bottom, std::min(view.XMax(), most.x + edge) - left,
            std::min(view.YMax(), most.y + edge) - bottom};
  }
  // A clip of no width and no height means that nothing is cut.
  if (item.clip.width != 0 || item.clip.height != 0) {
    const float left = std::max(seen.x, item.clip.x), bottom = std::max(seen.y, item.clip.y);
    seen = {left, bottom, std::min(seen.XMax(), item.clip.XMax()) - left,
            std::min(seen.YMax(), item.clip.YMax()) - bottom};
    look = OfBytes(look, &item.clip, sizeof(item.clip));
  }
  area = seen.width > 0 && seen.height > 0 ? AreaOf(seen) : TileArea();

  // With the same w everywhere the mapping to pixels is affine, so the low corner and one more
  // along each axis fix it completely. Whatever needs depth or the place in the world takes the
  // matrices instead.
  if (w > 0 && tilt <= 1e-6f * w && shader.CanJoin() && !AsksOf(shader).place && !needsDepth &&
      !at_.replacement) {
    auto add = [&](const Vector3& point) {
      const Vector2 at = pixel(point);
      // At a finest of 1/8, x = 10.28 and x = 10.3 both become 82, while 10.35 becomes 83.
      look = Mix(look, static_cast<uint64_t>(std::llround(at.x / finest)));
      look = Mix(look, static_cast<uint64_t>(std::llround(at.y / finest)));
    };
    add(low);
    add(low + Vector3(size.x, 0, 0));
    add(low + Vector3(0, size.y, 0));
    if (size.z > 0) add(low + Vector3(0, 0, size.z));
  } else {
    look = OfBytes(look, m.m, sizeof(m.m));
    look = OfBytes(look, item.matrix.m, sizeof(item.matrix.m));
    look = OfBytes(look, at_.view.m, sizeof(at_.view.m));
  }
}

void DrawLook::Read(const DrawItem& item) {
  const Shader& shader =
      at_.replacement && !item.keepsShader ? *at_.replacement : *item.material->GetShader();
  Bounds bounds;
  look = Mix(OfMaterial(item), OfMesh(item, bounds));
  look = Mix(look, at_.replacement ? static_cast<uint64_t>(at_.replacement->InstanceId()) : 0);
  needsDepth = NeedsDepth(item, shader);
  // Parts from 0 to 1 are rounded to 255 steps, so 0.5 and 0.502 both give 128. Brighter or
  // negative ones, and NaN, go in bit by bit.
  for (const float part : {item.color.r, item.color.g, item.color.b, item.color.a})
    look = part >= 0 && part <= 1 ? Mix(look, static_cast<uint64_t>(std::lround(part * 255)))
                                  : OfNumber(look, part);
  if (AsksOf(shader).time) look = Mix(look, std::bit_cast<uint64_t>(Time::Now()));
  Place(item, bounds);
}

}  // namespace engine
