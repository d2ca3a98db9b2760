#pragma once
// Knows which food a finger holds at the mouth, and feeds it when the finger lets go there.
#include "modules/Simmerly/food/FoodGameObject.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Simmerly {

class CharacterMouth : public Toolkit::SingleBehaviour<CharacterMouth> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("inner", inner), f("outer", outer), f("middle", middle); }
  void OnStart() override;
  engine::Ref<FoodGameObject> GotFood() const;  // the one that came first; none when there is none

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  float DistanceTo(const Toolkit::STTouch& touch) const;
  std::vector<engine::Ref<Toolkit::STTouch>> foodTouches_;
  float inner = 1.6f, outer = 2.1f;  // food enters there and leaves here, so that the mouth doesn't flutter
  engine::Vector2 middle{0, 0.6f};   // of the face, from the lips
};

}  // namespace Simmerly
