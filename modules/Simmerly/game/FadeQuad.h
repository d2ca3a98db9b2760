#pragma once
// The veil between the kitchen's scenes: it tells when it is closed, and when it is open again.
#include "toolkit/screen/FadeQuad.h"

namespace Simmerly {

class FadeQuad : public Toolkit::FadeQuad {
 public:
  void OnStart() override {
    Toolkit::FadeQuad::OnStart();
    Faded.Add(this, &FadeQuad::Tell);
  }
  engine::Event<> FadedToBlack, FadedToClear, FadedToWhite;
  void FadeToBlack() { Fade(0, 1, FadedToBlack); }
  void FadeToWhite() { Fade(0, 1, FadedToWhite); }
  void FadeToClearFromWhite() { Fade(1, 0, FadedToClear); }
  bool isFadeing() const { return IsFading(); }
  float LerpTime = 0.4f;  // seconds

 private:
  void Fade(float from, float to, engine::Event<>& done) {
    done_ = &done;
    Toolkit::FadeQuad::Fade(loadingColor.WithAlpha(from), loadingColor.WithAlpha(to), LerpTime, to == 0);
  }
  void Tell() {
    if (engine::Event<>* done = std::exchange(done_, nullptr)) (*done)();
  }
  engine::Event<>* done_ = nullptr;
};

}  // namespace Simmerly
