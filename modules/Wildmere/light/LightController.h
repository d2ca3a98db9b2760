#pragma once
// Day and night: the light goes through its moods, again and again.
#include <vector>

#include "engine/core/Event.h"
#include "engine/render/Texture.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class Light;

enum class DayTime { Day, Dusk, Dawn, Night };

// One mood. It turns into the next one all the time that it lasts.
class LightSet final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Wildmere::DayTime DayTime = DayTime::Day;
  int SkyTexture = 0;
  float Duration = 1;
  engine::Vector3 AmbientPosition;
  engine::Color AmbientColor{1, 1, 1, 1}, KeyColor{1, 1, 1, 1}, FillColor{1, 1, 1, 1};
  float AmbientIntencity = 1, KeyIntencity = 1, FillIntencity = 1;
  float AmbientMinFill = 0.9f;
  engine::Quaternion KeyDirection, FillDirection;
  float ShadowStrength = 0, ShadowBias = 0;
  float BloomThreshhold = 0, BloomIntensity = 0;
};

class LightController final : public Toolkit::SingleBehaviour<LightController> {
 public:
  using TextureRef = engine::Ref<engine::Texture>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  DayTime GetTimeOfCurrentLightSet() const { return Current().DayTime; }
  void ScrollTime(float time);            // also backwards
  engine::Event<DayTime> OnLightChanged;  // what comes next, a while before it is there

  TextureRef CurrentSkyTexture, NextSkyTexture;
  float Progress = 0;           // from one sky to the other
  float NormalizedTime = 0;     // of the mood
  float NormalizedDayTime = 0;  // of the day
  float MidNightTimeNormalized = 0;

 private:
  const LightSet& Current() const { return *LightCycle[currentLightSet_]; }
  const LightSet& Next() const { return *LightCycle[(currentLightSet_ + 1) % LightCycle.size()]; }
  void Blend(const LightSet& a, const LightSet& b, float share);
  std::vector<engine::Ref<LightSet>> LightCycle;
  engine::Ref<Light> KeyLight, FillLight;
  size_t currentLightSet_ = 0;
  float currentTime_ = 0, totalTime_ = 0, dayDuration_ = 0;
};

}  // namespace Wildmere
