#pragma once
// Where the ground is hard. Everything beside the roads is meadow.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class Roads final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Centers", m_Centers), f("m_Radius", m_Radius), f("m_Width", m_Width);
  }
  bool IsSoftAt(const engine::Vector3& place) const;

 private:
  std::vector<engine::Vector2> m_Centers;  // of round ones; x and z
  float m_Radius = 32, m_Width = 10.6f;
};

}  // namespace Drivlo
