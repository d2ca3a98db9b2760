#include "modules/Periodo/blob/BlobIceBlock.h"

using namespace engine;

namespace Periodo {

BlobDescription BlobIceBlock::Around(BlobDescription description) {
  description.Shape = ShapeType::MESH;
  description.Edges = 4;
  // To the corners of the box.
  description.Width = description.Height = 1.5f * std::max(description.Width, description.Height);
  description.Restitution = 0.1f;
  description.Friction = 0.2f;
  description.SuperHeavyness = 0;
  return description;
}

void BlobIceBlock::Paint(Painter& painter, const std::vector<Vector2>& outline, Vector2 middle,
                         float angle) const {
  static constexpr Color kIce{0.72f, 0.9f, 1, 0.5f}, kEdge{0.93f, 0.98f, 1, 0.85f};
  painter.Turn(middle, angle * kRadToDeg);
  painter.Fill(outline, kIce, {0.5f, 0.76f, 0.98f, 0.55f});
  for (size_t i = 0; i < outline.size(); ++i)
    painter.Line({outline[i], outline[(i + 1) % outline.size()]}, 0.16f, kEdge);
  const Vector2 half = outline[0] - middle;
  auto at = [&](float x, float y) { return middle + Vector2(x, y) * half; };
  painter.Line({at(-0.78f, 0.35f), at(-0.78f, 0.74f), at(-0.5f, 0.74f)}, 0.14f, {1, 1, 1, 0.9f});
  // One crack after the other, from the edges inwards.
  const std::vector<Vector2> cracks[] = {
      {at(1, 0.5f), at(0.66f, 0.36f), at(0.6f, 0.08f), at(0.3f, -0.05f)},
      {at(-0.3f, -1), at(-0.22f, -0.68f), at(-0.48f, -0.45f), at(-0.38f, -0.2f)},
      {at(0.1f, 1), at(0.02f, 0.74f), at(0.2f, 0.55f), at(0.06f, 0.3f)},
      {at(-1, -0.1f), at(-0.7f, 0.04f), at(-0.52f, -0.08f), at(-0.2f, 0.1f)},
      {at(0.75f, -1), at(0.6f, -0.7f), at(0.72f, -0.42f), at(0.34f, -0.4f)}};
  const float broken = (1 - hp_ / kMaxHp) * 5;
  for (int i = 0; i < 5 && static_cast<float>(i) < broken; ++i)
    painter.Line(cracks[i], 0.07f, {1, 1, 1, 0.95f});
  painter.SetPlace({});
}

}  // namespace Periodo
