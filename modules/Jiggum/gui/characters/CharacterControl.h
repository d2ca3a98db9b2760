/*
 * Declares the shared base of the controls and its two kinds. A derived class says where it
 * belongs and what a press does; the base calls these hooks from Tick and glides towards
 * targetPosition_, which a derived class may also change.
 */
#pragma once
// What leads the chosen character: an arrow at each side, and a button for what it can do where it is.
#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

// The character is a plain pointer that this class never deletes, and it may be null, which the
// hooks test before use.
class CharacterControl : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  // Places depend on the screen's shape, so they are worked out anew and taken without a glide.
  void OnAspectRatioChange() override { SetActiveImmediate(active_, true); }

  void SetActive(bool active) { SetActiveImmediate(active, false); }
  void SetCharacterController(JCharacterController* character) { character_ = character; }

 protected:
  using Sound = JelliesAudioHubGame::Effect JelliesAudioHubGame::*;
  // Has to work for both states. It is asked again at every change of state or aspect ratio, not
  // on each tick.
  virtual engine::Vector2 PlaceFor(bool active) const = 0;
  virtual void OnButtonDown() = 0;
  virtual void OnButtonUp() = 0;
  virtual void OnButtonHeld(engine::Vector2 position, double touchTime) = 0;
  float ActiveOffset = 0, InactiveOffset = 3;  // from its edge of the screen
  JCharacterController* character_ = nullptr;
  engine::Vector2 targetPosition_;
  // Written by the derived class and applied in every Tick, so whoever sets it must also set it
  // back to 0.
  float wiggle_ = 0;  // degrees

 private:
  void SetActiveImmediate(bool active, bool immediate);
  bool IsTouchedBy(const TiTouch& touch);
  // Handed to the pan gesture as its offset function.
  engine::Vector2 Target() { return targetPosition_; }
  static engine::Vector2 PointOf(const TiTouch& touch);
  engine::Ref<engine::SceneObject> PressedButton, NormalButton;
  engine::Curve sizeCurve;  // by the screen's width over its height
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::shared_ptr<PanGesture> pan_;
  bool active_ = false;
};

// Repeats ActionType for as long as it is held. Its Align picks both the screen edge and the notch
// offset.
class CharacterDirectionControl : public CharacterControl {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  engine::Vector2 PlaceFor(bool active) const override;
  void OnButtonDown() override { JelliesAudioHubGame::Play(&JelliesAudioHubGame::MoveButtonDown); }
  void OnButtonUp() override;
  void OnButtonHeld(engine::Vector2 position, double touchTime) override;
  CharacterActionType ActionType = CharacterActionType::MoveLeft;
  HorizontalAlignment Align = HorizontalAlignment::Left;
  float YOffset = -1.6f, clickTimer_ = 0;
};

// It follows the finger to the side.
class CharacterAbilityControl : public CharacterControl {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  engine::Vector2 PlaceFor(bool active) const override;
  void OnButtonDown() override;
  void OnButtonUp() override;
  void OnButtonHeld(engine::Vector2 position, double touchTime) override;
  // Limits for the target's x while a finger leads the button.
  float MinX = -3, MaxX = 3;
  // The action of the current press, or None between presses.
  CharacterActionType selectedContextualAction_ = CharacterActionType::None;
};

}  // namespace Jiggum
