/*
 * Declares the row, the buttons in it and the toggle that opens it. The row holds references to
 * the others and passes them their state with a delay, while each button keeps its own target
 * height and moves itself.
 */
#pragma once
// A button that opens a row of the three who live here. Who is chosen in it is led from then on, and called
// from the other side if need be.
#include "modules/Jiggum/characters/JCharacter.h"
#include "modules/Jiggum/gui/buttons/GameButtons.h"

namespace Jiggum {

// One character in the row. It accepts touches only while active, within a sphere measured once in
// Setup.
class CharacterBarButton : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetActive(bool active, float delay);

 private:
  bool IsTouchedBy(const TiTouch& touch);
  void Choose();
  JCharacterId m_Character = PEMBIT;
  // Local heights. The inactive one is also where Setup puts the button.
  float ActiveVerticalOffset = 0, InactiveVerticalOffset = 4;
  Sphere sphere_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<ButtonGesture> button_;
  bool active_ = false;
  // delay_ holds seconds left before it starts towards targetY_.
  float delay_ = 0, targetY_ = 0;
};

class CharacterBarToggleButton : public BaseButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void PerformAction() override;
  void SetActive(bool active, float delay);

 private:
  float ActiveVerticalOffset = 0, InactiveVerticalOffset = 4, delay_ = 0, targetY_ = 0;
  // Starts as true, the opposite of the row's active_, since just one of the two is meant to be
  // out.
  bool active_ = true;
};

class CharacterBar : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(hideLerp_); }
  void Setup() override;
  void Tick() override;
  void OnAspectRatioChange() override;

  // Only sets the goal; Tick moves m_Row there, apart from the hiding, which moves the bar itself.
  void Shift(bool left) { shiftsLeft_ = left; }  // makes way for the inventory
  void SetHidden(bool hidden, bool animated) { hideLerp_.SetHidden(hidden, animated); }
  void SetActive(bool active);
  bool IsActive() const { return active_; }

 private:
  bool IsElsewhere(const TiTouch& touch);
  void TakePlaces();
  std::vector<engine::Ref<CharacterBarButton>> BarButtons;
  engine::Ref<CharacterBarToggleButton> ToggleButton;
  engine::Ref<engine::SceneObject> m_Row;
  GuiPositioner Positioner;
  // shift_ is the current offset and eases towards ShiftOffsetX or 0.
  float ShiftOffsetX = -3.2f, shift_ = 0;
  HideLerp hideLerp_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<PassthroughGesture> passthroughGesture_;
  bool active_ = false, shiftsLeft_ = false;
};

}  // namespace Jiggum
