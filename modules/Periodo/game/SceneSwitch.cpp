/*
 * Runs the fades as routines that change the cover's alpha each frame and, if asked to, move the
 * camera. A fade out ends by leaving through the buffer scene; the next scene's switch starts
 * covered, then fades in or clears. SkipNextFadeIn and wasWhiteFalg carry the colour across:
 * BufferBackground only reads them, and OnStart of the next switch resets them. Faiding keeps a
 * second fade from starting.
 */
#include "modules/Periodo/game/SceneSwitch.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Periodo {

static constexpr float kFade = 0.8f, kAway = 8;

void SceneSwitch::Fields(FieldVisitor& f) {
  f("IntroZoomsOut", IntroZoomsOut), f("AnimateCamera", AnimateCamera), f("MainCamera", MainCamera);
}

// A scene is drawn once before it starts.
void SceneSwitch::OnEnable() {
  SingleBehaviour::OnEnable();
  // Enabling it again must not cover a scene that is already played. The flags are only read here,
  // as OnStart still needs them.
  if (hasBegun_) return;
  color = SkipNextFadeIn ? BufferBackground::ChartColor() : wasWhiteFalg ? Color::White() : Color(0, 0, 0);
  blackAlpha = 1;
  draw = true;
  OnLateFrame();
}

void SceneSwitch::OnStart() {
  hasBegun_ = true;
  if (std::exchange(*SkipNextFadeIn, false)) {
    StartRoutine(Clear());
  } else {
    color = wasWhiteFalg ? Color::White() : Color(0, 0, 0);
    StartFaidIn();
  }
  wasWhiteFalg = false;
}

void SceneSwitch::StartFaidOut(const std::string& scene, const Vector3& target) {
  if (Faiding) return;
  blackAlpha = 0;
  draw = Faiding = true;
  const Vector3 from = Moved().Position();
  // Without IntroZoomsOut the camera moves down along z: from -10 it goes to -18.
  StartRoutine(FaidOut(scene, from, IntroZoomsOut ? target : from - Vector3(0, 0, kAway)));
}
void SceneSwitch::StartFaidOutWhite(const std::string& scene) {
  if (Faiding) return;
  color = Color::White();
  StartFaidOut(scene);
  wasWhiteFalg = true;
}

Routine SceneSwitch::FaidOut(std::string scene, Vector3 from, Vector3 to) {
  for (float t = 0; blackAlpha < 1;) {
    t += Time::DeltaTime() / 2;
    blackAlpha += EaseIn(Easing::kSine, t / kFade);
    if (AnimateCamera) {
      const Vector2 at = Lerp(from.XY(), to.XY(), EaseOut(Easing::kExponential, t / kFade));
      Moved().SetPosition({at.x, at.y, Lerp(from.z, to.z, t / 0.6f)});
    }
    co_await NextFrame();
  }
  blackAlpha = 1;
  // One more frame lets the full cover be drawn before the scene is left.
  co_await NextFrame();
  co_await Leave(ForceCongratulations ? "Congratulations" : scene);
  draw = Faiding = false;
}

void SceneSwitch::StartFaidIn() {
  if (Faiding) return;
  const Vector3 to = Moved().Position();
  blackAlpha = 1;
  draw = Faiding = true;
  // The camera flies back to where it stands now: from z -18 to -10, or from -2 with
  // IntroZoomsOut.
  StartRoutine(FaidIn(to + Vector3(0, 0, IntroZoomsOut ? kAway : -kAway), to));
}

Routine SceneSwitch::FaidIn(Vector3 from, Vector3 to) {
  for (float t = 0; t < kFade;) {
    t += Time::DeltaTime();
    blackAlpha = std::max(0.0f, 1 - EaseIn(Easing::kSine, t / kFade));
    if (AnimateCamera) Moved().SetPosition(Lerp(from, to, t / kFade));
    co_await NextFrame();
  }
  blackAlpha = 0;
  draw = Faiding = false;
  color = Color(0, 0, 0);
}

// The chart's colour goes while the scene is already played.
Routine SceneSwitch::Clear() {
  constexpr float kSeconds = 0.35f;
  // A fade out that starts meanwhile sets alpha and draw itself, so the loop ends and leaves both
  // alone.
  for (blackAlpha = 1; blackAlpha > 0 && !Faiding; co_await NextFrame())
    blackAlpha = std::max(0.0f, blackAlpha - Time::DeltaTime() / kSeconds);
  color = Color(0, 0, 0);
  if (!Faiding) draw = false;
}

void BufferBackground::Fields(FieldVisitor& f) { f("chartColor", chartColor); }
void BufferBackground::OnCreate() {
  Ref<Camera> camera = Get<Camera>();
  if (SceneSwitch::SkipNextFadeIn) camera->backgroundColor = chartColor;
  if (SceneSwitch::wasWhiteFalg) camera->backgroundColor = Color::White();
}

}  // namespace Periodo
