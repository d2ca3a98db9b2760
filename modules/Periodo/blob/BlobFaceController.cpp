#include "modules/Periodo/blob/BlobFaceController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"

using namespace engine;

namespace Periodo {

static constexpr Color kInk{0.17f, 0.14f, 0.25f}, kCheek{1, 0.39f, 0.57f, 0.55f}, kTongue{1, 0.5f, 0.6f};
static constexpr float kLookSeconds = 1.8f, kBlink = 0.14f;

// How much a blob is pressed flat or pulled long, and how large its face is.
struct BlobFaceController::Frame {
  Vector2 middle, size;
  Vector2 At(Vector2 inFace) const { return middle + inFace * size; }
  float Thick(float width) const {
    return width * size.y / 1.5f;
  }  // of a line that is so thick on a blob in the laboratory
};

BlobLook BlobLook::Still(const BlobDescription& description, Vector2 middle, float scale) {
  BlobLook look{{}, middle, description.BlobColor, scale};
  if (description.Shape == ShapeType::MESH) {
    for (Vector2 corner : CornersOf(description)) look.outline.push_back(middle + corner);
    return look;
  }
  const bool isCloud = description.Shape == ShapeType::GAS;
  const int count = isCloud ? 8 : 14;
  for (int i = 0; i < count; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
    look.outline.push_back(
        middle + Vector2(std::sin(angle) * description.Width, std::cos(angle) * description.Height) *
                     (isCloud ? 0.62f : 1));
  }
  return look;
}

// A curve through all points.
static std::vector<Vector2> Smooth(const std::vector<Vector2>& points, Vector2 middle, float scale) {
  static constexpr int kPieces = 5;
  std::vector<Vector2> curve;
  const size_t count = points.size();
  for (size_t i = 0; i < count; ++i) {
    Vector2 a = points[(i + count - 1) % count], b = points[i], c = points[(i + 1) % count],
            d = points[(i + 2) % count];
    for (int step = 0; step < kPieces; ++step) {
      float t = static_cast<float>(step) / kPieces;
      Vector2 point = 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) +
                              (3 * b - a - 3 * c + d) * (t * t * t));
      curve.push_back(middle + (point - middle) * scale);
    }
  }
  return curve;
}

static void PaintHead(Painter& painter, Outgrowth kind, Vector2 top, Vector2 size, const Color& color) {
  const float unit = size.y / 1.5f;
  const Color dark = Shade(color, -0.3f), light = Shade(color, 0.45f);
  auto at = [&](float x, float y) { return top + Vector2(x, y) * size; };
  for (float side : {-1.0f, 1.0f}) {
    if (kind == Outgrowth::Antennae) {
      painter.Line({at(0.2f * side, -0.15f), at(0.28f * side, 0.25f), at(0.45f * side, 0.45f)}, 0.09f * unit,
                   dark);
      painter.Spot(at(0.45f * side, 0.47f), 0.15f * unit, light);
    }
    if (kind == Outgrowth::Horns)
      painter.Fill({at(0.3f * side, -0.2f), at(0.62f * side, -0.3f), at(0.66f * side, 0.1f),
                    at(0.5f * side, 0.3f), at(0.45f * side, 0.05f)},
                   light, Shade(color, 0.2f));
    if (kind == Outgrowth::Ears) {
      painter.Spot(at(0.62f * side, -0.12f), Vector2(0.32f, 0.34f) * unit, dark);
      painter.Spot(at(0.62f * side, -0.12f), Vector2(0.18f, 0.2f) * unit, light);
    }
  }
  for (int i = -2; i <= 2; ++i) {
    const float x = static_cast<float>(i) * 0.2f, low = -0.06f * static_cast<float>(i * i);
    if (kind == Outgrowth::Hair)
      painter.Line({at(x * 0.8f, low - 0.1f), at(x * 1.2f, low + 0.18f), at(x * 1.7f, low + 0.25f)},
                   0.11f * unit, dark);
    if (kind == Outgrowth::Spikes)
      painter.Fill(
          {at(x * 1.6f - 0.15f, low - 0.16f), at(x * 1.9f, low + 0.28f), at(x * 1.6f + 0.15f, low - 0.16f)},
          light, dark);
  }
  if (kind == Outgrowth::Leaf) {
    const Color green{0.35f, 0.72f, 0.35f};
    painter.Line({at(0, -0.1f), at(0.02f, 0.22f)}, 0.08f * unit, Shade(green, -0.3f));
    painter.Fill({at(0, 0.2f), at(0.15f, 0.4f), at(0.45f, 0.42f), at(0.32f, 0.2f)}, Shade(green, 0.3f),
                 green);
  }
}

void BlobFaceController::Tick(float seconds, Vector2 middle) {
  time_ += seconds;
  stayTime_ += seconds;
  left_ -= seconds;
  if ((blinkTimer_ -= seconds) < -kBlink) blinkTimer_ = Random::Range(1.2f, 4.5f);
  if (left_ <= 0)
    state_ = Evolveing ? BlobFaceState::Evo : IsDragged ? BlobFaceState::Drag : BlobFaceState::Idle;
  Vector2 target;
  if (stayTime_ < kLookSeconds) {
    target = (touchPos_ - middle) / 1.5f;
    if (target.Length() > 1) target = target.Normalized();
  }
  look_ += (target - look_) * Clamp01(seconds * 9);
}

void BlobFaceController::PaintEye(Painter& painter, const Frame& frame, Vector2 at, float radius) const {
  const Vector2 middle = frame.At(at), size = frame.size * radius;
  if (state_ == BlobFaceState::Hit || blinkTimer_ < 0) {
    const float up = state_ == BlobFaceState::Hit ? 0.35f : -0.25f;
    return painter.Line(
        {middle + Vector2(-0.7f, 0) * size, middle + Vector2(0, up) * size, middle + Vector2(0.7f, 0) * size},
        frame.Thick(0.09f), kInk);
  }
  const float wide = state_ == BlobFaceState::Drag || state_ == BlobFaceState::Popup ? 1.14f : 1;
  painter.Spot(middle, size * (wide * 1.1f), {0.17f, 0.14f, 0.25f, 0.16f});
  painter.Spot(middle, size * wide, {1, 1, 1});
  const Vector2 pupil = middle + look_ * size * 0.42f;
  painter.Spot(pupil, size * 0.54f, kInk);
  painter.Spot(pupil + Vector2(-0.17f, 0.2f) * size, size * 0.18f, {1, 1, 1});
}

void BlobFaceController::PaintMouth(Painter& painter, const Frame& frame) const {
  const Vector2 middle = frame.At({0, -0.36f}) + look_ * frame.Thick(0.06f);
  auto at = [&](float x, float y) { return middle + Vector2(x, y) * frame.size; };
  if (state_ == BlobFaceState::Hit || state_ == BlobFaceState::Drag) {
    painter.Spot(middle, frame.size * Vector2(0.13f, 0.17f), kInk);
    painter.Spot(at(0, -0.07f), frame.size * Vector2(0.08f, 0.07f), kTongue);
  } else if (state_ == BlobFaceState::Name) {
    const float open = std::abs(std::sin(time_ * 13));
    painter.Spot(middle, frame.size * Vector2(0.2f - 0.07f * open, 0.05f + 0.14f * open), kInk);
    painter.Spot(at(0, -0.08f * open), frame.size * Vector2(0.09f, 0.06f * open), kTongue);
  } else if (state_ == BlobFaceState::Evo) {
    std::vector<Vector2> wave;
    for (int i = -4; i <= 4; ++i)
      wave.push_back(
          at(static_cast<float>(i) * 0.07f, 0.05f * std::sin(static_cast<float>(i) * 1.6f + time_ * 18)));
    painter.Line(wave, frame.Thick(0.07f), kInk);
  } else if (state_ == BlobFaceState::Popup || Happy || Ticklish) {
    std::vector<Vector2> open{at(-0.3f, 0.1f)};
    for (int i = 0; i <= 10; ++i) {
      float angle = kPi * (1 + static_cast<float>(i) / 10);
      open.push_back(at(0.3f * std::cos(angle), 0.08f + 0.3f * std::sin(angle)));
    }
    painter.Fill(open, kInk, kInk);
    painter.Spot(at(0, -0.1f), frame.size * Vector2(0.14f, 0.08f), kTongue);
  } else {
    std::vector<Vector2> smile;
    for (int i = -5; i <= 5; ++i)
      smile.push_back(at(static_cast<float>(i) * 0.045f, 0.004f * static_cast<float>(i * i) - 0.05f));
    painter.Line(smile, frame.Thick(0.075f), kInk);
  }
}

// --- What it is made of

void BlobFaceController::PaintSkin(Painter& painter, const BlobLook& look) {
  const std::vector<Vector2> skin = Smooth(look.outline, look.middle, look.scale);
  painter.Fill(skin, Shade(look.color, -0.22f), Shade(look.color, -0.36f));
  std::vector<Vector2> inner;
  for (Vector2 point : skin) inner.push_back(look.middle + Vector2(0, 0.03f) + (point - look.middle) * 0.93f);
  painter.Fill(inner, Shade(look.color, 0.28f), Shade(look.color, -0.08f));
}

void BlobFaceController::PaintCloud(Painter& painter, const BlobLook& look,
                                    const BlobDescription& description) {
  const float puff = 0.5f * std::min(description.Width, description.Height) * look.scale;
  auto at = [&](Vector2 point) { return look.middle + (point - look.middle) * look.scale; };
  for (Vector2 point : look.outline)
    painter.Spot(at(point), puff * 1.12f, Shade(look.color, -0.1f).WithAlpha(0.35f));
  for (Vector2 point : look.outline) painter.Spot(at(point), puff, Shade(look.color, 0.25f));
  painter.Spot(look.middle, puff * 1.5f, Shade(look.color, 0.4f));
}

// Facets that catch the light.
void BlobFaceController::PaintCrystal(Painter& painter, const BlobLook& look) {
  auto at = [&](Vector2 point, float share) {
    return look.middle + (point - look.middle) * (share * look.scale);
  };
  std::vector<Vector2> table;
  for (size_t i = 0; i < look.outline.size(); ++i) {
    const Vector2 a = look.outline[i], b = look.outline[(i + 1) % look.outline.size()];
    const Vector2 out = ((a + b) / 2 - look.middle).Normalized();
    const Color facet = Shade(look.color, 0.3f * out.y - 0.18f * out.x - 0.1f);
    painter.Fill({at(a, 1), at(b, 1), at(b, 0.74f), at(a, 0.74f)}, facet, facet);
    table.push_back(at(a, 0.74f));
  }
  painter.Fill(table, Shade(look.color, 0.35f), Shade(look.color, 0.05f));
}

void BlobFaceController::Paint(Painter& painter, const BlobLook& look,
                               const BlobDescription& description) const {
  painter.Turn(look.middle, look.angle * kRadToDeg);
  const bool isCloud = description.Shape == ShapeType::GAS;
  Vector2 low = look.outline[0], high = low;
  for (Vector2 point : look.outline) {
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  const Vector2 size = (high - low) / 2 * look.scale * (isCloud ? 1.35f : 1),
                middle = look.middle + ((high + low) / 2 - look.middle) * look.scale;
  PaintHead(painter, description.Head, {middle.x, middle.y + size.y}, size, look.color);
  if (isCloud)
    PaintCloud(painter, look, description);
  else if (description.Shape == ShapeType::MESH)
    PaintCrystal(painter, look);
  else
    PaintSkin(painter, look);
  if (!isCloud) {
    painter.Spot(middle + size * Vector2(-0.46f, 0.64f), size * Vector2(0.17f, 0.09f), {1, 1, 1, 0.75f});
    painter.Spot(middle + size * Vector2(-0.7f, 0.4f), size * Vector2(0.06f, 0.06f), {1, 1, 1, 0.75f});
  }

  const Frame frame{middle + look_ * size * Vector2(0.1f, 0.07f), size};
  for (float side : {-1.0f, 1.0f})
    painter.Spot(frame.At({0.62f * side, -0.2f}), size * Vector2(0.14f, 0.09f), kCheek);
  if (description.Eyes == 1)
    PaintEye(painter, frame, {0, 0.2f}, 0.4f);
  else
    for (float side : {-1.0f, 1.0f})
      PaintEye(painter, frame, {0.34f * side, description.Eyes == 3 ? 0.04f : 0.14f},
               description.Eyes == 3 ? 0.25f : 0.3f);
  if (description.Eyes == 3) PaintEye(painter, frame, {0, 0.46f}, 0.25f);
  PaintMouth(painter, frame);
  painter.SetPlace({});
}

}  // namespace Periodo
