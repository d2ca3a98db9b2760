#pragma once
// Day and night: the light goes through its moods, again and again.
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

enum class DayTime { Day, Dusk, Dawn, Night };
inline std::span<const engine::EnumName> EnumNames(DayTime) {
  static constexpr engine::EnumName names[] = {{"Day", 0}, {"Dusk", 1}, {"Dawn", 2}, {"Night", 3}};
  return names;
}

// One mood. It turns into the next one all the time that it lasts.
class LightSet final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  DayTime Time = DayTime::Day;
  float Duration = 1;
  engine::Color AmbientColor, KeyColor, FillColor, SkyTop, SkyBottom;
  engine::Vector3 KeyDirection{0, -1, 0}, FillDirection{0, -1, 0};  // where the light goes
  float Stars = 0;
};

class LightController final : public Toolkit::SingleBehaviour<LightController> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_LightCycle", m_LightCycle); }
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;
  DayTime GetDayTime() const { return Current().Time; }
  float NormalizedTime() const { return currentTime_ / Current().Duration; }  // of this mood
  void ScrollTime(float seconds);                                             // also backwards
  engine::Event<DayTime> OnLightChanged;  // what comes next, a while before it is there

 private:
  const LightSet& Current() const { return *m_LightCycle.at(current_); }
  float SinceMidnight() const;  // in days
  void Show(const LightSet& a, const LightSet& b, float share) const;
  std::vector<engine::Ref<LightSet>> m_LightCycle;
  size_t current_ = 0;
  float currentTime_ = 0;
};

}  // namespace Wildmere
