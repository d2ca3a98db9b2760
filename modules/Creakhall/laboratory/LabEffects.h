#pragma once
// What the laboratory does when something happens: the flask fizzes and steams, lights turn to the colour of
// what was done, and now and then there is lightning.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"

namespace Creakhall {

class LabFlaskReactionController : public Toolkit::MasterBehaviour {
 public:
  using Color = engine::Color;
  using Reactions = std::vector<LabFlaskParticleReaction>;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void DoEffectReaction(const Reactions& reactions, const Color& color);
  void StopEffectReaction(const Reactions& reactions);
  void DoOverfillEffectReaction(const Color& color) { Play({LabFlaskParticleReaction::Overfill}, color); }
  void DoTransformEffectReaction(const engine::Vector3& place, const Color& color);
  void Splash(const engine::Vector3& place, const Color& color);  // something broke there

 private:
  struct LabFlaskParticleSystem {
    LabFlaskParticleReaction reactionType{};
    engine::Ref<engine::ParticleSystem> particleSystem;
    bool inheritColor = false, followsLevel = false;
    void Fields(engine::FieldVisitor& f) {
      f("reactionType", reactionType), f("particleSystem", particleSystem), f("inheritColor", inheritColor);
      f("followsLevel", followsLevel);
    }
  };
  void Play(const Reactions& reactions, const Color& color);
  std::vector<LabFlaskParticleSystem> flaskParticles;
  engine::Ref<engine::ParticleSystem> splashParticles;
};

enum class LightingGroupEnum { None, Table, ThrowingArea };
inline std::span<const engine::EnumName> EnumNames(LightingGroupEnum) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Table", 1}, {"ThrowingArea", 2}};
  return names;
}

class LabLightingController : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("lightingGroups", lightingGroups), f("addColorCurve", addColorCurve);
  }
  void Tick() override;
  void AddLightingColor(const engine::Color& color, LightingGroupEnum group);

 private:
  struct LightingGroup {
    LightingGroupEnum lightingGroupEnum{};
    std::vector<engine::Ref<engine::SpriteRenderer>> renderers;
    engine::Color addedColor;
    float time = 10;
    std::vector<engine::Color> own;
    void Fields(engine::FieldVisitor& f) {
      f("lightingGroupEnum", lightingGroupEnum), f("renderers", renderers);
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
  engine::Vector2 interval{12, 30};
  std::vector<engine::Curve> lightingAnimations;
  engine::Color overlay_;
  float time_ = -1, strength_ = 1, nextThunder_ = 0;
  size_t animation_ = 0;
};

}  // namespace Creakhall
