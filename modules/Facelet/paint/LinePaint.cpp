#include "modules/Facelet/paint/LinePaint.h"

#include <algorithm>
#include <cmath>

#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/hub/UserInteraction.h"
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

void LinePaint::DrawLine(Vector2 position) {
  RaycastHit3D hit;
  Ref<BodyPart> part = userInteraction_.PartAt(position, true, hit);
  if (!part || (part_ && part_ != part)) {
    oldY_ = -1;  // it begins anew when the finger comes back
    return;
  }
  part_ = part;
  Game::editedBodyPart = part->OwnerName();
  auto height = static_cast<float>(part->Rows());
  float y = hit.uv.y * height;
  if (oldY_ < 0) oldY_ = y;
  Vector2 ends = BandFor(Game::gameState);
  Band band = BandOf(oldY_, y, height, ends.x, ends.y);
  part->FillRows(band.first, band.count, color);
  oldY_ = y;
}

}  // namespace Facelet
