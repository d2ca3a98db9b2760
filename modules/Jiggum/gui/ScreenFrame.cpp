#include "modules/Jiggum/gui/ScreenFrame.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "modules/Jiggum/gui/GUICamera.h"
#include "toolkit/pictures/FlatPainter.h"

using namespace engine;

namespace Jiggum {

static constexpr float kWidth = 0.1f, kPlainWidth = 0.2f;

void ScreenFrame::Fields(FieldVisitor& f) { f("m_Material", m_Material), f("m_Striped", m_Striped); }

void ScreenFrame::LateTick() {
  const float seconds = Time::DeltaTime();
  shown_ += ((hidden_ ? 0.0f : 1.0f) - shown_) * Clamp01(seconds * 20);
  shift_ = std::fmod(shift_ + seconds * 0.8f, 1.0f);
  if (shown_ < 0.02f) return;
  Paint();
  Graphics::DrawMesh(mesh_, Matrix4::Translate(Owner().Position()), m_Material, GUICamera::kLayer);
}

void ScreenFrame::Paint() {
  mesh_->Clear();
  Pictures::FlatPainter painter(*mesh_);
  const Rect view = GUICamera::Instance()->GetFrustum();
  const float width = (m_Striped ? kWidth : kPlainWidth) * shown_, stripe = width * 5;
  const Color light = Lerp(color_, {1, 1, 1, 1}, 0.5f);
  const Vector2 low{view.x, view.y}, high{view.XMax(), view.YMax()};
  const Vector2 corners[] = {low, {low.x, high.y}, high, {high.x, low.y}, low};
  for (int side = 0; side < 4; ++side) {
    const Vector2 from = corners[side], way = (corners[side + 1] - from).Normalized();
    const Vector2 inward{way.y * width, -way.x * width};
    const float end = (corners[side + 1] - from).Length();
    auto band = [&](float a, float b, const Color& tone) {
      a = std::clamp(a, 0.0f, end);
      b = std::clamp(b, 0.0f, end);
      painter.Triangle(from + way * a, from + way * b, from + way * b + inward, tone);
      painter.Triangle(from + way * a, from + way * b + inward, from + way * a + inward, tone);
    };
    band(0, end, color_);
    for (float at = (shift_ - 1) * stripe; m_Striped && at < end; at += stripe)
      band(at, at + stripe / 2, light);
  }
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

}  // namespace Jiggum
