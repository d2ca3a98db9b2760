#pragma once
// An effect that follows how strong something is: how hard it was hit, how fast it moves. A field of whoever
// uses it:
//   Toolkit::StrengthBasedParticleSystem splash;   f("splash", splash);   splash.Play(place, {}, speed);
// It makes its particle systems when it is first used.
#include <string>
#include <vector>

#include "toolkit/particles/ParticleSystemWrapper.h"

namespace Toolkit {

struct ParticleSystemConfiguration {
  engine::Ref<engine::ParticleSystem> particleSystemTemplate;
  engine::Color customStartColor{1, 1, 1, 1};
  float colorBlendAmount = 0;               // how much of that colour
  engine::Curve optionalEmissionRateCurve;  // for Emit; else the template's rate
  void Fields(engine::FieldVisitor& f);
};

class StrengthBasedParticleSystem {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f);

  // Makes the particle systems, or brings them back after Free(). They lie as their templates do, or with
  // what they call "pivot" in the middle.
  void Setup(const std::string& name = "StrengthBasedParticleSystem", bool useTemplateLocalTransform = false);
  bool HasBeenInstantiated() const { return static_cast<bool>(holder_); }
  engine::SceneObject& transform();  // holds them all
  StrengthBasedParticleSystem CreateInstance(const std::string& name = "StrengthBasedParticleSystem",
                                             bool useTemplateLocalTransform = false) const;

  void Play(float strength);  // at once
  void Play(const Vector3& position, const Quaternion& rotation, float strength, bool reset = true);
  void Emit(float strength);  // every frame
  void Emit(const Vector3& position, const Quaternion& rotation, float strength);
  void Loop(const Vector3& position, const Quaternion& rotation,
            bool isLooping);  // as the templates were made
  void PlayOnce(const Vector3& position, const Quaternion& rotation) { Loop(position, rotation, true); }
  bool IsPlaying() const;
  void Reset();
  void Free();  // switched off and put away, until Setup() or SetColors()

  void SetRotation(const Quaternion& topRotation, int count);  // of the first ones
  void SetStartColor(const engine::Color& color);
  void SetColors(const std::vector<engine::Color>& colors);  // see ParticleSystemWrapper

  std::vector<ParticleSystemConfiguration> particleConfigurations;
  // Factors over the strength; 1 without keys.
  engine::Curve strengthToRateModifier, strengthToSpeedModifier, strengthToSizeModifier,
      strengthToShapeSizeModifier;

 private:
  void Place(const Vector3& position, const Quaternion& rotation);
  void Make(const ParticleSystemConfiguration& configuration, bool useTemplateLocalTransform);
  ParticleStrength Factors(float strength) const;
  engine::Ref<engine::SceneObject> holder_;
  std::vector<ParticleSystemWrapper> particleSystems_;
};

}  // namespace Toolkit
