/*
 * Draws a pointing hand from simple shapes; Tick sets its age and how far it is shown, and Paint
 * turns both into a size.
 */
#include "modules/Jiggum/tutorial/TutorialHand.h"

#include <cmath>

#include "toolkit/pictures/FlatPainter.h"

using namespace engine;

namespace Jiggum {

void TutorialHand::Tick(float seconds, bool isWanted) {
  age_ += seconds;
  // A quarter of a second from hidden to full, stopping exactly at either end.
  shown_ = MoveTowards(shown_, isWanted ? 1.0f : 0.0f, seconds * 4);
}

void TutorialHand::Paint(Mesh& mesh) const {
  if (shown_ <= 0) return;
  static constexpr Color kGlove{1, 1, 1, 1}, kSleeve{0.91f, 0.36f, 0.62f, 1};
  Pictures::FlatPainter painter(mesh);
  // Pulses by 4 percent, about once a second.
  const float size = shown_ * (1 + 0.04f * std::sin(age_ * 6));
  painter.SetPlace([=, this](Vector2 p) { return at_ + p * size; });
  // Painted first, so the glove covers its upper end.
  painter.Line({0.62f, -1.5f}, {0.5f, -1.15f}, 0.5f, 0.46f, kSleeve);
  for (float finger : {0.2f, 0.4f, 0.6f})
    painter.Line({finger + 0.08f, -0.5f}, {finger + 0.12f, -0.75f}, 0.24f, 0.26f, kGlove);
  painter.Disc({0.44f, -0.86f}, {0.38f, 0.36f}, kGlove, -15);
  painter.Line({0.06f, -0.1f}, {0.3f, -0.74f}, 0.2f, 0.26f, kGlove);
  painter.Line({0.06f, -0.78f}, {0.3f, -0.96f}, 0.2f, 0.26f, kGlove);
}

}  // namespace Jiggum
