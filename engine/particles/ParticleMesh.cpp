/*
 * Rebuilds a particle system's triangles for a camera and hands them to the draw list. Submit
 * creates a ParticleMesh, whose Build clears the system's mesh and fills it from the living
 * particles and from the trails of those that are gone. Vertices are stored relative to the
 * owner's position, and the matrix of the draw item puts that position back, so both must use the
 * same origin. Particles and trails land in separate submeshes, each of which is drawn only if it
 * has triangles.
 */
#include "engine/particles/ParticleMesh.h"

#include <algorithm>

#include "engine/render/Camera.h"

namespace engine {

ParticleMesh::ParticleMesh(const ParticleSystem& system, const Camera& camera, const Vector3& origin,
                           Mesh& mesh)
    : system_(system), step_(system.MakeStep(0)), origin_(origin), mesh_(mesh) {
  // Leads from the camera's space back to the world, which gives the camera's axes as world
  // directions for turning flat particles towards it.
  Matrix4 fromView = camera.ViewMatrix().Inverse();
  right_ = fromView.Direction({1, 0, 0});
  up_ = fromView.Direction({0, 1, 0});
  towards_ = fromView.Direction({0, 0, 1});
}

void ParticleMesh::Build() {
  mesh_.Clear();
  // Both submeshes must exist even when empty, as the code here and in Submit reaches them by
  // index.
  mesh_.triangles.resize(2);
  for (const Particle& particle : system_.particles_) {
    if (system_.look.look == ParticleLook::kMesh)
      AddMesh(particle);
    else if (system_.look.look != ParticleLook::kNone)
      AddFlat(particle);
    // Runs for every look, so a system that shows no particles can still show their trails.
    AddTrail(particle);
  }
  for (const Particle& particle : system_.gone_) AddTrail(particle);
  mesh_.Changed();
}

Vector3 ParticleMesh::Place(const Vector3& position) const {
  return (step_.local ? step_.toWorld.Point(position) : position) - origin_;
}

// Adds to all four arrays together, so that one index fits them all, and returns that index.
uint32_t ParticleMesh::AddVertex(const Vector3& position, const Vector3& normal, Vector2 uv, Color32 color) {
  mesh_.positions.push_back(position);
  mesh_.normals.push_back(normal);
  mesh_.uv.push_back(uv);
  mesh_.colors.push_back(color);
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}

// The part of the picture that it shows now.
Rect ParticleMesh::FrameOf(const Particle& particle) const {
  const TextureSheetModule& sheet = system_.textureSheet;
  if (!sheet.enabled) return {0, 0, 1, 1};
  int columns = std::max(sheet.tilesX, 1), rows = std::max(sheet.tilesY, 1);
  int count = sheet.sprites.empty() ? columns * rows : static_cast<int>(sheet.sprites.size());
  float at = system_.Value(sheet.frameOverTime, particle, 11) * sheet.cycles;
  // A whole number from 1 up shows the last frame, where Repeat would fall back to the first. With
  // 8 frames, 0.5 gives frame 4, and 1 gives 8, which is capped to 7.
  int frame = std::min(FloorToInt((at >= 1 && at == std::floor(at) ? 1 : Repeat(at, 1)) * count), count - 1);
  if (!sheet.sprites.empty()) return sheet.sprites[frame] ? sheet.sprites[frame]->Uv() : Rect{0, 0, 1, 1};
  float width = 1.0f / columns, height = 1.0f / rows;
  // Frames are counted from the top row while v grows upwards. In a sheet of 4 by 2, frame 4 is
  // column 0 of the second row: u 0, v 1 - 2 * 0.5 = 0.
  return {frame % columns * width, 1 - (frame / columns + 1) * height, width, height};
}

void ParticleMesh::AddFlat(const Particle& particle) {
  const LookModule& look = system_.look;
  const float size = system_.SizeOf(particle) * step_.scale;
  if (size <= 0) return;
  Vector3 x = right_ * size, y = up_ * size, center = Place(particle.position);
  if (look.look == ParticleLook::kStretched) {
    Vector3 velocity = step_.local ? step_.toWorld.Direction(particle.velocity) : particle.velocity;
    // Only the movement across the picture stretches the particle; the part towards or away from
    // the camera is left out.
    Vector3 way = ProjectOnPlane(velocity, towards_);
    float length = size * look.lengthScale + way.Length() * look.speedScale;
    // A particle without visible movement has no direction to stretch along and keeps the plain
    // square.
    if (way.Normalized().SqrLength() > 0) {
      y = way.Normalized() * length;
      // The minus keeps the corners in the same order as for other looks: with movement straight
      // up, the cross product points left, and the sign turns it to the right.
      x = Cross(towards_, way.Normalized()) * -size;
    }
  } else {
    float turn = particle.rotation * kDegToRad, c = std::cos(turn), s = std::sin(turn);
    // Kept apart from x because the next line still needs the old one. At 90 degrees x becomes the
    // old y, and y the old x reversed.
    Vector3 turned = x * c + y * s;
    y = y * c - x * s;
    x = turned;
  }
  center += x * look.pivot.x + y * look.pivot.y;
  const Rect uv = FrameOf(particle);
  const Color32 color = system_.ColorOf(particle);
  uint32_t first = 0;
  for (int corner = 0; corner < 4; ++corner) {
    // Bit 0 of the corner is right and bit 1 is top, so 0 to 3 are bottom left, bottom right, top
    // left and top right. The indices below rely on this order.
    float right = corner & 1, top = corner >> 1;
    uint32_t vertex = AddVertex(center + x * (right - 0.5f) + y * (top - 0.5f), towards_,
                                {uv.x + uv.width * right, uv.y + uv.height * top}, color);
    if (corner == 0) first = vertex;
  }
  for (uint32_t index : {0, 2, 1, 1, 2, 3}) mesh_.triangles[0].push_back(first + index);
}

void ParticleMesh::AddMesh(const Particle& particle) {
  const LookModule& look = system_.look;
  if (look.meshes.empty()) return;
  int choice = static_cast<int>(system_.Draw(particle, 12) * look.meshes.size());
  // The cap covers a draw of exactly 1, which would point past the last mesh.
  const Mesh* shape = look.meshes[std::min(choice, static_cast<int>(look.meshes.size()) - 1)].Get();
  if (!shape) return;
  Vector3 axis(0, 0, 1);
  if (look.tumble)
    axis = Quaternion::Euler(360 * system_.Draw(particle, 13), 360 * system_.Draw(particle, 14), 0) * axis;
  Quaternion turn = system_.Owner().Rotation() * Quaternion::AngleAxis(particle.rotation, axis);
  const float size = system_.SizeOf(particle) * step_.scale;
  const Matrix4 place = Matrix4::Compose(Place(particle.position), turn, {size, size, size});
  const Color color = system_.ColorOf(particle);
  const size_t count = shape->positions.size();
  // Taken before any vertex is added, since the shape's own indices count from 0 and have to be
  // moved up by this much.
  const uint32_t first = static_cast<uint32_t>(mesh_.positions.size());
  // Normals, uv and colours are used only when there is one for each position. Otherwise the
  // normal faces the camera, the uv is zero and the particle's colour stands alone. The size is
  // the same along all axes, so turning the normals is enough.
  for (size_t i = 0; i < count; ++i)
    AddVertex(place.Point(shape->positions[i]),
              shape->normals.size() == count ? turn * shape->normals[i] : towards_,
              shape->uv.size() == count ? shape->uv[i] : Vector2(),
              shape->colors.size() == count ? Color32(Color(shape->colors[i]) * color) : Color32(color));
  // All submeshes of the shape go into the one for particles, and are therefore drawn with one
  // material.
  for (const std::vector<uint32_t>& triangles : shape->triangles)
    for (uint32_t index : triangles) mesh_.triangles[0].push_back(first + index);
}

// A band from the particle back along its way.
void ParticleMesh::AddTrail(const Particle& particle) {
  const TrailModule& trails = system_.trails;
  if (!trails.enabled || particle.trail.empty()) return;
  std::vector<Vector3> way;
  // The band starts at the particle itself while it lives; for one that is gone, only the recorded
  // points remain.
  if (particle.remainingLifetime > 0) way.push_back(Place(particle.position));
  for (size_t i = particle.trail.size(); i-- > 0;)
    if (Vector3 point = Place(particle.trail[i].position); way.empty() || !(point == way.back()))
      way.push_back(point);
  if (way.size() < 2) return;
  const float size = system_.SizeOf(particle) * step_.scale;
  const Color tint = trails.inheritParticleColor ? system_.ColorOf(particle) : Color::White();
  for (size_t i = 0; i < way.size(); ++i) {
    float along = static_cast<float>(i) / (way.size() - 1);
    // From the point before to the point after, so the band bends evenly. At either end the point
    // itself stands in for the missing neighbour.
    Vector3 direction = way[std::min(i + 1, way.size() - 1)] - way[i == 0 ? 0 : i - 1];
    Vector3 side =
        Cross(direction, towards_).Normalized() * (size / 2 * trails.widthOverTrail.Evaluate(along, 1));
    Color32 color = trails.colorOverTrail.Evaluate(along, 1) * tint;
    uint32_t left = AddVertex(way[i] - side, towards_, {along, 0}, color);
    AddVertex(way[i] + side, towards_, {along, 1}, color);
    if (i > 0)
      for (uint32_t index : {0, 1, 2, 2, 1, 3}) mesh_.triangles[1].push_back(left - 2 + index);
  }
}

// --- The system as a renderer

// A soft dot.
Ref<Material> ParticleSystem::DefaultMaterial() const {
  // Made on first use and kept until the program ends, shared by all systems that have no material
  // of their own.
  static Ref<Material>& material = *[] {
    constexpr int kSize = 32;
    auto dot = MakeAsset<Texture>(kSize, kSize, Color32(255, 255, 255, 0));
    for (int y = 0; y < kSize; ++y)
      for (int x = 0; x < kSize; ++x) {
        // Measured from the middle of the pixel: 0 at the centre of the picture and 1 at a
        // distance of 16 pixels, where the dot has faded out.
        float away = Distance(Vector2(x + 0.5f, y + 0.5f), {kSize / 2.0f, kSize / 2.0f}) / (kSize / 2.0f);
        dot->SetPixel(x, y, Color(1, 1, 1, SmoothStep(1, 0, away)));
      }
    dot->Apply();
    auto* made = new Ref<Material>(MakeAsset<Material>("Flat"));
    (*made)->SetMainTexture(dot);
    return made;
  }();
  return material;
}

void ParticleSystem::Submit(DrawList& list, const Camera& camera) {
  if (particles_.empty() && gone_.empty()) return;
  if (!mesh_) mesh_ = MakeAsset<Mesh>();
  DrawItem item;
  item.matrix = Matrix4::Translate(Owner().Position());
  ParticleMesh(*this, camera, Owner().Position(), *mesh_).Build();
  item.order = m_SortingOrder;
  item.mesh = mesh_;
  item.block = block_;
  item.source = this;
  // A draw item carries one texture, so the first sprite's stands for all frames; FrameOf only
  // picks the part of it.
  if (textureSheet.enabled && !textureSheet.sprites.empty() && textureSheet.sprites[0])
    item.texture = textureSheet.sprites[0]->texture;
  Ref<Material> material = SharedMaterial(0) ? SharedMaterial(0) : DefaultMaterial();
  for (int submesh : {1, 0}) {  // the trails behind
    if (mesh_->triangles[submesh].empty()) continue;
    item.submesh = submesh;
    // Trails take the second material if there is one, and otherwise share that of the particles.
    item.material = submesh == 1 && SharedMaterial(1) ? SharedMaterial(1) : material;
    list.Add(item);
  }
}

}  // namespace engine
