#pragma once
// A band along given points.
#include "engine/render/Renderer.h"
#include "engine/render/Ribbon.h"

namespace engine {

class LineRenderer : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;

  int PositionCount() const { return static_cast<int>(m_Positions.size()); }
  void SetPositionCount(int count) { m_Positions.resize(static_cast<size_t>(std::max(0, count))); }
  Vector3 GetPosition(int index) const;                  // zero when there is none
  void SetPosition(int index, const Vector3& position);  // beyond the count: does nothing
  const std::vector<Vector3>& Positions() const { return m_Positions; }
  void SetPositions(std::vector<Vector3> positions) { m_Positions = std::move(positions); }

  RibbonStyle& Style() { return m_Style; }
  bool IsLoop() const { return m_Loop; }
  void SetLoop(bool loop) { m_Loop = loop; }
  bool UsesWorldSpace() const { return m_UseWorldSpace; }
  void SetUseWorldSpace(bool use) { m_UseWorldSpace = use; }  // else the points are in the object's own space

  Bounds WorldBounds() const override;
  void Submit(DrawList& list, const Camera& camera) override;

 private:
  Matrix4 Place() const;
  std::vector<Vector3> m_Positions;
  RibbonStyle m_Style;
  bool m_Loop = false, m_UseWorldSpace = true;
  Ref<Mesh> mesh_;
};

}  // namespace engine
