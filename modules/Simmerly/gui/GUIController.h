#pragma once
// The buttons over the kitchen, and the veil between its scenes.
#include "engine/animation/Curve.h"
#include "modules/Simmerly/game/FadeQuad.h"
#include "modules/Simmerly/gui/GUIButton.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/visit/Visit.h"

namespace Simmerly {

class GUIController : public Toolkit::SingleBehaviour<GUIController> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("fadeScript", fadeScript); }
  void OnStart() override;

  // Nobody can touch anything until the screen is clear again.
  void FadeToBlack(float lerptime, bool switchTrack);
  void FadeToWhite();
  bool IsFadeing() const { return fadeScript->isFadeing(); }
  engine::Event<> FadedToBlackDelegate;

 private:
  void FadeToClear() { fadeScript->FadeToClearFromWhite(); }
  void FadedToBlack() { FadedToBlackDelegate(); }
  void FadedToClear();
  void LoadCharacterSelect() { Toolkit::Visit::GoTo("CharacterSelect"); }
  engine::Ref<FadeQuad> fadeScript;
};

// From a tool to the guest, and from there to the other guests.
class BackButton : public GUIButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  void OnRelease() override { TriggerOnRelease(); }
  bool IsFlipped() const override { return !isAtTable_ || leaves_; }

 private:
  void TriggerOnRelease();
  void LoadToolScene();
  std::string ToolScene;
  bool isAtTable_ = true, leaves_ = false;
  engine::Listening heard_;
};

// Opens and closes the tray; a pull stretches it. It hides while the tools' shelf is there.
class TrayButton : public GUIButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Hide() { flippedState_ = true; }
  void Show() { flippedState_ = false; }

 protected:
  void OnRelease() override;
  bool IsFlipped() const override { return flippedState_; }

 private:
  bool IsHidden() const;
  engine::Curve RubberCurve = engine::Curve("0:0/0.9 1:0.35/0");  // by shares of the screen's height
  engine::Vector2 orgPos_;
  bool flippedState_ = false;
};

// Shows the device's time.
class Clock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("hoursArm", hoursArm), f("minutesArm", minutesArm); }
  void OnStart() override;
  // Degrees clockwise, of the short and the long hand.
  static engine::Vector2 Angles(int secondsSinceMidnight);

 private:
  void UpdateAngles();
  engine::Ref<engine::SceneObject> hoursArm, minutesArm;
};

}  // namespace Simmerly
