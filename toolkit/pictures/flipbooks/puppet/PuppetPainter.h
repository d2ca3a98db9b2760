#pragma once
// Draws a puppet in one pose: triangles that keep their colours in the normals.
#include "toolkit/pictures/flipbooks/puppet/Puppet.h"

namespace Toolkit {

// What a flip-book shows of the figure. Faces and lights lie over the rest, so that they can be changed
// alone.
enum class PuppetLayer : uint8_t { kAll, kBody, kFace, kLight };

class PuppetPainter {
 public:
  static constexpr size_t kBeamPoints = 12;  // of a torch's light: its source, then its rim
  PuppetPainter(const Puppet& puppet, const PuppetPose& pose, PuppetLayer layer);
  // Into the mesh, beside what it has.
  void Paint(engine::Mesh& mesh, engine::Vector2 at, bool facesLeft);

 private:
  // Turned, moved, stretched.
  struct Place {
    engine::Vector2 right{1, 0}, up{0, 1}, at;
    engine::Vector2 operator()(engine::Vector2 p) const { return right * p.x + up * p.y + at; }
    Place Moved(engine::Vector2 by) const { return {right, up, (*this)(by)}; }
    Place Turned(float degrees) const;
    Place Scaled(float x, float y) const { return {right * x, up * y, at}; }
  };
  using Line = std::vector<engine::Vector2>;
  enum class Side { kNear, kFar };

  void PaintFigure();
  void PaintShapes(PuppetShape::Place which, const Place& place);
  void PaintLegs();
  void PaintLeg(Side side);
  void PaintArm(Side side);
  void PaintTorch(const Place& hand);
  void PaintToothbrush(const Place& hand);
  void PaintLight(const Place& hand);
  void PaintGlow();
  void PaintFace();
  void PaintBrows(engine::Vector2 middle, float apart, float size);
  void PaintEye(engine::Vector2 at, float size);
  void PaintMouth(engine::Vector2 at);
  void PaintSweat();
  bool Has(PuppetLayer layer) const { return layer_ == PuppetLayer::kAll || layer_ == layer; }
  bool FromBehind() const { return pose_[PuppetJoint::Back] > 0.5f; }
  bool Sideways() const { return pose_[PuppetJoint::Turn] > 0.5f; }

  void Fill(const Line& outline, const Place& place, const engine::Color& color);
  void Shade(const Line& outline, const Place& place, const engine::Color& color, float width);
  void Fade(size_t first, const engine::Color& foot);
  void Oval(engine::Vector2 middle, engine::Vector2 radii, const Place& place, const engine::Color& color);
  void Tube(const Line& line, float width, const Place& place, const engine::Color& color);
  void Band(const Line& one, const Line& other, const Place& place, const engine::Color& color);
  uint32_t Add(engine::Vector2 point, const engine::Color& color);
  void Triangle(uint32_t a, uint32_t b, uint32_t c);

  const Puppet& puppet_;
  const PuppetPose& pose_;
  PuppetLayer layer_;
  Place figure_, body_, head_;
  engine::Mesh* mesh_ = nullptr;
  engine::Vector2 shift_;
  float way_ = 1, depth_ = 0;
};

}  // namespace Toolkit
