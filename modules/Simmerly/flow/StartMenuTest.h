#pragma once
// Three guests on three plates: the child picks who is cooked for.
#include "engine/animation/Animation.h"
#include "modules/Simmerly/character/CharacterLoader.h"
#include "modules/Simmerly/flow/FadeQuad.h"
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

class StartMenuTest : public Toolkit::SingleBehaviour<StartMenuTest> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  bool IsFadeing() const { return fadeQuad->isFadeing(); }
  void FadeToWhite() { fadeQuad->FadeToWhite(); }
  void LoadNewScene(Character character);

 private:
  void OnHomeButtonReleased();
  engine::Ref<FadeQuad> fadeQuad;
  engine::Ref<engine::SceneObject> newHomeButton;
  float homeButtonDelay = 1.5f;  // seconds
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
