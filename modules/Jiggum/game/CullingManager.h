#pragma once
// Keeps the world around the view alive, and draws what is seen of it.
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/objects/ObjectPainter.h"

namespace Jiggum {

class CullingManager : public SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void Draw(const engine::Rect& view);  // jellies, and things into the layers of this frame

 private:
  float LogicCullingExpand = 15, RenderCullingExpand = 1;
};

}  // namespace Jiggum
