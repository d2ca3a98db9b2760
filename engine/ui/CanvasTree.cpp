/*
 * Turns the objects below a topmost canvas into batched meshes and finds the graphics under a
 * finger. Collect flattens the hierarchy into lists that refer to each other by index, parents
 * before children. Update then runs in a fixed order: places and alphas, clip rectangles,
 * graphics, areas, batches, meshes, each step reading what the one before it left. Version numbers
 * carry changes between the steps, so that a graphic whose mesh, clip, tint and place are the same
 * costs only a comparison. HitsAt walks the same lists backward.
 */
#include "engine/ui/CanvasTree.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

constexpr size_t kMostVertices = 4096;  // of one mesh: a change writes all of it
constexpr int kQueue = 3000;
// Clips and graphics draw from this one counter, so a later change has a higher number. The first
// one given is 1, which leaves 0 for "no clip" and "not yet worked out".
uint64_t versions = 0;

template <class T>
bool Differ(const T& a, const T& b) {
  return std::memcmp(&a, &b, sizeof(T)) != 0;
}

// Above 0 inside, below 0 outside, 0 on the edge. For sides made by UpdateClip it is the distance
// in units of the clipping rectangle.
float Side(const HalfSpace& side, const Vector3& p) {
  return side.x * p.x + side.y * p.y + side.z * p.z + side.w;
}

std::array<Vector3, 4> CornersOf(const Rect& rect, const Matrix4& place) {
  return {place.Point({rect.x, rect.y}), place.Point({rect.x, rect.YMax()}),
          place.Point({rect.XMax(), rect.YMax()}), place.Point({rect.XMax(), rect.y})};
}

// The upright box around the corners, which for a turned rectangle is larger than the rectangle
// itself. Depth is left out.
Rect Around(const std::array<Vector3, 4>& corners) {
  Vector2 low = corners[0].XY(), high = low;
  for (const Vector3& p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Whether a graphic is within the area that it was given, and that one isn't far too large.
constexpr float kRoom = 1;  // times its size, on each side
bool Fits(const Rect& given, const Rect& now) {
  // GiveRoom hands out up to three times the size, so the limit of four must stay above that or
  // fresh room would be refused at once. A graphic 100 wide with an area of 300 keeps it until it
  // is narrower than 75.
  float most = 2 * kRoom + 2;
  return now.x >= given.x && now.y >= given.y && now.XMax() <= given.XMax() && now.YMax() <= given.YMax() &&
         given.width <= now.width * most && given.height <= now.height * most;
}

Color32 Tinted(Color32 color, const Color& tint) {
  auto times = [](uint8_t c, float t) {
    // Adding a half rounds to the nearest: 255 at 0.5 gives 128. The clamp catches tints outside 0
    // to 1, which would not fit a byte.
    return static_cast<uint8_t>(Clamp(static_cast<float>(c) * t + 0.5f, 0.0f, 255.0f));
  };
  return {times(color.r, tint.r), times(color.g, tint.g), times(color.b, tint.b), times(color.a, tint.a)};
}

const Ref<Material>& DefaultMaterial() {
  // The Ref is made on the heap and never deleted, so no destructor runs for it when the program
  // ends.
  static const Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Canvas"));
  return material;
}

// The stencil buffer holds how many shapes a pixel lies in, counted from the canvas's own value.
std::shared_ptr<const PropertyBlock> ShapeBlock(int value, int change) {
  enum { kEqual = 3, kKeep = 0, kMore = 3, kLess = 4 };
  // With nothing to compare and nothing to count, the draw goes without a block.
  if (value == 0 && change == 0) return nullptr;
  auto block = std::make_shared<PropertyBlock>();
  block->SetFloat("_StencilID", static_cast<float>(value));
  block->SetFloat("_StencilOp", kEqual);
  block->SetFloat("_StencilPassOp", change > 0 ? kMore : change < 0 ? kLess : kKeep);
  block->SetFloat("_ShapeOnly", change != 0);
  return block;
}

}  // namespace

// --- Which graphics there are, in the order in which they are drawn

void CanvasTree::Collect(Canvas& root) {
  // The batches still hold indices into the old lists after this. Update therefore always goes on
  // to Stack when it has collected.
  changed_ = false;
  nodes_.clear();
  elements_.clear();
  clips_.clear();
  shapes_.clear();
  CollectBelow(root.Owner(), -1, &root, -1, -1);
}

// Goes depth first, so a graphic comes before those of its children and they are drawn over it.
// clip and shape are indices of the innermost ones around the object, -1 for none.
void CanvasTree::CollectBelow(SceneObject& object, int parent, Canvas* canvas, int clip, int shape) {
  if (!object.IsActive()) return;
  int node = static_cast<int>(nodes_.size());
  size_t elementsBefore = elements_.size(), clipsBefore = clips_.size();
  const RectTransform* rect = RectTransform::Of(&object);
  const CanvasParts parts = rect ? rect->Parts() : CanvasParts();
  nodes_.push_back({&object, parent, parts.group});
  if (parts.canvas) canvas = parts.canvas;
  Graphic* graphic = parts.graphic;
  const Mask* mask = graphic ? parts.mask : nullptr;
  bool free = graphic && !graphic->Maskable();
  // A graphic that isn't maskable escapes the clips and shapes around it, but its children still
  // get the ones handed down here.
  Element element{graphic, canvas, node, free ? -1 : clip, free ? -1 : shape, Kind::kPlain};
  auto add = [&](Kind kind) {
    element.kind = kind;
    elements_.push_back(element);
  };
  // A mask brackets its children: its shape is counted in before them and counted out after them,
  // and between the two it is drawn as a picture only if it shows its graphic.
  if (mask) add(Kind::kMaskBegin);
  if (graphic && (!mask || mask->ShowMaskGraphic())) add(Kind::kPlain);
  int below = shape;
  if (mask) {
    below = static_cast<int>(shapes_.size());
    shapes_.push_back({graphic, element.shape, element.shape < 0 ? 0 : shapes_[element.shape].level + 1});
  }
  int cut = clip;
  if (parts.rectMask) {
    cut = static_cast<int>(clips_.size());
    clips_.push_back({node, clip});
  }
  for (SceneObject* child : object.Children()) CollectBelow(*child, node, canvas, cut, below);
  if (mask) add(Kind::kMaskEnd);
  // A branch without graphics takes its node and clips back, which keeps the passes of each frame
  // short. No element can refer to them, and a mask always adds elements, so shapes_ needs no such
  // step.
  if (elements_.size() > elementsBefore) return;
  // Nothing to draw here.
  nodes_.resize(node);
  clips_.resize(clipsBefore);
}

// --- What changed since the last frame

void CanvasTree::Update(Canvas& root) {
  bool restack = changed_;
  if (changed_) Collect(root);
  const Rect& area = root.GetRectTransform().GetRect();
  // Cells and whole pixels are counted from this rectangle, so a new size or position calls for
  // new batches, which also rewrites what is stale.
  restack |= !(area == area_);
  area_ = area;
  UpdateNodes();
  for (Clip& clip : clips_) UpdateClip(clip);
  outgrown_.clear();
  for (const Element& element : elements_) restack |= UpdateElement(element);
  // Waits until all graphics were looked at, because the room depends on how many left their
  // areas. It must come before Stack, which sorts by those areas.
  if (!outgrown_.empty()) GiveRoom();
  if (restack || !outgrown_.empty()) Stack();
  for (Batch& batch : batches_)
    if (std::exchange(batch.changed, false)) Write(batch);
}

void CanvasTree::UpdateNodes() {
  for (Node& node : nodes_) {
    const SceneObject& object = *node.object;
    if (node.parent < 0) {
      // Groups above the canvas count too, hence the walk upward. The root itself is never placed:
      // everything else is measured in its space.
      node.alpha = CanvasGroup::StateOf(&object).alpha;
      node.moved = false;
      continue;
    }
    const Node& parent = nodes_[node.parent];
    node.alpha = parent.alpha;
    if (node.group) node.alpha = node.group->Alpha() * (node.group->IgnoreParentGroups() ? 1 : parent.alpha);
    // One pass is enough, as parents stand before their children in the list. A moved parent moves
    // all nodes below it, even if their own values are the same.
    node.moved = !node.placed || parent.moved || Differ(node.position, object.LocalPosition()) ||
                 Differ(node.rotation, object.LocalRotation()) || Differ(node.scale, object.LocalScale());
    if (!node.moved) continue;
    node.placed = true;
    node.position = object.LocalPosition();
    node.rotation = object.LocalRotation();
    node.scale = object.LocalScale();
    node.place = parent.place * Matrix4::Compose(node.position, node.rotation, node.scale);
  }
}

void CanvasTree::UpdateClip(Clip& clip) {
  const Node& node = nodes_[clip.node];
  const Rect& rect = RectTransform::OfOrAdd(*node.object).GetRect();
  // The inverse leads from the canvas to the rectangle's own space, so each of its rows gives one
  // local coordinate. For x from 10 to 50, a point at local x 60 gets 50 from the left side and
  // -10 from the right one: outside.
  Matrix4 back = node.place.Inverse();
  auto side = [&](int row, float sign, float limit) {
    return HalfSpace(back.At(row, 0) * sign, back.At(row, 1) * sign, back.At(row, 2) * sign,
                     (back.At(row, 3) - limit) * sign);
  };
  HalfSpace sides[4] = {side(0, 1, rect.x), side(0, -1, rect.XMax()), side(1, 1, rect.y),
                        side(1, -1, rect.YMax())};
  uint64_t outer = clip.outer < 0 ? 0 : clips_[clip.outer].version;
  // An outer clip that changed has just taken a higher number, so the inner one takes a new one as
  // well and its graphics notice. This relies on outer clips standing first in the list. A new
  // clip has 0 and never passes as unchanged.
  if (clip.version > outer && !Differ(clip.sides, sides)) return;
  std::copy(sides, sides + 4, clip.sides);
  clip.version = ++versions;
}

// Gives whether the graphic must find its mesh anew.
bool CanvasTree::UpdateElement(const Element& element) {
  Graphic& graphic = *element.graphic;
  Graphic::Drawn& drawn = graphic.drawn_;
  // Must come first: the version, bounds and mesh read below are those of the rebuilt graphic.
  if (graphic.geometryDirty_) graphic.RebuildNow();
  const Node& node = nodes_[element.node];
  uint64_t clip = element.clip < 0 ? 0 : clips_[element.clip].version;
  Color tint = graphic.rendererColor_;
  // A destroyed graphic may still be in the lists; without alpha it counts as invisible and leaves
  // its batch.
  tint.a = graphic.Destroyed() ? 0 : tint.a * node.alpha;
  if (drawn.mesh == graphic.meshVersion_ && drawn.clip == clip && drawn.tint == tint &&
      (!node.moved || drawn.place == node.place))
    return false;

  drawn.version = ++versions;
  // The elements of a mask share one drawn_. The first of them takes over the change and the
  // others then see nothing new, so it has to speak for all the meshes. Those it isn't in find
  // nothing to write.
  if (element.kind != Kind::kPlain)  // the graphic of a mask is in several meshes
    for (Batch& batch : batches_) batch.changed = true;
  else if (element.batch >= 0)
    batches_[element.batch].changed = true;
  drawn.clip = clip;
  drawn.tint = tint;
  drawn.place = node.place;
  Rect area = Around(CornersOf(graphic.meshBounds_, node.place));
  bool visible = tint.a > 0 && !graphic.mesh_.Empty() && !graphic.seeThrough_;
  for (int at = element.clip; at >= 0 && visible; at = clips_[at].outer)
    for (const HalfSpace& side : clips_[at].sides) {
      // Hidden only when all four corners lie beyond the same side. A turned graphic past a corner
      // of the clip may still count as visible; Cuts and WriteCut then leave nothing of it.
      bool outside = true;
      for (const Vector3& corner : CornersOf(graphic.meshBounds_, node.place))
        outside &= Side(side, corner) <= 0;
      visible &= !outside;
    }
  bool restack = visible != drawn.visible;
  if (!Fits(drawn.area, area)) outgrown_.emplace_back(&graphic, area);
  drawn.visible = visible;
  // Material and texture are looked up only with a new mesh version, so a change of either shows
  // only once that version changes as well.
  if (drawn.mesh != graphic.meshVersion_) {
    drawn.mesh = graphic.meshVersion_;
    Ref<Material> material = graphic.m_Material ? graphic.m_Material : DefaultMaterial();
    Ref<Texture> texture = graphic.MainTexture();
    restack |= drawn.material != material || drawn.texture != texture;
    drawn.material = std::move(material);
    drawn.texture = std::move(texture);
  }
  return restack;
}

// A few that keep moving get room to go on, so that the next frames need not look at everything again.
void CanvasTree::GiveRoom() {
  constexpr size_t kFew = 8;
  for (auto& [graphic, area] : outgrown_) {
    Graphic::Drawn& drawn = graphic->drawn_;
    bool isNew = drawn.area == Rect();
    // Going on means leaving the area twice within ten frames. The exchange notes this frame for
    // the next time; new graphics skip it.
    bool goesOn = !isNew && Time::FrameCount() - std::exchange(drawn.leftArea, Time::FrameCount()) < 10;
    float share = goesOn && outgrown_.size() <= kFew ? kRoom : 0;
    Vector2 room = area.Size() * share;
    // Moving on, 40 by 20 gets an area of 120 by 60 that starts 40 further left and 20 lower. The
    // others get exactly their size, since larger areas overlap more and split batches.
    drawn.area = {area.x - room.x, area.y - room.y, area.width + 2 * room.x, area.height + 2 * room.y};
  }
}

// --- Which graphics share a mesh

int CanvasTree::ShapeLevel(const Element& element) const {
  return element.shape < 0 ? 0 : shapes_[element.shape].level + 1;
}

// Contents of two masks side by side have equal levels and would pass here; Stack keeps them apart
// by stopping at mask batches. A graphic with more vertices than the limit still gets a batch of
// its own.
bool CanvasTree::Joins(const Batch& batch, const Element& element) const {
  const Element& first = batch.first;
  const Graphic::Drawn& drawn = element.graphic->drawn_;
  return first.kind == Kind::kPlain && element.kind == Kind::kPlain && first.canvas == element.canvas &&
         drawn.material == batch.material && drawn.texture == batch.texture &&
         ShapeLevel(first) == ShapeLevel(element) &&
         batch.vertices + element.graphic->mesh_.vertices.size() <= kMostVertices;
}

void CanvasTree::CellsOf(const Rect& area, int& left, int& bottom, int& right, int& top) const {
  auto cell = [](float at, float from, float size) {
    // Splits the canvas into 32 columns and rows: on one 800 wide starting at 0, x 100 falls into
    // column 4. What lies outside goes to the border cells, so it can still be found there.
    float place = (at - from) / size * 32;
    return place > 0 ? static_cast<int>(std::min(place, 31.0f)) : 0;  // what is no number, too
  };
  left = cell(area.x, area_.x, area_.width);
  right = cell(area.XMax(), area_.x, area_.width);
  bottom = cell(area.y, area_.y, area_.height);
  top = cell(area.YMax(), area_.y, area_.height);
}

// Both ends count: 4 and 8 give bits 4 to 8, 0x1F0. Both must be within 0 to 31, as CellsOf makes
// them, or the shifts are undefined.
static uint32_t BitsBetween(int left, int right) { return (~0u << left) & (~0u >> (31 - right)); }

// Goes from the cheapest test to the dearest. Shared cells only hint at an overlap, but without a
// shared cell there is none, which often saves the walk over all areas.
bool CanvasTree::Overlaps(const Batch& batch, const Rect& area) const {
  if (!batch.area.Overlaps(area)) return false;
  int left, bottom, right, top;
  CellsOf(area, left, bottom, right, top);
  uint32_t bits = BitsBetween(left, right), met = 0;
  for (int row = bottom; row <= top; ++row) met |= batch.cells[row] & bits;
  if (!met) return false;
  for (const Rect& other : batch.areas)
    if (other.Overlaps(area)) return true;
  return false;
}

void CanvasTree::Join(Batch& batch, int element) {
  const Graphic& graphic = *elements_[element].graphic;
  const Rect& area = graphic.drawn_.area;
  batch.elements.push_back(element);
  batch.vertices += graphic.mesh_.vertices.size();
  batch.areas.push_back(area);
  // The first area is taken as it is; joined with the empty default it would reach to the origin.
  if (batch.areas.size() == 1) {
    batch.area = area;
  } else {
    Vector2 low(std::min(batch.area.x, area.x), std::min(batch.area.y, area.y));
    Vector2 high(std::max(batch.area.XMax(), area.XMax()), std::max(batch.area.YMax(), area.YMax()));
    batch.area = {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  int left, bottom, right, top;
  CellsOf(area, left, bottom, right, top);
  for (int row = bottom; row <= top; ++row) batch.cells[row] |= BitsBetween(left, right);
}

// A graphic goes into the last mesh of its kind that nothing between them covers.
void CanvasTree::Stack() {
  constexpr size_t kLookBack = 16;
  std::vector<Batch> old;
  old.swap(batches_);
  for (size_t i = 0; i < elements_.size(); ++i) {
    const Element& element = elements_[i];
    elements_[i].batch = -1;
    if (!element.graphic->drawn_.visible) continue;
    size_t target = batches_.size();
    // Looking back only so far bounds the work for each graphic. Giving up early costs one more
    // mesh but never the right order.
    for (size_t back = 0; back < std::min(kLookBack, batches_.size()); ++back) {
      const Batch& batch = batches_[batches_.size() - 1 - back];
      if (Joins(batch, element)) {
        target = batches_.size() - 1 - back;
        break;
      }
      // Mask draws change the stencil count, so nothing may move across them.
      if (element.kind != Kind::kPlain || batch.first.kind != Kind::kPlain) break;
      // Joining a batch further back would draw the graphic before this one, under something it
      // has to cover. If A and C share a texture and B between them has another, C joins A only
      // while it is clear of B.
      if (Overlaps(batch, element.graphic->drawn_.area)) break;
    }
    if (target == batches_.size()) {
      Batch& batch = batches_.emplace_back();
      batch.first = element;
      batch.material = element.graphic->drawn_.material;
      batch.texture = element.graphic->drawn_.texture;
    }
    Join(batches_[target], static_cast<int>(i));
    elements_[i].batch = static_cast<int>(target);
  }
  // Meshes that will hold the same as before stay as they are.
  for (size_t i = 0; i < std::min(old.size(), batches_.size()); ++i) {
    // Old and new are paired by position alone. WriteChanges then compares the graphics and
    // versions, and a mesh that now holds others is written from the start.
    batches_[i].mesh = std::move(old[i].mesh);
    batches_[i].written = std::move(old[i].written);
  }
}

// The sides of the rectangles around it that cut the graphic.
std::vector<HalfSpace> CanvasTree::Cuts(const Element& element) const {
  std::vector<HalfSpace> cuts;
  const Graphic& graphic = *element.graphic;
  for (int at = element.clip; at >= 0; at = clips_[at].outer)
    for (const HalfSpace& side : clips_[at].sides) {
      // A side with all corners within it can't touch the graphic and is left out. An empty result
      // means that the mesh can be copied whole.
      bool cut = false;
      for (const Vector3& corner : CornersOf(graphic.meshBounds_, graphic.drawn_.place))
        cut |= Side(side, corner) < 0;
      if (cut) cuts.push_back(side);
    }
  return cuts;
}

void CanvasTree::Write(Batch& batch) {
  if (WriteChanges(batch)) return;
  if (!batch.mesh) batch.mesh = MakeAsset<Mesh>();
  Mesh& mesh = *batch.mesh;
  mesh.Clear();
  batch.written.clear();
  bool pixelPerfect = batch.first.canvas->PixelPerfect();
  for (int index : batch.elements)
    batch.written.push_back(
        WriteGraphic(mesh, elements_[index], pixelPerfect, mesh.positions.size(), mesh.triangles[0].size()));
  // The bounds come from the areas with their room, not from the vertices, so a graphic may move
  // within its area without new bounds.
  mesh.SetBounds(Bounds::MinMax({batch.area.x, batch.area.y, 0}, {batch.area.XMax(), batch.area.YMax(), 0}));
  mesh.Changed();
}

// Writes only the graphics that changed, when the mesh holds the same ones with as many corners.
bool CanvasTree::WriteChanges(Batch& batch) {
  if (!batch.mesh || batch.written.size() != batch.elements.size()) return false;
  std::vector<size_t> changed;
  for (size_t i = 0; i < batch.elements.size(); ++i) {
    const Element& element = elements_[batch.elements[i]];
    const Written& written = batch.written[i];
    const UiMesh& from = element.graphic->mesh_;
    if (written.graphic != element.graphic) return false;
    if (written.version == element.graphic->drawn_.version) continue;
    // A cut graphic has added corners and its own number of triangles, so its place in the mesh
    // can't be reused. The same goes for one that is about to be cut.
    if (written.cut || written.vertices != from.vertices.size() || written.indices != from.indices.size())
      return false;
    if (element.clip >= 0 && !Cuts(element).empty()) return false;
    changed.push_back(i);
  }
  bool pixelPerfect = !changed.empty() && batch.first.canvas->PixelPerfect();
  for (size_t i : changed) {
    const Element& element = elements_[batch.elements[i]];
    const Written& old = batch.written[i];
    batch.written[i] = WriteGraphic(*batch.mesh, element, pixelPerfect, old.vertex, old.index);
  }
  if (!changed.empty()) batch.mesh->Changed();
  return true;
}

// Over what stands there, or at the end.
CanvasTree::Written CanvasTree::WriteGraphic(Mesh& mesh, const Element& element, bool pixelPerfect,
                                             size_t vertex, size_t index) const {
  const Graphic& graphic = *element.graphic;
  const Graphic::Drawn& drawn = graphic.drawn_;
  const UiMesh& from = graphic.mesh_;
  Vector3 nudge = pixelPerfect ? ToWholePixels(element) : Vector3();
  bool tinted = !(drawn.tint == Color::White());
  // Grows the mesh only when writing at the end; over an old place the size already fits.
  if (size_t end = vertex + from.vertices.size(); mesh.positions.size() < end) {
    mesh.positions.resize(end);
    mesh.uv.resize(end);
    mesh.colors.resize(end);
  }
  for (size_t i = 0; i < from.vertices.size(); ++i) {
    const UiVertex& v = from.vertices[i];
    mesh.positions[vertex + i] = drawn.place.Point(v.position) + nudge;
    mesh.uv[vertex + i] = v.uv;
    mesh.colors[vertex + i] = tinted ? Tinted(v.color, drawn.tint) : v.color;
  }
  std::vector<uint32_t>& triangles = mesh.triangles[0];
  auto first = static_cast<uint32_t>(vertex);
  std::vector<HalfSpace> sides = element.clip < 0 ? std::vector<HalfSpace>() : Cuts(element);
  if (sides.empty()) {
    if (triangles.size() < index + from.indices.size()) triangles.resize(index + from.indices.size());
    for (size_t i = 0; i < from.indices.size(); ++i) triangles[index + i] = first + from.indices[i];
  } else {
    // Cut triangles and their new corners are appended and ignore the given index, so this works
    // only while the whole mesh is being written.
    for (size_t i = 0; i + 2 < from.indices.size(); i += 3) {
      const uint32_t* corners = &from.indices[i];
      WriteCut(mesh, {first + corners[0], first + corners[1], first + corners[2]}, sides);
    }
  }
  return {&graphic, drawn.version, vertex, from.vertices.size(), index, from.indices.size(), !sides.empty()};
}

// The way from a rectangle's lower left corner to the nearest pixel's.
Vector3 CanvasTree::ToWholePixels(const Element& element) const {
  const Rect& rect = element.graphic->GetRectTransform().GetRect();
  Vector3 corner = element.graphic->drawn_.place.Point({rect.x, rect.y});
  float pixels = element.canvas->ScaleFactor();
  // At 2 pixels a unit, a corner 10.3 from the canvas's edge is at pixel 20.6, goes to 21 and so
  // moves by 0.2. The whole graphic shifts by this; its size isn't rounded.
  auto way = [&](float at, float from) { return std::round((at - from) * pixels) / pixels - (at - from); };
  return {way(corner.x, area_.x), way(corner.y, area_.y)};
}

// Cuts a triangle by each side in turn; new corners go to the end of the mesh.
void CanvasTree::WriteCut(Mesh& mesh, std::vector<uint32_t> polygon,
                          const std::vector<HalfSpace>& sides) const {
  std::vector<uint32_t> kept;
  for (const HalfSpace& side : sides) {
    kept.clear();
    for (size_t i = 0; i < polygon.size(); ++i) {
      uint32_t a = polygon[i], b = polygon[(i + 1) % polygon.size()];
      float distanceA = Side(side, mesh.positions[a]), distanceB = Side(side, mesh.positions[b]);
      if (distanceA >= 0) kept.push_back(a);
      // Only an edge with its ends on different sides gets a new corner. That also keeps the
      // divisor below from being 0. Distances of 30 and -10 give t = 0.75.
      if ((distanceA >= 0) == (distanceB >= 0)) continue;
      float t = distanceA / (distanceA - distanceB);
      kept.push_back(static_cast<uint32_t>(mesh.positions.size()));
      mesh.positions.push_back(Lerp(mesh.positions[a], mesh.positions[b], t));
      mesh.uv.push_back(Lerp(mesh.uv[a], mesh.uv[b], t));
      mesh.colors.push_back(Lerp(Color(mesh.colors[a]), Color(mesh.colors[b]), t));
    }
    polygon.swap(kept);
  }
  // The polygon stays convex, so a fan from its first corner fills it: five corners make three
  // triangles. Fewer than three, as when all was cut away, make none.
  for (size_t i = 2; i < polygon.size(); ++i) {
    mesh.triangles[0].push_back(polygon[0]);
    mesh.triangles[0].push_back(polygon[i - 1]);
    mesh.triangles[0].push_back(polygon[i]);
  }
}

void CanvasTree::AddDraws(std::vector<DrawItem>& items) const {
  for (const Batch& batch : batches_) {
    const Element& first = batch.first;
    DrawItem& item = items.emplace_back();
    item.order = first.canvas->SortingOrder();
    item.queue = kQueue;
    item.mesh = batch.mesh;
    item.material = batch.material;
    item.texture = batch.texture;
    int change = first.kind == Kind::kMaskBegin ? 1 : first.kind == Kind::kMaskEnd ? -1 : 0;
    // With a canvas value of 5, an outermost mask begins where the buffer has 5 and raises it to
    // 6, its contents are drawn at 6, and its end finds 6 and brings back 5.
    item.block = ShapeBlock(first.canvas->Stencil() + ShapeLevel(first) + (change < 0), change);
    item.source = first.canvas;
  }
}

// --- Fingers

bool CanvasTree::Meets(const Element& element, Vector2 screen, const Camera* camera, Vector3& world) const {
  const Graphic& graphic = *element.graphic;
  const RectTransform& rect = graphic.GetRectTransform();
  if (!rect.ScreenToWorld(screen, camera, world)) return false;
  if (!graphic.Hits(graphic.Owner().InverseTransformPoint(world).XY())) return false;
  // Clip sides are in the space of the topmost canvas, whose object is the first node. There is
  // one whenever there is an element.
  Vector3 place = nodes_[0].object->InverseTransformPoint(world);
  for (int at = element.clip; at >= 0; at = clips_[at].outer)
    for (const HalfSpace& side : clips_[at].sides)
      if (Side(side, place) < 0) return false;
  // The finger must also be within every mask around the graphic. Those are asked for their own
  // hits, as the stencil buffer isn't read here.
  for (int at = element.shape; at >= 0; at = shapes_[at].outer) {
    const Graphic& shape = *shapes_[at].graphic;
    Vector2 local;
    if (!shape.GetRectTransform().ScreenToLocal(screen, camera, local) || !shape.Hits(local)) return false;
  }
  return CanvasGroup::StateOf(&graphic.Owner()).blocksRaycasts;
}

std::vector<CanvasTree::Hit> CanvasTree::HitsAt(Vector2 screen, Canvas& canvas) {
  if (changed_) Update(canvas.Root());
  std::vector<Hit> hits;
  const Camera* camera = canvas.EventCamera();
  // Backward, since what is drawn last lies on top. The depth is the position in the list plus 1.
  for (size_t i = elements_.size(); i-- > 0;) {
    const Element& element = elements_[i];
    Vector3 world;
    // The end of a mask stands after its children and would put the mask above them; its other
    // elements stand below.
    if (element.canvas != &canvas || element.kind == Kind::kMaskEnd || !element.graphic->RaycastTarget())
      continue;
    // The beginning and the picture of a mask are neighbours in the list, so comparing with the
    // last hit is enough to report it once.
    if (element.graphic->Destroyed() || (!hits.empty() && hits.back().graphic == element.graphic)) continue;
    if (Meets(element, screen, camera, world))
      hits.push_back({element.graphic, static_cast<int>(i) + 1, world});
  }
  return hits;
}

}  // namespace engine
