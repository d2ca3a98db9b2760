#pragma once
// Draws jellies into a mesh: round where they end, flush where they have grown together, brighter above than
// below.
#include "engine/render/Mesh.h"
#include "modules/Jiggum/view/Wobble.h"

namespace Jiggum {

class JellyPainter {
 public:
  JellyPainter(engine::Mesh& mesh, const Wobble* wobble = nullptr) : mesh_(mesh), wobble_(wobble) {}
  static engine::Color ColorOf(JellyType type);

  // `scale` about the cell's middle; `shade` darkens what lies deep.
  void Paint(engine::Vector2 corner, const Jelly& jelly, float scale = 1, float shade = 1);
  void Disc(engine::Vector2 middle, engine::Vector2 radii, const engine::Color& color, int pieces = 14);

 private:
  struct Point {
    engine::Vector2 at, normal;
    bool free;  // the edge from here to the next point ends the jelly
  };
  void Outline(int connections, std::vector<Point>& points) const;
  void Shape(int connections, const engine::Color& color);
  void Grass(const engine::Color& color);
  void Mark(JellyType type, const engine::Color& color);
  uint32_t Add(engine::Vector2 at, const engine::Color& color);
  void Triangle(uint32_t a, uint32_t b, uint32_t c);
  engine::Vector2 Place(engine::Vector2 inCell) const;

  engine::Mesh& mesh_;
  const Wobble* wobble_;
  engine::Vector2 corner_;
  float scale_ = 1;
  std::vector<Point> points_;  // of the cell that is painted, kept for the next
  std::vector<uint32_t> inner_;
};

}  // namespace Jiggum
