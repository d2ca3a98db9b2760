#pragma once
// What the child does to the land with a finger.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/touch/STTouch.h"

namespace Wildmere {

class ToolController;

class NatureTool : public engine::Component {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void OnStart() override;
  virtual void Selected(bool /*selectedByUser*/) {}
  virtual void Unselected() {}
  virtual void Begin(STTouch&) {}
  virtual void BeginDrag(STTouch&) {}  // the finger pulled it off its button
  virtual void Continue(STTouch&) {}
  virtual void End() {}
  virtual void OnLeftOverRelease(STTouch&) {}  // a tap that nobody else wanted
  virtual bool CaptureTouch(STTouch&) { return true; }

 protected:
  static void InteractWithAnimals(const Vector3& worldPos);  // they run away
  engine::Ref<ToolController> toolController;
};

}  // namespace Wildmere
