/*
 * Runs a victim off through a door. Initialize picks the side, direction and pose, the fade to
 * clear starts Run, and Run moves the owner each frame until the main camera no longer sees it,
 * then reports the departure and destroys the owner. Initialize has to come before the fade, as
 * the speed is zero until then.
 */
#include "modules/Hushwick/house/RunOutOfDoorAnimatorContainer.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/people/VictimPoses.h"

using namespace engine;

namespace Hushwick {

RunOutOfDoorAnimatorContainer::RunOutOfDoorAnimatorContainer() = default;
RunOutOfDoorAnimatorContainer::~RunOutOfDoorAnimatorContainer() = default;

void RunOutOfDoorAnimatorContainer::Fields(FieldVisitor& f) {
  f("doorOffset", doorOffset), f("defaultY", defaultY), f("defaultZ", defaultZ);
}

void RunOutOfDoorAnimatorContainer::Initialize(const DoorContainer& door, float speed,
                                               const std::string& animation, const std::string& victim) {
  can_ = std::make_unique<VictimPoses>(victim, Owner());
  float doorX = door.Owner().Position().x;
  // A door at x = 5 with the default offset of 3 gives a start at 2 and a run to the right; one at
  // -5 gives -2 and a run to the left.
  bool toRight = doorX > 0;
  moveSpeed_ = toRight ? speed : -speed;
  Owner().SetPosition({toRight ? doorX - doorOffset : doorX + doorOffset, defaultY, defaultZ});
  if (AnimateQueued* pose = can_->Get(animation, true)) pose->Animate(0);
}

Routine RunOutOfDoorAnimatorContainer::Run() {
  for (Ref<Renderer> renderer = GetBelow<Renderer>();; co_await NextFrame()) {
    Owner().Translate({moveSpeed_ * Time::DeltaTime(), 0, 0}, true);
    Ref<Camera> camera = Camera::Main();
    // Without a main camera the run goes on; with a camera but no renderer it ends after the first
    // step.
    if (camera && (!renderer || !camera->Sees(renderer->WorldBounds()))) break;
  }
  Bus::Broadcast(Events::VictimLeftScreen,
                 can_ ? can_->Victim() : std::string());  // the house is free for somebody else
  Destroy(&Owner());
}

}  // namespace Hushwick
