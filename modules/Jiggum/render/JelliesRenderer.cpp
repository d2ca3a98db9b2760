/*
 * Holds what jellies are drawn with: a mesh that slides from one outline to another, a pool that
 * lends such meshes, draw calls with their depth offsets, and clocks for the shaders. For a blend,
 * the two shapes and the jelly's look are set first; Blend then writes the state at a given
 * progress into its one mesh and returns it, ready for RenderJellyMesh.
 */
#include "modules/Jiggum/render/JelliesRenderer.h"

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"

using namespace engine;

namespace Jiggum {

float RenderLayer::GetZOffset() {
  if (Counter < 1) return 0;
  // The exchange stores this frame and yields the one before, so the first call in a new frame
  // starts again at 0. With a Counter of 4 the calls get 0, 0.25, 0.5 and 0.75.
  if (std::exchange(lastFrame_, Time::FrameCount()) != Time::FrameCount()) nextNumber_ = 0;
  return static_cast<float>(nextNumber_++) / static_cast<float>(Counter);
}

// --- One shape that becomes another

JellyBlendMesh::JellyBlendMesh() : mesh_(MakeAsset<Mesh>()) {
  // Shapes have the same number of points whatever their connections, so buffers and triangles are
  // set up once for all blends.
  const size_t count = JellyMeshLibrary::GetBlendMeshByConnectionIndex(0).Vertices.size();
  mesh_->positions.resize(count);
  mesh_->uv.resize(count);
  mesh_->uv2.resize(count);
  mesh_->colors.resize(count);
  mesh_->triangles[0] = JellyMeshLibrary::Triangles();
  // Blend moves the vertices without working out new bounds.
  mesh_->SetBounds({{0.5f, 0.5f, 0}, {1, 1, 1}});
}

static std::vector<Vector2> Transformed(const BlendMeshInstance& shape, Vector2 translation, Vector2 scale) {
  std::vector<Vector2> moved = shape.Vertices;
  // Scales about the cell's middle: at scale 0.5 a coordinate of 0 becomes 0.25, 1 becomes 0.75
  // and 0.5 stays.
  for (Vector2& vertex : moved) vertex = translation + (Vector2(1, 1) - scale) * 0.5f + vertex * scale;
  return moved;
}

void JellyBlendMesh::SetBlendMeshes(const BlendMeshInstance& a, const BlendMeshInstance& b,
                                    Vector2 translation, Vector2 scale) {
  from_ = Transformed(a, translation, scale);
  to_ = b.Vertices;
  fromLight_ = a.Light;
  toLight_ = b.Light;
}

// Here the scale applies to the shape at the end, in SetBlendMeshes to the one at the start.
void JellyBlendMesh::SetBlendMeshesTo(const BlendMeshInstance& a, const BlendMeshInstance& b, float scale) {
  from_ = a.Vertices;
  to_ = Transformed(b, {}, {scale, scale});
  fromLight_ = a.Light;
  toLight_ = b.Light;
}

void JellyBlendMesh::SetJelly(const Jelly& jelly) {
  std::fill(mesh_->colors.begin(), mesh_->colors.end(),
            JellyMeshLibrary::ColorOf(jelly.CompoundType, jelly.Connections));
  // Only x is the mixture; y holds the light, which Blend writes.
  for (Vector2& mixture : mesh_->uv2) mixture.x = JellyMeshLibrary::MixtureOf(jelly.CompoundType);
  CurrentRenderType = JellyHub::Get().RenderTypeOf(jelly.CompoundType);
}

const Ref<Mesh>& JellyBlendMesh::Blend(float progress) {
  for (size_t i = 0; i < from_.size(); ++i) {
    const Vector2 at = Lerp(from_[i], to_[i], progress);
    mesh_->positions[i] = Vector3(at);
    // The texture coordinate is the place in the cell, so the pattern isn't stretched with the
    // outline.
    mesh_->uv[i] = at;
    mesh_->uv2[i].y = Lerp(fromLight_[i], toLight_[i], progress);
  }
  mesh_->Changed();
  return mesh_;
}

// --- Drawing

void JelliesRenderer::Fields(FieldVisitor& f) {
  f("m_Materials", m_Materials), f("m_TopgrowthMaterial", m_TopgrowthMaterial);
}

static void Draw(const Ref<Mesh>& mesh, const Ref<Material>& material, const JelliesRenderer::Place& place) {
  static constexpr float kSort = 0.001f;  // far less than between two layers
  // Less is nearer, so a higher sort is subtracted: sort 10 comes 0.01 closer.
  const Vector3 at = place.position - Vector3(0, 0, kSort * static_cast<float>(place.sort));
  Graphics::DrawMesh(mesh, Matrix4::Compose(at, {}, {place.scale.x, place.scale.y, 1}), material,
                     place.layer);
}

void JelliesRenderer::RenderJellyMesh(JellyRenderType renderType, const Ref<Mesh>& mesh,
                                      const Place& place) const {
  Place at = place;
  // Gives -0.06, just in front of the top growth at -0.05.
  if (renderType == JellyRenderType::WATER)
    at.position.z += 1.2f * Depth::TopgrowthOffset;  // grass drowns in it
  // at() throws if there is no material for the type.
  Draw(mesh, m_Materials.at(static_cast<size_t>(renderType)), at);
}

void JelliesRenderer::RenderJellyTopgrowthMesh(const Ref<Mesh>& mesh, const Place& place) const {
  Place above = place;
  above.position.z += Depth::TopgrowthOffset;
  Draw(mesh, m_TopgrowthMaterial, above);
}

// A mesh from the pool still has its last shapes, look and sort, so the borrower sets them before
// drawing.
std::unique_ptr<JellyBlendMesh> JelliesRenderer::AcquireBlendMesh() {
  if (blendMeshPool_.empty()) return std::make_unique<JellyBlendMesh>();
  std::unique_ptr<JellyBlendMesh> mesh = std::move(blendMeshPool_.back());
  blendMeshPool_.pop_back();
  return mesh;
}

void RepeatTimeMotor::Tick() {
  // The remainder is taken as a double; a float would lose the fine steps once the time has grown
  // large.
  const float now = static_cast<float>(std::fmod(Time::Now(), 3600.0));
  PropertyBlock& all = GlobalProperties();
  all.SetFloat("_RepeatTime", Repeat(now, 1));
  all.SetFloat("_RepeatTime01", Repeat(now * 0.1f, 1));
  all.SetFloat("_RepeatTimeSkyQuad", Repeat(now * 0.033f, 1));
  all.SetFloat("_RepeatTime2", Repeat(now * 0.5f, 1));
  all.SetFloat("_RepeatTimePI", Repeat(now, 2 * kPi));
}

}  // namespace Jiggum
