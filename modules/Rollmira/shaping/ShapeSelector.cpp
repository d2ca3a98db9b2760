/*
 * Lets the player choose a shape on a wheel whose sides carry pictures, by dragging, sliding or
 * tapping. Each change moves shapeIndex_, which counts on without wrapping, and visibleFace_,
 * which stays within the sides; then it tells the shaper tool and starts the preview's change.
 * Tick turns the wheel towards the angle that belongs to shapeIndex_ plus the present drag. Shapes
 * and sides may differ in number, so pictures are swapped on sides as they are about to come
 * round.
 */
#include "modules/Rollmira/shaping/ShapeSelector.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const ShaperToolSounds& MachineSounds() { return TheGame().restaurantAudioHub->shaperTool; }
// Wraps into 0 to count - 1, also from below, where % alone would stay negative: -1 of 5 gives (-1
// + 5) % 5 = 4. The count must not be 0.
static int Round(int value, int count) { return (value % count + count) % count; }

// --- Its two buttons

void ShapePanelShapeSelector::Button::Setup() { originalScale_ = button->LocalScale(); }

void ShapePanelShapeSelector::Button::Tick() {
  // A negative time means that nothing is playing.
  if (time_ < 0) return;
  const Toolkit::Vector3AnimationCurve& curve = MachineCurve("tapButtonScaleAnimationCurve");
  time_ += Game::deltaTime;
  button->SetLocalScale(Scale(originalScale_, {curve.x(time_), curve.x(time_), curve.y(time_)}));
  if (time_ > curve.Duration()) time_ = -1;
}

// --- Its sides

void ShapePanelShapeSelector::ShapeButton::Select(bool selected) {
  constexpr float kChosen = 1.5f;
  curve = selected ? "controlPanelSelectShape" : "controlPanelUnselectShape";
  // Starts from the present scale, so a change halfway doesn't jump. The goal comes from the
  // original scale, so choosing a side twice doesn't make it grow twice.
  from = transform->LocalScale();
  to = originalScale * (selected ? kChosen : 1);
  time = 0;
}

void ShapePanelShapeSelector::ShapeButton::Tick(float seconds) {
  if (time < 0) return;
  time += seconds;
  // The curve gives the share of the way: from 1 to 1.5, a share of 0.5 makes 1.25.
  transform->SetLocalScale(from + (to - from) * MachineCurve(curve).x(time));
  if (time > MachineCurve(curve).Duration()) time = -1;
}

void ShapePanelShapeSelector::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("rotationPivot", rotationPivot), f("sidesPivot", sidesPivot), f("topButton", topButton);
  f("bottomButton", bottomButton), f("disappearShapeRenderer", disappearShapeRenderer);
  f("appearShapeRenderer", appearShapeRenderer), f("startingShape", startingShape), f("shapes", shapes);
}

void ShapePanelShapeSelector::Init() {
  InitSubComponent(topButton);
  InitSubComponent(bottomButton);
}

int ShapePanelShapeSelector::ShapeOf(int index) const {
  return Round(index, static_cast<int>(shapes->blueprints.size()));
}
int ShapePanelShapeSelector::SideOf(int index) const {
  return Round(index, static_cast<int>(shapeButtons_.size()));
}

// The order matters: SetupShapes puts pictures_ on the sides, and the angle between two sides
// needs their number, 45 degrees for 8 of them.
void ShapePanelShapeSelector::Setup() {
  constexpr Color32 kPicture{0xFF, 0xC8, 0x45};
  for (const FoodExtrusionShapeInfo& shape : shapes->blueprints)
    pictures_.push_back(shape.GetShape().MakeFlat(kPicture));
  originalLocalRotation_ = rotationPivot->LocalRotation();
  previewScale_ = appearShapeRenderer->Owner().LocalScale();
  SetupShapes();
  deltaRotation_ = 360 / static_cast<float>(shapeButtons_.size());
}

void ShapePanelShapeSelector::SetupShapes() {
  auto start = std::find_if(shapes->blueprints.begin(), shapes->blueprints.end(),
                            [this](const auto& shape) { return shape.shapeType == startingShape; });
  // Both get the same index, so the wheel starts unturned whatever the first shape is.
  if (start != shapes->blueprints.end())
    shapeIndex_ = startShapeIndex_ = static_cast<int>(start - shapes->blueprints.begin());
  // The order of the children has to be their order round the wheel, and each needs a MeshRenderer
  // below it.
  for (SceneObject* side : sidesPivot->Children()) {
    Ref<MeshRenderer> picture = side->GetBelow<MeshRenderer>();
    Place place = &picture->Owner();
    shapeButtons_.push_back({place, picture, place->LocalScale(), {}, {}});
  }
  int sides = static_cast<int>(shapeButtons_.size());
  // The first half shows the shapes that follow, the second half those that come before: of 8
  // sides, 0 to 3 get +0 to +3 and 4 to 7 get -4 to -1, since side 7 is next to side 0.
  for (int i = 0; i < sides; ++i)
    shapeButtons_[static_cast<size_t>(i)].picture->SetSharedMesh(
        pictures_[static_cast<size_t>(ShapeOf(shapeIndex_ + (i < sides / 2 ? i : i - sides)))]);
  appearShapeRenderer->SetSharedMesh(pictures_[static_cast<size_t>(shapeIndex_)]);
  shapeButtons_.front().Select(true);
}

// What comes into sight may be another one than a round ago.
void ShapePanelShapeSelector::UpdateShapeFace(int direction) {
  // With 8 sides and 12 shapes, at side 7 and shape 7, a direction of 2 puts shape 9 on side 1,
  // where shape 1 was.
  shapeButtons_[static_cast<size_t>(SideOf(visibleFace_ + direction))].picture->SetSharedMesh(
      pictures_[static_cast<size_t>(ShapeOf(shapeIndex_ + direction))]);
}

// --- Choosing

void ShapePanelShapeSelector::Choose() {
  GetShaperTool()->SetSelectedShape(shapes->blueprints[static_cast<size_t>(ShapeOf(shapeIndex_))]);
}

void ShapePanelShapeSelector::ChangeBy(int change) {
  shapeIndex_ += change;
  // The old side has to shrink before visibleFace_ moves on. UpdateShapeFace comes after both
  // indexes have moved, so it prepares the side beyond the new one.
  shapeButtons_[static_cast<size_t>(visibleFace_)].Select(false);
  visibleFace_ = SideOf(visibleFace_ + change);
  shapeButtons_[static_cast<size_t>(visibleFace_)].Select(true);
  UpdateShapeFace(change);
  Choose();
  // A preview that is shrinking already goes on; it picks up the latest shape at its end, so quick
  // changes skip those in between.
  if (disappearTime_ < 0) disappearTime_ = 0;
}

void ShapePanelShapeSelector::OnTouchStart(STTouch& finger) {
  touchRot_ = 0;
  // A drag can turn the wheel by one side either way, which may bring the sides two away into
  // sight.
  UpdateShapeFace(2);
  UpdateShapeFace(-2);
  Tracking::RegisterShaping(Tracking::ShapingType::Unique);
  AudioManager::PlayEffect(MachineSounds().ShapeMachineRoundKnobTouchStart_effect, &finger);
}

void ShapePanelShapeSelector::OnTouchUpdate(STTouch& finger) {
  // Half a degree for each unit of the finger's way, up to one side. Going up by 60 gives -30, the
  // same direction in which ChangeBy(1) turns the wheel.
  touchRot_ = Clamp((finger.StartPosition.y - finger.Position.y) * 0.5f, -deltaRotation_, deltaRotation_);
}

void ShapePanelShapeSelector::OnTouchEnd(STTouch& finger) {
  constexpr float kFar = 0.3f;
  // With the drag back at 0, Tick rolls the wheel to a whole side, the old one if nothing changes
  // below.
  float turned = std::exchange(touchRot_, 0.f);
  // A slide counts however short it was; a slow drag has to pass 30% of a side, 13.5 degrees with
  // 8 sides, or 27 units of the finger's way.
  if (finger.VerticallySlided() || std::abs(turned) > kFar * deltaRotation_) {
    AudioManager::PlayEffect(MachineSounds().ShapeMachineSelectShape_NEW_effect, &finger);
    return ChangeBy(finger.Position.y > finger.StartPosition.y ? 1 : -1);
  }
  if (!finger.Tapped()) return;
  // A tap goes by the half it hits, above or below the wheel's middle on the screen.
  float middle = TheGame().cameraManager->mainCamera->WorldToScreen(rotationPivot->Position()).y;
  bool isAbove = finger.Position.y >= middle;
  (isAbove ? topButton : bottomButton).Tap();
  const ShaperToolAudioController& audio = GetShaperTool()->audio;
  isAbove ? audio.PreviousShapeButton() : audio.NextShapeButton();
  ChangeBy(isAbove ? 1 : -1);
}

// --- Every frame

// The old one shrinks away, then the new one grows.
void ShapePanelShapeSelector::TickPreview() {
  // Scales the picture's width and height, and tells whether its curve is over.
  auto show = [this](MeshRenderer& picture, const char* curve, float time) {
    Vector3 scale = MachineCurve(curve).Evaluate(time);
    picture.Owner().SetLocalScale(Scale(previewScale_, {scale.x, scale.y, 1}));
    return time > MachineCurve(curve).Duration();
  };
  if (disappearTime_ >= 0) {
    // Exactly 0 marks the first frame. The old mesh has to be handed over before the other
    // renderer gets the new one, and a growth still under way is called off.
    if (disappearTime_ == 0) {
      disappearShapeRenderer->SetSharedMesh(appearShapeRenderer->SharedMesh());
      appearShapeRenderer->SetEnabled(false);
      disappearShapeRenderer->SetEnabled(true);
      appearTime_ = -1;
    }
    disappearTime_ += Game::deltaTime;
    if (!show(*disappearShapeRenderer, "shapeDisappearAnimationCurve", disappearTime_)) return;
    disappearTime_ = -1;
    disappearShapeRenderer->SetEnabled(false);
    appearShapeRenderer->SetSharedMesh(pictures_[static_cast<size_t>(ShapeOf(shapeIndex_))]);
    appearShapeRenderer->SetEnabled(true);
    // No return here, so the new one begins to grow in the frame in which the old one is gone.
    appearTime_ = 0;
  }
  if (appearTime_ < 0) return;
  appearTime_ += Game::deltaTime;
  if (show(*appearShapeRenderer, "shapeAppearAnimationCurve", appearTime_)) appearTime_ = -1;
}

void ShapePanelShapeSelector::Tick() {
  for (ShapeButton& side : shapeButtons_) side.Tick(Game::deltaTime);
  TickPreview();
  // Three shapes on from the start, 8 sides turn by -135 degrees. The index is used unwrapped:
  // with 12 shapes on 8 sides, a jump from 11 to 0 would turn to the wrong side.
  float turn = touchRot_ - deltaRotation_ * static_cast<float>(shapeIndex_ - startShapeIndex_);
  // Covers a share of what is left, a third in a frame of 1/60 s, so it starts fast and settles
  // gently.
  rotationPivot->SetLocalRotation(Lerp(rotationPivot->LocalRotation(),
                                       originalLocalRotation_ * Quaternion::AngleAxis(turn, {1, 0, 0}),
                                       Time::DeltaTime() * 20));
}

}  // namespace Rollmira
