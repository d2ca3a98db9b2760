// How a particle system makes new particles.
#include <algorithm>

#include "engine/particles/ParticleSystem.h"

namespace engine {

// --- When, and how many

void ParticleSystem::EmitOverTime(const Step& step) {
  // Keeps the divisions below away from zero and lets a looping system get through its step in a
  // bounded number of rounds.
  const float duration = std::max(main.duration, 1e-3f);
  // A system driven by another one still lets its time run, but makes nothing by itself.
  const bool emits = emission.enabled && !driven_;
  int count = 0;
  if (emits)
    owed_ += emission.rateOverDistance.Evaluate(0, 1) * Distance(lastPosition_, step.toWorld.Translation());
  // Cuts the step at the end of the delay and at the end of each loop. With a duration of 5, a
  // time of 4.9 and a step of 0.2, the rounds cover 4.9 to 5 and then 0 to 0.1. Negative time is
  // the wait before the start, and emits nothing.
  for (float left = step.seconds; left > 1e-6f && emitting_;) {
    if (time_ >= duration) time_ = main.looping ? Repeat(time_, duration) : duration;
    float from = time_, to = std::min(from + left, from < 0 ? 0 : duration);
    // When the rest is too small to change the time, left would not shrink and the loop would not
    // end. A time already at the duration must get past here, so that the code below can restart
    // or stop the system.
    if (from < duration && !(to > from)) break;  // too little to count
    left -= to - from;
    time_ = to;
    if (from >= 0 && emits) {
      // The rate is taken at the middle of the stretch, as a share of the duration.
      owed_ += emission.rateOverTime.Evaluate((from + to) / 2 / duration, random_.Value()) * (to - from);
      count += CountBursts(from, to);
    }
    if (to < duration) continue;
    if (main.looping)
      time_ = 0;
    else
      emitting_ = false;
  }
  // The fraction stays owed for later steps: at 10 a second and 60 steps a second, each step adds
  // about 0.17, so a particle comes about every sixth step.
  int whole = std::max(FloorToInt(owed_), 0);
  owed_ -= whole;
  EmitOnTheWay(whole, step);
  if (count > 0) Emit(count);
}

// Counts what the bursts give from `from` up to but not including `to`. Stretches that follow each
// other therefore count a burst on their border once: one at 0.1 belongs to 0.1..0.2, not to
// 0..0.1.
int ParticleSystem::CountBursts(float from, float to) const {
  int count = 0;
  RandomSource draw = random_;  // leaves the own sequence as it is
  for (const ParticleBurst& burst : emission.bursts) {
    // Without an interval there is one cycle, since repeats would all fall on the same moment. A
    // count of 0 or less means to go on repeating, and the break below ends that.
    int cycles = burst.interval <= 0 ? 1 : burst.cycles > 0 ? burst.cycles : 1 << 20;
    for (int i = 0; i < cycles; ++i) {
      float at = burst.time + i * burst.interval;
      if (at >= to) break;
      if (at >= from) count += RoundToInt(burst.count.Evaluate(0, draw.Value()));
    }
  }
  return count;
}

int ParticleSystem::RoundByChance(float number) {
  return FloorToInt(number + Clamp(random_.Value(), 0.0f, 0.999999f));
}

// Spread over the way that the object went in this step, and over its time.
void ParticleSystem::EmitOnTheWay(int count, const Step& step) {
  Vector3 back = lastPosition_ - step.toWorld.Translation();
  Step part = step;
  for (int i = 0; i < count; ++i) {
    // The share of the step that has passed since this one was made: for four particles 0.75, 0.5,
    // 0.25 and 0, so the last one starts at the object's present place.
    float since = 1 - (i + 1.0f) / count;
    Particle* particle = Make({}, step);
    if (!particle) return;
    // Local particles go along with the object, so only those in world space are set back on its
    // way.
    if (!step.local) particle->position += back * since;
    part.seconds = step.seconds * since;
    if (part.seconds > 0 && part.seconds < particle->startLifetime) Move(*particle, part);
  }
}

void ParticleSystem::Emit(int count) { Emit(EmitParams(), count); }

void ParticleSystem::Emit(const EmitParams& params, int count) {
  // A step of no length, wanted here for its transform and space rather than for any movement.
  Step step = MakeStep(0);
  for (int i = 0; i < count; ++i)
    if (!Make(params, step)) break;
  if (count <= 0) return;
  playing_ = unfinished_ = true;
  moved_ = true;
}

// --- Of other systems' particles

void ParticleSystem::EmitSubs(const Particle& particle, SubEmitterMoment moment, const Step& step,
                              float distance) {
  if (!subEmitters.enabled) return;
  for (const SubEmitter& sub : subEmitters.emitters) {
    ParticleSystem* system = sub.system.Get();
    if (!system || system == this || sub.moment != moment || !system->IsActiveAndEnabled()) continue;
    // From here on EmitOverTime makes nothing for that system by itself, even if this call adds no
    // particles.
    system->driven_ = true;
    const EmissionModule& emission = system->emission;
    int count = 0;
    // Birth goes on for the particle's whole life: each step adds what the rates give for its time
    // and way, and the bursts that fall within the step by the particle's age. Other moments give
    // all bursts before the end of the duration at once.
    if (moment == SubEmitterMoment::kBirth) {
      float age = particle.startLifetime - particle.remainingLifetime;
      count = system->RoundByChance(emission.rateOverTime.Evaluate(particle.Age(), 1) * step.seconds +
                                    emission.rateOverDistance.Evaluate(0, 1) * distance) +
              system->CountBursts(age - step.seconds, age);
    } else {
      count = system->CountBursts(0, system->main.duration);
    }
    if (count > 0 && emission.enabled) system->EmitAround(WorldPositionOf(particle), count);
  }
}

void ParticleSystem::EmitAround(const Vector3& place, int count) {
  EmitParams params;
  params.position =
      main.simulationSpace == SimulationSpace::kLocal ? Owner().InverseTransformPoint(place) : place;
  params.applyShapeToPosition = true;
  Emit(params, count);
}

// --- One particle

Particle* ParticleSystem::Make(const EmitParams& params, const Step& step) {
  // At the limit nothing is made, and callers take the null as a sign to stop.
  if (ParticleCount() >= main.maxParticles) return nullptr;
  float time = main.duration > 0 ? Clamp01(time_ / main.duration) : 0;
  auto draw = [&](const MinMaxCurve& curve) { return curve.Evaluate(time, random_.Value()); };
  Particle& p = particles_.emplace_back();
  p.randomSeed = random_.Next();
  Vector3 direction;
  DrawStart(p.position, direction);
  p.velocity = direction * draw(main.startSpeed);
  // The start was drawn in the object's own space. When it is to be an offset around a given
  // place, it is turned like a direction, without the object's position, because the place is
  // added below.
  if (!step.local) {
    p.position =
        params.applyShapeToPosition ? step.toWorld.Direction(p.position) : step.toWorld.Point(p.position);
    p.velocity = step.toWorld.Direction(p.velocity);
  }
  if (params.position)
    p.position = params.applyShapeToPosition ? *params.position + p.position : *params.position;
  if (params.velocity) p.velocity = *params.velocity;
  // The argument of value_or is worked out even when a value is given, so the random sequence
  // advances the same way whichever parameters are set.
  p.startLifetime = p.remainingLifetime = params.startLifetime.value_or(draw(main.startLifetime));
  p.startSize = params.startSize.value_or(draw(main.startSize));
  p.rotation = params.rotation.value_or(draw(main.startRotation));
  p.angularVelocity = params.angularVelocity.value_or(0);
  p.startColor = params.startColor.value_or(main.startColor.Evaluate(time, random_.Value()));
  return &p;
}

// Draws a place and a unit direction in the object's space, before the speed is applied. Without a
// shape that is the origin and straight along z.
void ParticleSystem::DrawStart(Vector3& position, Vector3& direction) {
  position = {};
  direction = {0, 0, 1};
  if (!shape.enabled) return;
  const float around = random_.Value() * shape.arc * kDegToRad;
  const float inner = 1 - Clamp01(shape.radiusThickness);
  const Vector3 out(std::cos(around), std::sin(around), 0);
  auto onSphere = [this] {
    // An even height together with an even turn covers the sphere evenly, with no crowding at the
    // poles.
    float z = random_.Range(-1.0f, 1.0f), turn = random_.Range(0.0f, 2 * kPi), r = std::sqrt(1 - z * z);
    return Vector3(r * std::cos(turn), r * std::sin(turn), z);
  };
  switch (shape.shape) {
    case ParticleShape::kCone: {
      // The root spreads places evenly over the area instead of crowding the middle: with a full
      // thickness, half of them lie beyond 0.71 of the radius. With a thickness of 0 inner is 1,
      // so all sit on the rim. The tilt grows with the distance from the middle, up to the full
      // angle at the rim.
      float share = std::sqrt(random_.Range(inner * inner, 1.0f)), tilt = shape.angle * share * kDegToRad;
      position = out * (shape.radius * share);
      direction = out * std::sin(tilt) + Vector3(0, 0, std::cos(tilt));
      break;
    }
    case ParticleShape::kSphere:
    case ParticleShape::kHemisphere:
      direction = onSphere();
      if (shape.shape == ParticleShape::kHemisphere) direction.z = std::abs(direction.z);
      // The cube root does for a volume what the square root does for a disc.
      position = direction * (shape.radius * std::cbrt(random_.Range(inner * inner * inner, 1.0f)));
      break;
    case ParticleShape::kCircle:
      direction = out;
      position = out * (shape.radius * std::sqrt(random_.Range(inner * inner, 1.0f)));
      break;
    case ParticleShape::kBox:
      position = {random_.Range(-0.5f, 0.5f), random_.Range(-0.5f, 0.5f), random_.Range(-0.5f, 0.5f)};
      break;
    case ParticleShape::kEdge:
      position = {random_.Range(-shape.radius, shape.radius), 0, 0};
      direction = {0, 1, 0};
      break;
  }
  if (shape.randomDirection > 0) direction = Slerp(direction, onSphere(), shape.randomDirection).Normalized();
  Quaternion turn = Quaternion::Euler(shape.rotation);
  // Scaled first, then turned, then shifted, so the scale works along the shape's own axes. The
  // direction is only turned and keeps its length.
  position = turn * Scale(position, shape.scale) + shape.position;
  direction = turn * direction;
}

}  // namespace engine
