/*
 * Plays named effects from pools of copies. The hub fills a pool from its template when a name is
 * first asked for, then hands out the copies in turn, whether or not they still play. Thus
 * poolSize limits how many of one effect can overlap. An effect passes each call on to all
 * particle systems below its object.
 */
#include "modules/Jiggum/effects/JelliesParticleHub.h"

#include <algorithm>

#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

using namespace engine;

namespace Jiggum {

void ParticleEffect::Fields(FieldVisitor& f) {
  f("poolSize", poolSize), f("BurstAmount", BurstAmount), f("BurstInterval", BurstInterval);
  f("SoundEffect", SoundEffect);
}

void ParticleEffect::Fire(const Vector3& position) {
  SetPosition(position);
  for (const Ref<ParticleSystem>& part : Parts()) {
    // A copy may still be playing from its last turn, so it is stopped before it starts again.
    part->Stop(false);
    part->Play(false);
  }
  JelliesAudioHubGame::Play(SoundEffect);
}

void ParticleEffect::FireBurst(const Vector3& position) {
  SetPosition(position);
  for (const Ref<ParticleSystem>& part : Parts()) part->Emit(BurstAmount);
  JelliesAudioHubGame::Play(SoundEffect);
}

void ParticleEffect::Stop() {
  for (const Ref<ParticleSystem>& part : Parts()) {
    part->Stop(false);
    part->Clear(false);
  }
}

void ParticleEffect::SetColor(const Color& color) {
  for (const Ref<ParticleSystem>& part : Parts()) part->main.startColor = color;
}

bool ParticleEffect::IsPlaying() const {
  const auto parts = Parts();
  return std::any_of(parts.begin(), parts.end(), [](const auto& part) { return part->IsPlaying(); });
}

float ParticleEffect::LongestPartDuration() const {
  // Stays -1 when the effect has no parts.
  float longest = -1;
  for (const Ref<ParticleSystem>& part : Parts()) longest = std::max(longest, part->main.duration);
  return longest;
}

// --- All of them

JelliesParticleHub::Pool* JelliesParticleHub::PoolOf(const std::string& name) {
  // An unknown name leaves an empty pool behind, and the templates are searched again at the next
  // call.
  Pool& pool = pools_[name];
  if (!pool.copies.empty()) return &pool;
  for (const Ref<ParticleEffect>& effect : m_Effects) {
    if (effect->Owner().Name() != name) continue;
    // At least one copy is made, even with a poolSize of 0.
    for (int i = 0; i < std::max(effect->poolSize, 1); ++i)
      pool.copies.push_back(Instantiate(effect, &Owner()));
  }
  return pool.copies.empty() ? nullptr : &pool;
}

ParticleEffect* JelliesParticleHub::Get(const std::string& name) {
  Pool* pool = Instance() ? Instance()->PoolOf(name) : nullptr;
  // Each call uses up a turn, fired or not: three copies go 0, 1, 2, 0.
  return pool ? &*pool->copies[pool->next++ % pool->copies.size()] : nullptr;
}

ParticleEffect* JelliesParticleHub::Fire(const std::string& name, Vector2 at, float z) {
  ParticleEffect* effect = Get(name);
  if (effect) effect->Fire({at.x, at.y, z});
  return effect;
}

void JelliesParticleHub::FireBurst(const std::string& name, Vector2 at) {
  if (ParticleEffect* effect = Get(name)) effect->FireBurst({at.x, at.y, -1});
}

void JelliesParticleHub::StopAllParticleEffects() {
  for (auto& [name, pool] : pools_)
    for (const Ref<ParticleEffect>& effect : pool.copies) effect->Stop();
}

}  // namespace Jiggum
