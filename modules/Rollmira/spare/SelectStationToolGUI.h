#pragma once
// For a thing at a station that leads to another one when it is swiped or tapped.
#include "modules/Rollmira/tools/ToolGUI.h"

namespace Rollmira {

// Leads to a station after one of its motions.
class SelectStationToolGUI final : public ToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void PressOnToolGUI(STTouch* touch) override;
  void OnStationUpdate() override;
  void OnStationEnd() override;
  void Select();

 private:
  bool Activates(Motion motion) const;
  Motion MotionOf(const STTouch& touch) const;
  std::vector<Motion> activationMotions;
  StationType selectedStation = StationType::None;
  engine::Ref<STTouch> touch_;
};

}  // namespace Rollmira
