#pragma once
// What grows and what is alive: balls, leaves and limbs in two tones, the darker one on the right. Solid
// figures can stand between what it paints.
#include "engine/render/Renderer.h"
#include "toolkit/pictures/FlatPainter.h"
#include "toolkit/pictures/PaintedToy.h"

namespace Greenvat::Flat {

using Pictures::Way;
engine::Color Darker(const engine::Color& color, float share = 0.2f);

class PlantPainter : public Pictures::FlatPainter {
 public:
  // Begins anew.
  explicit PlantPainter(engine::MeshRenderer& renderer);
  void Show() { Pictures::PaintedToy::Show(*mesh_); }
  // Room for a figure in front of all that was painted, and behind all that comes. Gives its middle in the
  // world.
  float MakeRoom(float thickness);
  void Ball(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color, float degrees = 0);
  // From its foot to a tip; it bends by so many degrees on its way.
  void Blade(engine::Vector2 foot, float degrees, float length, float width, const engine::Color& color,
             float bend = 0);
  // Round at both ends, from place to place over a third one.
  void Limb(engine::Vector2 from, engine::Vector2 over, engine::Vector2 to, float widthFrom, float widthTo,
            const engine::Color& color);

 private:
  engine::Mesh* mesh_ = nullptr;
  float place_ = 0;  // of the mesh, in the world
};

}  // namespace Greenvat::Flat
