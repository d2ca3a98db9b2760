#pragma once
// Tells whoever wants to know what comes into its trigger, stays there and leaves.
#include <functional>

#include "engine/physics3d/Contact3D.h"

namespace Creakhall {

class TriggerArea : public engine::Component, public engine::ITrigger3DHandler {
 public:
  using Callback = std::function<void(engine::Collider3D&)>;
  void OnTriggerEnter(engine::Collider3D& other) override { Tell(onTriggerEnter, other); }
  void OnTriggerStay(engine::Collider3D& other) override { Tell(onTriggerStay, other); }
  void OnTriggerExit(engine::Collider3D& other) override { Tell(onTriggerExit, other); }

  Callback onTriggerEnter, onTriggerStay, onTriggerExit;

 private:
  static void Tell(const Callback& callback, engine::Collider3D& other) {
    if (callback) callback(other);
  }
};

}  // namespace Creakhall
