/*
 * Covers the screen with one coloured image and fades its alpha, optionally flying an object
 * along. OnCreate makes the cover, so the scene starts hidden, and OnStart fades it in. The timed
 * fades all go through Fade, which replaces the running routine with a new Run; Run changes the
 * cover through Show and raises Faded at the end. Leave builds on this: it fades out, waits until
 * isFading_ drops, and then changes the scene.
 */
#include "toolkit/screen/FadeQuad.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Toolkit {

// Kept outside the object, so the next scene's FadeQuad can start in the colour that this one
// ended with.
static PerVisit<Color> lastColor{Color::White()};
static PerVisit<bool> skipsNextFadeIn{false};

static Color Clear(const Color& color) { return color.WithAlpha(0); }

void FadeQuad::SkipNextFadeIn() { skipsNextFadeIn = true; }

void FadeQuad::Fields(FieldVisitor& f) {
  f("fadeCurve", fadeCurve), f("fadeInDuration", fadeInDuration), f("fadeOutDuration", fadeOutDuration);
  f("loadingColor", loadingColor), f("startColor", startColor), f("fadesInAtStart", fadesInAtStart);
  f("startsAsLeft", startsAsLeft), f("order", order), f("camera", camera), f("moved", moved);
  f("hasControllers", hasControllers), f("homeThrough", homeThrough), f("comesFrom", comesFrom),
      f("goesTo", goesTo), f("flightCurve", flightCurve);
  f.Operation("FadeOutTo", this, &FadeQuad::FadeOutTo);
  f.Operation("FadeOutHome", this, &FadeQuad::FadeOutHome);
}

void FadeQuad::OnCreate() {
  MakeCover();
  Color color = startsAsLeft ? Color(lastColor) : startColor;
  Show(color, !skipsNextFadeIn);
}

void FadeQuad::OnStart() {
  // The flag is used up here, so it skips one fade only; OnCreate merely looks at it.
  if (std::exchange(*skipsNextFadeIn, false)) return FadeInNow();
  // A fade that somebody began before this start goes on undisturbed.
  if (fadesInAtStart && !isFading_) FadeInColor(color_);
}

void FadeQuad::OnDestroy() {
  // The image's parent is the "Fade" object, so its canvas goes too.
  if (cover_) Destroy(cover_->Owner().Parent());
}

// An object of its own, since this one may be the camera or lie on a canvas. It goes with the scene's root.
void FadeQuad::MakeCover() {
  Ref<SceneObject> object = SceneObject::Create("Fade");
  SceneObject& root = Owner().Root();
  // Under a root that is a canvas, the cover would become part of it, so it becomes a root of its
  // own in the same scene.
  root.Get<Canvas>() ? World::MoveRoot(*object, Owner().GetScene())
                     : object->SetParent(&root, KeepPose::kLocal);
  object->SetLayer(Owner().Layer());
  Ref<Canvas> canvas = object->Add<Canvas>();
  canvas->SetSortingOrder(order);
  if (camera) {
    canvas->SetRenderMode(CanvasMode::kCamera);
    canvas->SetCamera(camera);
    // Just behind the near plane, or the camera would cut it away.
    canvas->SetPlaneDistance(camera->nearPlane + 0.1f);
  }
  Ref<RectTransform> place = RectTransform::Create("Cover", object.Get());
  place->Owner().SetLayer(Owner().Layer());
  place->SetAnchors({0, 0}, {1, 1});
  place->Fill(-2);
  cover_ = place->Owner().Add<Image>();
  // Touches pass through the cover, even while it hides everything.
  cover_->SetRaycastTarget(false);
}

void FadeQuad::Show(const Color& color, bool draws) {
  color_ = color;
  cover_->SetColor(color);
  cover_->SetEnabled(draws);
  // Listeners hear 0 when nothing is drawn, although color_ keeps its alpha.
  OnFade(draws ? color.a : 0);
}

// --- Fades

float FadeQuad::Fade(const Color& from, const Color& to, float seconds, bool stopDrawAfterFade) {
  fade_.Stop();
  fade_ = StartRoutine(Run(from, to, seconds, stopDrawAfterFade));
  return seconds;
}

float FadeQuad::FadeInColor(const Color& color, bool stopDrawAfterFade) {
  return Fade(color, Clear(color), fadeInDuration, stopDrawAfterFade);
}
float FadeQuad::FadeOutColor(const Color& color, bool stopDrawAfterFade) {
  lastColor = color;
  // A fade in that is cut short at alpha 0.4 turns round from there, with no jump to clear.
  return Fade(isFading_ ? color_ : Clear(color), color, fadeOutDuration, stopDrawAfterFade);
}
float FadeQuad::FadeOutLoading(float seconds, bool stopDrawAfterFade) {
  lastColor = loadingColor;
  return Fade(isFading_ ? color_ : Clear(loadingColor), loadingColor, seconds, stopDrawAfterFade);
}

void FadeQuad::FadeOutColorNow(const Color& color, bool stopDrawAfterFade) {
  fade_.Stop();
  // The stopped routine can't reset this any more, and Leave would wait on it. Faded isn't raised.
  isFading_ = false;
  lastColor = color;
  Show(color, !stopDrawAfterFade);
}
void FadeQuad::FadeInNow() {
  fade_.Stop();
  isFading_ = false;
  Show(Clear(color_), false);
}

// The first two frames of a scene may be long, and so may be others: they don't eat the fade.
Routine FadeQuad::Run(Color from, Color to, float seconds, bool stopDrawAfterFade) {
  constexpr float kLongestFrame = 1 / 15.f;
  // Falling alpha shows the scene; equal alphas count as fading out.
  bool isIn = to.a < from.a;
  isFading_ = true;
  Show(from, true);
  if (moved) {
    Vector3 home = moved->Position();
    // Fading in ends at the object's present place, fading out begins there. The point from Fly
    // replaces the offset for one fade, then is forgotten.
    flightStart_ = isIn ? flight_.value_or(home + comesFrom) : home;
    flightEnd_ = isIn ? home : flight_.value_or(home + goesTo);
    flight_.reset();
    moved->SetPosition(flightStart_);
  }
  co_await EndOfFrame();
  co_await EndOfFrame();
  // Unscaled time keeps the fade going while the game's time stands still. A frame of 0.5 seconds
  // counts as 0.067. With 0 seconds the loop is skipped, so nothing is divided by zero.
  for (float t = 0; t < seconds; t += std::min(Time::UnscaledDeltaTime(), kLongestFrame)) {
    float share = Clamp01(fadeCurve(t / seconds));
    Show(Lerp(from, to, share), true);
    if (moved) moved->SetPosition(Lerp(flightStart_, flightEnd_, flightCurve(t / seconds)));
    co_await NextFrame();
  }
  // The end is set exactly, whatever the curves give at their last step.
  if (moved) moved->SetPosition(flightEnd_);
  Show(to, !stopDrawAfterFade);
  // Cleared before Faded, so listeners find IsFading() false.
  isFading_ = false;
  Faded();
}

// --- Away

void FadeQuad::FadeOutTo(const std::string& scene) {
  // While one departure runs, a second is dropped, even to another scene.
  if (!std::exchange(isLeaving_, true)) StartRoutine(Leave(scene));
}
void FadeQuad::FadeOutHome() { FadeOutTo(""); }

// The name is taken by value, since the routine outlives the caller's string.
Routine FadeQuad::Leave(std::string scene) {
  FadeOutLoading();
  co_await While([this] { return isFading_; });
  // An empty name means home, as FadeOutHome passes it.
  if (scene.empty())
    homeThrough.empty() ? Visit::GoHome() : Visit::GoHomeThrough(homeThrough);
  else
    hasControllers ? Visit::GoTo(scene) : Visit::Open(scene);
  isLeaving_ = false;
}

}  // namespace Toolkit
