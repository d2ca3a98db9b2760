/*
 * Ties a body by a spring of length 0 to a holder that goes where the finger goes. Hold makes both
 * on first use, and LetGo just switches the joint off, so they serve again.
 */
#include "modules/Critterdoc/tools/FingerSpring.h"

#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Critterdoc {

void FingerSpring::Hold(Rigidbody2D& body, const Vector3& finger, const Settings& settings) {
  // The settings count on this first call; later ones keep the joint as it is.
  if (!mySpring_) {
    Ref<SceneObject> holder = MirelNavigation::SceneObjectUtil::CreateGameObject("springObj");
    holder->Add<Rigidbody2D>()->SetIsKinematic(true);
    mySpring_ = holder->Add<SpringJoint2D>();
    mySpring_->SetAutoConfigureDistance(false);
    mySpring_->SetDistance(0);
    mySpring_->SetAnchor(settings.anchor);
    mySpring_->SetDampingRatio(settings.dampingRatio);
    mySpring_->SetFrequency(settings.frequency);
  }
  // Moved first, so the body isn't pulled to where the finger last was.
  MoveTo(finger);
  mySpring_->SetEnabled(true);
  mySpring_->SetConnectedBody(&body);
  body.WakeUp();
}

void FingerSpring::MoveTo(const Vector3& finger) {
  if (mySpring_) mySpring_->Owner().SetPosition(finger);
}

// Without a body the joint would hold its own one to the world.
void FingerSpring::LetGo() {
  if (!mySpring_) return;
  mySpring_->SetConnectedBody(nullptr);
  mySpring_->SetEnabled(false);
}

}  // namespace Critterdoc
