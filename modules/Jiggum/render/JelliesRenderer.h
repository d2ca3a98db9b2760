#pragma once
// Draws the meshes of jellies, each kind in its own material, and lends meshes that turn from one shape into
// another.
#include <memory>

#include "engine/render/Material.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/render/JellyMeshLibrary.h"

namespace Jiggum {

// Where things lie. Less is nearer.
struct Depth {
  static constexpr float BackgroundObject = 2, CharacterStart = 0.4f, JellyStart = 0,
                         TopgrowthOffset = -0.05f, JellyEyeStart = -0.3f, ForgroundObject = -0.4f,
                         MovingJellyStart = -0.8f, MovingObject = -4, JellyBeforeInventory = -3;
};

// Things that overlap each other while they move share a layer, and each gets a depth of its own in it.
class RenderLayer {
 public:
  int Counter = 0;     // who uses it, kept by them
  float GetZOffset();  // 0 to 1, another one for each who asks in a frame

 private:
  int64_t lastFrame_ = -1;
  int nextNumber_ = 0;
};

class RenderLayerManager {
 public:
  static inline RenderLayer JellyLayer, DoorPopupLayer, MovingPlatformLayer;
  static void Init() { JellyLayer = DoorPopupLayer = MovingPlatformLayer = {}; }
};

// On its way from shape A to shape B. Either may be moved and scaled about the cell's middle.
class JellyBlendMesh {
 public:
  JellyBlendMesh();
  void SetBlendMeshes(const BlendMeshInstance& a, const BlendMeshInstance& b,
                      engine::Vector2 translation = {}, engine::Vector2 scale = {1, 1});
  void SetBlendMeshesTo(const BlendMeshInstance& a, const BlendMeshInstance& b, float scale);
  void SetJelly(const Jelly& jelly);
  const engine::Ref<engine::Mesh>& Blend(float progress);
  JellyRenderType CurrentRenderType = JellyRenderType::NORMAL;
  int CurrentSort = 0;

 private:
  engine::Ref<engine::Mesh> mesh_;
  std::vector<engine::Vector2> from_, to_;
  std::vector<float> fromLight_, toLight_;
};

class JelliesRenderer : public engine::Object {
 public:
  void Fields(engine::FieldVisitor& f) override;
  struct Place {
    engine::Vector3 position;
    engine::Vector2 scale{1, 1};
    int layer = 0;
    int sort = 0;  // higher ones over lower ones of the same depth
  };
  void RenderJellyMesh(JellyRenderType renderType, const engine::Ref<engine::Mesh>& mesh,
                       const Place& place) const;
  void RenderJellyTopgrowthMesh(const engine::Ref<engine::Mesh>& mesh, const Place& place) const;

  std::unique_ptr<JellyBlendMesh> AcquireBlendMesh();
  void ReleaseBlendMesh(std::unique_ptr<JellyBlendMesh> mesh) { blendMeshPool_.push_back(std::move(mesh)); }

 private:
  std::vector<engine::Ref<engine::Material>> m_Materials;  // one a render type, in their order
  engine::Ref<engine::Material> m_TopgrowthMaterial;
  std::vector<std::unique_ptr<JellyBlendMesh>> blendMeshPool_;
};

// Times that return to their beginning, for the shaders.
class RepeatTimeMotor : public SubComponent {
 public:
  void Tick() override;
};

}  // namespace Jiggum
