#pragma once
// A band between two points, lying flat; its picture runs along it. It owns an object of its own.
#include "engine/render/Renderer.h"

namespace Rollmira {

class LineGUI {
 public:
  using Vector3 = engine::Vector3;
  explicit LineGUI(const engine::Ref<engine::Material>& material, engine::SceneObject* parent = nullptr);
  ~LineGUI();
  LineGUI(const LineGUI&) = delete;
  LineGUI& operator=(const LineGUI&) = delete;

  void UpdateLine(const Vector3& start, const Vector3& end, float lineStartWidth, float lineEndWidth,
                  float uvOffset);
  void UpdateAlpha(float alpha);
  void UpdateColor(const engine::Color32& start, const engine::Color32& end);
  // With resetVertices nothing of the old line is seen when it comes back.
  void EnableRenderer(bool enable, bool resetVertices);
  bool IsEnabled() const { return renderer_->Enabled(); }

  float startWidth = 0.1f, endWidth = 0.1f, uvMultiplier = 20;

 private:
  engine::Ref<engine::SceneObject> object_;
  engine::Ref<engine::MeshRenderer> renderer_;
  engine::Ref<engine::Mesh> mesh_;
};

}  // namespace Rollmira
