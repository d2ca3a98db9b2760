#pragma once
// The clocks of the frame loop, and the wall clock. All of them can be driven by a test or a play script.
#include <cstdint>

namespace engine {

class Time {
 public:
  // Inside a physics step these three speak of the step.
  static float DeltaTime();
  static double Now();  // scaled seconds since start, at the beginning of this frame
  static float UnscaledDeltaTime();
  static double UnscaledNow();
  static float SmoothDeltaTime();
  static double RealtimeSinceStartup();
  static double SinceSceneLoad();
  static int64_t FrameCount();

  static float FixedDeltaTime();
  static void SetFixedDeltaTime(float seconds);  // 0 stops physics
  static float MaximumDeltaTime();
  static void SetMaximumDeltaTime(float seconds);
  static float MaximumParticleDeltaTime();
  static void SetMaximumParticleDeltaTime(float seconds);
  static float TimeScale();
  static void SetTimeScale(float scale);  // never below 0
  static int TargetFrameRate();           // -1: as the screen does
  static void SetTargetFrameRate(int rate);

  // For the frame loop.
  static void BeginFrame(float realSeconds);
  static void BeginStep();
  static void EndStep();
  static int StepsDue();  // takes this frame's steps from what has gathered
  static void SceneLoaded();
  static void Reset();
};

class Clock {
 public:
  static int64_t UtcMilliseconds();  // since 1970
  static int UtcOffsetMinutes(int64_t utcMilliseconds);
  // With a start given, the wall clock stands there at start and moves with the frames.
  static void SetStart(int64_t utcMilliseconds);
  static void UseSystem();
};

}  // namespace engine
