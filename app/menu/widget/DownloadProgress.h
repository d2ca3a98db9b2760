#pragma once
// The two icons that draw themselves: a ring whose brightness travels round while a download waits, and an
// arc that grows with its progress.
#include <vector>

#include "app/menu/widget/MenuModuleWidgetIcon.h"
#include "engine/core/Event.h"

namespace engine {
class LineRenderer;
class Sprite;
}  // namespace engine

namespace VornaletBundle {

class DownloadSpinner : public engine::Component, public IWidgetIconDrawing {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void SetAlpha(float alpha) override;

 private:
  void ApplyBrightness();
  engine::Ref<engine::Sprite> m_SegmentSprite;
  int m_SegmentsCount = 12;
  float m_Radius = 0.45f, m_SegmentScale = 1, m_SegmentMinAlpha = 0.3f, m_SegmentMaxAlpha = 1;
  float m_UpdateDelay = 0.05f, m_TimeSinceLastUpdate = 0, m_GlobalAlpha = 0;
  int m_FirstHighlightedSegmentIndex = 0;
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
