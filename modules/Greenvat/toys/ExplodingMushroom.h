#pragma once
// Bursts below a foot, and hurls whoever stepped on it into the air. The larger, the higher.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Greenvat/character/CharacterPlant.h"

namespace Greenvat {

class ExplodingMushroom : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  enum class Size { Small, Medium, Large };
  static constexpr float SQR_TRIGGER_DISTANCE = 1;
  void OnFrame() override;
  void Appear() { appearTime_ = 0; }
  bool CheckForTrigger(const Vector3& position) const;
  void ExplosionBoost(CharacterPlant& plant) const;
  Size size = Size::Small;
  float fullSize = 1;

 private:
  float appearTime_ = 10;
};

}  // namespace Greenvat
