#pragma once
// What grows and what is alive: balls, leaves and limbs in two tones, the darker one on the right.
#include "toolkit/pictures/FlatPainter.h"

namespace Greenvat {

engine::Vector2 Way(float degrees);  // a step of 1, to the right at 0 and up at 90
engine::Color Darker(const engine::Color& color, float share = 0.2f);

class PlantPainter : public Pictures::FlatPainter {
 public:
  using FlatPainter::FlatPainter;
  void Ball(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color, float degrees = 0);
  void Spot(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color);  // in a single tone
  // From its foot to a tip; it bends by so many degrees on its way.
  void Blade(engine::Vector2 foot, float degrees, float length, float width, const engine::Color& color,
             float bend = 0);
  // Round at both ends, from place to place over a third one.
  void Limb(engine::Vector2 from, engine::Vector2 over, engine::Vector2 to, float widthFrom, float widthTo,
            const engine::Color& color);
  // With round corners.
  void Box(engine::Vector2 middle, engine::Vector2 halfSize, float corner, const engine::Color& color,
           float degrees = 0);
};

}  // namespace Greenvat
