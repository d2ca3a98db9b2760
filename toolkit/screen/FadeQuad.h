#pragma once
// One colour over the whole screen, that comes before a change and goes after it. Fading in shows the scene,
// fading out covers it:
//
//   FadeQuad::Instance()->FadeOutTo("Kitchen");                         // covers, then opens the scene
//   co_await Seconds(FadeQuad::Instance()->FadeOutWhite());
//
// A scene that has one begins covered and appears by itself.
#include <optional>

#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Toolkit {

class FadeQuad : public SingleBehaviour<FadeQuad, SinglePolicy::kHolderClears> {
 public:
  using Color = engine::Color;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  // Each stops the fade before it and gives the seconds that it takes.
  float Fade(const Color& from, const Color& to, float seconds, bool stopDrawAfterFade = false);
  float FadeInWhite(bool stopDrawAfterFade = true) { return FadeInColor(Color::White(), stopDrawAfterFade); }
  float FadeOutWhite(bool stopDrawAfterFade = false) {
    return FadeOutColor(Color::White(), stopDrawAfterFade);
  }
  float FadeInColor(const Color& color, bool stopDrawAfterFade = true);
  // From the colour of a fade that is still running.
  float FadeOutColor(const Color& color, bool stopDrawAfterFade = false);
  float FadeInLoading(bool stopDrawAfterFade = true) { return FadeInColor(loadingColor, stopDrawAfterFade); }
  float FadeOutLoading(bool stopDrawAfterFade = false) {
    return FadeOutLoading(fadeOutDuration, stopDrawAfterFade);
  }
  float FadeOutLoading(float seconds, bool stopDrawAfterFade = false);
  // At once.
  void FadeOutWhiteNow(bool stopDrawAfterFade = false) { FadeOutColorNow(Color::White(), stopDrawAfterFade); }
  void FadeOutColorNow(const Color& color, bool stopDrawAfterFade = false);
  void FadeInNow();

  // Covers the screen, and goes to a scene of the toy, or home to the app's menu. Ignored while it does so.
  void FadeOutTo(const std::string& scene);
  void FadeOutHome();
  // The next fade flies `moved` to this point of the world, or from there when it fades in.
  void Fly(const engine::Vector3& point) { flight_ = point; }

  bool IsFading() const { return isFading_; }
  bool IsLeaving() const { return isLeaving_; }
  const Color& GetCurrentColor() const { return color_; }
  float GetFadeValue() const { return color_.a; }
  engine::Event<> Faded;         // one has come to its end
  engine::Event<float> OnFade;   // at each step, the cover's alpha: for what fades along
  static void SkipNextFadeIn();  // the next scene is there at once

  float fadeInDuration = 0.82f, fadeOutDuration = 0.82f;
  Color loadingColor{1, 1, 1, 1};

 private:
  engine::Routine Run(Color from, Color to, float seconds, bool stopDrawAfterFade);
  engine::Routine Leave(std::string scene);
  void Show(const Color& color, bool draws);
  void MakeCover();

  engine::Curve fadeCurve = engine::Curve::Linear(0, 1);
  Color startColor{1, 1, 1, 1};
  bool fadesInAtStart = true;              // else it stays until somebody fades it in
  bool startsAsLeft = false;               // in the colour that covered the scene before
  int order = 30000;                       // among the canvases of the screen, or of the camera
  engine::Ref<engine::Camera> camera;      // covers only what this one sees; none: everything
  bool hasControllers = true;              // the scenes that it leads to
  std::string homeThrough;                 // the toy's first scene, if it goes home through that
  engine::Ref<engine::SceneObject> moved;  // flies during fades, such as the camera
  engine::Vector3 comesFrom, goesTo;       // as far from its place, when nobody said where
  engine::Curve flightCurve = engine::Curve::Linear(0, 1);

  engine::Ref<engine::Image> cover_;
  engine::Routine fade_;
  Color color_;
  std::optional<engine::Vector3> flight_;
  engine::Vector3 flightStart_, flightEnd_;
  bool isFading_ = false, isLeaving_ = false;
};

}  // namespace Toolkit
