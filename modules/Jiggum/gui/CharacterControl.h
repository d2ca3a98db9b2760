#pragma once
// A button that leads the selected character for as long as a finger holds it. Without an action of its own
// it does what the character can do where it stands.
#include "engine/ui/PointerEvent.h"
#include "modules/Jiggum/characters/JCharacter.h"

namespace Jiggum {

class CharacterControl : public engine::Component,
                         public engine::IPointerDownHandler,
                         public engine::IPointerUpHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent&) override { held_ = false; }
  void OnDisable() override { held_ = false; }
  bool IsHeld() const { return held_; }
  double TouchTime() const { return touchTime_; }
  CharacterActionType ActionType() const { return m_ActionType; }

 private:
  CharacterActionType m_ActionType = CharacterActionType::None;
  bool held_ = false;
  double touchTime_ = 0;
};

}  // namespace Jiggum
