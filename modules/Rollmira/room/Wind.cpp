/*
 * Sways hanging things and sends gusts with a trail across the scene. The sway is worked out in
 * each Tick from a stored home rotation. A gust runs two endless routines side by side: Blow
 * writes only the position and Roll only the rotation, so neither disturbs the other.
 */
#include "modules/Rollmira/room/Wind.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

// --- What hangs

void SinRotateObject::Fields(FieldVisitor& f) {
  f("moveSpeed", moveSpeed), f("rotationMagnitude", rotationMagnitude), f("sinTime", sinTime);
  f("randomStartTime", randomStartTime), f("rotateInAxis", rotateInAxis), f("axisSpeed", axisSpeed);
}

void SinRotateObject::Setup() {
  home_ = Owner().LocalRotation();
  if (randomStartTime) sinTime = Random::Range(0.f, 10.f);
}

void SinRotateObject::Tick() {
  float wind = Clamp01(TheGame().stationManager->stationDragging.Velocity().Length() / 10);
  // A fast drag lifts the push at once, and it then dies away slowly. Full push triples the pace
  // and adds 10 degrees to the sway.
  push_ = std::max(Lerp(push_, 0, 0.8f * Time::DeltaTime()), wind);
  // Adding up small steps lets the pace change without a jump in the sway.
  sinTime += Time::DeltaTime() * moveSpeed * (1 + 2 * push_);
  Vector3 phase = axisSpeed * sinTime, sway(std::sin(phase.x), std::sin(phase.y), std::sin(phase.z));
  Owner().SetLocalRotation(Quaternion::Euler(Scale(rotateInAxis, sway) * (rotationMagnitude + 10 * push_)) *
                           home_);
}

// --- Gusts

void WindTrail::Fields(FieldVisitor& f) {
  f("trail", trail), f("startPos", startPos), f("middle", middle), f("spred", spred);
  f("sinSpeed", sinSpeed), f("sinMagnitude", sinMagnitude), f("windDuration", windDuration);
  f("windRepeatWaitTime", windRepeatWaitTime), f("loopInterval", loopInterval), f("loopCurve", loopCurve);
  f("loopDuration", loopDuration);
}

void WindTrail::OnStart() {
  StartRoutine(Blow());
  StartRoutine(Roll());
}

Routine WindTrail::Blow() {
  for (;;) {
    Vector3 aside(0, Utils::Range({-spred.y, spred.y}), Utils::Range({-spred.x, spred.x}));
    Vector3 from = startPos + aside, to = from;
    // Mirrored about `middle`: from -10 with a middle of 2 it ends at 14.
    to.x = 2 * middle - startPos.x;
    Owner().SetPosition(from);
    // Cleared after the jump and before emitting, or a line could join the old end to the new
    // start.
    trail->Clear();
    trail->SetEmitting(true);
    float duration = Utils::Range(windDuration), wave = 0;
    for (float time = 0; time <= 1; time += Time::DeltaTime() / duration) {
      wave += Time::DeltaTime() * sinSpeed;
      Owner().SetPosition(Lerp(from, to, time) + Vector3(0, std::sin(wave) * sinMagnitude, 0));
      co_await NextFrame();
    }
    trail->SetEmitting(false);
    co_await Seconds(Utils::Range(windRepeatWaitTime));
  }
}

Routine WindTrail::Roll() {
  for (;;) {
    // Loops keep their own time, so one gust may have several and another none.
    co_await Seconds(Utils::Range(loopInterval));
    for (float time = 0; time <= 1; time += Time::DeltaTime() / loopDuration) {
      Owner().SetLocalRotation(Quaternion::Euler(0, 0, -360 * loopCurve(time)));
      co_await NextFrame();
    }
  }
}

}  // namespace Rollmira
