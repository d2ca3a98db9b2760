#pragma once
// A ring of segments whose brightness travels round: something is loading. Who draws the segments differs.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class Graphic;
class Mesh;
}  // namespace engine

namespace MirelStore {

class SegmentSpinner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { CreateSpinner(); }
  void OnEnable() override { UpdateAlpha(); }
  void OnFrame() override;
  void SetAlpha(float alpha) { m_GlobalAlpha = alpha; }  // shows with the next step
  void UpdateSpinner();                                  // the next step

 protected:
  SegmentSpinner(float radius, float segmentScale) : m_Radius(radius), m_SegmentScale(segmentScale) {}
  virtual void AddSegment(engine::SceneObject& segment) = 0;
  virtual void SetSegmentAlpha(int segment, float alpha) = 0;
  void UpdateAlpha();
  float m_GlobalAlpha = 0;

 private:
  void CreateSpinner();
  int m_SegmentsCount = 12;
  float m_Radius, m_SegmentScale, m_SegmentMinAlpha = 0.3f, m_SegmentMaxAlpha = 1;
  float m_UpdateDelay = 0.05f, m_TimeSinceLastUpdate = 0;
  int m_FirstHighlightedSegmentIndex = 0;
  bool m_HasSegments = false;
};

}  // namespace MirelStore
