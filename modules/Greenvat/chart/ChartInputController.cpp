#include "modules/Greenvat/chart/ChartInputController.h"

#include <algorithm>

#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

ChartInputController::ChartInputController(ChartBoard& board) : _board(board) {
  TouchSystem::AddTouchReceiver(*this);
}
ChartInputController::~ChartInputController() { TouchSystem::RemoveTouchReceiver(*this); }

void ChartInputController::ReceiveTouch(Toolkit::STTouch& touch) {
  _panStates.emplace_back().Take(touch,
                                 [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); });
  StartAnew();
}

Vector2 ChartInputController::Middle() const {
  const Vector2 newest = Newest().CurrentTransformedPosition.XY();
  return IsPinching() ? (newest + SecondNewest().CurrentTransformedPosition.XY()) * 0.5f : newest;
}

float ChartInputController::CurrentDistance() const {
  if (!IsPinching()) return 1;
  return std::max(0.01f,
                  Distance(Newest().CurrentTransformedPosition, SecondNewest().CurrentTransformedPosition));
}

void ChartInputController::StartAnew() {
  if (!HasInput()) return;
  _startPinchDistance = CurrentDistance();
  _startZoom = _board.Zoom();
  const Vector2 at = Middle();
  _start = _board.PointAt({at.x, at.y, 0});
}

float ChartInputController::GetZoom() const { return _startZoom * CurrentDistance() / _startPinchDistance; }

Vector2 ChartInputController::GetCenter() const {
  const Vector2 at = Middle();
  return _board.Center() + _start - _board.PointAt({at.x, at.y, 0});
}

// Who lifts one of two fingers goes on with the other from where it is.
void ChartInputController::UnretainReleases() {
  const size_t before = _panStates.size();
  _panStates.remove_if([](const HeldTouch& touch) { return touch->IsEnded(); });
  if (_panStates.size() != before) StartAnew();
}

// --- The plant before the board

bool ChartPlantTouchReceiver::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  float distance = 0;
  return !_panState && plant && plant->GetBounds().Raycast(touch.ToRay(), distance);
}

void ChartPlantTouchReceiver::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(touch);
  SceneController::CurrentPlantOfScene()->OnTouchStart();
}

void ChartPlantTouchReceiver::Tick() {
  if (!_panState) return;
  CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!_panState->IsEnded()) {
    if (plant) plant->OnTouchUpdate(*_panState);
    return;
  }
  if (plant) plant->OnTouchEnd(&*_panState);
  _panState.Release();
}

}  // namespace Greenvat
