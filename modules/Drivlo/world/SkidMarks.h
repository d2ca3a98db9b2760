#pragma once
// All tracks on the ground, as one mesh. The oldest make room for new ones.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class SkidMarks final : public engine::Component {
 public:
  void OnStart() override { Empty(); }
  void OnLateFrame() override;
  // Where a wheel was, and how far the mark goes to both sides there.
  struct End {
    engine::Vector3 place, side;
    engine::Color color;
  };
  void Add(const End& from, const End& to);
  void FadeOut();  // the world is being tidied

 private:
  static constexpr size_t kMarks = 1500;
  void Empty();
  engine::Routine Fade();
  size_t next_ = 0;
  bool changed_ = false;
};

}  // namespace Drivlo
