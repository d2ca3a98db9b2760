#pragma once
// Gives each finger to the nearest thing that wants it, which keeps it until it lifts. Everything is in world
// units.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Before {

struct VTouch {
  engine::Vector2 position, deltaPosition;
  int touchIndex = 0;
};

class Touchable_Abstract : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("sizeToPick", sizeToPick); }
  virtual bool CanBeTouched() const { return true; }
  virtual bool TakesEveryTouch() const { return false; }  // beside whoever else takes it
  virtual void OnTouchBegin(const VTouch&) {}
  virtual void OnTouchMove(const VTouch&) {}
  virtual void OnTouchFinish(const VTouch&) {}
  float sizeToPick = 1.2f;
};

class VirtualTouch : public engine::Component {
 public:
  static inline bool inputBusy = false;
  void OnFrame() override;

 private:
  struct Held {
    int finger;
    engine::Ref<Touchable_Abstract> by;
  };
  void Offer(const VTouch& touch);
  bool IsHeld(const Touchable_Abstract& one) const;
  std::vector<Held> held_;
};

}  // namespace Before
