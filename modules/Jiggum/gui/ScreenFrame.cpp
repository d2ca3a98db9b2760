/*
 * Draws a coloured band along the four edges of the camera's view, as a flat mesh rebuilt in each
 * late tick while it can be seen. The setters only store colour, pattern and a hidden flag.
 * LateTick eases shown_ towards that flag, and Paint turns shown_ into the size of the rectangle,
 * so the band slides in from beyond the view. Setup has to make the mesh before the first tick.
 */
#include "modules/Jiggum/gui/ScreenFrame.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "modules/Jiggum/gui/GUICamera.h"
#include "toolkit/pictures/FlatPainter.h"

using namespace engine;

namespace Jiggum {

static constexpr float kRound = 1.25f;  // seconds in which the pattern wanders by one piece

void ScreenFrame::Fields(FieldVisitor& f) {
  f("m_Material", m_Material), f("m_HideScale", m_HideScale), f("m_Width", m_Width);
}

void ScreenFrame::LateTick() {
  // Goes a share of the remaining way: with 0.02 s a frame it is 0.4, so 0 becomes 0.4 and then
  // 0.64. The clamp keeps a long frame from overshooting.
  shown_ += ((hidden_ ? 0.0f : 1.0f) - shown_) * Clamp01(Time::DeltaTime() * 20);
  if (shown_ < 0.001f) return;
  Paint();
  Graphics::DrawMesh(mesh_, Matrix4::Translate(Owner().Position()), m_Material, GUICamera::kLayer);
}

void ScreenFrame::Paint() {
  mesh_->Clear();
  Pictures::FlatPainter painter(*mesh_);
  const Rect view = GUICamera::Instance()->GetFrustum();
  // Hidden, with a scale of 1.2, a view 10 wide gives a half width of 6, so the edge lies 1
  // outside.
  const Vector2 middle = view.Center(), half = view.Size() * (Lerp(m_HideScale, 1, shown_) / 2);
  const Color light = Lerp(color_, {1, 1, 1, 1}, 0.55f);
  // The shift grows from 0 to one piece and starts again. The pattern repeats after each piece, so
  // the jump back is not seen.
  const float piece = m_Width * 2.5f,
              shift = static_cast<float>(std::fmod(Time::Now() / kRound, 1.0)) * piece;
  const Vector2 corners[] = {middle - half, middle + Vector2(-half.x, half.y), middle + half,
                             middle + Vector2(half.x, -half.y), middle - half};
  for (int side = 0; side < 4; ++side) {
    // The corners run clockwise from the lower left, so the way turned to the right points inward:
    // up the left side, (0, 1) gives (1, 0).
    const Vector2 from = corners[side], way = (corners[side + 1] - from).Normalized(), in{way.y, -way.x};
    const float end = (corners[side + 1] - from).Length();
    const auto at = [&](float along, float inward) {
      return from + way * std::clamp(along, 0.0f, end) + in * inward;
    };
    const auto quad = [&](Vector2 a, Vector2 b, Vector2 c, Vector2 d, const Color& tone) {
      painter.Triangle(a, b, c, tone);
      painter.Triangle(a, c, d, tone);
    };
    quad(at(0, 0), at(end, 0), at(end, m_Width), at(0, m_Width), color_);
    // Starts one piece early to fill the gap that the shift leaves; at() cuts off what sticks out
    // at either end.
    for (float x = shift - piece; pattern_ != Pattern::None && x < end; x += piece)
      if (pattern_ == Pattern::Stripes)
        quad(at(x, m_Width), at(x + piece / 2, m_Width), at(x + piece, 2 * m_Width),
             at(x + piece / 2, 2 * m_Width), light);
      else
        painter.Triangle(at(x, m_Width), at(x + piece, m_Width), at(x + piece / 2, 2.4f * m_Width), color_);
  }
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

}  // namespace Jiggum
