/*
 * Builds a flat ring, arc or disc as a strip of corner pairs around the owner's centre. Setup
 * makes the mesh and hands it to the renderer; from then on Tick compares the wanted values with
 * those last built, and goes through SetCircle to Build when they differ. Colours are not part of
 * that comparison, so SetColor builds at once.
 */
#include "modules/Rollmira/gui/CircularMesh.h"

#include <cmath>

using namespace engine;

namespace Rollmira {

void CircularMesh::Fields(FieldVisitor& f) {
  f("rotateOnNegative", rotateOnNegative), f("circleType", circleType), f("circleColorType", circleColorType);
  f("circleAmount", circleAmount), f("circleWidth", circleWidth), f("circleSize", circleSize);
  f("detail", detail), f("vertexSolidColor", vertexSolidColor), f("vertexGradientColor", vertexGradientColor);
  f("ccMeshRenderer", ccMeshRenderer);
}

void CircularMesh::Setup() {
  if (!ccMeshRenderer) ccMeshRenderer = Owner().GetOrAdd<MeshRenderer>();
  if (!mesh_) mesh_ = MakeAsset<Mesh>();
  ccMeshRenderer->SetSharedMesh(mesh_);
  // Taken before SetCircle, which may turn the owner.
  initForward_ = Owner().Forward();
  SetCircle(circleAmount);
}

void CircularMesh::Tick() {
  if (!(Wanted() == built_)) SetCircle(circleAmount);
}

void CircularMesh::SetColor(const Color32& color) {
  vertexSolidColor = color;
  circleColorType = CircularMeshColorType::Solid;
  Build();
}
void CircularMesh::SetColor(const Gradient& gradient) {
  vertexGradientColor = gradient;
  circleColorType = CircularMeshColorType::GradientFlower;
  Build();
}

void CircularMesh::SetCircle(float amount, float width, float size, int points) {
  constexpr float kRound = 1.001f;
  // Slightly more than 1, so that a full circle stays 1 and doesn't wrap to 0. The sign is kept:
  // -1.25 becomes -0.249.
  circleAmount = std::fmod(amount, kRound);
  circleWidth = width;
  circleSize = size;
  // At least 5 points also keeps the divisions by detail - 1 away from zero.
  detail = std::clamp(points, 5, 2000);
  if (rotateOnNegative)
    Owner().SetRotation(Quaternion::LookRotation(circleAmount < 0 ? -initForward_ : initForward_));
  Build();
}

// From the top, counterclockwise; between two points on the line between them.
Vector3 CircularMesh::PointAt(float step) const {
  // Point detail - 1 falls on point 0 again, which closes the ring. With a detail of 5 the points
  // are a quarter turn apart.
  auto point = [this](float index) {
    float angle = -2 * kPi * index / static_cast<float>(detail - 1);
    return Vector3(std::sin(angle), std::cos(angle), 0) * circleSize;
  };
  float whole = std::floor(step);
  return Lerp(point(whole), point(whole + 1), step - whole);
}

Color32 CircularMesh::ColorAt(int point) const {
  if (circleColorType == CircularMeshColorType::Solid) return vertexSolidColor;
  return Color32(vertexGradientColor(static_cast<float>(point) / static_cast<float>(detail - 1)));
}

// Its end moves smoothly: the last pair of corners lies between two points.
void CircularMesh::Build() {
  // Before Setup the setters just store their values; Setup builds from them.
  if (!mesh_) return;
  built_ = Wanted();
  static_cast<MeshLists&>(*mesh_) = {};
  mesh_->triangles.assign(1, {});
  float steps = std::abs(circleAmount) * static_cast<float>(detail);
  int pairs = circleAmount == 0 ? 0 : std::clamp(static_cast<int>(std::ceil(steps)), 1, detail);
  // With detail 32 and an amount of 0.3, steps is 9.6: ten pairs, the last at 8.6. The small
  // subtraction makes a whole number of steps end near 1 instead of 0, or the last pair would fall
  // back onto the one before.
  float rest = Clamp01(steps - 0.0001f - std::floor(steps - 0.0001f));
  for (int i = 0; i < pairs; ++i) {
    bool isLast = i == pairs - 1;
    float step = isLast ? static_cast<float>(std::max(pairs - 2, 0)) + rest : static_cast<float>(i);
    Vector3 at = PointAt(step),
            side = Cross(PointAt(step + 1) - at, {0, 0, 1}).Normalized() * (circleWidth / 2);
    float along = static_cast<float>(i) / static_cast<float>(detail - 1);
    // A disc has this corner of each pair in the centre.
    mesh_->positions.push_back(circleType == CircularMeshType::Disc ? Vector3() : at + side);
    mesh_->positions.push_back(at - side);
    mesh_->uv.emplace_back(along, 0);
    mesh_->uv.emplace_back(along, 1);
    // GradientLinear colours both corners by their place on the arc; GradientFlower holds this one
    // at the gradient's start.
    mesh_->colors.push_back(ColorAt(circleColorType == CircularMeshColorType::GradientLinear ? i : 0));
    mesh_->colors.push_back(ColorAt(i));
    uint32_t first = static_cast<uint32_t>(i) * 2;
    // Two triangles join each pair to the one before, so a single pair draws nothing.
    if (i > 0)
      for (uint32_t corner : {first - 2, first - 1, first, first, first - 1, first + 1})
        mesh_->triangles[0].push_back(corner);
  }
  mesh_->normals.assign(mesh_->positions.size(), Vector3(0, 0, -1));
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

}  // namespace Rollmira
