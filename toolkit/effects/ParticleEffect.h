#pragma once
// Bursts, puffs and splashes by name. A hub holds a slot for each; who wants one says where:
//
//   class KitchenParticles : public ParticleHub {
//     void Fields(FieldVisitor& f) override { f("Slice", Slice); }
//     Ref<ParticleEffect> Slice;                      // content gives it a template
//   };
//   hub->FireEffect(hub->Slice, {.position = place, .color = juice});
//
// The template is made when its slot is first fired, and used again from then on.
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/sound/SABase.h"

namespace Toolkit {

// How an effect is fired. What isn't said stays as the effect was made.
struct ParticleFire {
  engine::Vector3 position;
  std::optional<engine::Quaternion> rotation;
  std::optional<engine::Vector3> normal;  // its up axis for this one
  std::optional<engine::Color> color;
  int burst = 0;     // so many particles of each system; 0: they play
  bool now = false;  // else at the end of the next frame, when everything is where it belongs
};

class ParticleEffect : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  virtual void Fire(const ParticleFire& fire);
  // Takes away all that flies, and what was to come.
  virtual void Stop();
  bool IsPlaying() const;             // also when it is about to
  float LongestPartDuration() const;  // seconds; -1 without particle systems
  void SetPosition(const engine::Vector3& position) { Owner().SetPosition(position); }

  int poolSize = 1;          // so many may play at the same time
  int BurstAmount = 1;       // of those who fire bursts of it again and again,
  int BurstInterval = 4;     // and the frames between two
  bool mixesColors = false;  // particles lie between its own colour and the given one; else they have that
  engine::Ref<SAEffect> SoundEffect;

 protected:
  virtual void Play(const ParticleFire& fire);

 private:
  engine::Routine FireSoon(ParticleFire fire);
  void Paint(engine::ParticleSystem& system, const engine::Color& color) const;
  std::vector<engine::Ref<engine::ParticleSystem>> parts_,
      subParts_;  // on its object; on the first one below
  engine::Routine firing_;
};

class ParticleHub : public engine::Component {
 public:
  using Slot = engine::Ref<ParticleEffect>;
  // The one that plays; none for an empty slot.
  Slot FireEffect(const Slot& effect, const ParticleFire& fire);
  Slot FireEffect(const Slot& effect, const engine::Vector3& position) {
    return FireEffect(effect, ParticleFire{.position = position});
  }
  // All that the slot has in the air.
  void StopEffect(const Slot& effect);
  void StopAllParticleEffects();

 private:
  struct Pool {
    Slot original;
    std::vector<Slot> live;
    size_t next = 0;
  };
  Pool& PoolOf(const Slot& effect);
  std::vector<Pool> pools_;
};

}  // namespace Toolkit
