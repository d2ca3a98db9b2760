#pragma once
// The buttons over the kitchen, and the veil between its scenes.
#include "modules/Simmerly/flow/FadeQuad.h"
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
class BackButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void TriggerOnRelease();
  void LoadToolScene();
  std::string ToolScene;
  engine::Ref<engine::SceneObject> guests, arrow;  // its two faces
  engine::Vector2 orgPos;
  float turn_ = 0;
};

// Opens and closes the tray. It hides while the tools' shelf is there.
class TrayButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f.Operation("OnRelease", this, &TrayButton::OnRelease); }
  void OnStart() override;
  void OnFrame() override;
  void Hide() { flippedState = true; }
  void Show() { flippedState = false; }

 private:
  void OnRelease();
  bool IsHidden() const;
  engine::Vector2 orgPos;
  bool flippedState = false;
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
