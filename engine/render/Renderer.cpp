/*
 * Turns enabled components into entries of a draw list. Each registers itself in one common list
 * while enabled; Submit then makes a DrawItem for each material or sprite, with matrix, order and
 * property block. Materials and meshes are shared until someone asks for an own one, which is
 * copied once and remembered as owned. Setting a shared one ends that ownership.
 */
#include "engine/render/Renderer.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Ribbon.h"

namespace engine {

// Plain pointers in the order of enabling, owning nothing: a renderer has to be disabled before it
// goes away. All hands out this very vector, so enabling or disabling while walking through it can
// break the iteration.
static std::vector<Renderer*> enabled;

void Renderer::Fields(FieldVisitor& f) {
  f("m_Materials", m_Materials);
  f("m_SortingOrder", m_SortingOrder);
}

void Renderer::OnEnable() { enabled.push_back(this); }

void Renderer::OnDisable() {
  // Those that came last usually go first.
  auto found = std::find(enabled.rbegin(), enabled.rend(), this);
  // base() of a reverse iterator points one element further on, hence the step by one first.
  if (found != enabled.rend()) enabled.erase(std::next(found).base());
}

const std::vector<Renderer*>& Renderer::All() { return enabled; }

// Seen in frame 9 still counts in frame 10, but not in 11. Without the first check the -1 of one
// never seen would pass in frame 0, as 0 - 1 is -1.
bool Renderer::IsVisible() const { return seenInFrame_ >= 0 && seenInFrame_ >= Time::FrameCount() - 1; }

Ref<Material> Renderer::SharedMaterial(int index) const {
  return index >= 0 && index < static_cast<int>(m_Materials.size()) ? m_Materials[index] : nullptr;
}

void Renderer::SetSharedMaterial(Ref<Material> material, int index) {
  if (index < 0) return;
  // Places skipped on the way stay null.
  if (index >= static_cast<int>(m_Materials.size())) m_Materials.resize(index + 1);
  m_Materials[index] = std::move(material);
  // Otherwise OwnMaterial would hand out the shared material as if it were a copy, and changes
  // would reach everybody who uses it.
  if (index < static_cast<int>(own_.size())) own_[index] = false;
}

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> materials) {
  m_Materials = std::move(materials);
  own_.clear();
}

Material& Renderer::OwnMaterial(int index) {
  Ref<Material> material = SharedMaterial(index);
  if (index >= static_cast<int>(own_.size())) own_.resize(index + 1, false);
  if (!own_[index]) {
    material = material            ? material->Copy()
               : DefaultMaterial() ? DefaultMaterial()->Copy()
                                   : MakeAsset<Material>();
    SetSharedMaterial(material, index);
    // Only after SetSharedMaterial, which has just reset the mark.
    own_[index] = true;
  }
  return *material;
}

void Renderer::SetPropertyBlock(const PropertyBlock& block) {
  // A new block is made instead of changing the old one, so whoever still holds that keeps its
  // values.
  block_ = block.Empty() ? nullptr : std::make_shared<const PropertyBlock>(block);
}

void Renderer::Add(DrawList& list, const Ref<Mesh>& mesh, const Matrix4& place) {
  if (!mesh) return;
  DrawItem item;
  item.order = m_SortingOrder;
  item.mesh = mesh;
  item.matrix = place;
  item.block = block_;
  item.source = this;
  int submeshes = static_cast<int>(mesh->triangles.size()), materials = static_cast<int>(m_Materials.size());
  // A material for each submesh; further ones draw the last submesh again.
  for (int i = 0; i < std::max(materials, 1); ++i) {
    // Three materials on two submeshes draw 0, 1 and 1; one material on three submeshes draws only
    // the first. DefaultMaterial steps in past the end of the list, not for a null within it.
    item.submesh = std::min(i, submeshes - 1);
    item.material = i < materials ? m_Materials[i] : DefaultMaterial();
    list.Add(item);
  }
}

void Renderer::AddRibbon(DrawList& list, const Camera& camera, Ref<Mesh>& mesh,
                         const std::vector<RibbonPoint>& points, const RibbonStyle& style,
                         const Matrix4& place) {
  if (points.size() < 2) return;
  if (!mesh) mesh = MakeAsset<Mesh>();
  Matrix4 toPoints = place.Inverse(), toWorld = camera.ViewMatrix().Inverse();
  // The eye is needed in the space of the points. An orthographic camera sees everything along one
  // direction, so that is passed in place of its position, and the last argument of BuildRibbon
  // tells which it is.
  Vector3 eye = camera.orthographic ? toPoints.Direction(toWorld.Direction({0, 0, -1}))
                                    : toPoints.Point(toWorld.Translation());
  BuildRibbon(*mesh, points, style, eye, !camera.orthographic);
  Add(list, mesh, place);
}

Bounds Renderer::Widened(Bounds bounds, const RibbonStyle& style) {
  float widest = style.widths.empty() ? 1 : 0;
  for (const RibbonKey<float>& key : style.widths) widest = std::max(widest, key.value);
  // Grows by the whole greatest width on every side: width 0.5 with keys 1 and 2 gives 1. Without
  // keys the factor is 1.
  float reach = std::fabs(style.width) * widest;
  bounds.extents += {reach, reach, reach};
  return bounds;
}

// --- Meshes

void MeshRenderer::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f("m_Mesh", m_Mesh);
}

void MeshRenderer::SetSharedMesh(Ref<Mesh> mesh) {
  m_Mesh = std::move(mesh);
  // The next OwnMesh has to copy again, or it would change a mesh that others use.
  ownsMesh_ = false;
}

Mesh& MeshRenderer::OwnMesh() {
  if (!ownsMesh_) {
    m_Mesh = m_Mesh ? m_Mesh->Copy() : MakeAsset<Mesh>();
    ownsMesh_ = true;
  }
  return *m_Mesh;
}

Bounds MeshRenderer::WorldBounds() const {
  return m_Mesh ? m_Mesh->GetBounds().Transformed(Owner().LocalToWorld()) : Bounds{Owner().Position(), {}};
}

void MeshRenderer::Submit(DrawList& list, const Camera&) { Add(list, m_Mesh, Owner().LocalToWorld()); }

// --- Sprites

void SpriteRenderer::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f("m_Sprite", m_Sprite);
  f("m_Color", m_Color);
  f("m_FlipX", m_FlipX);
  f("m_FlipY", m_FlipY);
}

Matrix4 SpriteRenderer::Place() const {
  Matrix4 place = Owner().LocalToWorld();
  for (int i = 0; i < 3; ++i) {
    // Turning the sign of a column mirrors along the sprite's own axis, around its origin, before
    // the object's transform. WorldBounds uses the same matrix, so the box follows a sprite that
    // lies off its origin.
    if (m_FlipX) place.At(i, 0) = -place.At(i, 0);
    if (m_FlipY) place.At(i, 1) = -place.At(i, 1);
  }
  return place;
}

Bounds SpriteRenderer::WorldBounds() const {
  return m_Sprite ? m_Sprite->LocalBounds().Transformed(Place()) : Bounds{Owner().Position(), {}};
}

Ref<Material> SpriteRenderer::DefaultMaterial() const {
  // One material for all sprites without their own, made at first use and never freed. OwnMaterial
  // copies it, so changes to one sprite don't reach the rest.
  static Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Flat"));
  return material;
}

void SpriteRenderer::Submit(DrawList& list, const Camera&) {
  if (!m_Sprite || m_Color.a <= 0) return;
  DrawItem item;
  item.order = m_SortingOrder;
  item.mesh = m_Sprite->GetMesh();
  item.matrix = Place();
  item.material = m_Materials.empty() ? DefaultMaterial() : m_Materials[0];
  item.texture = m_Sprite->texture;
  item.color = m_Color;
  item.block = block_;
  // Any material or block could change how the sprite looks, even the copy from OwnMaterial. Only
  // without both does the alpha decide: 1 gives kSolid, 0.5 gives kFlat.
  bool plain = m_Materials.empty() && !block_;
  if (plain) item.picture = m_Color.a >= 1 ? DrawItem::Picture::kSolid : DrawItem::Picture::kFlat;
  item.source = this;
  list.Add(std::move(item));
}

}  // namespace engine
