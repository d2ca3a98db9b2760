#pragma once
#include <vector>

#include "framework/parents/screens/widgets/SegmentSpinner.h"

namespace MirelStore {

// On a canvas. Without a mesh the segments are round.
class CircularLoadingSpinner : public SegmentSpinner {
 public:
  CircularLoadingSpinner() : SegmentSpinner(45, 1.6f) {}
  void Fields(engine::FieldVisitor& f) override;

 protected:
  void AddSegment(engine::SceneObject& segment) override;
  void SetSegmentAlpha(int segment, float alpha) override;

 private:
  engine::Ref<engine::Mesh> m_SegmentMesh;
  int m_PixelsPerUnit = 100;
  engine::Color m_Color{1, 1, 1, 1};
  std::vector<engine::Ref<engine::Graphic>> m_Segments;
};

}  // namespace MirelStore
