/*
 * Lays an image over the screen and runs each fade as a routine that moves its alpha between 0 and
 * 1, then fires the event it was given. Fading to black and to white differ in that event alone;
 * the colour is whatever the image already has.
 */
#pragma once
// Covers the whole screen and uncovers it again.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Simmerly {

class FadeQuad : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("LerpTime", LerpTime), f("StartWhite", StartWhite); }
  // Sets the first alpha at once, without a routine and so without an event.
  void OnCreate() override { Cover(StartWhite ? 1.f : 0.f); }

  engine::Event<> FadedToBlack, FadedToClear, FadedToWhite;
  void FadeToBlack() { StartRoutine(Fade(0, 1, FadedToBlack)); }
  void FadeToWhite() { StartRoutine(Fade(0, 1, FadedToWhite)); }
  void FadeToClearFromWhite() { StartRoutine(Fade(1, 0, FadedToClear)); }
  bool isFadeing() const { return fadeing_; }

  float LerpTime = 0.4f;  // seconds
  bool StartWhite = false;

 private:
  engine::Routine Fade(float from, float to, engine::Event<> done);
  void Cover(float share);
  bool fadeing_ = false;
};

}  // namespace Simmerly
