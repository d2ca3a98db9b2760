#pragma once
// A particle system and those below it, played harder or softer than they were made.
#include <vector>

#include "engine/particles/ParticleSystem.h"

namespace Toolkit {

// Factors on what the system was made with.
struct ParticleStrength {
  float rate = 1, speed = 1, size = 1, shapeSize = 1;
};

class ParticleSystemWrapper {
 public:
  // The curve, if it has keys, gives the particles a second over each second, or over each unit of way.
  ParticleSystemWrapper(engine::ParticleSystem& system, const engine::Curve& rateCurve);

  void Play(const ParticleStrength& strength);  // so many particles at once
  void Emit(const ParticleStrength& strength);  // every frame: one particle whenever it is time for one
  void Loop(bool isLooping);                    // by itself, as it was made
  bool IsPlaying() const;
  void Reset();                                             // takes away all that flies
  void SetRotation(const engine::Quaternion& topRotation);  // what is below keeps its own
  void SetStartColor(const engine::Color& color, float blendAmount);
  void SetStartColors(
      const std::vector<engine::Color>& colors);  // between the first and any one of the others

  const engine::Ref<engine::ParticleSystem>& particleSystem() const { return systems_[0].system; }

 private:
  struct System {
    engine::Ref<engine::ParticleSystem> system;
    engine::Curve rateCurve;
    engine::MinMaxCurve startSize, startSpeed;
    float startShapeSize, rate;
    engine::Quaternion originalRotation;
    engine::Vector3 lastPosition;
    float distance = 0;  // since the last particle
    double lastTime = 0;
    bool isSubEmitter = false;  // particles of another one make it emit

    bool EmitsOnItsWay() const;
    float RateNow(float factor) const;
    bool ShouldEmit(float factor);
    void SetValues(const ParticleStrength& strength);
  };
  static System Wrap(engine::ParticleSystem& system, const engine::Curve& rateCurve);
  void FindSubEmitters();
  std::vector<System> systems_;  // the top one first
};

}  // namespace Toolkit
