#pragma once
// Turns the particles of one system into triangles, as one camera sees them: particles in the first submesh,
// their trails in the second.
#include "engine/particles/ParticleSystem.h"

namespace engine {

class ParticleMesh {
 public:
  // Vertices lie around the origin: draw them there.
  ParticleMesh(const ParticleSystem& system, const Camera& camera, const Vector3& origin, Mesh& mesh);
  void Build();

 private:
  void AddFlat(const Particle& particle);
  void AddMesh(const Particle& particle);
  void AddTrail(const Particle& particle);
  Rect FrameOf(const Particle& particle) const;
  Vector3 Place(const Vector3& position) const;
  uint32_t AddVertex(const Vector3& position, const Vector3& normal, Vector2 uv, Color32 color);

  const ParticleSystem& system_;
  const ParticleSystem::Step step_;
  const Vector3 origin_;
  Vector3 right_, up_, towards_;  // of the camera
  Mesh& mesh_;
};

}  // namespace engine
