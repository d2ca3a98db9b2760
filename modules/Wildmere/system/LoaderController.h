#pragma once
// Hides how the landscape is loaded behind a hare that looks around.
#include "engine/animation/Animation.h"

namespace engine {
class Graphic;
}

namespace Wildmere {

class LoaderController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(Load()); }

 private:
  engine::Routine Load();
  engine::Routine Fade(float from, float to);
  engine::Ref<engine::Animation> m_Hare;
  engine::Ref<engine::Graphic> m_Cover;
};

}  // namespace Wildmere
