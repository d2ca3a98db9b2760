#pragma once
// Muffles the sources of its object while it is enabled.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioLowPass : public Component {
 public:
  void Fields(FieldVisitor& f) override { f("m_Cutoff", m_Cutoff); }
  float Cutoff() const { return m_Cutoff; }  // Hz; what lies higher gets quieter
  void SetCutoff(float frequency) { m_Cutoff = frequency; }

 private:
  float m_Cutoff = 5000;
};

}  // namespace engine
