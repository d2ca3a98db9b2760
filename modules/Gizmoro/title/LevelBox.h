#pragma once
// A box under a balloon. Its lid lifts under the finger; whoever lives in it jumps up when the finger lets
// go.
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace Gizmoro {

class LevelBox : public engine::Component,
                 public engine::IPointerDownHandler,
                 public engine::IPointerExitHandler,
                 public engine::IPointerClickHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent&) override { held_ = false; }
  void OnPointerClick(engine::PointerEvent& event) override;

 private:
  engine::Ref<engine::SceneObject> hanging, lid, inside;
  engine::Vector3 lidRest_, insideRest_;
  float open_ = 0, up_ = 0, time_ = 0;  // up_: seconds for which it stays open by itself
  bool held_ = false;
};

}  // namespace Gizmoro
