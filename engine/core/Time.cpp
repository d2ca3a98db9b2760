/*
 * Keeps all game time in one record that moves only when the frame loop says so. BeginFrame adds
 * the frame's seconds to the clocks and to the time owed to physics; StepsDue then turns that debt
 * into a number of steps, each to be framed by BeginStep and EndStep. Between those two, the time
 * getters that depend on inStep answer for the step. The wall clock follows the system or, once
 * given a start, the unscaled frame time.
 */
#include "engine/core/Time.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace engine {

namespace {
struct State {
  float delta = 0, unscaledDelta = 0, smoothDelta = 0;
  // owed is scaled time that no physics step has used up yet; stepNow is the physics clock, which
  // trails now by what remains.
  double now = 0, unscaledNow = 0, stepNow = 0, owed = 0, sceneStart = 0;
  int64_t frame = 0;
  bool inStep = false;
  float fixedDelta = 0.02f, maximumDelta = 1.0f / 3, maximumParticleDelta = 0.03f, scale = 1;
  int targetRate = -1;
};
State state;
bool wallGiven = false;
int64_t wallStart = 0;
}  // namespace

float Time::DeltaTime() { return state.inStep ? state.fixedDelta : state.delta; }
double Time::Now() { return state.inStep ? state.stepNow : state.now; }
float Time::UnscaledDeltaTime() { return state.inStep ? state.fixedDelta : state.unscaledDelta; }
double Time::UnscaledNow() { return state.unscaledNow; }
float Time::SmoothDeltaTime() { return state.smoothDelta; }
double Time::RealtimeSinceStartup() { return state.unscaledNow; }
double Time::SinceSceneLoad() { return state.now - state.sceneStart; }
int64_t Time::FrameCount() { return state.frame; }

float Time::FixedDeltaTime() { return state.fixedDelta; }
void Time::SetFixedDeltaTime(float seconds) { state.fixedDelta = std::max(0.0f, seconds); }
float Time::MaximumDeltaTime() { return state.maximumDelta; }
void Time::SetMaximumDeltaTime(float seconds) { state.maximumDelta = std::max(0.0f, seconds); }
float Time::MaximumParticleDeltaTime() { return state.maximumParticleDelta; }
void Time::SetMaximumParticleDeltaTime(float seconds) {
  state.maximumParticleDelta = std::max(0.0f, seconds);
}
float Time::TimeScale() { return state.scale; }
void Time::SetTimeScale(float scale) { state.scale = std::max(0.0f, scale); }
int Time::TargetFrameRate() { return state.targetRate; }
void Time::SetTargetFrameRate(int rate) { state.targetRate = rate; }

void Time::BeginFrame(float realSeconds) {
  ++state.frame;
  state.unscaledDelta = realSeconds;
  state.unscaledNow += realSeconds;
  // A settings record that was never filled in says 0 for the longest frame: it then limits nothing.
  float limit = state.maximumDelta > 0 ? state.maximumDelta : realSeconds;
  // The limit comes before the scale: a frame of 1 second with a limit of 0.25 and a scale of 2
  // moves the game by 0.5. Unscaled time isn't limited.
  state.delta = std::min(realSeconds, limit) * state.scale;
  state.now += state.delta;
  state.owed += state.delta;
  // The first frame is taken whole, later ones move the average by a fifth of the difference.
  state.smoothDelta += (state.delta - state.smoothDelta) * (state.frame <= 1 ? 1.0f : 0.2f);
}

int Time::StepsDue() {
  if (state.fixedDelta <= 0) {
    state.owed = 0;
    return 0;
  }
  // A hair of tolerance, so that steps of a sixtieth fall one a frame.
  int steps = static_cast<int>(std::min(100.0, std::floor(state.owed / state.fixedDelta + 1e-4)));
  // At the cap of 100 steps the rest of the debt is dropped, so a long delay isn't carried into
  // later frames.
  state.owed = steps == 100 ? 0 : state.owed - steps * static_cast<double>(state.fixedDelta);
  // Set to just before the first step, as BeginStep adds one step each time. With 0.05 owed and
  // steps of 0.02, two steps end at now - 0.03 and now - 0.01.
  state.stepNow = state.now - state.owed - steps * static_cast<double>(state.fixedDelta);
  return steps;
}

void Time::BeginStep() {
  state.inStep = true;
  state.stepNow += state.fixedDelta;
}
void Time::EndStep() { state.inStep = false; }
void Time::SceneLoaded() { state.sceneStart = state.now; }
// Settings such as the scale go back to their defaults, too; the wall clock's two variables lie
// outside the record and stay.
void Time::Reset() { state = {}; }

static int64_t SystemMilliseconds() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

int64_t Clock::UtcMilliseconds() {
  return wallGiven ? wallStart + static_cast<int64_t>(std::llround(state.unscaledNow * 1000))
                   : SystemMilliseconds();
}

int Clock::UtcOffsetMinutes(int64_t utcMilliseconds) {
  time_t seconds = utcMilliseconds / 1000;
  tm local;
  localtime_r(&seconds, &local);
  // tm_gmtoff is in seconds east of UTC and includes daylight saving at that moment.
  return static_cast<int>(local.tm_gmtoff / 60);
}

void Clock::SetStart(int64_t utcMilliseconds) {
  wallGiven = true;
  // Time already passed is taken off, so the clock reads the given value now: 5000 set at 2
  // seconds stores 3000, and half a second later it reads 5500.
  wallStart = utcMilliseconds - static_cast<int64_t>(std::llround(state.unscaledNow * 1000));
}
void Clock::UseSystem() { wallGiven = false; }

}  // namespace engine
