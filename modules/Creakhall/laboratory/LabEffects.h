#pragma once
// What the laboratory does when something happens: the flask fizzes and steams, lights turn to the colour of
// what was done, and now and then there is lightning.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "toolkit/particles/StrengthBasedParticleSystem.h"

namespace Creakhall {

// Effects of the room, by name. There are a few copies of each, used in turn.
class ParticleEffectGroup : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("particleEffects", particleEffects); }
  void Init() override;
  void Play(const std::string& effectName, const engine::Vector3& position, const engine::Color& color);

 private:
  struct ParticleEffectPooled {
    std::string effectName;
    engine::Ref<engine::ParticleSystem> particleReference;
    int poolAmount = 5;
    std::vector<engine::Ref<engine::ParticleSystem>> particlePool_;
    size_t poolIndex_ = 0;
    void Fields(engine::FieldVisitor& f) {
      f("effectName", effectName), f("particleReference", particleReference), f("poolAmount", poolAmount);
    }
  };
  std::vector<ParticleEffectPooled> particleEffects;
};

// Configuration that all rooms could have.
class ParticlesHub : public engine::Asset {};

// What flies when something breaks, more of it the harder it was hit.
class LaboratoryParticlesHub : public ParticlesHub {
 public:
  using Particles = Toolkit::StrengthBasedParticleSystem;
  void Fields(engine::FieldVisitor& f) override {
    f("vialBreakParticles", vialBreakParticles), f("ingredientHitParticles", ingredientHitParticles);
  }
  // Who has none of its own breaks like a vial.
  const Particles& GetHitParticlesForComponent(LabFluidComponentType componentType) const;
  Particles vialBreakParticles;

 private:
  struct HitParticlesInfo {
    LabFluidComponentType componentType{};
    Particles particles;
    void Fields(engine::FieldVisitor& f) { f("componentType", componentType), f("particles", particles); }
  };
  std::vector<HitParticlesInfo> ingredientHitParticles;
};

// Follows the flask's liquid: its level, and its colour. A curve that isn't given changes nothing.
struct LabFlaskParticleSystem {
  LabFlaskParticleReaction reactionType{};
  engine::Ref<engine::ParticleSystem> particleSystem;
  engine::Vector3 baseOffset;
  engine::Curve sizeOverLiquidAmount, shapeOverLiquidAmount, heightOffsetOverLiquidAmount,
      startSpeedFactorOverLiquidAmount;
  bool inheritFlaskMixColor = false;
  float colorBrightness = 1;
  engine::Ref<engine::SceneObject> targetTransform;  // where it is; none: at the liquid's surface
  void Fields(engine::FieldVisitor& f);
  void Initialize(class LabFlaskReactionController& controller);
  void Update(const class Flask& flask);

 private:
  float initSize_ = 1, initSpeed_ = 1, initRadius_ = 0;
};

class LabFlaskReactionController : public Toolkit::MasterBehaviour {
 public:
  using Color = engine::Color;
  using Reactions = std::vector<LabFlaskParticleReaction>;
  enum class MaterialType { None, Flask, Throw };
  void Fields(engine::FieldVisitor& f) override {
    f("flaskParticles", flaskParticles), f("materialInfos", materialInfos);
  }
  void Setup() override;
  void Tick() override;
  void DoEffectReaction(const Reactions& reactions);
  void StopEffectReaction(const Reactions& reactions);
  void DoOverfillEffectReaction() { Play({LabFlaskParticleReaction::Overfill}); }
  void DoTransformEffectReaction(const engine::Vector3& place, const Color& color);
  // The room's own copy of a material that it colours; any other one as it is.
  engine::Ref<engine::Material> GetMaterial(const engine::Ref<engine::Material>& shared);
  void SetColor(const char* name, const Color& color, MaterialType type);

 private:
  struct MaterialInfo {
    MaterialType materialType = MaterialType::None;
    engine::Ref<engine::Material> sharedMaterial, materialInstance_;
    void Fields(engine::FieldVisitor& f) {
      f("materialType", materialType), f("sharedMaterial", sharedMaterial);
    }
  };
  void Play(const Reactions& reactions);
  std::vector<LabFlaskParticleSystem> flaskParticles;
  std::vector<MaterialInfo> materialInfos;
};

enum class LightingGroupEnum { None, Table, ThrowingArea };

class LabLightingController : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("lightingGroups", lightingGroups), f("addColorCurve", addColorCurve);
  }
  void Init() override;
  void Tick() override;
  void AddLightingColor(const engine::Color& color, LightingGroupEnum group);

 private:
  struct LightingGroup {
    LightingGroupEnum lightingGroupEnum{};
    std::string mainParentName;  // below which its glows are found, by names like "additive_lamp_mesh"
    std::vector<engine::Ref<engine::SpriteRenderer>> renderers;
    engine::Color addedColor;
    float time = 10;
    std::vector<engine::Color> own;
    void Fields(engine::FieldVisitor& f) {
      f("lightingGroupEnum", lightingGroupEnum), f("mainParentName", mainParentName);
      f("renderers", renderers);
    }
  };
  std::vector<LightingGroup> lightingGroups;
  engine::Curve addColorCurve{"0:0 0.1:1 0.5:0.7 1.6:0"};
};

// Lights up all that hangs on it, and the sky behind the windows.
class Flash : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Animate(const engine::Color& overlay);

 private:
  engine::Vector2 interval{10, 30};
  std::vector<engine::Curve> lightingAnimations;
  engine::Color overlay_;
  float time_ = -1, strength_ = 1, nextThunder_ = 0;
  size_t animation_ = 0;
};

}  // namespace Creakhall
