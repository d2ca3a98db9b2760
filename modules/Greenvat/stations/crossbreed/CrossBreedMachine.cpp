/*
 * Plays the machine's run from a single clock. StartAnimation sets animationTimer_ below zero by
 * the delay, and each Tick moves it on and derives from it the bulges in the two pipes, the
 * grinder's speed, the wave on the oscilloscope and the door. The plants that call out on the way
 * are taken from the station, which is told through CheckEvolution some time after the door starts
 * to open. While nothing runs, only a slow wave is drawn.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedMachine.h"

#include <algorithm>
#include <array>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

using namespace engine;

namespace Greenvat {

static constexpr int kWavePoints = 32;
static constexpr float kScreenWidth = 2.5f, kWaveHeight = 0.62f;

void CrossBreedMachine::Pipe::Fields(FieldVisitor& f) {
  f("spline", spline), f("deformRenderer", deformRenderer), f("splineAnimCurve", splineAnimCurve);
  f("shakeAnimCurve", shakeAnimCurve), f("shakeAnimSizeCurve", shakeAnimSizeCurve),
      f("plantSoundSpots", plantSoundSpots);
}

void CrossBreedMachine::Fields(FieldVisitor& f) {
  f("lever", lever), f("grinder", grinder), f("door", door), f("seedSpawnTransform", seedSpawnTransform),
      f("oscilloscope", oscilloscope), f("pipeA", pipeA), f("pipeB", pipeB);
  f("grinderSpeedCurve", grinderSpeedCurve), f("openingCurve", openingCurve),
      f("animationDelay", animationDelay), f("animationTime", animationTime), f("doorOpenTime", doorOpenTime);
}

void CrossBreedMachine::StartAnimation(float charOneSize, float charTwoSize) {
  // A second start during a run changes nothing.
  if (std::exchange(isAnimating_, true)) return;
  pipeA.size = 1 + 0.7f * Clamp01(charOneSize);
  pipeB.size = 1 + 0.7f * Clamp01(charTwoSize);
  animationTimer_ = -animationDelay;
}

// --- Each frame

void CrossBreedMachine::Tick() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  if (!isAnimating_) return ShowWave(0, seconds);
  // The old time is kept so that OpenDoor can see which moments this frame stepped over.
  const float before = std::exchange(animationTimer_, animationTimer_ + seconds),
              share = animationTimer_ / animationTime;
  MoveBulge(pipeA, false, share);
  MoveBulge(pipeB, true, share);
  const float speed = grinderSpeedCurve(animationTimer_);
  grinder->Rotate({0, 0, speed * seconds});
  ShowWave(Clamp01(speed / 600), seconds);
  OpenDoor(before);
}

// Trembles without jumps.
static Vector3 Shake(float time) {
  const float x = PerlinNoise(time, time + 0.5f), y = PerlinNoise(time + 0.2f, time + 0.7f),
              z = PerlinNoise(time - 0.2f, time + 0.3f);
  return Vector3(x - 0.5f, y - 0.5f, z - 0.5f);
}

// Who runs there calls out at marked spots.
void CrossBreedMachine::MoveBulge(Pipe& pipe, bool isPartner, float share) {
  const float along = Clamp01(pipe.splineAnimCurve(share));
  const Vector3 place = pipe.spline->GetPoint(along * 0.999f);
  // During the delay and once the end is reached the size is 0, so no bulge shows.
  pipe.deformRenderer->SetBulges(std::array{Vector4(place, share > 0 && along < 1 ? pipe.size : 0)});
  pipe.deformRenderer->Shake(Vector4(place, pipe.shakeAnimSizeCurve(share)),
                             Shake(time_ * 10 + (isPartner ? 0.4f : 0.7f)) * pipe.shakeAnimCurve(share));
  // The spots are taken in list order, one a frame at most, so they have to be sorted by
  // splineTime; an early one listed late would be heard late.
  if (pipe.nextSpot >= pipe.plantSoundSpots.size()) return;
  const PlantSoundAtPipeSpot& spot = pipe.plantSoundSpots[pipe.nextSpot];
  if (along <= spot.splineTime) return;
  ++pipe.nextSpot;
  const CrossBreedController& station = CrossBreedController::Station();
  CharacterPlant* plant = isPartner ? station.CrossBreedPlant() : station.currentPlant.Get();
  const int effects = static_cast<int>(spot.voiceEffects.size());
  if (plant && effects > 0)
    plant->Voice().PlayVoice(spot.voiceEffects[static_cast<size_t>(Random::Range(0, effects))], true);
}

void CrossBreedMachine::ShowWave(float fast, float seconds) {
  // The wave runs at its plain pace when fast is 0 and at 20 times that when it is 1.
  oscilloscopeTime_ += (1 + 19 * fast) * seconds;
  std::vector<Vector3> wave;
  // The 33 points span -1.25 to 1.25, and the second sine holds both ends on the middle line.
  for (int i = 0; i <= kWavePoints; ++i) {
    const float share = static_cast<float>(i) / kWavePoints;
    wave.push_back(
        {kScreenWidth * (share - 0.5f),
         kWaveHeight * std::sin((1 + 2 * fast) * share * 12 - oscilloscopeTime_ * 4) * std::sin(share * kPi),
         0});
  }
  oscilloscope->SetPositions(std::move(wave));
}

void CrossBreedMachine::OpenDoor(float before) {
  if (animationTimer_ <= doorOpenTime) return;
  door->SetLocalEulerAngles({openingCurve(animationTimer_ - doorOpenTime), 0, 0});
  const float checks = 1.2f * doorOpenTime;
  // True only for the frame that crosses the mark: with a doorOpenTime of 10 the mark is 12, so a
  // step from 11.99 to 12.01 counts and the next does not.
  if (before < checks && animationTimer_ >= checks) CrossBreedController::Station().CheckEvolution();
}

}  // namespace Greenvat
