#include "modules/Greenvat/chart/ChartOpener.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/lab/LabController.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHandleBelow = 3, kReach = 1.2f, kHidden = 4.5f, kNextHints = 5;

void ChartOpener::Fields(FieldVisitor& f) {
  f("camera", camera), f("sheet", sheet), f("distance", distance), f("releaseDelay", releaseDelay);
}

float ChartOpener::ScreenHeight() const {
  return 2 * distance * std::tan(camera->fieldOfView / 2 * kDegToRad);
}

void ChartOpener::Setup() {
  sheet->SetLocalScale({ScreenHeight() * camera->Aspect() * 1.1f, ScreenHeight() * 1.05f, 1});
  if (std::exchange(*shouldMoveUpCurtain, false)) MoveToBottom();
  Swing(0);
}

void ChartOpener::MoveToBottom() {
  drop_.RestAt(ScreenHeight());
  _lowered = 0;
}

// --- The finger

bool ChartOpener::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return _state == State::Normal && !_panState && _lowered < 0 &&
         Toolkit::DistanceToRay(Owner().TransformPoint({0, -kHandleBelow, 0}), touch.ToRay()) <
             kReach * Owner().LossyScale().x;
}

void ChartOpener::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(touch, [this](const Toolkit::STTouch& t) {
    return camera->Owner().InverseTransformPoint(t.ScreenPositionAtDepth(distance));
  });
}

void ChartOpener::AnimateDownChart(bool isEvolution) {
  SceneController& scene = *SceneController::Instance();
  if (scene.IsPreparingSceneLoad() || _state == State::Transitioning) return;
  scene.DisappearGUI();
  Game().openWithEvolvedPlant = isEvolution;
  _state = State::Transitioning;
  Sounds().PlayEffect("chartDown");
}

void ChartOpener::Drag(float seconds) {
  const float finger = _panState->CurrentTransformedPosition.y - _panState->StartTransformedPosition.y;
  const float speed = _panState->GetTranslation().y / seconds;
  _smoothedPanSpeed += (speed - _smoothedPanSpeed) * 0.5f;
  drop_.Tick(std::max(0.0f, -finger), seconds, {.stiffness = 260, .damping = 26});
  turn_.Push(12 * (_panState->CurrentTransformedPosition.x - turn_.value * 0.1f) * seconds);
  _sinceHint = 0;
  _hintInterval = kNextHints;
  const float loud = Clamp01(std::abs(drop_.speed) / 10);
  if (loud > 0.01f)
    Sounds().PlayLoop("chartPullLoop", _loopingSource, Owner().Position(), loud, 0.7f + 0.6f * loud);
  if (!_panState->IsEnded()) return;
  const bool isTapped = _panState->Touch && _panState->Touch->Tapped();
  if (isTapped || _smoothedPanSpeed < -1 || (_smoothedPanSpeed <= 0 && drop_.value > 0.3f * ScreenHeight()))
    AnimateDownChart(false);
  _panState.Release();
}

void ChartOpener::Hint(float seconds) {
  _sinceHint += seconds;
  if (_sinceHint < _hintInterval) return;
  _sinceHint = 0;
  _hintInterval = kNextHints;
  turn_.Push(130);
}

// --- Each frame

// It gives way to whoever is tall.
float ChartOpener::HandleRest() const {
  if (_isHidingHandle) return -kHidden;
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  const CollisionManager* room = CollisionManager::Instance().Get();
  if (!plant || !room) return 0;
  const float above =
      plant->GetBounds().Max().y - (room->sceneBounds.Min().y + 0.75f * room->sceneBounds.Size().y);
  return -std::min(kHidden, std::max(0.0f, above));
}

void ChartOpener::Tick() {
  const float seconds = Time::DeltaTime();
  if (seconds <= 0) return;
  if (_lowered >= 0) {
    _lowered += seconds;
    if (_lowered > releaseDelay) {
      _lowered = -1;
      Sounds().PlayEffect("chartUp");
    }
  } else if (_state == State::Transitioning) {
    _sinceUnrolling += seconds;
    drop_.Push(90 * seconds);
    drop_.value += drop_.speed * seconds;
  } else if (_panState) {
    Drag(seconds);
  } else {
    Hint(seconds);
    drop_.Tick(HandleRest(), seconds, {.stiffness = 60, .damping = 9});
  }
  Swing(seconds);
  if (_state != State::Transitioning || drop_.value < ScreenHeight()) return;
  drop_.RestAt(ScreenHeight());
  if (!std::exchange(_hasArrived, true)) Sounds().PlayEffect("chartDownEnd");
  if (_sinceUnrolling > 0.8f) SceneController::Instance()->LoadScene("ChartScene");
}

void ChartOpener::Swing(float seconds) {
  turn_.Tick(0, seconds, {.stiffness = 70, .damping = 3});
  turn_.KeepWithin(-14, 14);
  const float top = ScreenHeight() / 2;
  Owner().SetLocalPosition({0, top - 0.1f - drop_.value, distance});
  Owner().SetLocalEulerAngles({0, 0, turn_.value});
  sheet->SetLocalPosition({0, top - drop_.value + sheet->LocalScale().y / 2, distance + 0.2f});
}

}  // namespace Greenvat
