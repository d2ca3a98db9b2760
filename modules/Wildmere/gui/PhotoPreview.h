#pragma once
// The photo that was taken comes up like a card, until somebody taps the screen.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "modules/Wildmere/gui/Button.h"
#include "modules/Wildmere/gui/GuiElement.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class PhotoPreview final : public Toolkit::SingleBehaviour<PhotoPreview> {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Show();
  void Hide();
  void EnableBackground() { Background->Enable(); }
  engine::Ref<engine::SceneObject> photoIndicator;  // where the card comes to rest

 private:
  bool FadeIn(float progress);
  bool FadeOut(float progress);
  void SetBackgroundAlpha(float alpha) const;
  engine::Routine FinishShowing();
  engine::Routine FinishHiding();
  engine::Ref<engine::SceneObject> Preview;
  engine::Ref<Button> Background;  // dims what is behind
  engine::Curve BackgroundFadeInCurve = engine::Curve::Ease(0, 1),
                BackgroundFadeOutCurve = engine::Curve::Ease(1, 0);
  float PreviewDuration = 1.5f, MaxBackgroundAlpha = 0.5f;
  engine::Ref<engine::Camera> guiCam_;
  Quaternion targetRot_, baseRot_;
  float camVertical_ = 5, previewTime_ = 0, direction_ = 0;
  bool finishedAnimation_ = true;
};

// The frame that the child looks through: four corners and a mark in the middle.
class CameraToolIndicator final : public Toolkit::SingleBehaviour<CameraToolIndicator> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  engine::Ref<GuiElement> TopLeftFrame, TopRightFrame, BottomLeftFrame, BottomRightFrame, MiddleIndicator;
};

}  // namespace Wildmere
