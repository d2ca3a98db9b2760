/*
 * Paints bands of rows on a body part as a finger moves over it. Tap and Drag both lead to
 * DrawLine, which finds the part and passes the height of the hit to DrawTo, and that fills from
 * the row before to the new one. part_ and oldY_ carry a stroke from step to step; Reset must
 * clear them, or the next stroke would be bound to the old part.
 */
#include "modules/Facelet/paint/LinePaint.h"

#include <algorithm>
#include <cmath>

#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/paint/Loose.h"

using namespace engine;

namespace Facelet {

static Vector2 BandFor(GameState state) {
  using enum GameState;
  switch (state) {
    case ZoomedInHead:
      return {0.06f, 0.9f};
    case ZoomedInBody:
      return {0.05f, 0.85f};
    case ZoomedInLegs:
      return {0.045f, 0.86f};
    default:
      return {0.07f, 0.83f};
  }
}

// With 100 rows and limits of 0.1 and 0.86, a step from 40 to 44 fills 5 rows from 39. A step at 8
// fills rows 0 to 8, and one at 90 fills 10 rows from 89.
LinePaint::Band LinePaint::BandOf(float from, float to, float height, float minUv, float maxUv) {
  int lower = static_cast<int>(std::min(from, to)), distance = static_cast<int>(std::abs(to - from)),
      first = lower - 1;
  auto edge = static_cast<float>(first);
  int rows = maxUv * height <= edge ? static_cast<int>(height) - lower : std::max(2, distance + 1);
  if (minUv * height < edge) return {first, rows};
  return {0, rows + first};
}

void LinePaint::Reset() {
  part_ = nullptr;
  oldY_ = -1;
}

// A set part_ means that a stroke is under way, which a tap must not disturb.
void LinePaint::Tap(Vector2 position) {
  if (Game::menuState != MenuState::Paint || part_ || userInteraction_.Doll().isZooming) return;
  DrawLine(position);
  Reset();
}

void LinePaint::Drag(const Gesture& gesture) {
  if (gesture.phase == GesturePhase::Started) {
    Reset();
    userInteraction_.Doll().FreezeAnimationInPose(PoseName(Game::gameState));
  }
  if (gesture.phase == GesturePhase::Ended || Game::menuState != MenuState::Paint ||
      userInteraction_.Doll().isZooming)
    return Reset();
  DrawLine(gesture.phase == GesturePhase::Started ? gesture.startPosition : gesture.position);
}

// A quick finger isn't seen where it leaves the part.
float LinePaint::LeavesAt(Vector2 outside) const {
  Vector2 inside = last_;
  // Eight halvings narrow the gap to 1/256 of its length. If no middle meets the part, the old row
  // stands.
  float share = oldY_ / static_cast<float>(part_->Rows());
  for (int i = 0; i < 8; ++i) {
    Vector2 middle = (inside + outside) / 2;
    RaycastHit3D hit;
    const bool isOn = userInteraction_.PartAt(middle, true, hit) == part_;
    if (isOn) share = hit.uv.y;
    (isOn ? inside : outside) = middle;
  }
  return share;
}

void LinePaint::DrawLine(Vector2 position) {
  RaycastHit3D hit;
  Ref<BodyPart> part = userInteraction_.PartAt(position, true, hit);
  if (!part || (part_ && part_ != part)) {
    if (part_ && oldY_ >= 0) DrawTo(LeavesAt(position));
    oldY_ = -1;  // it begins anew when the finger comes back
    return;
  }
  part_ = part;
  Game::editedBodyPart = part->OwnerName();
  DrawTo(hit.uv.y);
  last_ = position;
}

void LinePaint::DrawTo(float share) {
  float y = share * static_cast<float>(part_->Rows());
  FillBand(oldY_ < 0 ? y : oldY_, y);
  // BandOf judges the upper end by the lower row: in a part of 100 rows with a limit of 0.86, a
  // step from 50 to 88 stops at row 87, and only this second call goes on to the end.
  FillBand(y, y);  // a long step may end near an end, but not begin there
  oldY_ = y;
}

void LinePaint::FillBand(float from, float to) {
  // The ends are as high as a finger is wide, however flat they are.
  constexpr float kFinger = 0.1f;
  const Vector2 band = BandFor(Game::gameState);
  const float low = part_->ShareAt(std::max(band.x, kFinger)),
              high = part_->ShareAt(std::min(band.y, 1 - kFinger));
  const int rows = part_->Rows();
  Band filled = BandOf(from, to, static_cast<float>(rows), low, high);
  // The topmost one would be seen when the doll bows.
  if (filled.first + filled.count == rows - 1) ++filled.count;
  part_->FillRows(filled.first, filled.count, color);
}

}  // namespace Facelet
