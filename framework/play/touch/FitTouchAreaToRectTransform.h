#pragma once
// Makes a touch area as large as a rectangle of a canvas.
#include "engine/ui/RectTransform.h"
#include "framework/play/touch/TouchArea.h"

namespace MirelTouch {

class FitTouchAreaToRectTransform : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { UpdateTouchAreaBounds(); }
  void CenterTouchArea();
  void UpdateTouchAreaBounds();  // its middle, too

 private:
  bool FindBoth();
  engine::Ref<TouchArea> m_TouchArea;  // none: those on the same object
  engine::Ref<engine::RectTransform> m_RectTransform;
};

}  // namespace MirelTouch
