/*
 * Declares press controls that differ mainly in what Press sends to the target character. A finger
 * going down presses, and both FingerUp and LetGo release, so a hold ends either way.
 */
#pragma once
// Controls to press.
#include "engine/core/Fields.h"
#include "modules/Gizmoro/hud/HUDModuleBase.h"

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

// Two states; shows one of two pictures.
class HUDBlockSwitch : public HUDButton {
 public:
  void Fields(engine::FieldVisitor& f) override { f("on", on), f("off", off); }
  void OnStart() override { ShowState(); }

 protected:
  void FingerUp() override;
  // Keeps going down and LetGo from reaching the character: the switch turns in FingerUp, and a
  // press that ends in LetGo leaves it as it was.
  void Press(bool) override {}

 private:
  void ShowState();
  engine::Ref<engine::SceneObject> on, off;
};

}  // namespace Gizmoro
