#include "engine/ui/CanvasTree.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

constexpr size_t kMostVertices = 4096;  // of one mesh: a change writes all of it
constexpr int kQueue = 3000;
uint64_t versions = 0;

template <class T>
bool Differ(const T& a, const T& b) {
  return std::memcmp(&a, &b, sizeof(T)) != 0;
}

float Side(const HalfSpace& side, const Vector3& p) { return side.x * p.x + side.y * p.y + side.z * p.z + side.w; }

std::array<Vector3, 4> CornersOf(const Rect& rect, const Matrix4& place) {
  return {place.Point({rect.x, rect.y}), place.Point({rect.x, rect.YMax()}), place.Point({rect.XMax(), rect.YMax()}),
          place.Point({rect.XMax(), rect.y})};
}

Rect Around(const std::array<Vector3, 4>& corners) {
  Vector2 low = corners[0].XY(), high = low;
  for (const Vector3& p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Color32 Tinted(Color32 color, const Color& tint) {
  auto times = [](uint8_t c, float t) { return static_cast<uint8_t>(Clamp(static_cast<float>(c) * t + 0.5f, 0.0f, 255.0f)); };
  return {times(color.r, tint.r), times(color.g, tint.g), times(color.b, tint.b), times(color.a, tint.a)};
}

const Ref<Material>& DefaultMaterial() {
  static const Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Canvas"));
  return material;
}

// The stencil buffer holds how many shapes a pixel lies in.
std::shared_ptr<const PropertyBlock> ShapeBlock(int level, int change) {
  enum { kEqual = 3, kKeep = 0, kMore = 3, kLess = 4 };
  if (level == 0 && change == 0) return nullptr;
  auto block = std::make_shared<PropertyBlock>();
  block->SetFloat("_Stencil", static_cast<float>(level));
  block->SetFloat("_StencilTest", kEqual);
  block->SetFloat("_StencilResult", change > 0 ? kMore : change < 0 ? kLess : kKeep);
  block->SetFloat("_ShapeOnly", change != 0);
  return block;
}

}  // namespace

// --- Which graphics there are, in the order in which they are drawn

void CanvasTree::Collect(Canvas& root) {
  changed_ = false;
  nodes_.clear();
  elements_.clear();
  clips_.clear();
  shapes_.clear();
  CollectBelow(root.Owner(), -1, &root, -1, -1);
}

void CanvasTree::CollectBelow(SceneObject& object, int parent, Canvas* canvas, int clip, int shape) {
  if (!object.IsActive()) return;
  int node = static_cast<int>(nodes_.size());
  nodes_.push_back({&object, parent, CanvasGroup::Of(object)});
  size_t elementsBefore = elements_.size(), clipsBefore = clips_.size();
  Graphic* graphic = nullptr;
  Mask* mask = nullptr;
  bool clips = false;
  for (Component* component : object.Components()) {
    if (!component->Enabled() || component->Destroyed()) continue;
    if (auto found = dynamic_cast<Graphic*>(component)) graphic = graphic ? graphic : found;
    else if (auto below = dynamic_cast<Canvas*>(component)) canvas = below;
    else if (auto found = dynamic_cast<Mask*>(component)) mask = found;
    else clips |= dynamic_cast<RectMask*>(component) != nullptr;
  }
  if (!graphic) mask = nullptr;
  if (graphic) {
    bool free = !graphic->Maskable();
    Element element{graphic, canvas, node, free ? -1 : clip, free ? -1 : shape, Kind::kPlain};
    if (mask) {
      element.kind = Kind::kMaskBegin;
      elements_.push_back(element);
      element.kind = Kind::kPlain;
    }
    if (!mask || mask->ShowMaskGraphic()) elements_.push_back(element);
  }
  int below = shape;
  if (mask) {
    below = static_cast<int>(shapes_.size());
    shapes_.push_back({graphic, shape, shape < 0 ? 0 : shapes_[shape].level + 1});
  }
  int cut = clip;
  if (clips) {
    cut = static_cast<int>(clips_.size());
    clips_.push_back({node, clip});
  }
  for (SceneObject* child : object.Children()) CollectBelow(*child, node, canvas, cut, below);
  if (mask) elements_.push_back({graphic, canvas, node, clip, shape, Kind::kMaskEnd});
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
  restack |= !(area == area_);
  area_ = area;
  UpdateNodes();
  for (Clip& clip : clips_) UpdateClip(clip);
  uint64_t before = versions;
  for (const Element& element : elements_) restack |= UpdateElement(element);
  if (restack) Stack();
  if (restack || versions != before)
    for (Batch& batch : batches_) Write(batch);
}

void CanvasTree::UpdateNodes() {
  for (Node& node : nodes_) {
    const SceneObject& object = *node.object;
    if (node.parent < 0) {
      node.alpha = CanvasGroup::StateOf(&object).alpha;
      node.moved = false;
      continue;
    }
    const Node& parent = nodes_[node.parent];
    node.alpha = parent.alpha;
    if (node.group) node.alpha = node.group->Alpha() * (node.group->IgnoreParentGroups() ? 1 : parent.alpha);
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
  Matrix4 back = node.place.Inverse();
  auto side = [&](int row, float sign, float limit) {
    return HalfSpace(back.At(row, 0) * sign, back.At(row, 1) * sign, back.At(row, 2) * sign,
                     (back.At(row, 3) - limit) * sign);
  };
  HalfSpace sides[4] = {side(0, 1, rect.x), side(0, -1, rect.XMax()), side(1, 1, rect.y), side(1, -1, rect.YMax())};
  uint64_t outer = clip.outer < 0 ? 0 : clips_[clip.outer].version;
  if (clip.version > outer && !Differ(clip.sides, sides)) return;
  std::copy(sides, sides + 4, clip.sides);
  clip.version = ++versions;
}

// Gives whether the graphic must find its mesh anew.
bool CanvasTree::UpdateElement(const Element& element) {
  Graphic& graphic = *element.graphic;
  Graphic::Drawn& drawn = graphic.drawn_;
  if (graphic.geometryDirty_) graphic.RebuildNow();
  const Node& node = nodes_[element.node];
  uint64_t clip = element.clip < 0 ? 0 : clips_[element.clip].version;
  Color tint = graphic.rendererColor_;
  tint.a = graphic.Destroyed() ? 0 : tint.a * node.alpha;
  if (drawn.mesh == graphic.meshVersion_ && drawn.clip == clip && drawn.tint == tint &&
      (!node.moved || drawn.place == node.place))
    return false;

  drawn.version = ++versions;
  drawn.clip = clip;
  drawn.tint = tint;
  drawn.place = node.place;
  Rect area = Around(CornersOf(graphic.meshBounds_, node.place));
  bool visible = tint.a > 0 && !graphic.mesh_.Empty();
  for (int at = element.clip; at >= 0 && visible; at = clips_[at].outer)
    for (const HalfSpace& side : clips_[at].sides) {
      bool outside = true;
      for (const Vector3& corner : CornersOf(graphic.meshBounds_, node.place)) outside &= Side(side, corner) <= 0;
      visible &= !outside;
    }
  bool restack = visible != drawn.visible || !(area == drawn.area);
  drawn.visible = visible;
  drawn.area = area;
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

// --- Which graphics share a mesh

int CanvasTree::ShapeLevel(const Element& element) const {
  return element.shape < 0 ? 0 : shapes_[element.shape].level + 1;
}

bool CanvasTree::Joins(const Batch& batch, const Element& element) const {
  const Element& first = batch.first;
  const Graphic::Drawn &a = first.graphic->drawn_, &b = element.graphic->drawn_;
  return first.kind == Kind::kPlain && element.kind == Kind::kPlain && first.canvas == element.canvas &&
         a.material == b.material && a.texture == b.texture && ShapeLevel(first) == ShapeLevel(element) &&
         batch.vertices + element.graphic->mesh_.vertices.size() <= kMostVertices;
}

void CanvasTree::CellsOf(const Rect& area, int& left, int& bottom, int& right, int& top) const {
  auto cell = [](float at, float from, float size) {
    return size > 0 ? static_cast<int>(Clamp((at - from) / size * 32, 0.0f, 31.0f)) : 0;
  };
  left = cell(area.x, area_.x, area_.width), right = cell(area.XMax(), area_.x, area_.width);
  bottom = cell(area.y, area_.y, area_.height), top = cell(area.YMax(), area_.y, area_.height);
}

static uint32_t BitsBetween(int left, int right) { return (~0u << left) & (~0u >> (31 - right)); }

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
    if (!element.graphic->drawn_.visible) continue;
    size_t target = batches_.size();
    for (size_t back = 0; back < std::min(kLookBack, batches_.size()); ++back) {
      const Batch& batch = batches_[batches_.size() - 1 - back];
      if (Joins(batch, element)) {
        target = batches_.size() - 1 - back;
        break;
      }
      if (element.kind != Kind::kPlain || batch.first.kind != Kind::kPlain) break;
      if (Overlaps(batch, element.graphic->drawn_.area)) break;
    }
    if (target == batches_.size()) {
      batches_.emplace_back();
      batches_.back().first = element;
    }
    Join(batches_[target], static_cast<int>(i));
  }
  // Meshes that will hold the same as before stay as they are.
  for (size_t i = 0; i < std::min(old.size(), batches_.size()); ++i) {
    batches_[i].mesh = std::move(old[i].mesh);
    batches_[i].written = std::move(old[i].written);
  }
}

void CanvasTree::Write(Batch& batch) {
  std::vector<uint64_t> wanted;
  wanted.reserve(batch.elements.size());
  for (int index : batch.elements) wanted.push_back(elements_[index].graphic->drawn_.version);
  if (wanted == batch.written) return;
  batch.written = std::move(wanted);
  if (!batch.mesh) batch.mesh = MakeAsset<Mesh>();
  Mesh& mesh = *batch.mesh;
  mesh.positions.clear();
  mesh.uv.clear();
  mesh.colors.clear();
  mesh.triangles.resize(1);
  mesh.triangles[0].clear();
  std::vector<HalfSpace> sides;
  for (int index : batch.elements) {
    const Element& element = elements_[index];
    sides.clear();
    for (int at = element.clip; at >= 0; at = clips_[at].outer)
      for (const HalfSpace& side : clips_[at].sides) {
        bool cuts = false;
        const Graphic& graphic = *element.graphic;
        for (const Vector3& corner : CornersOf(graphic.meshBounds_, graphic.drawn_.place)) cuts |= Side(side, corner) < 0;
        if (cuts) sides.push_back(side);
      }
    WriteGraphic(mesh, element, sides);
  }
  mesh.SetBounds(Bounds::MinMax({batch.area.x, batch.area.y, 0}, {batch.area.XMax(), batch.area.YMax(), 0}));
  mesh.Changed();
}

void CanvasTree::WriteGraphic(Mesh& mesh, const Element& element, const std::vector<HalfSpace>& sides) const {
  const Graphic& graphic = *element.graphic;
  const Graphic::Drawn& drawn = graphic.drawn_;
  Vector3 nudge = element.canvas->PixelPerfect() ? ToWholePixels(element) : Vector3();
  bool tinted = !(drawn.tint == Color::White());
  auto first = static_cast<uint32_t>(mesh.positions.size());
  for (const UiVertex& v : graphic.mesh_.vertices) {
    mesh.positions.push_back(drawn.place.Point(v.position) + nudge);
    mesh.uv.push_back(v.uv);
    mesh.colors.push_back(tinted ? Tinted(v.color, drawn.tint) : v.color);
  }
  std::vector<uint32_t>& triangles = mesh.triangles[0];
  if (sides.empty()) {
    for (uint32_t index : graphic.mesh_.indices) triangles.push_back(first + index);
  } else {
    for (size_t i = 0; i + 2 < graphic.mesh_.indices.size(); i += 3) {
      const uint32_t* corners = &graphic.mesh_.indices[i];
      WriteCut(mesh, {first + corners[0], first + corners[1], first + corners[2]}, sides);
    }
  }
}

// The way from a rectangle's lower left corner to the nearest pixel's.
Vector3 CanvasTree::ToWholePixels(const Element& element) const {
  const Rect& rect = element.graphic->GetRectTransform().GetRect();
  Vector3 corner = element.graphic->drawn_.place.Point({rect.x, rect.y});
  float pixels = element.canvas->ScaleFactor();
  auto way = [&](float at, float from) { return std::round((at - from) * pixels) / pixels - (at - from); };
  return {way(corner.x, area_.x), way(corner.y, area_.y)};
}

// Cuts a triangle by each side in turn; new corners go to the end of the mesh.
void CanvasTree::WriteCut(Mesh& mesh, std::vector<uint32_t> polygon, const std::vector<HalfSpace>& sides) const {
  std::vector<uint32_t> kept;
  for (const HalfSpace& side : sides) {
    kept.clear();
    for (size_t i = 0; i < polygon.size(); ++i) {
      uint32_t a = polygon[i], b = polygon[(i + 1) % polygon.size()];
      float distanceA = Side(side, mesh.positions[a]), distanceB = Side(side, mesh.positions[b]);
      if (distanceA >= 0) kept.push_back(a);
      if ((distanceA >= 0) == (distanceB >= 0)) continue;
      float t = distanceA / (distanceA - distanceB);
      kept.push_back(static_cast<uint32_t>(mesh.positions.size()));
      mesh.positions.push_back(Lerp(mesh.positions[a], mesh.positions[b], t));
      mesh.uv.push_back(Lerp(mesh.uv[a], mesh.uv[b], t));
      mesh.colors.push_back(Lerp(Color(mesh.colors[a]), Color(mesh.colors[b]), t));
    }
    polygon.swap(kept);
  }
  for (size_t i = 2; i < polygon.size(); ++i) {
    mesh.triangles[0].push_back(polygon[0]);
    mesh.triangles[0].push_back(polygon[i - 1]);
    mesh.triangles[0].push_back(polygon[i]);
  }
}

void CanvasTree::AddDraws(std::vector<DrawItem>& items) const {
  for (const Batch& batch : batches_) {
    const Element& first = batch.first;
    const Graphic::Drawn& drawn = first.graphic->drawn_;
    DrawItem& item = items.emplace_back();
    item.order = first.canvas->SortingOrder();
    item.queue = kQueue;
    item.mesh = batch.mesh;
    item.material = drawn.material;
    item.texture = drawn.texture;
    int change = first.kind == Kind::kMaskBegin ? 1 : first.kind == Kind::kMaskEnd ? -1 : 0;
    item.block = ShapeBlock(ShapeLevel(first) + (change < 0), change);
    item.source = first.canvas;
  }
}

// --- Fingers

bool CanvasTree::Meets(const Element& element, Vector2 screen, const Camera* camera, Vector3& world) const {
  const Graphic& graphic = *element.graphic;
  const RectTransform& rect = graphic.GetRectTransform();
  if (!rect.ScreenToWorld(screen, camera, world)) return false;
  if (!graphic.Hits(graphic.Owner().InverseTransformPoint(world).XY())) return false;
  Vector3 place = nodes_[0].object->InverseTransformPoint(world);
  for (int at = element.clip; at >= 0; at = clips_[at].outer)
    for (const HalfSpace& side : clips_[at].sides)
      if (Side(side, place) < 0) return false;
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
  for (size_t i = elements_.size(); i-- > 0;) {
    const Element& element = elements_[i];
    Vector3 world;
    if (element.canvas != &canvas || element.kind == Kind::kMaskEnd || !element.graphic->RaycastTarget()) continue;
    if (element.graphic->Destroyed() || (!hits.empty() && hits.back().graphic == element.graphic)) continue;
    if (Meets(element, screen, camera, world)) hits.push_back({element.graphic, static_cast<int>(i) + 1, world});
  }
  return hits;
}

}  // namespace engine
