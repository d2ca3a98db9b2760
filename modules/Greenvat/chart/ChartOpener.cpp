#include "modules/Greenvat/chart/ChartOpener.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/lab/LabController.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHandleBelow = 3, kReach = 1.2f, kHidden = 4.5f, kNextHints = 5, kMostTurn = 14;

void ChartOpener::Fields(FieldVisitor& f) {
  f("roll", roll), f("chartDivisions", chartDivisions), f("chartAngleDivision", chartAngleDivision),
      f("angleClampingCurve", angleClampingCurve);
  f("distance", distance), f("releaseDelay", releaseDelay), f("chartRotationSpeed", chartRotationSpeed);
}

static const Camera& Eye() { return SceneController::Instance()->GetCamera(); }

float ChartOpener::ScreenHeight() const { return 2 * distance * std::tan(Eye().fieldOfView / 2 * kDegToRad); }

void ChartOpener::Setup() {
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
         Toolkit::DistanceToRay(roll->TransformPoint({0, -kHandleBelow, 0}), touch.ToRay()) <
             kReach * roll->LossyScale().x;
}

void ChartOpener::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(touch, [this](const Toolkit::STTouch& t) {
    return Eye().Owner().InverseTransformPoint(t.ScreenPositionAtDepth(distance));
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
  leansTo_ = Clamp(5 * _panState->CurrentTransformedPosition.x, -kMostTurn, kMostTurn);
  _sinceHint = 0;
  _hintInterval = kNextHints;
  const float loud = Clamp01(std::abs(drop_.speed) / 10);
  if (loud > 0.01f)
    Sounds().PlayLoop("chartPullLoop", _loopingSource, roll->Position(), loud, 0.7f + 0.6f * loud);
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
  turn_.Tick(std::exchange(leansTo_, 0.0f), seconds, {.stiffness = 70, .damping = 3});
  turn_.KeepWithin(-kMostTurn, kMostTurn);
  roll->SetLocalPosition({0, ScreenHeight() / 2 - 0.1f - drop_.value, distance - 0.2f});
  roll->SetLocalEulerAngles({0, 0, turn_.value});
  BendChart(seconds);
  SceneController::Instance()->SetAmbientVolume(1 - Clamp01(drop_.value / ScreenHeight()));
}

// It follows the roll's swing, the less the farther up. Near the bottom it hangs straight and covers all.
void ChartOpener::BendChart(float seconds) {
  static constexpr float kOverlap = 1.25f;
  const float above = Clamp(ScreenHeight() - drop_.value, 0.0f, 10.0f), most = angleClampingCurve(above);
  chartTurn_ += (turn_.value - chartTurn_) * Clamp01(seconds * chartRotationSpeed);
  chartTurn_ = Clamp(chartTurn_, -most, most);
  const float high = 1.05f * ScreenHeight() / static_cast<float>(chartDivisions.size());
  // Its lower edge is at the top of the screen while it is rolled up.
  Vector3 place(0, ScreenHeight() / 2 - drop_.value + high * (kOverlap - 1) / 2, distance);
  for (size_t i = 0; i < chartDivisions.size(); ++i) {
    const Quaternion turn = Quaternion::Euler(0, 0, chartTurn_ * chartAngleDivision(static_cast<float>(i)));
    const Vector3 half = turn * Vector3(0, high / 2, 0);
    chartDivisions[i]->SetLocalPosition(place + half);
    chartDivisions[i]->SetLocalRotation(turn);
    chartDivisions[i]->SetLocalScale({ScreenHeight() * Eye().Aspect() * 1.2f, high * kOverlap, 1});
    place += half * 2;
  }
}

}  // namespace Greenvat
