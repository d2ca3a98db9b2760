/*
 * Lets two kinds of figures change their looks through blend shapes, which are found by name. A
 * tap on a Friend starts a short gladness that Tick fades in and out, while its body keeps looking
 * at the camera. A Daruma watches whether it is in view and changes its eyes as it leaves.
 */
#include "modules/Rollmira/room/Friend.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

static int ShapeNamed(const SkinnedMeshRenderer& skin, const std::string& name) {
  const std::vector<BlendShape>& shapes = skin.SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i)
    if (shapes[i].name == name) return static_cast<int>(i);
  // No such shape; the callers then leave the weights alone.
  return -1;
}

void Friend::Fields(FieldVisitor& f) {
  f("touchCollider", touchCollider), f("body", body), f("gladShape", gladShape), f("sound", sound);
}

void Friend::Setup() {
  skin_ = body->Get<SkinnedMeshRenderer>();
  shape_ = ShapeNamed(*skin_, gladShape);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &Friend::OnTouch}, STTouchPriority::MIN);
}

// Whoever else has the finger, a tap is for it, too.
void Friend::OnTouch(const Toolkit::TouchList& touches) {
  RaycastHit3D hit;
  for (Toolkit::STTouch* touch : touches) {
    if (touch->State != Toolkit::STTouchState::Release || !touch->Tapped()) continue;
    if (!touchCollider->Raycast(touch->ToRay(), 12, hit)) continue;
    // Set, not added: a second tap makes the second start over.
    glad_ = 1;
    body->Jiggle(1);
    Toolkit::AudioManager::PlayEffect(sound, touch);
  }
}

void Friend::Tick() {
  glad_ -= Time::DeltaTime();
  // Covers a share of the rest each tick: at 60 frames a second 0, 0.2, 0.36 and so on.
  shown_ = Lerp(shown_, glad_ > 0 ? 1 : 0, 12 * Time::DeltaTime());
  if (shape_ >= 0) skin_->SetBlendShapeWeight(shape_, shown_ * 100);
  body->LookAt(TheGame().cameraManager->mainCamera->Owner().Position());
}

void Daruma::Setup() {
  skin_ = Get<SkinnedMeshRenderer>();
  ChangeEyes();
}

void Daruma::ChangeEyes() {
  // Two half steps make one eye: index 0 and 1 pick the first name, 2 and 3 the second.
  for (size_t i = 0; i < eyes.size(); ++i)
    if (int shape = ShapeNamed(*skin_, eyes[i]); shape >= 0)
      skin_->SetBlendShapeWeight(shape, i == selectedEyeIndex_ / 2 ? 100.f : 0.f);
}

void Daruma::Tick() {
  float x = TheGame().cameraManager->mainCamera->WorldToViewport(Owner().Position()).x;
  // The view goes from 0 to 1; the margin of 0.1 lets the figure's rim leave, too.
  bool outOfView = x > 1.1f || x < -0.1f;
  if (outOfView == outOfView_) return;
  outOfView_ = outOfView;
  if (outOfView)
    ChangeEyes();
  else
    selectedEyeIndex_ = (selectedEyeIndex_ + 1) % (2 * eyes.size());
}

}  // namespace Rollmira
