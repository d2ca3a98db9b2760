/*
 * Turns a drawn outline into a solid piece of food that grows along a spline. ExtrudedBody keeps
 * the closed lines of the cross-section and a ready division of its ends into triangles, and
 * Write() fills its one mesh anew from a row of rings. ShapeMesh::Shape() lengthens the piece and
 * adds faces, and LateTick() lays these along the spline as rings. GetBakedMesh() lays them out
 * straight, hands the mesh over and resets the state, so that the next Shape() starts a new piece.
 */
#include "modules/Rollmira/shaping/ShapeMesh.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "toolkit/food/CutFaces.h"
#include "toolkit/food/FoodMap.h"

using namespace engine;
using Toolkit::FoodMesh;

namespace Rollmira {

// --- A body of rings

ExtrudedBody::ExtrudedBody(const Shape& shape, const FoodInstance& food) {
  FoodSection section(food);
  lines_ = section.DrawInto(shape.points);
  MakeLook(section.matters, food);
}

ExtrudedBody::ExtrudedBody(std::vector<Line> lines, const std::vector<Matter>& matters,
                           const FoodInstance& food)
    : lines_(std::move(lines)) {
  MakeLook(matters, food);
}

// Needs at least one matter, as the first also colours the skin. The mesh is made once here, and
// Write() only replaces its geometry.
void ExtrudedBody::MakeLook(const std::vector<Matter>& matters, const FoodInstance& food) {
  DivideEnds();
  float deepest = 0;
  for (const Line& line : lines_) deepest = std::max(deepest, line.depth);
  Toolkit::FoodModel model;
  model.colors = food.Look()->Colors();
  model.colors.grained = -1;
  // Depths are divided by this value for the texture, so the margin keeps them below 1: a deepest
  // line of 1 gives 1 / 1.3, about 0.77.
  model.colors.deepest = std::max(model.colors.deepest, deepest * 1.3f);
  model.colors.skins = {{matters[0].color, matters[0].cooked}};
  model.colors.matters.clear();
  for (const Matter& matter : matters)
    model.colors.matters.push_back({matter.color, matter.color, matter.cooked});
  model.boiled = Color32(food.Look()->BoiledColor());
  mesh_ = MakeAsset<FoodMesh>(std::move(model));
}

void ExtrudedBody::DivideEnds() {
  Toolkit::CutFaces faces;
  std::vector<Corner> points;
  for (size_t line = 0; line < lines_.size(); ++line) {
    int first = static_cast<int>(points.size()), count = static_cast<int>(lines_[line].points.size()),
        matter = lines_[line].inside;
    for (int i = 0; i < count; ++i) {
      Vector2 place = lines_[line].points[static_cast<size_t>(i)];
      faces.AddPoint(place.x, place.y);
      // Corners are kept as line and point, not as places, so one division serves rings of any
      // size and turn.
      points.push_back({line, static_cast<size_t>(i), 0});
    }
    for (int i = 0; i < count; ++i) {
      int from = first + i, to = first + (i + 1) % count;
      faces.AddLine(from, to, matter);
      // An inner line borders matter on both sides, so it is added a second time, backwards, with
      // what lies outside it. The first line is the outer edge and has nothing beyond.
      if (line > 0) faces.AddLine(to, from, lines_[line].outside);
    }
  }
  for (const Toolkit::CutFaces::Triangle& triangle : faces.Fill())
    for (int point : triangle.points) {
      Corner corner = points[static_cast<size_t>(point)];
      // A point on a border is shared by triangles of different matters, so each triangle gets its
      // own copy of the corner.
      corner.matter = triangle.matter;
      end_.push_back(corner);
    }
}

static Vector3 PlaceOn(const ExtrudedBody::Ring& ring, Vector2 point) {
  return ring.place + ring.across * point.x + ring.up * point.y;
}

static void AddCorner(MeshLists& mesh, const Vector3& place, const Vector3& normal, Vector2 uv) {
  mesh.positions.push_back(place);
  mesh.normals.push_back(normal);
  mesh.uv.push_back(uv);
}

void ExtrudedBody::AddSides(const std::vector<Ring>& rings, size_t line, MeshLists& mesh) const {
  const std::vector<Vector2>& points = lines_[line].points;
  size_t count = points.size();
  int matter = lines_[line].inside;
  float depth = lines_[line].depth / mesh_->Colors().deepest;
  Vector2 uv = line == 0 ? Toolkit::FoodMap::InColumn(Toolkit::FoodMap::kFirstSkin, 0.5f)
                         : Toolkit::FoodMap::Wall(lines_[line].outside, matter, depth);
  std::vector<uint32_t>& triangles = mesh.triangles[line == 0 ? 0 : 1];
  auto first = static_cast<uint32_t>(mesh.positions.size());
  for (size_t i = 0; i < rings.size(); ++i) {
    // The first and last ring have a neighbour on one side only and stand in for the other
    // themselves.
    const Ring &behind = rings[i > 0 ? i - 1 : 0], &ahead = rings[std::min(i + 1, rings.size() - 1)];
    for (size_t k = 0; k < count; ++k) {
      Vector3 around =
          PlaceOn(rings[i], points[(k + 1) % count]) - PlaceOn(rings[i], points[(k + count - 1) % count]);
      Vector3 along = PlaceOn(ahead, points[k]) - PlaceOn(behind, points[k]);
      // The factors change the length of the product, not its direction: edges of 0.01 would give
      // 0.0001, and with them give 1, which keeps tiny pieces from being normalized out of almost
      // nothing.
      AddCorner(mesh, PlaceOn(rings[i], points[k]), Cross(around * 100, along * 100).Normalized(), uv);
    }
  }
  auto corner = [&](size_t ring, size_t point) {
    // The point wraps round, so the last strip closes onto point 0 without doubled corners.
    return first + static_cast<uint32_t>(ring * count + point % count);
  };
  for (size_t i = 0; i + 1 < rings.size(); ++i)
    for (size_t k = 0; k < count; ++k)
      triangles.insert(triangles.end(), {corner(i, k), corner(i, k + 1), corner(i + 1, k + 1), corner(i, k),
                                         corner(i + 1, k + 1), corner(i + 1, k)});
}

void ExtrudedBody::AddEnd(const Ring& ring, const Vector3& outwards, MeshLists& mesh) const {
  // Both ends use the same triangles. On the one that looks backwards the last two corners are
  // swapped, or it would face into the body.
  bool isFront = Dot(Cross(ring.across, ring.up), outwards) > 0;
  auto first = static_cast<uint32_t>(mesh.positions.size());
  // The ends have corners of their own with one flat normal; sharing those of the sides would
  // round off the rim.
  for (const Corner& corner : end_)
    AddCorner(mesh, PlaceOn(ring, lines_[corner.line].points[corner.point]), outwards,
              Toolkit::FoodMap::InColumn(corner.matter, lines_[corner.line].depth / mesh_->Colors().deepest));
  for (uint32_t i = 0; i + 2 < end_.size(); i += 3)
    for (uint32_t corner : {0u, isFront ? 1u : 2u, isFront ? 2u : 1u})
      mesh.triangles[0].push_back(first + i + corner);
}

// Needs at least one ring, and the rings have to run the way across x up points, since the last is
// closed in that direction and the first against it. The same mesh object comes back each time, so
// an earlier result changes with the next call.
const Ref<FoodMesh>& ExtrudedBody::Write(const std::vector<Ring>& rings) const {
  MeshLists lists;
  lists.triangles.resize(2);
  for (size_t line = 0; line < lines_.size(); ++line) AddSides(rings, line, lists);
  Vector3 way = Cross(rings.back().across, rings.back().up).Normalized(),
          back = Cross(rings.front().across, rings.front().up).Normalized();
  AddEnd(rings.back(), way, lists);
  AddEnd(rings.front(), back * -1, lists);
  lists.colors.assign(lists.positions.size(), {0, 0, 0, 0});
  // Only the geometry is replaced; the colours set up in MakeLook() belong to the derived part and
  // stay.
  static_cast<MeshLists&>(*mesh_) = std::move(lists);
  mesh_->RecalculateBounds();
  mesh_->Changed();
  return mesh_;
}

const Ref<FoodMesh>& ExtrudedBody::MakeFull(float size, float turn) const {
  constexpr float kWide = 0.36f;
  // Each pair is a place along the thickness and a share of the width: at size 1 the middle ring
  // is 0.36 wide and the outermost 0.78 of that, about 0.28, which rounds the edges.
  static constexpr Vector2 kRounding[] = {{-0.09f, 0.78f}, {-0.08f, 0.9f}, {-0.055f, 0.98f}, {0, 1},
                                          {0.055f, 0.98f}, {0.08f, 0.9f},  {0.09f, 0.78f}};
  Quaternion tilt = Quaternion::AngleAxis(turn, {0, 0, 1});
  std::vector<Ring> rings;
  for (Vector2 ring : kRounding) {
    float wide = ring.y * kWide * size;
    rings.push_back({{0, 0, ring.x * size}, tilt * Vector3(wide, 0, 0), tilt * Vector3(0, wide, 0)});
  }
  return Write(rings);
}

// --- The piece that grows

void ShapeMesh::Fields(FieldVisitor& f) {
  f("meshRenderer", meshRenderer), f("spline", spline), f("faceCount", faceCount);
  f("girthCurve", girthCurve), f("twistCurve", twistCurve);
}

void ShapeMesh::Setup() {
  meshRenderer->SetEnabled(false);
  splineMaxLength_ = spline->GetLength(100);
  // The distance between two faces: 31 of them on a spline of length 3 lie 0.1 apart. It needs a
  // faceCount above 1.
  resolution_ = splineMaxLength_ / static_cast<float>(faceCount - 1);
}

void ShapeMesh::SetMaxLength(float length) {
  maxExtrudableLength_ = Clamp(length, MIN_EXTRUSION_LENGTH, splineMaxLength_);
}

void ShapeMesh::AddFaces(float girth, float twist) {
  // A length of 0.25 with faces 0.1 apart wants 3. There are two from the start, since a body
  // needs two ends.
  int wanted = Clamp(static_cast<int>(extrudedLength_ / resolution_) + 1, 2, faceCount);
  while (static_cast<int>(faces_.size()) < wanted) faces_.push_back({girth, twist, {}});
  // Only the newest face follows the present girth and twist. Once another is added behind it, its
  // values are fixed, and so the piece records how they changed.
  faces_.back().girth = girth;
  faces_.back().twist = twist;
}

void ShapeMesh::Shape(const Rollmira::Shape& shape, const FoodInstance& food, float strength, float girth,
                      float twist) {
  if (!isShaping_) {
    isShaping_ = true;
    extrudedLength_ = 0;
    faces_.clear();
    // The section is built from the first call alone; shape and food passed later have no effect
    // until GetBakedMesh() has ended this piece.
    body_ = ExtrudedBody(shape.Mirrored(), food);
    meshRenderer->SetEnabled(true);
    meshRenderer->SetPropertyBlock(food.GetPropertyBlock());
  }
  extrudedLength_ += strength;
  shownLength_ = extrudedLength_;
  if (extrudedLength_ >= maxExtrudableLength_) {  // it trembles at its full length
    // With a greatest length of 1 the wave runs from 0 to 0.04 in 0.08 s and is folded at 0.02, so
    // the shown length swings between 0.98 and 1. The real length stays at 1.
    float most = 0.02f * maxExtrudableLength_,
          wave = std::fmod(static_cast<float>(Time::Now()) * 0.5f, 2 * most);
    extrudedLength_ = maxExtrudableLength_;
    shownLength_ = maxExtrudableLength_ - std::min(wave, 2 * most - wave);
  }
  AddFaces(girth, twist);
}

float ShapeMesh::DistanceOf(size_t face, float length) const {
  // The newest face sits at the nozzle and the older ones are pushed ahead: at length 0.25 with
  // steps of 0.1 three faces lie at 0.25, 0.15 and 0.
  return face + 1 == faces_.size() ? 0 : std::max(length - resolution_ * static_cast<float>(face), 0.f);
}

// In its own space. Near the nozzle it still lies as that does.
ShapeMesh::Pose ShapeMesh::OnPath(float distance) const {
  constexpr float kNear = 0.2f;
  float share = distance / splineMaxLength_;
  Quaternion home = Owner().Rotation().Inverse();
  Quaternion along = home * Quaternion::LookRotation(spline->GetDirection(std::min(share, 0.99f)));
  // No point beyond 0.99 of the spline is read. The turn is wholly the nozzle's at share 0, three
  // quarters of it at 0.05, and wholly the spline's from 0.2 on.
  return {Owner().InverseTransformPoint(spline->GetPoint(std::min(share, 0.99f))),
          Slerp(along, home * baseRotation_, Clamp01((kNear - share) / kNear))};
}

Quaternion ShapeMesh::Twist(size_t face, float length) const {
  float share = DistanceOf(face, length) / splineMaxLength_;
  // The twist grows with the distance from the nozzle, so a face turns further as it is pushed
  // along.
  return Quaternion::AngleAxis(twistCurve(share) * faces_[face].twist, {0, 0, 1});
}

// It is soft: each ring's upper side follows late.
Quaternion ShapeMesh::Jiggle(ShapeFace& face, const Pose& pose) const {
  constexpr float kMost = 15;
  Quaternion turn = Owner().Rotation() * pose.turn;
  Vector3 place = Owner().TransformPoint(pose.place), target = place + turn * Vector3(0, 1, 0);
  // A new face starts at rest on its target; otherwise it would swing in from wherever the
  // spring's value began.
  if (!face.isPlaced) face.jiggle.RestAt(target);
  face.isPlaced = true;
  face.jiggle.Tick(target, Game::clampedSmoothDeltaTime, {.stiffness = 1000, .damping = 50});
  Quaternion off = Quaternion::FromTo({0, 1, 0}, (turn.Inverse() * (face.jiggle.value - place)).Normalized());
  float angle = Angle(off, {});
  // The lean is held to 15 degrees: one of 30 is taken by half. It is measured in the pose's own
  // space, so LateTick() applies it after the pose's turn.
  return angle > kMost ? Slerp({}, off, kMost / angle) : off;
}

ExtrudedBody::Ring ShapeMesh::RingOf(size_t face, const Vector3& place, const Quaternion& turn) const {
  // Counted from the oldest face, not from the nozzle, so the width belongs to the face and does
  // not change as it moves on.
  float share = resolution_ * static_cast<float>(face) / splineMaxLength_;
  float wide = faces_[face].girth * girthCurve(share);
  return {place, turn * Vector3(wide, 0, 0), turn * Vector3(0, wide, 0)};
}

void ShapeMesh::LateTick() {
  if (!isShaping_) return;
  // Brought up to date before OnPath() reads points and directions from it.
  spline->UpdateSpline();
  std::vector<ExtrudedBody::Ring> rings;
  // From the newest face to the oldest, which is from the nozzle outwards, the order Write() needs
  // for its ends to face out.
  for (size_t i = faces_.size(); i-- > 0;) {
    Pose pose = OnPath(DistanceOf(i, shownLength_));
    Quaternion turn = pose.turn * Jiggle(faces_[i], pose) * Twist(i, shownLength_);
    rings.push_back(RingOf(i, pose.place, turn));
  }
  const Ref<FoodMesh>& mesh = body_.Write(rings);
  // The body writes into the same mesh for the whole piece, so the material is made just once, in
  // the piece's first frame.
  if (meshRenderer->SharedMesh() == mesh) return;
  Ref<Material> material = mesh->MakeMaterial();
  material->SetShader(Shader::Find("Restaurant Food"));
  meshRenderer->SetSharedMaterial(material);
  meshRenderer->SetSharedMesh(mesh);
}

// Call it only after Shape() has begun a piece, since without faces there are no rings to write.
// The jiggle and the trembling are left out: it uses the real length and the twist alone.
Ref<FoodMesh> ShapeMesh::GetBakedMesh() {
  static const Quaternion kLying = Quaternion::AngleAxis(-90, {0, 1, 0});
  std::vector<ExtrudedBody::Ring> rings;
  for (size_t i = faces_.size(); i-- > 0;) {
    // Centred on the x axis: at length 1 the newest face lies at 0.5 and the oldest at -0.5. The
    // quarter turn above points the rings along -x, to suit that order.
    float place = extrudedLength_ / 2 - DistanceOf(i, extrudedLength_);
    rings.push_back(RingOf(i, {place, 0, 0}, kLying * Twist(i, extrudedLength_)));
  }
  Ref<FoodMesh> mesh = body_.Write(rings);
  isShaping_ = false;
  extrudedLength_ = 0;
  faces_.clear();
  // Lets go of the mesh that is handed out. The next piece gets a body with its own, so the baked
  // one is not written over.
  body_ = {};
  meshRenderer->SetEnabled(false);
  meshRenderer->SetSharedMesh(nullptr);
  return mesh;
}

}  // namespace Rollmira
