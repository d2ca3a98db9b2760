#pragma once
// What the things of the jelly world are drawn with.
#include <span>

#include "modules/Jiggum/objects/JellyObject.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Jiggum {

namespace Tone {
inline constexpr engine::Color Ink{0.17f, 0.14f, 0.25f, 1}, White{1, 1, 1, 1}, Sun{1, 0.784f, 0.27f, 1},
    Wood{0.72f, 0.46f, 0.29f, 1}, DarkWood{0.56f, 0.34f, 0.22f, 1}, Red{0.93f, 0.32f, 0.34f, 1},
    Leaf{0.3f, 0.66f, 0.34f, 1}, Sky{0.45f, 0.76f, 0.98f, 1}, Pink{0.91f, 0.36f, 0.62f, 1},
    Violet{0.5f, 0.36f, 0.78f, 1}, Steel{0.66f, 0.7f, 0.82f, 1}, Cream{1, 0.95f, 0.85f, 1},
    Orange{0.98f, 0.58f, 0.25f, 1};
}

engine::Vector2 Around(float degrees, float radius);  // from the right on, against the clock

class ObjectBrush : public Pictures::FlatPainter {
 public:
  using FlatPainter::FlatPainter;
  void Box(engine::Vector2 low, engine::Vector2 high, const engine::Color& color, float radius = 0.08f);
  void Arc(engine::Vector2 middle, float radius, float width, float from, float to,
           const engine::Color& color);
  void Ring(engine::Vector2 middle, float radius, float width, const engine::Color& color) {
    Arc(middle, radius, width, 0, 360, color);
  }
  void Glow(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color);  // fades outwards
  void Eye(engine::Vector2 middle, float radius, float open = 1);
  void Face(engine::Vector2 middle, float width, float age);  // two eyes and a mouth
  void Spark(engine::Vector2 at, float age);
  void Notes(engine::Vector2 from, float age);  // music that rises
  void Puffs(engine::Vector2 from, float age, const engine::Color& color);
};

// Each thing's picture. The middle of its foot is the origin, and a cell is 1.
struct ObjectPicture {
  JObjectType Type;
  void (*Paint)(ObjectBrush&, const JObjectView&);
};
// Of a kind that has a class of its own.
template <class Kind, void (*kPaint)(ObjectBrush&, const Kind&)>
void As(ObjectBrush& brush, const JObjectView& view) {
  kPaint(brush, dynamic_cast<const Kind&>(view));
}
std::span<const ObjectPicture> PicturesAtHome();
std::span<const ObjectPicture> PicturesOfNature();
std::span<const ObjectPicture> PicturesOfTech();

}  // namespace Jiggum
