/*
 * Turns held touches into a zoom and a centre for the board, and passes touches on the plant
 * before it to that plant. Whenever the number of fingers changes, the board's zoom and the point
 * below the fingers are stored as a new start, and the getters measure from there. Both receivers
 * register themselves with the touch system for as long as they live.
 */
#include "modules/Greenvat/chart/ChartInputController.h"

#include <algorithm>

#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

ChartInputController::ChartInputController(ChartBoard& board) : board_(board) {
  TouchSystem::AddTouchReceiver(*this);
}
ChartInputController::~ChartInputController() { TouchSystem::RemoveTouchReceiver(*this); }

void ChartInputController::ReceiveTouch(Toolkit::STTouch& touch) {
  panStates_.emplace_back().Take(touch,
                                 [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); });
  // A second finger changes both the middle and the distance, so without a new start the board
  // would jump.
  StartAnew();
}

Vector2 ChartInputController::Middle() const {
  // Needs at least one held touch, so callers of GetCenter and GetZoom check HasInput first.
  const Vector2 newest = Newest().CurrentTransformedPosition.XY();
  return IsPinching() ? (newest + SecondNewest().CurrentTransformedPosition.XY()) * 0.5f : newest;
}

float ChartInputController::CurrentDistance() const {
  // With one finger the distance is 1 now and at the start, so GetZoom gives back startZoom_
  // unchanged.
  if (!IsPinching()) return 1;
  return std::max(0.01f,
                  Distance(Newest().CurrentTransformedPosition, SecondNewest().CurrentTransformedPosition));
}

void ChartInputController::StartAnew() {
  if (!HasInput()) return;
  startPinchDistance_ = CurrentDistance();
  startZoom_ = board_.Zoom();
  const Vector2 at = Middle();
  start_ = board_.PointAt({at.x, at.y, 0});
}

// Fingers that were 2 apart at zoom 1 and are now 3 apart give 1 * 3 / 2 = 1.5.
float ChartInputController::GetZoom() const { return startZoom_ * CurrentDistance() / startPinchDistance_; }

Vector2 ChartInputController::GetCenter() const {
  const Vector2 at = Middle();
  // If the fingers began on point (2, 0) and are now over (3, 0), the centre moves by -1 in x,
  // which brings the first point back below them.
  return board_.Center() + start_ - board_.PointAt({at.x, at.y, 0});
}

// Who lifts one of two fingers goes on with the other from where it is.
void ChartInputController::UnretainReleases() {
  const size_t before = panStates_.size();
  panStates_.remove_if([](const HeldTouch& touch) { return touch->IsEnded(); });
  if (panStates_.size() != before) StartAnew();
}

// --- The plant before the board

bool ChartPlantTouchReceiver::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  float distance = 0;
  // One touch at a time: while one is held, further ones are refused here.
  return !panState_ && plant && plant->GetBounds().Raycast(touch.ToRay(), distance);
}

void ChartPlantTouchReceiver::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(touch);
  SceneController::CurrentPlantOfScene()->OnTouchStart();
}

void ChartPlantTouchReceiver::Tick() {
  if (!panState_) return;
  CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!panState_->IsEnded()) {
    // The plant may be gone while the finger is still down, so it is looked up and checked on each
    // tick.
    if (plant) plant->OnTouchUpdate(*panState_);
    return;
  }
  if (plant) plant->OnTouchEnd(&*panState_);
  // Only after OnTouchEnd, which is given a pointer to the held state.
  panState_.Release();
}

}  // namespace Greenvat
