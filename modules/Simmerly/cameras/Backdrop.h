#pragma once
// The room behind a station's flat things: it has depth, and a camera of its own that goes along with the
// kitchen's. It lies far below them, so that no camera sees what is another's.
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/rooms/RoomView.h"

namespace Simmerly {

class Backdrop : public Toolkit::SingleBehaviour<Backdrop> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("view", view), f("eye", eye); }
  void Follow(engine::Vector2 moved, float nearness);
  // Where a place of the room is seen among the flat things.
  engine::Vector2 InKitchen(const engine::Vector3& place) const;

 private:
  engine::Ref<Toolkit::RoomView> view;
  engine::Ref<engine::Camera> eye;
};

// A thing of the room that lies on its ground and moves as a flat one does; where that grows, it rises.
class BackdropTwin : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("of", of), f("rise", rise); }
  void OnStart() override { place_ = Owner().LocalPosition(); }
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> of;
  float rise = 0;  // for twice the size
  engine::Vector3 place_;
};

}  // namespace Simmerly
