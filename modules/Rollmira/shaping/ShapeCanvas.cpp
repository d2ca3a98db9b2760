/*
 * Lets a finger draw a closed line on a board and offers it to the shaper tool. The pen moves in
 * the world, while points_ are kept in the space of the line renderer. The line from before waits
 * in prevPoints_ and comes back if the new one is refused.
 */
#include "modules/Rollmira/shaping/ShapeCanvas.h"

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

void ShapeCanvas::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("lineRenderer", lineRenderer);
}

Vector3 ShapeCanvas::TouchToWorld(const STTouch& finger) const {
  // The finger is put on the plane of the canvas, then held within the box of the touch collider.
  Vector3 place = Utils::OnPlane(finger.ToRay(), Owner().Forward(), Owner().Position());
  Bounds board = touchCollider->GetBounds();
  return {Clamp(place.x, board.Min().x, board.Max().x), Clamp(place.y, board.Min().y, board.Max().y),
          place.z};
}

void ShapeCanvas::ShowLine(bool isClosed) const {
  lineRenderer->SetPositions(points_);
  lineRenderer->SetLoop(isClosed);
}

// While a finger draws, it waits below that line.
void ShapeCanvas::SetShape(const Shape& shape) {
  std::vector<Vector3>& line = touch ? prevPoints_ : points_;
  line.clear();
  for (Vector2 point : shape.points) line.emplace_back(point.x, point.y, 0.f);
  if (!touch) ShowLine(true);
}

void ShapeCanvas::OnTouchStart(STTouch& finger) {
  prevPoints_ = std::move(points_);
  // A vector that was moved from may still hold something.
  points_.clear();
  pen_ = TouchToWorld(finger);
  AddPoint();
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->shaperTool.SliderTouchStart_effect, &finger);
}

void ShapeCanvas::AddPoint() {
  // A full line just stops growing; the pen goes on.
  if (points_.size() >= BUFFER_SIZE) return;
  points_.push_back(lineRenderer->Owner().InverseTransformPoint(pen_));
  lastAddedPoint_ = pen_;
  ShowLine(false);
}

// The pen follows the finger smoothly.
void ShapeCanvas::OnTouchUpdate(STTouch& finger) {
  constexpr float kNear = 0.008f, kBetween = 0.02f, kPace = 5, kFastest = 50, kStep = 1 / 60.f;
  constexpr int kMostSteps = 20;
  Vector3 target = TouchToWorld(finger);
  for (int i = 0; i < kMostSteps; ++i) {
    // Each step covers a twelfth of the way left: from 0.24 away it moves 0.02. Several steps run
    // in one update, so a quick finger still leaves points close together.
    Vector3 velocity = (target - pen_) * kPace;
    if (float fast = velocity.Length(); fast > kFastest) velocity = velocity * (kFastest / fast);
    pen_ += velocity * kStep;
    if (Distance(pen_, lastAddedPoint_) > kBetween) AddPoint();
    if (Distance(pen_, target) < kNear) break;
  }
}

void ShapeCanvas::OnTouchEnd(STTouch& finger) {
  constexpr size_t kLeast = 4;
  std::vector<Vector2> line;
  for (const Vector3& point : points_) line.push_back(point.XY());
  // A line under four points, such as a tap, is refused without asking the tool.
  bool isShape = line.size() >= kLeast && GetShaperTool()->SetShapePoints(line);
  if (!isShape) points_ = std::move(prevPoints_);
  ShowLine(true);
  if (isShape)
    AudioManager::PlayEffect(TheGame().restaurantAudioHub->shaperTool.ShapeMachineSelectShape_NEW_effect,
                             &finger);
}

}  // namespace Rollmira
