#pragma once
// A round tube along a line: a rope that moves, or a hose or pipe along a spline, which swells where
// something runs through it, and trembles there.
//
//   pipe->SetBulges({Vector4(place, size)});     // in the world
//   rope->SetLine(places);                       // in its own space, each frame
#include <array>
#include <span>

#include "engine/render/Renderer.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Toolkit {

class TubeRenderer final : public engine::MeshRenderer {
 public:
  using Vector3 = engine::Vector3;
  using Vector4 = engine::Vector4;
  static constexpr size_t kMostBulges = 10;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void SetLine(std::vector<Vector3> line);  // it goes smoothly through these places
  void SetBulges(std::span<const Vector4> bulges);
  void Shake(const Vector4& place, const Vector3& force);  // how far around it in w

 private:
  engine::Ref<engine::Material> DefaultMaterial() const override;
  Vector4 Own(const Vector4& place) const;
  void Build(std::span<const Vector3> line);

  engine::Ref<RudizazevaSpline> path;
  engine::Color32 color{255, 255, 255, 255};
  float wide = 0.3f, step = 0.2f, bulgeHeight = 0.5f, bulgeReach = 0.7f;
  int sides = 12;
};

}  // namespace Toolkit
