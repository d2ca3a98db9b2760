/*
 * Fires particle effects from pools of copies. The hub makes the copies of a template when it is
 * first fired and hands them out in turn; the chosen one moves into place, waits unless told
 * otherwise, then takes its colour, starts its systems and plays its sound.
 */
#include "toolkit/effects/ParticleEffect.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Toolkit {

void ParticleEffect::Fields(FieldVisitor& f) {
  f("poolSize", poolSize), f("BurstAmount", BurstAmount), f("BurstInterval", BurstInterval);
  f("mixesColors", mixesColors), f("SoundEffect", SoundEffect);
}

void ParticleEffect::OnCreate() {
  parts_ = Owner().GetAll<ParticleSystem>();
  // These are only painted; playing, stopping and asking whether it plays go through parts_.
  if (Owner().ChildCount() > 0) subParts_ = Owner().Child(0).GetAll<ParticleSystem>();
}

void ParticleEffect::Fire(const ParticleFire& fire) {
  SetPosition(fire.position);
  if (fire.rotation) Owner().SetRotation(*fire.rotation);
  if (fire.now) return Play(fire);
  // A copy has one waiting start at most: a later delayed one replaces it.
  firing_.Stop();
  firing_ = StartRoutine(FireSoon(fire));
}

// Takes its own copy of the fire, since the caller's may be gone by the time the routine goes on.
Routine ParticleEffect::FireSoon(ParticleFire fire) {
  co_await EndOfFrame();
  co_await EndOfFrame();
  Play(fire);
}

void ParticleEffect::Play(const ParticleFire& fire) {
  const Quaternion before = Owner().Rotation();
  if (fire.normal) Owner().SetRotation(Quaternion::FromTo({0, 1, 0}, *fire.normal));
  if (fire.color)
    for (const auto* systems : {&subParts_, &parts_})
      for (const Ref<ParticleSystem>& system : *systems) Paint(*system, *fire.color);
  for (const Ref<ParticleSystem>& part : parts_) fire.burst > 0 ? part->Emit(fire.burst) : part->Play();
  // The normal turns the object only while its systems are started; the rotation from Fire stays.
  if (fire.normal) Owner().SetRotation(before);
  if (SoundEffect && VezaraVeved::Instance()) VezaraVeved::Instance()->PlayEffect(SoundEffect);
}

void ParticleEffect::Paint(ParticleSystem& system, const Color& color) const {
  MinMaxGradient& start = system.main.startColor;
  // When mixing, the lower colour is kept, so firing again replaces just the upper one.
  start = mixesColors ? MinMaxGradient(start.colorMin, color) : MinMaxGradient(color);
}

void ParticleEffect::Stop() {
  firing_.Stop();
  for (const Ref<ParticleSystem>& part : parts_) {
    part->Stop();
    part->Clear();
  }
}

bool ParticleEffect::IsPlaying() const {
  return firing_.Running() ||
         std::ranges::any_of(parts_, [](const Ref<ParticleSystem>& part) { return part->IsPlaying(); });
}

float ParticleEffect::LongestPartDuration() const {
  float longest = -1;
  for (const Ref<ParticleSystem>& part : parts_) longest = std::max(longest, part->main.duration);
  return longest;
}

// --- The hub

ParticleHub::Pool& ParticleHub::PoolOf(const Slot& effect) {
  auto found = std::ranges::find_if(pools_, [&](const Pool& pool) { return pool.original == effect; });
  if (found != pools_.end()) return *found;
  // The reference holds only until another pool is added, as the vector may then move its
  // elements.
  Pool& pool = pools_.emplace_back(Pool{effect, {}});
  // At least one copy, whatever poolSize says: FireEffect divides by their number.
  for (int i = 0; i < std::max(1, effect->poolSize); ++i) {
    pool.live.push_back(Instantiate(effect, &Owner()));
    pool.live.back()->Owner().SetActive(true);
  }
  return pool;
}

// Each in turn, also when it still plays.
ParticleHub::Slot ParticleHub::FireEffect(const Slot& effect, const ParticleFire& fire) {
  if (!effect) return nullptr;
  Pool& pool = PoolOf(effect);
  // With three copies the fourth fire takes the first again.
  Slot chosen = pool.live[pool.next++ % pool.live.size()];
  chosen->Fire(fire);
  return chosen;
}

void ParticleHub::StopEffect(const Slot& effect) {
  for (const Pool& pool : pools_)
    if (pool.original == effect)
      for (const Slot& live : pool.live) live->Stop();
}

void ParticleHub::StopAllParticleEffects() {
  // Searches the world, not pools_, so effects outside this hub stop too.
  for (const Ref<ParticleEffect>& effect : World::FindAll<ParticleEffect>()) effect->Stop();
}

}  // namespace Toolkit
