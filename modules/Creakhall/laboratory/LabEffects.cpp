#include "modules/Creakhall/laboratory/LabEffects.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;

namespace Creakhall {

// --- The flask's answers

void LabFlaskReactionController::Fields(FieldVisitor& f) {
  f("flaskParticles", flaskParticles), f("splashParticles", splashParticles);
}

void LabFlaskReactionController::DoEffectReaction(const Reactions& reactions, const Color& color) {
  Laboratory& lab = Laboratory::Here();
  lab.ExplodeTable(Random::Range(0.5f, 1.0f));
  lab.cameraController->ScreenShake(0.3f, 0.02f, 0.03f);
  Play(reactions, color);
}

void LabFlaskReactionController::Play(const Reactions& reactions, const Color& color) {
  for (const LabFlaskParticleSystem& one : flaskParticles) {
    if (std::ranges::find(reactions, one.reactionType) == reactions.end()) continue;
    if (one.inheritColor) one.particleSystem->main.startColor = color;
    one.particleSystem->Play();
  }
}

void LabFlaskReactionController::StopEffectReaction(const Reactions& reactions) {
  for (const LabFlaskParticleSystem& one : flaskParticles)
    if (std::ranges::find(reactions, one.reactionType) != reactions.end()) one.particleSystem->Stop();
}

void LabFlaskReactionController::DoTransformEffectReaction(const Vector3& place, const Color& color) {
  for (const LabFlaskParticleSystem& one : flaskParticles)
    if (one.reactionType == LabFlaskParticleReaction::Transform)
      one.particleSystem->Owner().SetPosition(place);
  Play({LabFlaskParticleReaction::Transform}, color);
}

void LabFlaskReactionController::Splash(const Vector3& place, const Color& color) {
  splashParticles->Owner().SetPosition(place);
  splashParticles->main.startColor = color;
  splashParticles->Play();
}

void LabFlaskReactionController::Tick() {
  const Flask& flask = *Laboratory::Here().mainFlask;
  for (const LabFlaskParticleSystem& one : flaskParticles)
    if (one.reactionType != LabFlaskParticleReaction::Transform)
      one.particleSystem->Owner().SetPosition(one.followsLevel ? flask.GetLiquidLevelPosition()
                                                               : flask.GetOpening());
}

// --- Coloured light

void LabLightingController::AddLightingColor(const Color& color, LightingGroupEnum group) {
  for (LightingGroup& one : lightingGroups)
    if (one.lightingGroupEnum == group) {
      one.addedColor = color;
      one.time = 0;
    }
}

void LabLightingController::Tick() {
  for (LightingGroup& group : lightingGroups) {
    if (group.own.empty())
      for (const Ref<SpriteRenderer>& renderer : group.renderers) group.own.push_back(renderer->GetColor());
    if (group.time > addColorCurve.Duration()) continue;
    group.time += Time::DeltaTime();
    const float much = addColorCurve(group.time);
    for (size_t i = 0; i < group.renderers.size(); ++i) {
      const Color &own = group.own[i], &added = group.addedColor;
      group.renderers[i]->SetColor(
          {own.r + added.r * much, own.g + added.g * much, own.b + added.b * much, own.a + 0.3f * much});
    }
  }
}

// --- Lightning

void Flash::Fields(FieldVisitor& f) { f("interval", interval), f("lightingAnimations", lightingAnimations); }

void Flash::OnStart() {
  nextThunder_ = Utils::Range(interval);
  Get<SpriteRenderer>()->SetColor({1, 1, 1, 0});
}

void Flash::Animate(const Color& overlay) {
  time_ = 0;
  overlay_ = overlay;
  strength_ = Random::Range(0.5f, 1.0f);
  nextThunder_ = Utils::Range(interval);
  animation_ = (animation_ + 1) % lightingAnimations.size();
}

void Flash::OnFrame() {
  if (time_ < 0) {
    if ((nextThunder_ -= Time::DeltaTime()) > 0) return;
    AudioManager::PlayEffect(Sound(&LabAudioHub::thunder));
    return Animate({0.75f, 0.85f, 1, 1});
  }
  const Curve& animation = lightingAnimations[animation_];
  time_ += Time::DeltaTime() * (1.5f - 0.5f * strength_);
  Get<SpriteRenderer>()->SetColor(overlay_.WithAlpha(animation(time_) * strength_));
  if (time_ > animation.Duration()) {
    time_ = -1;
    Get<SpriteRenderer>()->SetColor({1, 1, 1, 0});
  }
}

}  // namespace Creakhall
