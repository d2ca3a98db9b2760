#pragma once
// The named effects of the play scene. Each is a template of particle systems, of which a few copies take
// turns.
#include <map>

#include "engine/particles/ParticleSystem.h"
#include "modules/Jiggum/game/Master.h"
#include "toolkit/sound/SABase.h"

namespace Jiggum {

class ParticleEffect : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int poolSize = 1, BurstAmount = 1, BurstInterval = 4;  // frames between two bursts
  engine::Ref<Toolkit::SAEffect> SoundEffect;

  void Fire(const engine::Vector3& position);
  void FireBurst(const engine::Vector3& position);
  void Stop();
  void SetPosition(const engine::Vector3& position) { Owner().SetPosition(position); }
  void SetColor(const engine::Color& color);
  void SetRotation(const engine::Quaternion& rotation) { Owner().SetRotation(rotation); }
  bool IsPlaying() const;
  float LongestPartDuration() const;

 private:
  std::vector<engine::Ref<engine::ParticleSystem>> Parts() const {
    return Owner().GetAllBelow<engine::ParticleSystem>();
  }
};

class JelliesParticleHub : public SingleMasterBehaviour<JelliesParticleHub> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Effects", m_Effects); }

  // What was fired; it may be moved and stopped. None outside the play scene, or without such an effect.
  static ParticleEffect* Fire(const std::string& name, engine::Vector2 at, float z = -1);
  static void FireBurst(const std::string& name, engine::Vector2 at);
  static ParticleEffect* Get(const std::string& name);  // the copy whose turn it is
  void StopAllParticleEffects();

 private:
  struct Pool {
    std::vector<engine::Ref<ParticleEffect>> copies;
    size_t next = 0;
  };
  Pool* PoolOf(const std::string& name);
  std::vector<engine::Ref<ParticleEffect>> m_Effects;  // templates, called as the effects
  std::map<std::string, Pool> pools_;
};

}  // namespace Jiggum
