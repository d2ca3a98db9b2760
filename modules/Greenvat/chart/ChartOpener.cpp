/*
 * Moves a rolled up chart by finger, by spring or by its own fall, and loads the chart's scene
 * once it covers the screen. drop_ holds how far it is down, and Swing places the roll, the sheet
 * and the ambient volume from it. Tick picks one source of movement per frame: waiting at the
 * bottom after a return, falling, dragging, or resting with an occasional hint. AnimateDownChart
 * starts the fall, whether a finger or other code asks for it.
 */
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

// Height of the camera's view at that distance: with a field of view of 60 degrees and a distance
// of 20 it is 40 * tan(30) = 23.1.
float ChartOpener::ScreenHeight() const { return 2 * distance * std::tan(Eye().fieldOfView / 2 * kDegToRad); }

void ChartOpener::Setup() {
  // The flag is cleared as it is read, so one return from the chart rolls the sheet up once.
  if (std::exchange(*shouldMoveUpCurtain, false)) MoveToBottom();
  Swing(0);
}

void ChartOpener::MoveToBottom() {
  drop_.RestAt(ScreenHeight());
  // From 0 upwards lowered_ counts the seconds spent waiting at the bottom; -1 means that there is
  // no wait.
  lowered_ = 0;
}

// --- The finger

bool ChartOpener::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return state_ == State::Normal && !panState_ && lowered_ < 0 &&
         Toolkit::DistanceToRay(roll->TransformPoint({0, -kHandleBelow, 0}), touch.ToRay()) <
             kReach * roll->LossyScale().x;
}

void ChartOpener::ReceiveTouch(Toolkit::STTouch& touch) {
  // Measured in the camera's space, so that a camera on the move doesn't count as a pull, and at
  // the chart's distance, so that finger and sheet move by the same lengths.
  panState_.Take(touch, [this](const Toolkit::STTouch& t) {
    return Eye().Owner().InverseTransformPoint(t.ScreenPositionAtDepth(distance));
  });
}

void ChartOpener::AnimateDownChart(bool isEvolution) {
  SceneController& scene = *SceneController::Instance();
  // A second call during the fall, or one while a scene load is being prepared, changes nothing.
  if (scene.IsPreparingSceneLoad() || state_ == State::Transitioning) return;
  scene.DisappearGUI();
  Toolkit::RoradeVoriz::Instance()->Deactivate();  // nothing behind the chart is chosen any more
  Game().openWithEvolvedPlant = isEvolution;
  state_ = State::Transitioning;
  Sounds().PlayEffect("chartDown");
}

void ChartOpener::Drag(float seconds) {
  const float finger = panState_->CurrentTransformedPosition.y - panState_->StartTransformedPosition.y;
  // Safe from division by zero because Tick returns early when no time has passed.
  const float speed = panState_->GetTranslation().y / seconds;
  // Half of the difference is taken over per frame, so a single jerky frame doesn't decide the
  // release: from 0, two frames at -4 give -2 and then -3.
  smoothedPanSpeed_ += (speed - smoothedPanSpeed_) * 0.5f;
  // Down is negative for the finger and positive for drop_. Pulling above the starting point
  // counts as 0.
  drop_.Tick(std::max(0.0f, -finger), seconds, {.stiffness = 260, .damping = 26});
  leansTo_ = Clamp(5 * panState_->CurrentTransformedPosition.x, -kMostTurn, kMostTurn);
  sinceHint_ = 0;
  hintInterval_ = kNextHints;
  const float loud = Clamp01(std::abs(drop_.speed) / 10);
  if (loud > 0.01f)
    Sounds().PlayLoop("chartPullLoop", loopingSource_, roll->Position(), loud, 0.7f + 0.6f * loud);
  if (!panState_->IsEnded()) return;
  const bool isTapped = panState_->Touch && panState_->Touch->Tapped();
  // Opens on a tap, on a quick downward flick, or when let go past 30% of the screen without
  // moving up. A finger on its way up cancels even a long pull.
  if (isTapped || smoothedPanSpeed_ < -1 || (smoothedPanSpeed_ <= 0 && drop_.value > 0.3f * ScreenHeight()))
    AnimateDownChart(false);
  // Let go in either case; when the chart doesn't open, the next Tick springs it back to its rest.
  panState_.Release();
}

void ChartOpener::Hint(float seconds) {
  sinceHint_ += seconds;
  if (sinceHint_ < hintInterval_) return;
  sinceHint_ = 0;
  hintInterval_ = kNextHints;
  turn_.Push(130);
}

// --- Each frame

// It gives way to whoever is tall.
float ChartOpener::HandleRest() const {
  // Negative values lie above the normal rest, so this pulls the handle up out of view.
  if (isHidingHandle_) return -kHidden;
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  const CollisionManager* room = CollisionManager::Instance().Get();
  if (!plant || !room) return 0;
  const float above =
      plant->GetBounds().Max().y - (room->sceneBounds.Min().y + 0.9f * room->sceneBounds.Size().y);
  // In a room from 0 to 10 the limit is 9: a plant 11 tall lifts the handle by 2, one 15 tall by
  // the full 4.5 instead of 6.
  return -std::min(kHidden, std::max(0.0f, above));
}

void ChartOpener::Tick() {
  const float seconds = Time::DeltaTime();
  if (seconds <= 0) return;
  // Checked first, so that the sheet stays still at the bottom for releaseDelay before the spring
  // may take it up.
  if (lowered_ >= 0) {
    lowered_ += seconds;
    if (lowered_ > releaseDelay) {
      lowered_ = -1;
      Sounds().PlayEffect("chartUp");
    }
  } else if (state_ == State::Transitioning) {
    sinceUnrolling_ += seconds;
    drop_.Push(90 * seconds);
    // The fall is driven by speed alone, without a spring to slow it near the bottom.
    drop_.value += drop_.speed * seconds;
  } else if (panState_) {
    Drag(seconds);
  } else {
    Hint(seconds);
    drop_.Tick(HandleRest(), seconds, {.stiffness = 60, .damping = 9});
  }
  Swing(seconds);
  if (state_ != State::Transitioning || drop_.value < ScreenHeight()) return;
  // Holds the sheet at the bottom edge, since the fall above would carry it farther in each frame.
  drop_.RestAt(ScreenHeight());
  if (!std::exchange(hasArrived_, true)) Sounds().PlayEffect("chartDownEnd");
  // A chart pulled far down arrives early, so the load also waits until 0.8 seconds of falling
  // have passed.
  if (sinceUnrolling_ > 0.8f) SceneController::Instance()->LoadScene("ChartScene");
}

void ChartOpener::Swing(float seconds) {
  // The lean is used up as it is read: only a drag sets it anew, and otherwise the roll swings
  // back to upright.
  turn_.Tick(std::exchange(leansTo_, 0.0f), seconds, {.stiffness = 70, .damping = 3});
  turn_.KeepWithin(-kMostTurn, kMostTurn);
  // The roll is 0.2 nearer to the camera than the sheet, so it is drawn in front of it.
  roll->SetLocalPosition({0, ScreenHeight() / 2 - 0.1f - drop_.value, distance - 0.2f});
  roll->SetLocalEulerAngles({0, 0, turn_.value});
  BendChart(seconds);
  SceneController::Instance()->SetAmbientVolume(1 - Clamp01(drop_.value / ScreenHeight()));
}

// It follows the roll's swing, the less the farther up. Near the bottom it hangs straight and covers all.
void ChartOpener::BendChart(float seconds) {
  static constexpr float kOverlap = 1.25f;
  // With the default curve the sheet may turn by 5.5 degrees at a height of 6, by 2 at a height of
  // 2 and not at all at the bottom.
  const float above = Clamp(ScreenHeight() - drop_.value, 0.0f, 10.0f), most = angleClampingCurve(above);
  // The share is capped at 1, so a long frame can't carry the sheet past the roll's angle.
  chartTurn_ += (turn_.value - chartTurn_) * Clamp01(seconds * chartRotationSpeed);
  chartTurn_ = Clamp(chartTurn_, -most, most);
  const float high = 1.05f * ScreenHeight() / static_cast<float>(chartDivisions.size());
  // Its lower edge is at the top of the screen while it is rolled up.
  Vector3 place(0, ScreenHeight() / 2 - drop_.value + high * (kOverlap - 1) / 2, distance);
  for (size_t i = 0; i < chartDivisions.size(); ++i) {
    // The curve is read at the division's index, 0 being the one next to the roll, not at a share
    // of the height.
    const Quaternion turn = Quaternion::Euler(0, 0, chartTurn_ * chartAngleDivision(static_cast<float>(i)));
    const Vector3 half = turn * Vector3(0, high / 2, 0);
    chartDivisions[i]->SetLocalPosition(place + half);
    chartDivisions[i]->SetLocalRotation(turn);
    // A quarter taller than their spacing, so that neighbours overlap and no gap opens where their
    // angles differ; the extra width covers the sides when they are turned.
    chartDivisions[i]->SetLocalScale({ScreenHeight() * Eye().Aspect() * 1.2f, high * kOverlap, 1});
    // The step follows the turned division, so the next one starts where this one ends and the
    // chain stays joined.
    place += half * 2;
  }
}

}  // namespace Greenvat
