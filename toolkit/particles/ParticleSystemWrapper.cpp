/*
 * Plays a particle system together with those below it, at a given strength. The constructor
 * stores each one's start values, and each scaling begins from these, so strengths do not pile up
 * over calls. Play emits a whole burst at once, while Emit, called again and again, lets out one
 * particle whenever a system's is due. Sub-emitters get their values but are not told to emit
 * here.
 */
#include "toolkit/particles/ParticleSystemWrapper.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Toolkit {

// --- Knowing how it was made

// The number of particles of one play, or a second.
static float RateOf(const EmissionModule& emission) {
  float rate = emission.rateOverTime.constantMax;
  if (rate != 0 || emission.bursts.empty()) return rate;
  const MinMaxCurve& count = emission.bursts[0].count;
  // Without a steady rate the mean of the first burst serves, rounded down: 3 to 6 gives 4.
  return std::floor((count.constantMin + count.constantMax) * 0.5f);
}

ParticleSystemWrapper::System ParticleSystemWrapper::Wrap(ParticleSystem& system, const Curve& rateCurve) {
  return {.system = &system,
          .rateCurve = rateCurve,
          .startSize = system.main.startSize,
          .startSpeed = system.main.startSpeed,
          .startShapeSize = system.shape.enabled ? system.shape.radius : 0,
          .rate = RateOf(system.emission),
          .originalRotation = system.Owner().Rotation(),
          .lastPosition = system.Owner().Position()};
}

ParticleSystemWrapper::ParticleSystemWrapper(ParticleSystem& system, const Curve& rateCurve) {
  // The top system must come first, as SetRotation tells it by its index. Only it gets the curve.
  systems_.push_back(Wrap(system, rateCurve));
  for (const Ref<ParticleSystem>& below : system.GetAllBelow<ParticleSystem>(Inactive::kInclude))
    if (below != &system) systems_.push_back(Wrap(*below, {}));
  FindSubEmitters();
}

void ParticleSystemWrapper::FindSubEmitters() {
  // Each wrapped system is checked against each driving one, and `||` keeps a mark that an earlier
  // one has set.
  for (const System& driving : systems_)
    for (const SubEmitter& sub : driving.system->subEmitters.emitters)
      for (System& s : systems_) s.isSubEmitter = s.isSubEmitter || s.system == sub.system;
}

// --- Strength

static MinMaxCurve Scaled(MinMaxCurve curve, float factor) {
  curve.constantMin *= factor;
  curve.constantMax *= factor;
  curve.curveMultiplier = factor;
  return curve;
}

void ParticleSystemWrapper::System::SetValues(const ParticleStrength& strength) {
  system->main.startSpeed = Scaled(startSpeed, strength.speed);
  system->main.startSize = Scaled(startSize, strength.size);
  system->shape.radius = startShapeSize * strength.shapeSize;
}

bool ParticleSystemWrapper::System::EmitsOnItsWay() const {
  return system->emission.rateOverDistance.Multiplier() != 0;
}

float ParticleSystemWrapper::System::RateNow(float factor) const {
  if (rateCurve.Empty()) return rate * factor;
  // The curve is read over one second, or one unit of distance, and then starts again.
  return factor * rateCurve(EmitsOnItsWay() ? std::fmod(distance, 1.0f)
                                            : static_cast<float>(std::fmod(Time::Now(), 1.0)));
}

bool ParticleSystemWrapper::System::ShouldEmit(float factor) {
  Vector3 position = system->Owner().Position();
  distance += Distance(std::exchange(lastPosition, position), position);
  float since = EmitsOnItsWay() ? distance : static_cast<float>(Time::Now() - lastTime);
  // At a rate of 10 a particle is due after more than 0.1 seconds, or 0.1 units for systems that
  // emit on their way. One call lets out at most one, however much time has passed, and the count
  // starts again from zero.
  if (since * RateNow(factor) <= 1) return false;
  distance = 0;
  lastTime = Time::Now();
  return true;
}

void ParticleSystemWrapper::Play(const ParticleStrength& strength) {
  for (System& s : systems_) {
    s.SetValues(strength);
    if (!s.isSubEmitter) s.system->Emit(RoundToInt(s.RateNow(strength.rate)));
  }
}

void ParticleSystemWrapper::Emit(const ParticleStrength& strength) {
  for (System& s : systems_) {
    if (!s.ShouldEmit(strength.rate)) continue;
    s.SetValues(strength);
    if (!s.isSubEmitter) s.system->Emit(1);
  }
}

// --- All of them

void ParticleSystemWrapper::Loop(bool isLooping) {
  if (isLooping)
    particleSystem()->Play();
  else
    particleSystem()->Stop();
}

bool ParticleSystemWrapper::IsPlaying() const {
  return std::any_of(systems_.begin(), systems_.end(), [](const System& s) { return s.system->IsPlaying(); });
}

void ParticleSystemWrapper::Reset() {
  for (System& s : systems_) s.system->Clear(false);
}

void ParticleSystemWrapper::SetRotation(const Quaternion& topRotation) {
  for (System& s : systems_)
    s.system->Owner().SetRotation(&s == &systems_[0] ? topRotation : s.originalRotation);
}

void ParticleSystemWrapper::SetStartColor(const Color& color, float blendAmount) {
  for (System& s : systems_) {
    // Blends from the present colour, not a stored one, so calls add up: 0.5 twice goes three
    // quarters of the way.
    MinMaxGradient& start = s.system->main.startColor;
    start = Lerp(start.GetColor(), color, blendAmount);
  }
}

void ParticleSystemWrapper::SetStartColors(const std::vector<Color>& colors) {
  if (colors.empty()) return;
  for (System& s : systems_) {
    // A single colour is paired with itself.
    int other = colors.size() > 1 ? Random::Range(1, static_cast<int>(colors.size())) : 0;
    s.system->main.startColor = MinMaxGradient(colors[0], colors[static_cast<size_t>(other)]);
  }
}

}  // namespace Toolkit
