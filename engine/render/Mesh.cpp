/*
 * Keeps the lists of a mesh, stores them in a compact form, derives normals and bounds, joins
 * meshes and sends them to OpenGL. Write and Read have to go through the lists in the same order,
 * since the bytes carry no names. Bind makes the buffers for the current context and calls Upload
 * when uploaded_ and version_ differ, so a change to the lists reaches the buffers only with a new
 * version_. Upload may drop the lists of a large mesh that is only drawn; from then on the corner
 * counts come from sentCorners_.
 */
#include "engine/render/Mesh.h"

#include <algorithm>
#include <array>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/core/Fields.h"
#include "engine/render/Gpu.h"
#include "engine/render/VertexLayout.h"

namespace engine {

// A plain int, so meshes must not be made and destroyed on several threads at once.
static int meshes = 0;

// --- Lists

Bounds MeshLists::BoundsOfPositions() const {
  if (positions.empty()) return {};
  // Starts from a real point and not from zero, which would pull the origin into the bounds of a
  // mesh that lies far from it.
  Vector3 low = positions[0], high = low;
  for (const Vector3& p : positions) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  return Bounds::MinMax(low, high);
}

template <class T>
static void WriteList(ByteWriter& out, const std::vector<T>& list) {
  // The elements are written as raw bytes, so a type that owns memory would store mere pointers.
  static_assert(std::is_trivially_copyable_v<T>);
  out.Number(list.size());
  out.bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
}

template <class T>
static void ReadList(ByteReader& in, std::vector<T>& list) {
  list.resize(in.Count(sizeof(T)));
  std::string_view bytes = in.Bytes(list.size() * sizeof(T));
  // An empty list may have a null data pointer, which memcpy must not get even for zero bytes.
  if (!bytes.empty()) std::memcpy(static_cast<void*>(list.data()), bytes.data(), bytes.size());
}

// In 16 bits a number: a tenth of a millimetre in something that is six metres large. What is 0 stays 0, and
// what is equal stays equal.
static void WriteVectors(ByteWriter& out, const std::vector<Vector3>& list) {
  // The largest int16_t. The farthest value of an axis lands on it or on its negative, so nothing
  // overflows.
  constexpr float kSteps = 32767;
  Vector3 most;
  for (const Vector3& v : list)
    most = {std::max(most.x, std::abs(v.x)), std::max(most.y, std::abs(v.y)),
            std::max(most.z, std::abs(v.z))};
  // Each axis gets a step of its own. If x reaches 6, the step is 6 / 32767, about 0.00018; 6 is
  // stored as 32767 and comes back off by no more than rounding.
  most = most / kSteps;
  out.Raw(most);
  auto step = [](float value, float size) {
    // An axis on which everything is 0, such as z in a flat picture, has a step of 0 and must not
    // be divided by.
    return static_cast<int16_t>(size > 0 ? std::lround(value / size) : 0);
  };
  std::vector<std::array<int16_t, 3>> steps;
  for (const Vector3& v : list) steps.push_back({step(v.x, most.x), step(v.y, most.y), step(v.z, most.z)});
  WriteList(out, steps);
}

static void ReadVectors(ByteReader& in, std::vector<Vector3>& list) {
  // The size of a step stands before the numbers, as WriteVectors puts it there.
  auto size = in.Raw<Vector3>();
  std::vector<std::array<int16_t, 3>> steps;
  ReadList(in, steps);
  list.clear();
  list.reserve(steps.size());
  for (auto [x, y, z] : steps) list.emplace_back(size.x * x, size.y * y, size.z * z);
}

// Most meshes have fewer than 65536 places.
static void WriteCorners(ByteWriter& out, const std::vector<uint32_t>& list, bool isSmall) {
  if (isSmall)
    WriteList(out, std::vector<uint16_t>(list.begin(), list.end()));
  else
    WriteList(out, list);
}

static void ReadCorners(ByteReader& in, std::vector<uint32_t>& list, bool isSmall) {
  if (!isSmall) return ReadList(in, list);
  std::vector<uint16_t> corners;
  ReadList(in, corners);
  list.assign(corners.begin(), corners.end());
}

static constexpr size_t kSmall = 65536;

void MeshLists::Write(ByteWriter& out) const {
  WriteVectors(out, positions);
  WriteVectors(out, normals);
  WriteList(out, tangents);
  WriteList(out, uv);
  WriteList(out, uv2);
  WriteList(out, colors);
  WriteList(out, boneWeights);
  WriteList(out, bindPoses);
  out.Number(triangles.size());
  for (const std::vector<uint32_t>& list : triangles) WriteCorners(out, list, positions.size() < kSmall);
  out.Number(blendShapes.size());
  for (const BlendShape& shape : blendShapes) {
    out.Text(shape.name);
    WriteVectors(out, shape.positions);
    WriteVectors(out, shape.normals);
    WriteList(out, shape.vertices);
  }
}

void MeshLists::Read(ByteReader& in) {
  ReadVectors(in, positions);
  ReadVectors(in, normals);
  ReadList(in, tangents);
  ReadList(in, uv);
  ReadList(in, uv2);
  ReadList(in, colors);
  ReadList(in, boneWeights);
  ReadList(in, bindPoses);
  triangles.resize(in.Count());
  // The width of the corners isn't stored but follows from the number of positions, so these must
  // be read first, and the limit must be the same as in Write.
  for (std::vector<uint32_t>& list : triangles) ReadCorners(in, list, positions.size() < kSmall);
  blendShapes.resize(in.Count());
  for (BlendShape& shape : blendShapes) {
    shape.name = in.Text();
    ReadVectors(in, shape.positions);
    ReadVectors(in, shape.normals);
    ReadList(in, shape.vertices);
  }
}

// --- Meshes

Mesh::Mesh() { ++meshes; }

Mesh::~Mesh() {
  --meshes;
  // Buffer names mean something only in the context that made them; in another one they could
  // belong to other objects. A mesh that was never bound has nothing to delete.
  if (!context_ || context_ != GpuContext()) return;
  GLuint buffers[] = {vertices_, indices_};
  glDeleteBuffers(2, buffers);
  glDeleteVertexArrays(1, &vertexArray_);
}

int Mesh::Count() { return meshes; }

void BoneWeight::Fields(FieldVisitor& f) {
  f("bone0", bone[0]), f("bone1", bone[1]), f("bone2", bone[2]), f("bone3", bone[3]);
  f("weight0", weight[0]), f("weight1", weight[1]), f("weight2", weight[2]), f("weight3", weight[3]);
}

void BlendShape::Fields(FieldVisitor& f) {
  f("name", name);
  f("positions", positions);
  f("normals", normals);
  f("vertices", vertices);
}

void Mesh::Fields(FieldVisitor& f) {
  f("positions", positions);
  f("normals", normals);
  f("tangents", tangents);
  f("uv", uv);
  f("uv2", uv2);
  f("colors", colors);
  f("triangles", triangles);
  f("boneWeights", boneWeights);
  f("bindPoses", bindPoses);
  f("blendShapes", blendShapes);
}

void Mesh::OnLoaded() {
  // Keeps submesh 0 in place even when content gives no triangles.
  if (triangles.empty()) triangles.resize(1);
  if (normals.empty()) RecalculateNormals();
  RecalculateBounds();
  Changed();
}

void Mesh::Clear() {
  // Assigns only the part with the lists, so name, topology and the OpenGL buffers stay.
  static_cast<MeshLists&>(*this) = {};
  bounds_ = {};
  Changed();
}

Ref<Mesh> Mesh::Copy() const {
  auto copy = MakeAsset<Mesh>();
  copy->SetName(Name());
  // Only lists are copied. The buffers stay with the original, as two owners would delete them
  // twice.
  static_cast<MeshLists&>(*copy) = *this;
  copy->topology = topology;
  copy->bounds_ = bounds_;
  return copy;
}

void Mesh::RecalculateNormals() {
  normals.assign(positions.size(), Vector3());
  for (const std::vector<uint32_t>& list : triangles)
    for (size_t i = 0; i + 2 < list.size(); i += 3) {
      uint32_t a = list[i], b = list[i + 1], c = list[i + 2];
      // One corner out of range drops this triangle only; the others still count.
      if (std::max({a, b, c}) >= positions.size()) continue;
      // Toward the side from which the triangle runs clockwise; larger triangles count more.
      Vector3 normal = Cross(positions[b] - positions[a], positions[c] - positions[a]);
      // Triangles that share a vertex blend their normals there. Where an edge should stay hard,
      // each side needs vertices of its own.
      normals[a] += normal;
      normals[b] += normal;
      normals[c] += normal;
    }
  for (Vector3& n : normals) {
    float length = n.Length();
    // A vertex without triangles, or with only degenerate ones, keeps a zero normal instead of
    // being divided by 0.
    n = length > 0 ? n / length : Vector3();
  }
  Changed();
}

Ref<Mesh> Mesh::Quad(float width, float height, Vector2 pivot) {
  auto mesh = MakeAsset<Mesh>();
  // The pivot is a share of the size: a width of 2 with a pivot of 0.5 runs from -1 to 1.
  float x = -width * pivot.x, y = -height * pivot.y;
  mesh->positions = {{x, y}, {x, y + height}, {x + width, y + height}, {x + width, y}};
  mesh->normals.assign(4, {0, 0, -1});
  mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  // In this order the cross product of both triangles points to -z, like the normals above.
  mesh->triangles[0] = {0, 1, 2, 0, 2, 3};
  mesh->RecalculateBounds();
  return mesh;
}

// Lists that only some parts have are filled up for the others.
template <class T>
static void Append(std::vector<T>& to, const std::vector<T>& from, size_t start, size_t count,
                   const T& missing, size_t whole) {
  if (to.empty() && from.empty()) return;
  to.reserve(whole);
  // Fills up for earlier parts that lacked the list. If the first part has 4 vertices without uv2
  // and the second has 3 with it, start is 4, and 4 missing values go before the 3. The last
  // resize fills up or cuts this part's own share to count.
  to.resize(start, missing);
  to.insert(to.end(), from.begin(), from.begin() + std::min(count, from.size()));
  to.resize(start + count, missing);
}

Ref<Mesh> Mesh::Combine(const std::vector<Part>& parts) {
  auto all = MakeAsset<Mesh>();
  auto isThere = [](const Part& part) {
    return part.mesh && part.submesh >= 0 && part.submesh < static_cast<int>(part.mesh->triangles.size());
  };
  // Lists that grow by themselves end up half empty.
  size_t vertices = 0, corners = 0;
  for (const Part& part : parts) {
    // Skipped in the same way in both loops, so that the reserved sizes match what is added.
    if (!isThere(part)) continue;
    vertices += part.mesh->positions.size();
    corners += part.mesh->triangles[part.submesh].size();
  }
  all->positions.reserve(vertices);
  all->triangles[0].reserve(corners);
  for (const Part& part : parts) {
    if (!isThere(part)) continue;
    const Mesh& mesh = *part.mesh;
    // Taken before the positions are added: start is where this part's vertices begin in each
    // list.
    size_t start = all->positions.size(), count = mesh.positions.size();
    for (const Vector3& p : mesh.positions) all->positions.push_back(part.place.Point(p));
    Append(all->normals, mesh.normals, start, count, Vector3(0, 0, -1), vertices);
    // Keeps normals upright on their surface under uneven scale: twice as wide in x, a normal
    // along (1, 1, 0) turns to (0.5, 1, 0), while the plain matrix would tilt it to (2, 1, 0).
    Matrix4 toNormal = part.place.Inverse().Transposed();
    for (size_t i = start; i < all->normals.size(); ++i)
      all->normals[i] = toNormal.Direction(all->normals[i]).Normalized();
    Append(all->tangents, mesh.tangents, start, count, Vector4(1, 0, 0, 1), vertices);
    for (size_t i = start; i < all->tangents.size(); ++i) {
      Vector4& t = all->tangents[i];
      // Tangents lie along the surface, so they take the plain matrix; w is not a direction and
      // stays.
      t = Vector4(part.place.Direction({t.x, t.y, t.z}).Normalized(), t.w);
    }
    Append(all->uv, mesh.uv, start, count, Vector2(), vertices);
    Append(all->uv2, mesh.uv2, start, count, Vector2(), vertices);
    Append(all->colors, mesh.colors, start, count, Color32(255, 255, 255), vertices);
    // A mirroring matrix turns clockwise triangles around. Swapping the last two corners, 0 1 2 to
    // 0 2 1, turns them back.
    bool mirrored = part.place.Determinant3() < 0;
    const std::vector<uint32_t>& from = mesh.triangles[part.submesh];
    std::vector<uint32_t>& to = all->triangles[0];
    for (size_t i = 0; i + 2 < from.size(); i += 3)
      for (size_t corner : {size_t{0}, size_t{mirrored ? 2u : 1u}, size_t{mirrored ? 1u : 2u}})
        to.push_back(static_cast<uint32_t>(start + from[i + corner]));
  }
  all->RecalculateBounds();
  return all;
}

int Mesh::CornerCount(int submesh) const {
  return static_cast<int>(sentCorners_.empty() ? triangles[submesh].size() : sentCorners_[submesh]);
}

int Mesh::FirstIndex(int submesh) const {
  int first = 0;
  // The submeshes lie one after the other in a single index buffer: after submeshes of 6 and 12
  // corners, the third begins at 18.
  for (int i = 0; i < submesh; ++i) first += CornerCount(i);
  return first;
}

void Mesh::Bind() {
  if (context_ != GpuContext()) {
    context_ = GpuContext();
    GLuint buffers[2];
    glGenBuffers(2, buffers);
    vertices_ = buffers[0];
    indices_ = buffers[1];
    glGenVertexArrays(1, &vertexArray_);
    // The new buffers hold nothing yet, so the record of what was sent starts over with them.
    uploaded_ = 0;
    capacity_[0] = capacity_[1] = 0;
  }
  // Has to come before Upload, because the attribute pointers and the index buffer are recorded in
  // the bound vertex array.
  glBindVertexArray(vertexArray_);
  if (uploaded_ != version_) Upload();
  // Lists that the mesh lacks.
  auto lacks = [this](VertexSlot slot) { return !(sentSlots_ & 1u << slot); };
  // These constants belong to the context and not to the vertex array, so another mesh may have
  // changed them; they are set at each Bind.
  if (lacks(kSlotNormal)) glVertexAttrib4f(kSlotNormal, 0, 0, -1, 0);
  if (lacks(kSlotTangent)) glVertexAttrib4f(kSlotTangent, 1, 0, 0, 1);
  if (lacks(kSlotUv)) glVertexAttrib4f(kSlotUv, 0, 0, 0, 0);
  if (lacks(kSlotUv2)) glVertexAttrib4f(kSlotUv2, 0, 0, 0, 0);
  if (lacks(kSlotColor)) glVertexAttrib4f(kSlotColor, 1, 1, 1, 1);
}

void Mesh::Upload() {
  uploaded_ = version_;
  // One list after the other in one buffer. A list of a wrong length counts as missing.
  struct List {
    VertexSlot slot;
    int components;
    GLenum type;
    const void* data;
    size_t size;
  };
  size_t count = positions.size();
  std::vector<List> lists;
  sentSlots_ = 0;
  sentVertices_ = 0;
  // A mesh that gets new lists after giving back the old ones is counted by its triangles again.
  sentCorners_.clear();
  auto add = [&](VertexSlot slot, int components, GLenum type, const auto& list) {
    bool whole = list.size() == count && count > 0;
    if (whole)
      lists.push_back({slot, components, type, list.data(), count * sizeof(list[0])});
    else
      glDisableVertexAttribArray(slot);
  };
  add(kSlotPosition, 3, GL_FLOAT, positions);
  add(kSlotNormal, 3, GL_FLOAT, normals);
  add(kSlotTangent, 4, GL_FLOAT, tangents);
  add(kSlotUv, 2, GL_FLOAT, uv);
  add(kSlotUv2, 2, GL_FLOAT, uv2);
  add(kSlotColor, 4, GL_UNSIGNED_BYTE, colors);
  size_t size = 0;
  for (const List& list : lists) size += list.size;
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  // Only makes the room; the lists go in one by one below.
  FillBuffer(GL_ARRAY_BUFFER, capacity_[0], nullptr, size);
  size_t at = 0;
  for (const List& list : lists) {
    glBufferSubData(GL_ARRAY_BUFFER, at, list.size, list.data);
    glEnableVertexAttribArray(list.slot);
    // The offset is where the list begins: with 4 vertices, positions take bytes 0 to 47 and
    // normals start at 48. Bytes are normalized, so a colour value of 255 reaches the shader as 1.
    glVertexAttribPointer(list.slot, list.components, list.type, list.type == GL_UNSIGNED_BYTE, 0,
                          reinterpret_cast<const void*>(at));
    at += list.size;
    sentSlots_ |= 1u << list.slot;
  }
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  size_t corners = 0;
  for (const std::vector<uint32_t>& list : triangles) corners += list.size();
  auto send = [&]<class Corner>(std::vector<Corner> all) {
    all.reserve(corners);
    // Reading behind the last vertex is not defined: such a triangle shows nothing.
    for (const std::vector<uint32_t>& list : triangles)
      for (const uint32_t corner : list) all.push_back(static_cast<Corner>(corner < count ? corner : 0));
    FillBuffer(GL_ELEMENT_ARRAY_BUFFER, capacity_[1], all.data(), all.size() * sizeof(Corner));
  };
  // The empty vector only tells send the type of a corner, short while the number of vertices
  // allows it.
  if (count < kLongCorners)
    send(std::vector<uint16_t>());
  else
    send(std::vector<uint32_t>());
  // Stands last, since everything above still reads the lists.
  if (isOnlyDrawn_ && count > kLargestJoined) GiveBackLists();
}

void Mesh::GiveBackLists() {
  // The counts have to be taken before the lists go. sentCorners_ is empty at this point because
  // Upload cleared it, so it gets one entry for each submesh.
  sentVertices_ = positions.size();
  for (const std::vector<uint32_t>& list : triangles) sentCorners_.push_back(list.size());
  static_cast<MeshLists&>(*this) = {};
  // Empty lists in the old number, so that triangles.size() still tells how many submeshes there
  // are.
  triangles.resize(sentCorners_.size());
}

}  // namespace engine
