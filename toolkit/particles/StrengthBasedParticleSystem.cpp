/*
 * Plays a set of particle systems as one effect, with a strength turned into factors by four
 * curves. Setup() makes one holder and, under it, a system with its wrapper for each
 * configuration, in that order; the first call that needs them gets there through transform().
 * From then on the holder carries the place and rotation of the whole, and the wrappers take
 * factors, colours and resets. After Free() the same holder waits switched off, and playing alone
 * does not switch it on.
 */
#include "toolkit/particles/StrengthBasedParticleSystem.h"

#include <algorithm>

#include "engine/scene/World.h"

using namespace engine;

namespace Toolkit {

static const Vector3 kAway(0, -42, 0);  // where nobody looks

void ParticleSystemConfiguration::Fields(FieldVisitor& f) {
  f("particleSystemTemplate", particleSystemTemplate), f("customStartColor", customStartColor);
  f("colorBlendAmount", colorBlendAmount), f("optionalEmissionRateCurve", optionalEmissionRateCurve);
}

void StrengthBasedParticleSystem::Fields(FieldVisitor& f) {
  f("particleConfigurations", particleConfigurations), f("strengthToRateModifier", strengthToRateModifier);
  f("strengthToSpeedModifier", strengthToSpeedModifier), f("strengthToSizeModifier", strengthToSizeModifier);
  f("strengthToShapeSizeModifier", strengthToShapeSizeModifier);
}

// --- Making

void StrengthBasedParticleSystem::Setup(const std::string& name, bool useTemplateLocalTransform) {
  // With a holder already there both arguments go unused: the systems made before are only
  // switched on, and stay where they were left.
  if (holder_) return holder_->SetActive(true);
  // A copy made by CreateInstance() still has the wrappers of its original; kept, they would be
  // played along with the new ones.
  particleSystems_.clear();
  holder_ = SceneObject::Create(name);
  holder_->SetPosition(kAway);
  for (const ParticleSystemConfiguration& configuration : particleConfigurations)
    Make(configuration, useTemplateLocalTransform);
}

void StrengthBasedParticleSystem::Make(const ParticleSystemConfiguration& configuration,
                                       bool useTemplateLocalTransform) {
  Ref<ParticleSystem> system = Instantiate(configuration.particleSystemTemplate, &*holder_);
  SceneObject& object = system->Owner();
  if (!useTemplateLocalTransform) {
    object.SetPosition(holder_->Position());
    // Shifts the system so that its pivot lies on the holder: with the holder at y = -42 and the
    // pivot at -41, the move is -1.
    if (Ref<SceneObject> pivot = object.FindChild("pivot"))
      object.Translate(holder_->Position() - pivot->Position(), true);
  }
  ParticleSystemWrapper& wrapper =
      particleSystems_.emplace_back(*system, configuration.optionalEmissionRateCurve);
  if (configuration.colorBlendAmount > 0)
    wrapper.SetStartColor(configuration.customStartColor, configuration.colorBlendAmount);
}

SceneObject& StrengthBasedParticleSystem::transform() {
  if (!holder_) Setup();
  return *holder_;
}

StrengthBasedParticleSystem StrengthBasedParticleSystem::CreateInstance(
    const std::string& name, bool useTemplateLocalTransform) const {
  StrengthBasedParticleSystem instance = *this;
  // Must come before Setup(), which would otherwise find the original's holder and make nothing
  // new.
  instance.holder_ = nullptr;
  instance.Setup(name, useTemplateLocalTransform);
  return instance;
}

// --- Playing

ParticleStrength StrengthBasedParticleSystem::Factors(float strength) const {
  auto factor = [&](const Curve& curve) { return curve.Empty() ? 1 : curve(strength); };
  // In the order of ParticleStrength's fields: a rate curve giving 3 at this strength, with the
  // others empty, yields {3, 1, 1, 1}.
  return {factor(strengthToRateModifier), factor(strengthToSpeedModifier), factor(strengthToSizeModifier),
          factor(strengthToShapeSizeModifier)};
}

void StrengthBasedParticleSystem::Place(const Vector3& position, const Quaternion& rotation) {
  transform().SetPosition(position);
  transform().SetRotation(rotation);
}

void StrengthBasedParticleSystem::Play(float strength) {
  transform();
  for (ParticleSystemWrapper& wrapper : particleSystems_) wrapper.Play(Factors(strength));
}

void StrengthBasedParticleSystem::Play(const Vector3& position, const Quaternion& rotation, float strength,
                                       bool reset) {
  Place(position, rotation);
  if (reset) Reset();
  Play(strength);
}

void StrengthBasedParticleSystem::Emit(float strength) {
  transform();
  for (ParticleSystemWrapper& wrapper : particleSystems_) wrapper.Emit(Factors(strength));
}

void StrengthBasedParticleSystem::Emit(const Vector3& position, const Quaternion& rotation, float strength) {
  Place(position, rotation);
  Emit(strength);
}

void StrengthBasedParticleSystem::Loop(const Vector3& position, const Quaternion& rotation, bool isLooping) {
  Place(position, rotation);
  for (ParticleSystemWrapper& wrapper : particleSystems_) wrapper.Loop(isLooping);
}

bool StrengthBasedParticleSystem::IsPlaying() const {
  // Asking makes nothing: before the first use the answer is no.
  return holder_ && std::any_of(particleSystems_.begin(), particleSystems_.end(),
                                [](const ParticleSystemWrapper& wrapper) { return wrapper.IsPlaying(); });
}

void StrengthBasedParticleSystem::Reset() {
  if (!holder_) return;
  for (ParticleSystemWrapper& wrapper : particleSystems_) wrapper.Reset();
}

void StrengthBasedParticleSystem::Free() {
  if (!holder_) return;
  holder_->SetPosition(kAway);
  holder_->SetActive(false);
}

// --- Looks

void StrengthBasedParticleSystem::SetRotation(const Quaternion& topRotation, int count) {
  transform();
  // Compared as signed numbers, so that a count of 0 or below turns none; one that is too large
  // turns them all.
  for (size_t i = 0; i < particleSystems_.size() && static_cast<int>(i) < count; ++i)
    particleSystems_[i].SetRotation(topRotation);
}

void StrengthBasedParticleSystem::SetStartColor(const Color& color) {
  transform();
  for (ParticleSystemWrapper& wrapper : particleSystems_) wrapper.SetStartColor(color, 1);
}

void StrengthBasedParticleSystem::SetColors(const std::vector<Color>& colors) {
  // Not transform(), which would leave a freed holder switched off.
  Setup();
  for (ParticleSystemWrapper& wrapper : particleSystems_) wrapper.SetStartColors(colors);
}

}  // namespace Toolkit
