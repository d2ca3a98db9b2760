#pragma once
// What the car leaves on the ground, and what paint does to it. Sliding tyres leave dark marks; out of a
// puddle of paint they leave coloured ones, until all of it is gone.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/world/SkidMarks.h"

namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Drivlo {

class CarTracks final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;  // the next tracks begin anew

  void Splash(const engine::Color& color, float speed);
  void setSkidmarkColor(const engine::Color& color);
  void carExitsPool() { inPool_ = false; }
  bool HasColoredTyres() const { return alpha_ > 0; }

 private:
  struct Tyre {
    SkidMarks::End last;
    float strength = 0;
    bool rolls = false;
  };
  void Roll(Tyre& tyre, const engine::Vector3& place, bool leaves);
  void FadeColor();
  void ShowTyres();
  engine::Ref<engine::ParticleSystem> m_Splash;
  engine::Ref<engine::AudioSource> m_Squish;
  engine::Ref<SkidMarks> marks_;
  std::vector<Tyre> tyres_;
  engine::Color color_;
  float alpha_ = 0;
  int coloredMarks_ = 0;
  bool inPool_ = false;
};

}  // namespace Drivlo
