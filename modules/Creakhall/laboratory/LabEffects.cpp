/*
 * Plays the room's answers to what happens: particles by name or by reaction, coloured light on
 * sprites, and lightning. The reaction controller notes in Setup how its particle systems were
 * configured, and each tick scales those values by the flask's level. A material it colours is
 * copied once, and both the particles and SetColor get that copy through GetMaterial, which is why
 * a new colour reaches them. Lighting groups and the flash run on clocks that a call sets back to
 * zero.
 */
#include "modules/Creakhall/laboratory/LabEffects.h"

#include <regex>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

// --- Effects by name

void ParticleEffectGroup::Init() {
  // Copies are made ahead of time. poolAmount must be at least 1, since Play indexes the pool and
  // divides by its size.
  for (ParticleEffectPooled& effect : particleEffects)
    for (int i = 0; i < effect.poolAmount; ++i)
      effect.particlePool_.push_back(
          Instantiate(&effect.particleReference->Owner(), &Owner())->Get<ParticleSystem>());
}

void ParticleEffectGroup::Play(const std::string& effectName, const Vector3& position, const Color& color) {
  const auto found = std::ranges::find(particleEffects, ToLower(effectName),
                                       [](const auto& effect) { return ToLower(effect.effectName); });
  // A name that isn't known plays nothing; upper and lower case don't matter.
  if (found == particleEffects.end()) return;
  const Ref<ParticleSystem>& copy = found->particlePool_[found->poolIndex_];
  // With 5 copies the sixth call takes the first one again, even if that is still playing.
  found->poolIndex_ = (found->poolIndex_ + 1) % found->particlePool_.size();
  copy->Owner().SetPosition(position);
  copy->main.startColor = color;
  copy->Play();
}

const LaboratoryParticlesHub::Particles& LaboratoryParticlesHub::GetHitParticlesForComponent(
    LabFluidComponentType componentType) const {
  const auto found =
      std::ranges::find(ingredientHitParticles, componentType, &HitParticlesInfo::componentType);
  return found == ingredientHitParticles.end() ? vialBreakParticles : found->particles;
}

// --- The flask's answers

void LabFlaskParticleSystem::Fields(FieldVisitor& f) {
  f("reactionType", reactionType), f("particleSystem", particleSystem), f("baseOffset", baseOffset);
  f("sizeOverLiquidAmount", sizeOverLiquidAmount), f("shapeOverLiquidAmount", shapeOverLiquidAmount);
  f("heightOffsetOverLiquidAmount", heightOffsetOverLiquidAmount);
  f("startSpeedFactorOverLiquidAmount", startSpeedFactorOverLiquidAmount);
  f("inheritFlaskMixColor", inheritFlaskMixColor), f("colorBrightness", colorBrightness);
  f("targetTransform", targetTransform);
}

void LabFlaskParticleSystem::Initialize(LabFlaskReactionController& controller) {
  // Systems further down are moved to the controller's copies too, or they would miss its colours.
  for (const Ref<ParticleSystem>& one : particleSystem->Owner().GetAllBelow<ParticleSystem>())
    if (one->SharedMaterial()) one->SetSharedMaterial(controller.GetMaterial(one->SharedMaterial()));
  // Taken once, before Update changes them, as the fixed base for its factors.
  initSize_ = particleSystem->main.startSize.Multiplier();
  initSpeed_ = particleSystem->main.startSpeed.Multiplier();
  initRadius_ = particleSystem->shape.radius;
}

void LabFlaskParticleSystem::Update(const Flask& flask) {
  const float level = flask.GetNormalizedLiquidLevel();
  const auto factor = [level](const Curve& curve) { return curve.Empty() ? 1 : curve(level); };
  Vector3 place =
      (targetTransform ? targetTransform->Position() : flask.GetLiquidLevelPosition()) + baseOffset;
  place.y += heightOffsetOverLiquidAmount(level);
  // Moved even while it is silent, so that it starts in the right place when played.
  particleSystem->Owner().SetPosition(place);
  if (!particleSystem->IsPlaying()) return;
  // Worked out from the first value, not the current one: 2 with a factor of 0.5 stays at 1 frame
  // after frame instead of shrinking on.
  particleSystem->main.startSize.SetMultiplier(initSize_ * factor(sizeOverLiquidAmount));
  particleSystem->main.startSpeed.SetMultiplier(initSpeed_ * factor(startSpeedFactorOverLiquidAmount));
  particleSystem->shape.radius = initRadius_ * factor(shapeOverLiquidAmount);
  if (inheritFlaskMixColor) particleSystem->main.startColor = flask.GetColor() * colorBrightness;
}

void LabFlaskReactionController::Setup() {
  for (LabFlaskParticleSystem& one : flaskParticles) one.Initialize(*this);
}

Ref<Material> LabFlaskReactionController::GetMaterial(const Ref<Material>& shared) {
  const auto info = std::ranges::find(materialInfos, shared, &MaterialInfo::sharedMaterial);
  // One that isn't listed comes back unchanged. That goes for a copy as well, so asking again with
  // the result does no harm.
  if (info == materialInfos.end()) return shared;
  if (!info->materialInstance_) info->materialInstance_ = shared->Copy();
  return info->materialInstance_;
}

void LabFlaskReactionController::SetColor(const char* name, const Color& color, MaterialType type) {
  // Only the first entry of this type is coloured; a type without an entry is passed over.
  const auto info = std::ranges::find(materialInfos, type, &MaterialInfo::materialType);
  if (info != materialInfos.end()) GetMaterial(info->sharedMaterial)->SetColor(name, color);
}

void LabFlaskReactionController::DoEffectReaction(const Reactions& reactions) {
  Laboratory& lab = Laboratory::Here();
  lab.tableAreaController.Explode(Random::Range(0.5f, 1.0f));
  lab.cameraController->ScreenShake(0.05f, 0.02f, 0.015f);
  // Overfilling goes through Play alone, so an ingredient that overfills the flask shakes table
  // and camera just once.
  Play(reactions);
}

void LabFlaskReactionController::Play(const Reactions& reactions) {
  for (const LabFlaskParticleSystem& one : flaskParticles)
    if (std::ranges::find(reactions, one.reactionType) != reactions.end()) one.particleSystem->Play();
}

void LabFlaskReactionController::StopEffectReaction(const Reactions& reactions) {
  for (const LabFlaskParticleSystem& one : flaskParticles)
    if (std::ranges::find(reactions, one.reactionType) != reactions.end()) one.particleSystem->Stop();
}

void LabFlaskReactionController::DoTransformEffectReaction(const Vector3& place, const Color& color) {
  // Coloured before anything plays, so the particles don't start in the colour of the last throw.
  SetColor("_ColorSet1", color, MaterialType::Throw);
  for (const LabFlaskParticleSystem& one : flaskParticles) {
    if (one.reactionType != LabFlaskParticleReaction::Transform) continue;
    one.particleSystem->Owner().SetPosition(place);
    one.particleSystem->Play();
  }
}

void LabFlaskReactionController::Tick() {
  // Transform effects are left out, because Update would move them from where they were placed
  // back to the flask.
  for (LabFlaskParticleSystem& one : flaskParticles)
    if (one.reactionType != LabFlaskParticleReaction::Transform) one.Update(*Laboratory::Here().mainFlask);
}

// --- Coloured light

void LabLightingController::Init() {
  static const std::regex kGlow("additive.*_mesh");
  for (LightingGroup& group : lightingGroups) {
    const Ref<SceneObject> parent =
        group.mainParentName.empty() ? nullptr : World::Find(group.mainParentName);
    // Without a parent the group keeps just the renderers it was configured with.
    if (!parent) continue;
    // Inactive ones are included, so glows that are switched on later are coloured as well.
    for (const Ref<SpriteRenderer>& renderer : parent->GetAllBelow<SpriteRenderer>(Inactive::kInclude))
      if (std::regex_search(renderer->OwnerName(), kGlow)) group.renderers.push_back(renderer);
  }
}

void LabLightingController::AddLightingColor(const Color& color, LightingGroupEnum group) {
  for (LightingGroup& one : lightingGroups)
    if (one.lightingGroupEnum == group) {
      // Replaces the colour before it and starts over; two colours in quick succession don't add
      // up.
      one.addedColor = color;
      one.time = 0;
    }
}

void LabLightingController::Tick() {
  for (LightingGroup& group : lightingGroups) {
    // The sprites' own colours are noted on the first tick, before any light is laid over them.
    // They are matched by index, so renderers must not change afterwards.
    if (group.own.empty())
      for (const Ref<SpriteRenderer>& renderer : group.renderers) group.own.push_back(renderer->GetColor());
    // time starts at 10, past the default curve's 1.6 seconds, so nothing glows until a colour is
    // added.
    if (group.time > addColorCurve.Duration()) continue;
    group.time += Time::DeltaTime();
    const float much = addColorCurve(group.time);
    for (size_t i = 0; i < group.renderers.size(); ++i) {
      const Color &own = group.own[i], &added = group.addedColor;
      // Added to the sprite's own colour, not to the last frame's: own red 0.4 and added 0.5 at a
      // curve value of 0.7 give 0.75. Alpha stays its own.
      group.renderers[i]->SetColor(
          {own.r + added.r * much, own.g + added.g * much, own.b + added.b * much, own.a});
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
  strength_ = Random::Value();
  // Drawn now, but it only starts to run down when this flash is over.
  nextThunder_ = Utils::Range(interval);
  // Takes the curves in turn, starting with the second: of three, 1, 2, 0. There must be at least
  // one.
  animation_ = (animation_ + 1) % lightingAnimations.size();
}

void Flash::OnFrame() {
  // A negative time means no flash is running and the wait for the next one counts down.
  if (time_ < 0) {
    if ((nextThunder_ -= Time::DeltaTime()) > 0) return;
    // Thunder belongs to this path; calling Animate directly flashes without it.
    AudioManager::PlayEffect(Sound(&LabAudioHub::thunder));
    return Animate({0.75f, 0.85f, 1, 1});
  }
  const Curve& animation = lightingAnimations[animation_];
  // Weak flashes are quicker and fainter: strength 0 runs at 1.5 times the speed with half the
  // alpha, strength 1 at plain speed with all of it.
  time_ += Time::DeltaTime() * (1.5f - 0.5f * strength_);
  Get<SpriteRenderer>()->SetColor(overlay_.WithAlpha(animation(time_) * (0.5f + 0.5f * strength_)));
  if (time_ > animation.Duration()) {
    // Back to waiting. Alpha is set to 0 as well, so nothing stays lit if the curve doesn't end at
    // zero.
    time_ = -1;
    Get<SpriteRenderer>()->SetColor({1, 1, 1, 0});
  }
}

}  // namespace Creakhall
