/*
 * Draws a found item where it was shown for the first third of its 1.3 seconds, then glides it to
 * the chest in an arc while it shrinks from 1.5 to 0.6 and its rays fade.
 */
#include "modules/Jiggum/inventory/FoundItem.h"

#include "modules/Jiggum/inventory/Inventory.h"

using namespace engine;

namespace Jiggum {

static constexpr float kFlight = 1.3f, kPixel = 1 / 720.0f;  // of a view's height
static constexpr Vector2 kChest{414, 66};                    // from the middle of the lower edge

void FoundItem::Paint(Mesh& mesh, const Rect& view) const {
  if (!item_ || time_ > kFlight) return;
  const Vector2 chest = Vector2(view.Center().x, view.y) + kChest * (kPixel * view.height);
  // Share stays 0 until 0.43 seconds, then eases to 1.
  const float share = SmoothStep(0, 1, time_ / kFlight * 1.5f - 0.5f), left = 1 - share;
  const Vector2 at = Lerp(from_, chest, share) + Vector2(0, left * share * 4 + 0.8f * left);
  const float size = 1.5f - 0.9f * share;
  Pictures::FlatPainter painter(mesh);
  for (int i = 0; i < 8; ++i)
    painter.Leaf(at, 45.0f * static_cast<float>(i) + time_ * 120, size * 1.3f, size * 0.35f,
                 {1, 0.85f, 0.4f, 0.8f * left});
  Inventory::PaintItem(mesh, item_, at, size);
}

}  // namespace Jiggum
