#pragma once
// Keeps a canvas's panel clear of the screen's notches.
#include "engine/core/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace MirelUI {

class SafeAreaCanvasResizer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { ResizeRootToSafeArea(); }
  void ResizeRootToSafeArea();
  void ResetRootToNotUseSafeArea();      // back to the anchors that it had at first
  engine::Ref<engine::Canvas> Canvas();  // the one on the object or above it

 private:
  void Initialize();
  engine::Ref<engine::RectTransform> m_RootRectTransform;
  engine::Ref<engine::Canvas> m_Canvas;
  engine::Vector2 StartingAnchorMin, StartingAnchorMax;
  bool m_IsInitialized = false;
};

}  // namespace MirelUI
