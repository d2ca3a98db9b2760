#pragma once
// All tracks on the ground, as one mesh. The oldest make room for new ones.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class SkidMarks final : public engine::Component {
 public:
  void OnStart() override { Empty(); }
  void OnLateFrame() override;
  // From where the wheel was to where it is; the sides lie on both sides of it.
  void Add(const engine::Vector3& from, const engine::Vector3& to, const engine::Vector3& fromSide,
           const engine::Vector3& toSide, const engine::Color& color);
  void FadeOut();  // the world is being tidied

 private:
  static constexpr size_t kMarks = 1500;
  void Empty();
  engine::Routine Fade();
  size_t next_ = 0;
  bool changed_ = false;
};

}  // namespace Drivlo
