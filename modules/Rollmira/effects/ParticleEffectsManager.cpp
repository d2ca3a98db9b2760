/*
 * Plays particle effects from pools that are filled once, and makes the particles that follow
 * tools. The static Play and Emit find the ParticleFx for an effect type, which moves one of its
 * systems to the spot and starts it or emits from it. Systems are reused, so settings changed on
 * one stay until they are set again. ToolParticleSystem stands apart: it is made once for each
 * prefab and limits how often it emits.
 */
#include "modules/Rollmira/effects/ParticleEffectsManager.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"

using namespace engine;

namespace Rollmira {

// --- One effect

void ParticleFx::Fields(FieldVisitor& f) {
  f("effectType", effectType), f("particlePrefab", particlePrefab), f("poolAmount", poolAmount);
}

void ParticleFx::Setup(SceneObject& parent) {
  // Without a prefab the pool stays empty, and Play and Emit do nothing.
  if (!particlePrefab) return;
  for (int i = 0; i < poolAmount; ++i) pool_.push_back(Instantiate(particlePrefab, &parent));
  originalStartSize_ = particlePrefab->main.startSize;
}

const ParticleFx::System& ParticleFx::GetParticleSystem() {
  static const System none;
  if (pool_.empty()) return none;
  // Steps before it picks: a pool of 3 hands out 1, 2, 0, 1.
  index_ = (index_ + 1) % pool_.size();
  return pool_[index_];
}

void ParticleFx::Play(const Vector3& position, const Quaternion& rotation) {
  const System& system = GetParticleSystem();
  if (!system) return;
  system->Owner().SetPosition(position);
  system->Owner().SetRotation(rotation * particlePrefab->Owner().LocalRotation());
  if (!system->IsPlaying()) system->Play();
}

void ParticleFx::Emit(const Vector3& position, int count, int poolIndex) {
  if (pool_.empty()) return;
  // An index past the end takes the last system: 5 in a pool of 3 becomes 2.
  const System& system = pool_[std::min(static_cast<size_t>(poolIndex), pool_.size() - 1)];
  system->Owner().SetPosition(position);
  system->Emit(count);
}

void ParticleFx::Emit(const Vector3& position, int count, const Color& color, float size) {
  if (pool_.empty()) return;
  pool_[0]->main.startColor = color;
  // Scales the prefab's size, not the present one, so two calls with 2 give twice the size and not
  // four times.
  pool_[0]->main.startSize = Utils::Scaled(originalStartSize_, size);
  Emit(position, count, 0);
}

void ParticleFx::SetStartSpeed(float factor) {
  for (const System& system : pool_)
    system->main.startSpeed = Utils::Scaled(particlePrefab->main.startSpeed, factor);
}

void ParticleFx::StopPool() {
  for (const System& system : pool_)
    if (system->IsPlaying()) system->Stop();
}

// --- Under a tool

ToolParticleSystem::ToolParticleSystem(Ref<ParticleSystem> system, Ref<ParticleSystem> prefab)
    : system_(std::move(system)), prefab_(std::move(prefab)) {
  for (const Ref<ParticleSystem>& part : system_->GetAllBelow<ParticleSystem>(Inactive::kInclude))
    parts_.push_back({part, part->main.startColor.colorMax.a});
}

void ToolParticleSystem::SetColor(const Color& color) {
  for (const Part& part : parts_) part.system->main.startColor = color.WithAlpha(part.opacity);
}

void ToolParticleSystem::Emit(int count) {
  int64_t frame = Time::FrameCount();
  bool rested = frame - lastEmitedFrame_ >= 10;
  // With a maximum of 1 and a call in each frame, frames 1 and 2 emit, since the count must exceed
  // the maximum. Later calls return without touching lastEmitedFrame_, until frame 12 lies 10
  // after frame 2 and the count starts anew.
  if (emitCount_ > maxEmitCountPerInterval && !rested) return;
  if (rested) emitCount_ = 0;
  for (const Part& part : parts_) part.system->Emit(count);
  lastEmitedFrame_ = frame;
  emitCount_ += count;
}

// --- All of them

void ParticleEffectsManager::Setup() {
  // InstantiateToolParticles calls this too; a second run would fill the pools twice.
  if (std::exchange(isSetUp_, true)) return;
  for (ParticleFx& fx : particleFx) fx.Setup(Owner());
}

ParticleFx& ParticleEffectsManager::GetParticleFx(EffectType fxType) {
  // Given out for an effect without an entry; its pool is empty, so callers need no check.
  static ParticleFx none;
  auto found = std::find_if(particleFx.begin(), particleFx.end(),
                            [fxType](const ParticleFx& fx) { return fx.effectType == fxType; });
  return found == particleFx.end() ? none : *found;
}

void ParticleEffectsManager::Play(EffectType fxType, const Vector3& position, const Quaternion& rotation) {
  TheGame().particleEffectsManager->GetParticleFx(fxType).Play(position, rotation);
}
void ParticleEffectsManager::Emit(EffectType fxType, const Vector3& position, int count) {
  TheGame().particleEffectsManager->GetParticleFx(fxType).Emit(position, count);
}
void ParticleEffectsManager::Emit(EffectType fxType, const Vector3& position, int count, const Color& color,
                                  float size) {
  TheGame().particleEffectsManager->GetParticleFx(fxType).Emit(position, count, color, size);
}

Vector3 ParticleEffectsManager::WorldPositionToParticlePlane(const Vector3& worldPos) const {
  const Camera& camera = *TheGame().cameraManager->mainCamera;
  Vector3 screen = camera.WorldToScreen(worldPos);
  return Utils::OnPlane(camera.ScreenRay(screen.XY()), {0, 0, 1}, {0, 0, -0.4f});
}

ToolParticleSystem& ParticleEffectsManager::InstantiateToolParticles(const Ref<ParticleSystem>& prefab) {
  Setup();
  for (const auto& one : toolParticles_)
    if (one->IsMadeFrom(prefab)) return *one;
  // Held by pointer, so references given out earlier stay valid when the vector grows.
  return *toolParticles_.emplace_back(
      std::make_unique<ToolParticleSystem>(Instantiate(prefab, &Owner()), prefab));
}

}  // namespace Rollmira
