#pragma once
// A splash of up to three particle systems, in one colour, or with only the first in it. It is gone when the
// last drop is.
#include <string>

#include "engine/particles/ParticleSystem.h"

namespace Gizmoro {

class PaintSplatter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // One of effects/NAME.template.
  static void Play(const std::string& name, const engine::Vector3& place, const engine::Color& color,
                   bool playBoth = false);
  void SetColor(const engine::Color& color);
  void PlayParticles(bool playBoth);  // the third system, too
  void OnFrame() override;

 private:
  using System = engine::Ref<engine::ParticleSystem>;
  System particleSystem1, particleSystem2, particleSystem3;
  bool m_OnlyFirstIsColored = false;
  bool plays_ = false;
};

}  // namespace Gizmoro
