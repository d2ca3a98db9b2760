/*
 * Lets a figure climb down out of the picture once VictimLeftScreen arrives, then reports it and
 * destroys the object. The animator doubles as the sign that the climb has begun: until Climb
 * makes it, OnFrame does nothing.
 */
#include "modules/Hushwick/house/ClimbingVictimContainer.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void ClimbingVictimContainer::Fields(FieldVisitor& f) { f("moveSpeed", moveSpeed); }

void ClimbingVictimContainer::OnEnable() {
  RoomsHandler::finishedTutorial = false;
  Listen(Events::VictimLeftScreen, this, &ClimbingVictimContainer::Climb);
}

void ClimbingVictimContainer::Climb(std::string) {
  animatorToUse_ = std::make_unique<AnimateQueued>(Animations{animAssetToUse_}, &Owner(), true);
  animatorToUse_->AnimateReversed(-1);
}

void ClimbingVictimContainer::OnFrame() {
  if (!animatorToUse_) return;
  // Scaled by the frame time, so the pace doesn't depend on the frame rate: moveSpeed 2 lowers the
  // figure by 0.1 in a frame of 0.05 seconds.
  Owner().Translate({0, -moveSpeed * Time::DeltaTime(), 0}, true);
  Ref<Camera> camera = Camera::Main();
  Ref<Renderer> renderer = GetBelow<Renderer>();
  if (!camera || !renderer) return;
  const Bounds figure = renderer->WorldBounds();
  if (camera->Sees(figure)) {
    // Needed below: a figure that hasn't been in view yet isn't taken for one that has left.
    seen_ = true;
  } else if (seen_ &&
             figure.Max().y < camera->ViewportToWorld({0, 0, 0}).y) {  // not while the camera still comes
    Bus::Broadcast(Events::ClimbingVictimLeftScreen);
    Destroy(&Owner());
  }
}

}  // namespace Hushwick
