#pragma once
// A frame to look through; a tap takes a photo of whoever is in it.
#include "modules/Wildmere/tools/NatureTool.h"

namespace Wildmere {

class Button;

class CameraTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Selected(bool selectedByUser) override;
  void Unselected() override;
  void OnFrame() override;
  void AllowNextShot() { lockFlag_ = false; }

 private:
  void ShowIndicator(bool show);
  engine::Routine Capture();
  engine::Ref<engine::SceneObject> FindTarget() const;
  engine::Ref<engine::SceneObject> Indicator;  // template, with a button
  uint32_t AnimalMask = 1;
  engine::Ref<Button> cameraIndicator_;
  bool lockFlag_ = false;  // until the photo is put away
};

}  // namespace Wildmere
