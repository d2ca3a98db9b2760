#pragma once
// Controls to press.
#include "engine/core/Fields.h"
#include "modules/Gizmoro/gui/HUDModuleBase.h"

namespace Gizmoro {

class HUDButton : public HUDModuleBase {
 public:
  void OnFrame() override;

 protected:
  void FingerDown(engine::Vector2) override;
  void FingerUp() override { Press(false); }
  void LetGo() override { Press(false); }
  virtual void Press(bool pressed) { targetCharacter->ButtonPressed(pressed); }
};

class HUDSecondButton : public HUDButton {
 protected:
  void Press(bool pressed) override { targetCharacter->SecondButtonPressed(pressed, isDisabled_); }
};

// Two states, each a side of a plate that turns over. Until it has, it takes no tap.
class HUDBlockSwitch : public HUDButton {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("switchRotate", switchRotate), f("on", on), f("off", off);
  }
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

 protected:
  void FingerDown(engine::Vector2) override {}
  void FingerUp() override;
  void Press(bool) override {}

 private:
  float Target() const { return isActive_ ? 0 : 180; }
  void Turn(float angle);
  engine::Ref<engine::SceneObject> switchRotate, on, off;
  float angle_ = 0;
  bool isActive_ = true;
};

}  // namespace Gizmoro
