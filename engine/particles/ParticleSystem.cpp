/*
 * Keeps a list of the enabled particle systems and takes them through playing, stepping and
 * finishing. Start seeds the random source and sets the clock back; Advance then moves the living
 * particles, emits new ones and notices when nothing is left. RunAll advances the living systems
 * once a frame and only afterwards raises events and carries out stop actions, since listeners may
 * change or destroy systems. Simulate uses Advance too, in short steps, and leaves the hits to the
 * next RunAll.
 */
#include "engine/particles/ParticleSystem.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/scene/World.h"

namespace engine {

static std::vector<Ref<ParticleSystem>> systems;

void ParticleSystem::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f("m_Main", main), f("m_Emission", emission), f("m_Shape", shape);
  f("m_VelocityOverLifetime", velocityOverLifetime), f("m_ColorOverLifetime", colorOverLifetime);
  f("m_SizeOverLifetime", sizeOverLifetime), f("m_RotationOverLifetime", rotationOverLifetime);
  f("m_TextureSheet", textureSheet), f("m_Collision", collision), f("m_Trigger", trigger);
  f("m_SubEmitters", subEmitters), f("m_Trails", trails), f("m_Look", look);
  f.Operation("Play", this, &ParticleSystem::PlayAll);
  f.Operation("Stop", this, &ParticleSystem::StopAll);
  // Emit has two overloads; the cast picks the one that takes a count.
  f.Operation("Emit", this, static_cast<void (ParticleSystem::*)(int)>(&ParticleSystem::Emit));
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  systems.emplace_back(this);
  lastPosition_ = Owner().Position();
  // A driven system does not count as alive merely because it plays, only while it has particles
  // or trails.
  for (SubEmitter& sub : subEmitters.emitters)
    if (sub.system) sub.system->driven_ = true;
  // Emit may be called without Play, so the random source has to be ready here already.
  Seed();
  if (main.playOnAwake) Play(false);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  // Emptied, not erased: RunAll may be walking the list by index, and its next call removes the
  // empty entries.
  std::replace(systems.begin(), systems.end(), Ref<ParticleSystem>(this), Ref<ParticleSystem>());
  Stop(false);
  Clear(false);
  unfinished_ = false;
}

// --- Playing

template <class F>
void ParticleSystem::ForAll(bool withChildren, const F& call) {
  call(*this);
  if (!withChildren) return;
  for (const Ref<ParticleSystem>& system : GetAllBelow<ParticleSystem>())
    if (system && system.Get() != this) call(*system);
}

void ParticleSystem::Play(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& system) {
    // Asks for emitting_, not playing_, so a stopped system whose last particles still fly can
    // start again.
    if (!system.emitting_) system.Start();
  });
}

void ParticleSystem::Stop(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& system) { system.playing_ = system.emitting_ = false; });
}

void ParticleSystem::Clear(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& system) {
    system.particles_.clear();
    system.gone_.clear();
  });
}

void ParticleSystem::Seed() { random_.Seed(main.seed ? main.seed : Random::Shared().Next()); }

void ParticleSystem::Start() {
  Seed();
  playing_ = emitting_ = unfinished_ = true;
  owed_ = 0;
  lastPosition_ = Owner().Position();
  // The delay is time below zero: a delay of 2 starts the clock at -2.
  time_ = -main.startDelay.Evaluate(0, random_.Value());
  // No restart here, as Simulate would call Start again without end.
  if (main.prewarm && main.looping) Simulate(main.duration, false, false);
}

void ParticleSystem::Simulate(float seconds, bool withChildren, bool restart) {
  ForAll(withChildren, [=](ParticleSystem& system) {
    if (restart) {
      system.Clear(false);
      system.Start();
    }
    constexpr float kStep = 1 / 30.0f;
    // 0.05 seconds become a step of 1/30 and one of 1/60. The small limit keeps a rounding
    // remainder from costing another step.
    for (float left = seconds; left > 1e-5f; left -= kStep) system.Advance(std::min(left, kStep));
  });
}

bool ParticleSystem::IsAlive(bool withChildren) const {
  if ((playing_ && !driven_) || !particles_.empty() || !gone_.empty()) return true;
  if (!withChildren) return false;
  auto below = GetAllBelow<ParticleSystem>();
  return std::any_of(below.begin(), below.end(),
                     [this](auto& s) { return s && s.Get() != this && s->IsAlive(false); });
}

// --- Each frame

ParticleSystem::Step ParticleSystem::MakeStep(float seconds) const {
  Step step;
  step.seconds = seconds;
  step.local = main.simulationSpace == SimulationSpace::kLocal;
  step.toWorld = Owner().LocalToWorld();
  step.fromWorld = step.toWorld.Inverse();
  // Mirrored objects have a negative scale, but sizes must stay positive.
  step.scale = std::abs(Owner().LossyScale().x);
  step.gravity = PhysicsSettings3D::Current().gravity;
  if (step.local) step.gravity = step.fromWorld.Direction(step.gravity);
  return step;
}

void ParticleSystem::Advance(float seconds) {
  Step step = MakeStep(seconds * main.simulationSpeed);
  entered_.clear();
  // Moving comes before emitting, so MoveAll does not move the new particles in the step that
  // makes them. lastPosition_ keeps the object's former place until both are done.
  MoveAll(step);
  if (emitting_) EmitOverTime(step);
  if (!emitting_ && particles_.empty() && gone_.empty()) playing_ = false;
  lastPosition_ = step.toWorld.Translation();
  moved_ = true;
}

void ParticleSystem::RunAll() {
  float seconds = std::min(engine::Time::DeltaTime(), engine::Time::MaximumParticleDeltaTime());
  std::erase(systems, nullptr);
  for (size_t i = 0; i < systems.size(); ++i)
    if (systems[i] && systems[i]->IsAlive(false)) systems[i]->Advance(seconds);
  // From here on anybody's code runs.
  for (const Ref<ParticleSystem>& system : std::vector<Ref<ParticleSystem>>(systems)) {
    if (!system) continue;
    // The hits are taken out first, so that new ones noted by a listener wait for the next frame.
    // A listener may also destroy the system, hence the repeated checks.
    for (const ParticleHit& found : std::exchange(system->hits_, {}))
      if (system) system->hit(found);
    if (system && !system->entered_.empty()) system->entered(system.Get());
    // Asks the systems below as well: the stop action waits until they are through.
    if (!system || !system->unfinished_ || system->IsAlive()) continue;
    system->unfinished_ = false;
    if (system->main.stopAction == StopAction::kDisable) system->Owner().SetActive(false);
    if (system->main.stopAction == StopAction::kDestroy) Destroy(&system->Owner());
  }
}

// --- What is seen

Vector3 ParticleSystem::WorldPositionOf(const Particle& particle) const {
  return main.simulationSpace == SimulationSpace::kLocal ? Owner().TransformPoint(particle.position)
                                                         : particle.position;
}

float ParticleSystem::SizeOf(const Particle& particle) const {
  if (!sizeOverLifetime.enabled) return particle.startSize;
  return particle.startSize * Value(sizeOverLifetime.size, particle, 1);
}

Color ParticleSystem::ColorOf(const Particle& particle) const {
  if (!colorOverLifetime.enabled) return particle.startColor;
  return particle.startColor * colorOverLifetime.color.Evaluate(particle.Age(), Draw(particle, 2));
}

}  // namespace engine
