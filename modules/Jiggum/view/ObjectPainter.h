#pragma once
// Draws the things of the jelly world: in their places, in the hand and in the inventory.
#include "modules/Jiggum/objects/JellyObject.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Jiggum {

class ObjectPainter {
 public:
  explicit ObjectPainter(engine::Mesh& mesh) : painter_(mesh) {}
  // `foot` is the middle of its lower edge.
  void Paint(const JellyObject& object, engine::Vector2 foot, float scale = 1);
  // The way of a platform, and the platform. They lie before everything else.
  void PaintPlatform(const JellyObject& object, engine::Vector2 foot, bool touched);

 private:
  void PaintHome(const JellyObject& o);
  void PaintNature(const JellyObject& o);
  void PaintTech(const JellyObject& o);
  void Door();
  void Clock(const JellyObject& o);
  void Radio(const JellyObject& o);
  void Firework(const JellyObject& o);
  void Spark(engine::Vector2 at, float age);
  void Box(engine::Vector2 low, engine::Vector2 high, const engine::Color& color, float radius = 0.08f);
  void Eye(engine::Vector2 middle, float radius, float open = 1);
  void Face(engine::Vector2 middle, float width, float age);  // two eyes and a mouth

  Pictures::FlatPainter painter_;
};

}  // namespace Jiggum
