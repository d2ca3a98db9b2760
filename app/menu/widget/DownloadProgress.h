#pragma once
// The two icons that draw themselves: a ring whose brightness travels round while a download waits, and an
// arc that grows with its progress.
#include <vector>

#include "app/menu/widget/MenuModuleWidgetIcon.h"
#include "engine/core/Event.h"
#include "framework/parents/screens/widgets/SegmentSpinner.h"

namespace engine {
class LineRenderer;
class Sprite;
}  // namespace engine

namespace VornaletBundle {

class DownloadSpinner : public MirelStore::SegmentSpinner, public IWidgetIconDrawing {
 public:
  DownloadSpinner() : SegmentSpinner(0.45f, 1) {}
  void Fields(engine::FieldVisitor& f) override;
  void SetAlpha(float alpha) override;

 protected:
  void AddSegment(engine::SceneObject& segment) override;
  void SetSegmentAlpha(int segment, float alpha) override;

 private:
  engine::Ref<engine::Sprite> m_SegmentSprite;
  std::vector<engine::Ref<engine::SpriteRenderer>> m_SegmentRenderers;
};

class DownloadRadialProgressBar : public engine::Component, public IWidgetIconDrawing {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Starts again from 0.
  void SetUpdateProgress(engine::Delegate<float()> progress);
  void OnFrame() override;
  void SetAlpha(float alpha) override;

 private:
  engine::LineRenderer& Line();
  engine::Delegate<float()> m_UpdateProgress;
  engine::Ref<engine::LineRenderer> m_LineRenderer;
  float m_Radius = 0.35f, m_StartAngleInDegrees = 90, m_Progress = 0;
  int m_LineSegments = 40;
};

}  // namespace VornaletBundle
