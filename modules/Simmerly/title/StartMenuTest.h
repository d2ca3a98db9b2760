#pragma once
// Three guests on three plates: the child picks who is cooked for.
#include "engine/animation/Animation.h"
#include "modules/Simmerly/game/FadeQuad.h"
#include "modules/Simmerly/guests/CharacterLoader.h"
#include "modules/Simmerly/gui/GUIButton.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "toolkit/sound/SABase.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

// A plate. It shows whether a finger is on it.
class CharacterSelectButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("character", character), f("releaseSoundFx", releaseSoundFx), f("radius", radius);
  }
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(const Toolkit::STTouch& touch) const;
  void Confirm();
  void Play(const char* clip);
  Character character = Character::GIRL;
  engine::Ref<Toolkit::SAEffect> releaseSoundFx;
  float radius = 2;
  engine::Ref<Toolkit::STTouch> touch_;
  bool isPressed_ = false, playConfirm_ = false;
};

// Home, and back from there to the choice: where one of the two is, the other one isn't.
class MenuButton : public GUIButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Show();  // after its delay
  void Hide();  // at once
  engine::Event<> OnReleased;
  void TriggerOnRelease() { OnRelease(); }

 protected:
  void OnRelease() override;
  bool IsFlipped() const override { return LockTouch; }

 private:
  engine::Ref<MenuButton> other;
  Effect sound_;
  float ActivationDelay = 0.3f;  // seconds
  bool isPlay_ = false;
};

class StartMenuTest : public Toolkit::SingleBehaviour<StartMenuTest> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  bool IsFadeing() const { return fadeQuad->isFadeing(); }
  void FadeToWhite() { fadeQuad->FadeToWhite(); }
  void LoadNewScene(Character character);
  bool TakesTouches() const { return isChoosing_; }

 private:
  void OnHomeButtonReleased();
  void OnPlayButtonRelease() { isChoosing_ = true; }
  engine::Ref<FadeQuad> fadeQuad;
  engine::Ref<MenuButton> homeButton, playButton;
  engine::Vector2 cameraFrom_{0, -1.6f};  // where the view comes from
  float lerpPanSpeed = 3, nearness_ = 0.82f;
  bool isChoosing_ = true;  // else the plates don't feel fingers
};

// The way in: a mill grinds until the kitchen is ready.
class Loading : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("fadeQuad", fadeQuad); }
  void OnStart() override;

 private:
  void OnFaded();
  engine::Ref<FadeQuad> fadeQuad;
};

}  // namespace Simmerly
