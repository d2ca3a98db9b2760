#pragma once
// Small bursts that mark what happens: dust, splashes, leaves, glitter. Each is one particle system, used
// again and again.
#include <string>

#include "engine/particles/ParticleSystem.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

struct Effect {
  std::string name;
  engine::Ref<engine::ParticleSystem> system;
  engine::Vector2 count{1, 1};  // particles of a burst, from and to
  void Fields(engine::FieldVisitor& f) { f("name", name), f("system", system), f("count", count); }
};

class Effects final : public Toolkit::SingleBehaviour<Effects> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  static void Fire(const std::string& name, const Vector3& at, const engine::Color* color = nullptr);
  static void FireLater(const std::string& name, const Vector3& at, float seconds);
  // Lasts as long as it is called in every frame: so many bursts a second.
  static void Mark(const std::string& name, const Vector3& at, float bursts = 12);
  // Three bands of light from one place to another.
  static void MakeTrails(const Vector3& from, const Vector3& to, float duration);

 private:
  std::vector<Effect> m_Effects;
  engine::Ref<engine::SceneObject> m_Trail;  // template
};

// A trail on its way.
class AnimalTrail final : public engine::Component {
 public:
  void OnFrame() override;
  engine::Vector3 From, Middle, To;
  float Duration = 1;

 private:
  float timer_ = 0;
};

}  // namespace Wildmere
