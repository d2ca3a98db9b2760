#pragma once
// Crumbs, steam, smoke: a few systems for each effect, handed out in turn. And what puffs under a tool.
#include <memory>

#include "engine/particles/ParticleSystem.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

enum class EffectType {
  None,
  SlicingToolFoodBits,
  TrashCanThrowFood,
  ShapeMachineSpawnFood,
  ShapeMachineShredFood,
  CharacterEatingFood,
  FoodHeat,
  FoodHeatOilBubbles,
  CharacterEarSmoke,
  CharacterSweat,
  PhoneFlash,
  FinishRollSmoke,
  ShapeMachineNoFoodSmoke
};

class ParticleFx {
 public:
  using System = engine::Ref<engine::ParticleSystem>;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f);
  void Setup(engine::SceneObject& parent);
  const System& GetParticleSystem();  // the next one
  // One that plays already only moves.
  void Play(const Vector3& position, const engine::Quaternion& rotation = {});
  void Emit(const Vector3& position, int count = 1, int poolIndex = 0);
  void Emit(const Vector3& position, int count, const engine::Color& color, float size = 1);
  void SetStartSpeed(float factor);  // times its own
  void StopPool();

  EffectType effectType = EffectType::None;

 private:
  System particlePrefab;
  int poolAmount = 1;
  std::vector<System> pool_;
  size_t index_ = 0;
  engine::MinMaxCurve originalStartSize_;
};

// Follows a tool. One that asks in every frame gets bursts with pauses between them.
class ToolParticleSystem {
 public:
  ToolParticleSystem(engine::Ref<engine::ParticleSystem> system, engine::Ref<engine::ParticleSystem> prefab);
  void SetColor(const engine::Color& color);  // but for how see-through it is
  void SetPosition(const engine::Vector3& position) { system_->Owner().SetPosition(position); }
  engine::Vector3 GetPosition() const { return system_->Owner().Position(); }
  void Play() { system_->Play(); }
  void Stop() { system_->Stop(); }
  void Emit(int count = 1);
  bool IsMadeFrom(const engine::Ref<engine::ParticleSystem>& prefab) const { return prefab_ == prefab; }
  int maxEmitCountPerInterval = 1;

 private:
  engine::Ref<engine::ParticleSystem> system_, prefab_;
  struct Part {
    engine::Ref<engine::ParticleSystem> system;
    float opacity;  // that it began with
  };
  std::vector<Part> parts_;
  int64_t lastEmitedFrame_ = -1000;
  int emitCount_ = 0;
};

class ParticleEffectsManager : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("particleFx", particleFx); }
  void Setup() override;

  ParticleFx& GetParticleFx(EffectType fxType);
  static void Play(EffectType fxType, const Vector3& position, const engine::Quaternion& rotation = {});
  static void Emit(EffectType fxType, const Vector3& position, int count);
  static void Emit(EffectType fxType, const Vector3& position, int count, const engine::Color& color,
                   float size = 1);
  // Where the same point of the screen lies near the camera, in front of all food.
  Vector3 WorldPositionToParticlePlane(const Vector3& worldPos) const;
  ToolParticleSystem& InstantiateToolParticles(const engine::Ref<engine::ParticleSystem>& prefab);

 private:
  std::vector<ParticleFx> particleFx;  // by effect; none has an entry, too
  std::vector<std::unique_ptr<ToolParticleSystem>> toolParticles_;
  bool isSetUp_ = false;
};

}  // namespace Rollmira
