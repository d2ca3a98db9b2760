#pragma once
// What is drawn in front gets touches first: an area's priority follows the rank of its layer.
#include "framework/base/scenes/Layer.h"
#include "framework/play/touch/TouchArea.h"

namespace MirelTouch {

class LayerRankedTouchPriority : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnDepthChange(MirelCore::Layer* layer);
  MirelCore::Layer* Layer();  // the nearest one
  engine::Ref<MirelCore::Layer> m_Layer;
  engine::Ref<TouchArea> m_TouchArea;
  engine::Listening heard_;
};

}  // namespace MirelTouch
