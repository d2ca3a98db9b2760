/*
 * Draws a carried jelly that lags behind its target and stretches with the movement.
 */
#include "modules/Jiggum/view/HeldJelly.h"

#include <algorithm>
#include <cmath>

#include "modules/Jiggum/view/JellyEyes.h"

using namespace engine;

namespace Jiggum {

static constexpr float kSize = 1.12f, kMostStretch = 0.15f;

void HeldJelly::Take(CompoundType type, Vector2 middle) {
  jelly_ = Jelly(type);
  middle_ = target_ = middle;
  force_ = {};
}

void HeldJelly::Tick(float seconds) {
  const Vector2 before = middle_;
  middle_ += (target_ - middle_) * Clamp01(seconds * 14);
  // It points against the movement and fades by about a third per tick, hence the negative factor
  // for the eye in Paint.
  force_ = (before - middle_ + force_) * 0.65f;
}

void HeldJelly::Paint(Mesh& mesh) const {
  if (!jelly_) return;
  const size_t first = mesh.positions.size();
  JellyPainter painter(mesh);
  painter.Paint(middle_ - Vector2(0.5f, 0.5f), jelly_, kSize);
  JellyEyes::PaintEye(painter, {0.5f, 0.52f}, force_ * -3, 1);
  // Sideways movement makes it wider and flatter, upward movement the reverse, by at most 15
  // percent.
  const float along = std::clamp(std::abs(force_.x) - std::abs(force_.y), -kMostStretch, kMostStretch);
  // Starts at first so that shapes already in the mesh stay as they are.
  for (size_t i = first; i < mesh.positions.size(); ++i)
    mesh.positions[i] = Vector3(middle_ + (mesh.positions[i].XY() - middle_) * Vector2(1 + along, 1 - along));
}

}  // namespace Jiggum
