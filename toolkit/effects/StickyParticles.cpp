/*
 * Keeps a fixed number of quads in one mesh and lets two threads take turns on them. When the last
 * job is done, LateTick applies the changes Ask has held back, uploads the vertices that job
 * wrote, copies the transforms it needs and starts the next job. That job ages and moves the
 * particles and writes their corners to vertices_, so what is seen is one job behind.
 * isDoneThread_ says whose turn it is: while it is false, particles_, vertices_ and the effectors
 * belong to the job. A particle goes through Appearing, Idling and Dying back to None, which frees
 * its place.
 */
#include "toolkit/effects/StickyParticles.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Toolkit {

void StickyParticles::Fields(FieldVisitor& f) {
  f("particleCount", particleCount), f("deathBufferCount", deathBufferCount), f("dynamicLayer", dynamicLayer);
  f("slidingSurfaceLayer", slidingSurfaceLayer);
  f("appearTime", appearTime), f("appearScaleCurve", appearScaleCurve), f("deathTime", deathTime);
  f("deathScaleCurve", deathScaleCurve);
  f("wobbleScaleCurve", wobbleScaleCurve), f("slideTime", slideTime), f("slideAmount", slideAmount);
  f("slideTargetCurve", slideTargetCurve);
  f("normalOffset", normalOffset), f("dynamicNormalOffset", dynamicNormalOffset);
  f("setRotationAlongNormal", setRotationAlongNormal);
  f("dynamicRotation", dynamicRotation), f("particleScale", particleScale), f("textureSheetX", textureSheetX);
  f("textureSheetY", textureSheetY), f("material", material);
}

// Particle i owns the vertices 4i to 4i + 3, in the corner order that Draw uses. Times, size and
// slide length are drawn once for each place, so a later particle in the same place has them
// again.
void StickyParticles::Setup() {
  renderer_ = Owner().GetOrAdd<MeshRenderer>();
  renderer_->SetSharedMaterial(material);
  Mesh& mesh = renderer_->OwnMesh();
  mesh.Clear();
  mesh.triangles.resize(1);
  particles_.resize(static_cast<size_t>(particleCount));
  vertices_.resize(particles_.size() * 4);
  for (size_t i = 0; i < particles_.size(); ++i) {
    Particle& particle = particles_[i];
    particle.appear.whole = Random::Range(appearTime.x, appearTime.y);
    particle.dying.whole = Random::Range(deathTime.x, deathTime.y);
    particle.slide.whole = Random::Range(slideTime.x, slideTime.y);
    particle.maxScale = Random::Range(particleScale.x, particleScale.y);
    particle.slideAmount = Random::Range(slideAmount.x, slideAmount.y);
    particle.attractionEndOffset = {Random::Range(-0.2f, 0.2f), Random::Range(-0.2f, 0.2f)};
    // The places take the sheet's pictures in turn: with 2 by 2, particle 5 gets column 5 % 2 = 1
    // and row 5 / 2 % 2 = 0, so its uv runs from (0.5, 0) to (1, 0.5).
    const float column = static_cast<float>(i % static_cast<size_t>(textureSheetX)),
                row = static_cast<float>(i / static_cast<size_t>(textureSheetX) %
                                         static_cast<size_t>(textureSheetY));
    const Vector2 from(column / static_cast<float>(textureSheetX), row / static_cast<float>(textureSheetY));
    const Vector2 to =
        from + Vector2(1 / static_cast<float>(textureSheetX), 1 / static_cast<float>(textureSheetY));
    mesh.uv.insert(mesh.uv.end(), {{from.x, to.y}, from, to, {to.x, from.y}});
    for (uint32_t corner : {0, 2, 1, 2, 3, 1})
      mesh.triangles[0].push_back(static_cast<uint32_t>(i) * 4 + corner);
  }
  UpdateMesh();
}

void StickyParticles::Unsetup() { CustomThreadPool::Dispose(); }

// --- The main thread: while nobody else works on the particles

void StickyParticles::Ask(std::function<void()> change) {
  // A change may run long after its caller has returned, so it has to hold copies or Refs, not
  // references to the caller's values.
  if (isDoneThread_)
    change();
  else
    asked_.push_back(std::move(change));
}

void StickyParticles::LateTick() {
  // A job that outlasts the frame is not waited for: the mesh stays as it is, and changes go on
  // collecting.
  if (!isDoneThread_) return;
  for (const std::function<void()>& change : std::exchange(asked_, {})) change();
  // Has to come before the next job starts, which overwrites vertices_.
  UpdateMesh();
  TakeSnapshots();
  deltaTime_ = Time::DeltaTime();
  // Lowered before the job starts: a quick job could otherwise raise it first, and it would then
  // stay false.
  isDoneThread_ = false;
  CustomThreadPool::RunAsync([this] {
    try {
      ParticleCalculationRoutine();
    } catch (...) {
      ReportException(this);
      Clear();
    }
    // Raised after a failure too, or LateTick would return early from then on.
    isDoneThread_ = true;
  });
}

void StickyParticles::UpdateMesh() {
  Mesh& mesh = renderer_->OwnMesh();
  mesh.positions = vertices_;
  mesh.RecalculateBounds();
  mesh.Changed();
}

// The job reads these copies and not the scene objects. Where an object is gone, its last copy
// stays, so a dying particle still knows its place.
void StickyParticles::TakeSnapshots() {
  auto take = [](const Ref<SceneObject>& object, std::optional<SafeTransform>& now) {
    if (object) now.emplace().Update(*object);
  };
  for (Particle& particle : particles_) {
    if (particle.state == State::None) continue;
    // Affect, on the other thread, only raises the flag; the Ref is set here, in time for the
    // snapshot below.
    if (std::exchange(particle.isSucked, false)) particle.attractedTo = attraction_.target;
    // An object that is merely inactive counts as lost too. Particles on still surfaces have no
    // snapshot and cannot lose anything.
    const bool hasLostIt = particle.onNow && !(particle.on && particle.on->IsActive());
    if (hasLostIt) particle.state = State::Dying;
    take(particle.on, particle.onNow);
    take(particle.attractedTo, particle.attractedToNow);
  }
}

void StickyParticles::Emit(const Vector3& position, const Vector3& normal, SceneObject& on,
                           float scaleMultiplier) {
  Ask([=, this, on = Ref<SceneObject>(&on)] { Birth(position, normal, on, scaleMultiplier); });
}

void StickyParticles::AttractParticles(Vector2 centerPosition, SceneObject& target, float radius) {
  // There is one attraction at a time: a new one replaces the last.
  Ask([=, this, target = Ref<SceneObject>(&target)] {
    attraction_ = {true, false, centerPosition, radius, target};
  });
}

void StickyParticles::WobbleParticles(Vector2 centerPosition, float radius) {
  Ask([=, this] { wobble_ = {true, false, centerPosition, radius, nullptr}; });
}

void StickyParticles::RemoveParticlesOnObject(const SceneObject& object) {
  // Keeps the id, as the object may be gone when this runs. Only particles on a dynamic layer
  // remember what they sit on, so the others stay.
  Ask([this, id = object.InstanceId()] {
    for (Particle& particle : particles_)
      if (particle.state != State::None && particle.on && particle.on->InstanceId() == id) {
        particle.state = State::Dying;
        particle.timeAlive = 0;
      }
  });
}

void StickyParticles::Birth(Vector3 position, Vector3 normal, const Ref<SceneObject>& on,
                            float scaleMultiplier) {
  // Places that have been freed are used first, in the order they were freed; without any,
  // birthIndex_ walks round the ring.
  size_t index = birthIndex_;
  if (birthQueue_.empty())
    birthIndex_ = (birthIndex_ + 1) % particles_.size();
  else {
    index = birthQueue_.front();
    birthQueue_.pop_front();
  }
  Particle& particle = particles_[index];
  // Layer 3 becomes the bit 8, to be tested against the masks. Without an object no bit is set:
  // the particle neither rides nor slides.
  const uint32_t layer = on ? 1u << on->Layer() : 0;
  const bool isDynamic = on && (layer & dynamicLayer);
  // A negative offset pushes against the normal: a hit at y = 1 on a floor facing up lands at 0.9
  // with the default -0.1, or at 0.8 on a dynamic object.
  particle.position = (position + normal * (isDynamic ? dynamicNormalOffset : normalOffset)).XY();
  particle.rotation = setRotationAlongNormal ? Quaternion::FromTo({0, 1, 0}, normal) : Quaternion();
  particle.on = isDynamic ? on : nullptr;
  if (isDynamic) {
    // Taken after the offset is in, because Live rebuilds the position from this point alone.
    particle.placeOnIt = on->InverseTransformPoint(particle.position);
    particle.itsFirstRotation = on->Rotation();
  }
  particle.slides = layer & slidingSurfaceLayer;
  particle.scaleMultiplier = scaleMultiplier;
  particle.slideOffset = {};
  particle.timeAlive = particle.wobbleAmount = 0;
  particle.appear.Restart();
  particle.dying.Restart();
  particle.slide.Restart();
  particle.attractedTo = nullptr;
  // A snapshot left by the place's last particle, with no object behind it, would look like a lost
  // object to TakeSnapshots and send the new one to Dying.
  particle.onNow.reset();
  particle.attractedToNow.reset();
  particle.state = State::Appearing;
  // Makes room ahead of need: with 100 places and a buffer of 10, a birth while 91 are alive lets
  // the oldest go. Both values come from the last job, and oldestIndex_ is 0 when none was idling,
  // hence the check of the state.
  Particle& oldest = particles_[oldestIndex_];
  if (particlesAlive_ > particleCount - deathBufferCount && oldest.state == State::Idling)
    oldest.state = State::Dying;
}

// --- The other thread

void StickyParticles::ParticleCalculationRoutine() {
  particlesAlive_ = 0;
  oldestIndex_ = 0;
  float longest = 0;
  for (size_t i = 0; i < particles_.size(); ++i) {
    Particle& particle = particles_[i];
    if (particle.state == State::None) continue;
    ++particlesAlive_;
    Live(particle, i);
    // Age counts idling time only, as Live adds to timeAlive in no other state.
    if (particle.state == State::Idling && particle.timeAlive > longest) {
      longest = particle.timeAlive;
      oldestIndex_ = i;
    }
  }
  // Switched off after the loop, so that every idling particle in reach feels it. An effector that
  // reached none stays enabled for the next job.
  for (Effector* effector : {&wobble_, &attraction_})
    if (std::exchange(effector->used, false)) effector->enabled = false;
}

// Begins anew.
void StickyParticles::Clear() {
  for (Particle& particle : particles_) {
    particle.state = State::None;
    particle.isSucked = false;
  }
  // The job skips particles in state None, so their last quads would stay in the mesh.
  std::fill(vertices_.begin(), vertices_.end(), Vector3());
  birthQueue_.clear();
  birthIndex_ = oldestIndex_ = 0;
  particlesAlive_ = 0;
  wobble_.enabled = attraction_.enabled = false;
}

void StickyParticles::Live(Particle& particle, size_t index) {
  // Follows the object by its snapshot; slideOffset is kept apart, or it would be lost here.
  if (particle.onNow) particle.position = particle.onNow->TransformPoint(particle.placeOnIt).XY();
  if (particle.state == State::Appearing) {
    if ((particle.appear.left -= deltaTime_) < 0) particle.state = State::Idling;
    particle.scale = appearScaleCurve.Evaluate(particle.appear.Share()) * particle.maxScale;
  } else if (particle.state == State::Idling) {
    particle.timeAlive += deltaTime_;
    Affect(particle);
  } else {
    particle.scale = deathScaleCurve.Evaluate(particle.dying.Share()) * particle.maxScale;
    if ((particle.dying.left -= deltaTime_) < 0) {
      particle.state = State::None;
      // Draw still runs below for this particle and collapses its quad, before the place is used
      // again.
      birthQueue_.push_back(index);
    }
  }
  if (particle.slides && particle.slide.left > 0) {
    particle.slide.left -= deltaTime_;
    // With the default curve from 0 to -1 and an amount of 0.4, half the time gives -0.2.
    particle.slideOffset.y = slideTargetCurve(particle.slide.Share()) * particle.slideAmount;
  }
  Draw(particle, index);
}

void StickyParticles::Affect(Particle& particle) {
  const float wobbleAway = Distance(particle.position, wobble_.place),
              attractionAway = Distance(particle.position, attraction_.place);
  if (wobble_.enabled && wobbleAway < wobble_.radius) {
    // Stronger the nearer it is: radius 1 and distance 0.25 give 0.75.
    particle.wobbleAmount = wobble_.radius - wobbleAway;
    wobble_.used = true;
  }
  if (attraction_.enabled && attractionAway < attraction_.radius) {
    attraction_.used = true;
    particle.wobbleAmount = attraction_.radius - attractionAway;
    // Only the inner half sucks particles up; farther out they just wobble. With radius 1, one at
    // 0.75 wobbles by 0.25 and stays.
    if (attractionAway < attraction_.radius / 2) {
      particle.isSucked = true;
      particle.state = State::Dying;
    }
  }
  particle.scale = {particle.maxScale, particle.maxScale};
  if (particle.wobbleAmount <= 0) return;
  particle.wobbleTime = Repeat(particle.wobbleTime + particle.wobbleAmount * deltaTime_, 1);
  const Vector2 wobbled = wobbleScaleCurve.Evaluate(particle.wobbleTime) * particle.maxScale;
  particle.scale = Lerp(particle.scale, wobbled, particle.wobbleAmount);
  // Fades by 10 a second, so a wobble of 0.75 is over after 0.075 seconds.
  particle.wobbleAmount -= 10 * deltaTime_;
}

// A particle that is gone leaves an empty place.
void StickyParticles::Draw(const Particle& particle, size_t index) {
  static constexpr Vector2 kCorners[] = {{-0.5f, 0.5f}, {-0.5f, -0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}};
  Vector2 place = particle.position,
          scale = particle.state == State::None ? Vector2() : particle.scale * particle.scaleMultiplier;
  Quaternion rotation = particle.rotation;
  // Adds only what the object has turned since the birth, on top of the particle's own rotation.
  if (particle.onNow && dynamicRotation)
    rotation = particle.onNow->rotation * particle.itsFirstRotation.Inverse() * rotation;
  if (particle.attractedToNow) {
    const float gone = particle.dying.Share();
    // Comes on top of the death curve: halfway, with the default curve, the size is 0.5 * 0.5 =
    // 0.25 of the full one.
    scale = scale * (1 - gone);
    place = Lerp(place, particle.attractedToNow->position.XY() + particle.attractionEndOffset, gone);
  }
  for (size_t corner = 0; corner < 4; ++corner)
    vertices_[index * 4 + corner] =
        Vector3(place + particle.slideOffset) + rotation * Vector3(kCorners[corner] * scale);
}

}  // namespace Toolkit
