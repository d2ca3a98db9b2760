#include "modules/Critterdoc/tools/FingerSpring.h"

#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Critterdoc {

void FingerSpring::Hold(Rigidbody2D& body, const Vector3& finger, const Settings& settings) {
  if (!mySpring) {
    Ref<SceneObject> holder = MirelNavigation::SceneObjectUtil::CreateGameObject("springObj");
    holder->Add<Rigidbody2D>()->SetIsKinematic(true);
    mySpring = holder->Add<SpringJoint2D>();
    mySpring->SetAutoConfigureDistance(false);
    mySpring->SetDistance(0);
    mySpring->SetAnchor(settings.anchor);
    mySpring->SetDampingRatio(settings.dampingRatio);
    mySpring->SetFrequency(settings.frequency);
  }
  MoveTo(finger);
  mySpring->SetEnabled(true);
  mySpring->SetConnectedBody(&body);
  body.WakeUp();
}

void FingerSpring::MoveTo(const Vector3& finger) {
  if (mySpring) mySpring->Owner().SetPosition(finger);
}

// Without a body the joint would hold its own one to the world.
void FingerSpring::LetGo() {
  if (!mySpring) return;
  mySpring->SetConnectedBody(nullptr);
  mySpring->SetEnabled(false);
}

}  // namespace Critterdoc
