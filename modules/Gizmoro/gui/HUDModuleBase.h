#pragma once
// A control of the machine that is driven. One finger at a time holds it.
#include "engine/ui/PointerEvent.h"
#include "modules/Gizmoro/characters/Character.h"

namespace Gizmoro {

class HUDModuleBase : public engine::Component,
                      public engine::IPointerDownHandler,
                      public engine::IPointerUpHandler,
                      public engine::IInitializePotentialDragHandler,
                      public engine::IDragHandler {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnInitializePotentialDrag(engine::PointerEvent& event) override { event.useDragThreshold = false; }
  void OnDrag(engine::PointerEvent& event) override;
  void OnDisable() override;

  void ShowHUD();
  void HideHUD();
  void HideAndDie();
  bool IsHeld() const { return finger_ >= 0; }

  engine::Ref<Character> targetCharacter;
  float timeOfUsage = 0;  // the tutorial waits until it is 3

 protected:
  virtual void FingerDown(engine::Vector2 /*position*/) {}
  virtual void FingerMove(engine::Vector2 /*position*/, engine::Vector2 /*way*/) {}
  virtual void FingerUp() {}
  virtual void LetGo() {}                                      // of the machine: the control goes away
  engine::Vector2 FromCenter(engine::Vector2 position) const;  // in the canvas's units
  bool isDisabled_ = false;

 private:
  int finger_ = -1;
};

}  // namespace Gizmoro
