#pragma once
// A band along given points.
#include "engine/render/Renderer.h"
#include "engine/render/Ribbon.h"

namespace engine {

class LineRenderer : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;

  const std::vector<Vector3>& Positions() const { return m_Positions; }
  void SetPositions(std::vector<Vector3> positions) { m_Positions = std::move(positions); }

  RibbonStyle& Style() { return m_Style; }
  bool IsLoop() const { return m_Loop; }
  void SetLoop(bool loop) { m_Loop = loop; }

  Bounds WorldBounds() const override;
  void Submit(DrawList& list, const Camera& camera) override;

 private:
  Matrix4 Place() const;
  std::vector<Vector3> m_Positions;
  RibbonStyle m_Style;
  bool m_Loop = false;
  bool m_UseWorldSpace = true;  // else the points are in the object's own space
  Ref<Mesh> mesh_;
};

}  // namespace engine
