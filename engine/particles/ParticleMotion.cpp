// How particles live: fly, bounce, leave trails, die.
#include <algorithm>

#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// 0..1, always the same for one particle and purpose.
float ParticleSystem::Draw(const Particle& particle, int purpose) const {
  // A fresh source for each call keeps no state, so asking again in the next frame gives the same
  // number. Purposes taken here and in ParticleSystem.cpp: 1 size, 2 color, 3 gravity, 4 to 6
  // velocity, 7 speed, 8 spin, 9 and 10 trails. Two values sharing a number would rise and fall
  // together.
  return RandomSource(particle.randomSeed + static_cast<uint64_t>(purpose) * 0x9e3779b9u).Value();
}

float ParticleSystem::Value(const MinMaxCurve& curve, const Particle& particle, int purpose) const {
  bool draws = curve.mode == MinMaxCurve::Mode::kTwoConstants || curve.mode == MinMaxCurve::Mode::kTwoCurves;
  // Only the modes with two sides need a random number; the others are spared the seeding and get
  // 0.
  return curve.Evaluate(particle.Age(), draws ? Draw(particle, purpose) : 0);
}

// Survivors slide down over the dead and keep their order: of five with 1 and 3 dead, 2 goes to 1,
// 4 to 2, and the resize leaves three.
void ParticleSystem::MoveAll(const Step& step) {
  size_t living = 0;
  for (size_t i = 0; i < particles_.size(); ++i) {
    if (!Move(particles_[i], step)) {
      if (!trails.dieWithParticles && !particles_[i].trail.empty()) gone_.push_back(std::move(particles_[i]));
      continue;
    }
    // Moving a particle onto itself could empty its trail.
    if (living != i) particles_[living] = std::move(particles_[i]);
    ++living;
  }
  particles_.resize(living);
  // These have no life left, so Trail ages their points and adds none; a particle is dropped with
  // its last point.
  for (Particle& particle : gone_) Trail(particle, step);
  std::erase_if(gone_, [](const Particle& particle) { return particle.trail.empty(); });
}

bool ParticleSystem::Move(Particle& p, const Step& step) {
  p.remainingLifetime -= step.seconds;
  if (p.remainingLifetime <= 0) {
    // The last stretch is not flown: sub-emitters get the place where the particle stood before
    // this step.
    EmitSubs(p, SubEmitterMoment::kDeath, step);
    return false;
  }
  const float seconds = step.seconds;
  p.velocity += step.gravity * (Value(main.gravityModifier, p, 3) * seconds);
  // Gravity stays in p.velocity and adds up; what the module adds goes into this copy and counts
  // for this step only.
  Vector3 velocity = p.velocity;
  if (velocityOverLifetime.enabled) {
    const VelocityModule& v = velocityOverLifetime;
    Vector3 more(Value(v.x, p, 4), Value(v.y, p, 5), Value(v.z, p, 6));
    bool local = v.space == SimulationSpace::kLocal;
    if (local != step.local) more = (local ? step.toWorld : step.fromWorld).Direction(more);
    velocity = (velocity + more) * Value(v.speedModifier, p, 7);
  }
  float spin = p.angularVelocity;
  if (rotationOverLifetime.enabled) spin += Value(rotationOverLifetime.angularVelocity, p, 8);
  p.rotation += spin * seconds;
  const Vector3 before = p.position;
  p.position += velocity * seconds;
  // The order matters: Collide may put the particle elsewhere, and Touch, Trail and the distance
  // for sub-emitters need the corrected place.
  if (collision.enabled) Collide(p, before, step);
  if (trigger.enabled) Touch(p, step);
  if (trails.enabled) Trail(p, step);
  EmitSubs(p, SubEmitterMoment::kBirth, step, Distance(before, p.position));
  // Collide and Touch can use up the rest of the life.
  return p.remainingLifetime > 0;
}

// --- What is in the way

void ParticleSystem::Collide(Particle& p, const Vector3& before, const Step& step) {
  auto world = [&step](const Vector3& place) { return step.local ? step.toWorld.Point(place) : place; };
  const Vector3 from = world(before), to = world(p.position);
  // Size is a width, hence the half: size 1 at scale 2 and radiusScale 1 gives radius 1.
  const float radius = SizeOf(p) * step.scale * 0.5f * collision.radiusScale;
  if (collision.kind != CollisionKind::kPlanes) {
    ParticleHit found;
    auto find = collision.kind == CollisionKind::kWorld2D ? &FindObstacle2D : &FindObstacle3D;
    if (find(from, to, radius, collision.collidesWith, found)) Bounce(p, found, radius, step);
    return;
  }
  for (const Ref<SceneObject>& object : collision.planes) {
    if (!object) continue;
    Plane plane(object->Up(), object->Position());
    float depth = plane.DistanceTo(to);
    // With radius 0.5, a step from height 1 to 0.3 hits; one from 0.1 to 0.3 is leaving and
    // passes.
    if (depth >= radius || plane.DistanceTo(from) < depth) continue;  // not there, or on its way out
    ParticleHit found;
    found.normal = plane.normal;
    found.point = to - plane.normal * depth;
    Bounce(p, found, radius, step);
    return;
  }
}

void ParticleSystem::Bounce(Particle& p, ParticleHit& found, float radius, const Step& step) {
  found.system = this;
  found.velocity = step.local ? step.toWorld.Direction(p.velocity) : p.velocity;
  // Zero if it already leaves the surface, so that only dampen acts then. Velocity (3, -4), normal
  // (0, 1) and bounce 0.5 give inwards -4 and the result (3, 2); dampen 0.5 makes that (1.5, 1).
  float inwards = std::min(Dot(found.velocity, found.normal), 0.0f);
  Vector3 velocity =
      (found.velocity - found.normal * (inwards * (1 + collision.bounce))) * (1 - Clamp01(collision.dampen));
  Vector3 position = found.point + found.normal * radius;
  p.velocity = step.local ? step.fromWorld.Direction(velocity) : velocity;
  p.position = step.local ? step.fromWorld.Point(position) : position;
  p.remainingLifetime -= p.startLifetime * collision.lifetimeLoss;
  // Only noted here: a listener called now could change the particles while MoveAll walks over
  // them.
  hits_.push_back(found);
  EmitSubs(p, SubEmitterMoment::kCollision, step);
}

void ParticleSystem::Touch(Particle& p, const Step& step) {
  Vector3 center = step.local ? step.toWorld.Point(p.position) : p.position;
  float radius = SizeOf(p) * step.scale * 0.5f * trigger.radiusScale;
  bool inside = std::any_of(trigger.colliders.begin(), trigger.colliders.end(),
                            [&](auto& collider) { return collider && Touches(*collider, center, radius); });
  // All colliders count as one area: passing straight from one into another is no new entry, and
  // staying inside is reported once.
  if (inside && !p.inTrigger) {
    if (trigger.enter == TriggerAction::kCallback) entered_.push_back(p);
    if (trigger.enter == TriggerAction::kKill) p.remainingLifetime = 0;
  }
  p.inTrigger = inside;
}

// --- Trails

void ParticleSystem::Trail(Particle& p, const Step& step) const {
  float longest = Value(trails.lifetime, p, 9) * p.startLifetime;
  for (Particle::TrailPoint& point : p.trail) point.age += step.seconds;
  std::erase_if(p.trail, [longest](const Particle::TrailPoint& point) { return point.age > longest; });
  // The draw hangs on the seed alone, so a particle keeps its answer: with ratio 0.3, those that
  // draw more than 0.3 have no trail.
  if (p.remainingLifetime <= 0 || Draw(p, 10) > trails.ratio) return;
  if (p.trail.empty() || Distance(p.trail.back().position, p.position) >= trails.minVertexDistance)
    p.trail.push_back({p.position, 0});
}

Bounds ParticleSystem::WorldBounds() const {
  // Advance sets moved_; until it does so again, the stored bounds are returned.
  if (!std::exchange(moved_, false)) return bounds_;
  const Step step = MakeStep(0);
  auto world = [&step](const Vector3& place) { return step.local ? step.toWorld.Point(place) : place; };
  float shapeReach = 1;  // of a particle of size 1
  for (const Ref<Mesh>& mesh : look.meshes)
    if (mesh)
      shapeReach =
          std::max(shapeReach, mesh->GetBounds().center.Length() + mesh->GetBounds().extents.Length());
  // The first particle replaces the old bounds and later ones extend them; otherwise the bounds
  // could never shrink.
  bool first = true;
  for (const std::vector<Particle>* list : {&particles_, &gone_})
    for (const Particle& p : *list) {
      float reach = SizeOf(p) * step.scale * shapeReach;
      if (look.look == ParticleLook::kStretched)
        reach = reach * look.lengthScale + p.velocity.Length() * look.speedScale;
      Bounds part{world(p.position), {reach, reach, reach}};
      for (const Particle::TrailPoint& point : p.trail) part.Encapsulate(world(point.position));
      if (std::exchange(first, false))
        bounds_ = part;
      else
        bounds_.Encapsulate(part);
    }
  if (first) bounds_ = {step.toWorld.Translation(), {}};
  return bounds_;
}

}  // namespace engine
