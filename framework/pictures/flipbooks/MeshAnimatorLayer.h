#pragma once
// Where an animator shows one layer of its animation: drawn in the scene, or on a canvas.
#include <string>

#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"
#include "framework/pictures/canvas/MeshGraphic.h"

namespace engine {
class MeshRenderer;
}

namespace MirelMesh {

class AbstractMeshAnimatorLayer : public engine::Component {
 public:
  virtual bool IsVisible() = 0;
  virtual engine::Bounds Bounds() = 0;
  virtual void ApplyMesh(const engine::Ref<engine::Mesh>& mesh) = 0;
  virtual void ApplyTexture(const engine::Ref<engine::Texture>& texture) = 0;

  static std::string IndexToName(int index);        // "L0012"; empty below 0
  static int NameToIndex(const std::string& name);  // -1 when it is no such name
};

class MeshAnimatorLayer : public AbstractMeshAnimatorLayer {
 public:
  bool IsVisible() override;
  engine::Bounds Bounds() override;
  void ApplyMesh(const engine::Ref<engine::Mesh>& mesh) override;
  // Only where the renderer was given no material of its own.
  void ApplyTexture(const engine::Ref<engine::Texture>& texture) override;
  engine::MeshRenderer& Renderer();

 private:
  engine::Ref<engine::MeshRenderer> m_Renderer;
};

class MeshAnimatorCanvasLayer : public AbstractMeshAnimatorLayer {
 public:
  bool IsVisible() override { return Owner().ActiveSelf(); }
  engine::Bounds Bounds() override;
  void ApplyMesh(const engine::Ref<engine::Mesh>& mesh) override { Graphic().SetMesh(mesh); }
  void ApplyTexture(const engine::Ref<engine::Texture>& texture) override { Graphic().SetTexture(texture); }
  MirelUI::MeshGraphic& Graphic();

 private:
  engine::Ref<MirelUI::MeshGraphic> m_Renderer;
};

}  // namespace MirelMesh
