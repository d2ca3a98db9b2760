#pragma once
// Draws the things of the jelly world: in their places, in the hand and in the inventory.
#include "modules/Jiggum/view/ObjectBrush.h"

namespace Jiggum {

class ObjectPainter {
 public:
  explicit ObjectPainter(engine::Mesh& mesh) : brush_(mesh) {}
  // `foot` is the middle of its lower edge.
  void Paint(const JellyObject& object, engine::Vector2 foot, float scale = 1);
  // The way of a platform, and the platform. They lie before everything else.
  void PaintPlatform(const JellyObject& object, engine::Vector2 foot, bool touched);

 private:
  ObjectBrush brush_;
};

}  // namespace Jiggum
