/*
 * Holds three small behaviours of the waiting rooms that work independently of each other: layers
 * that shift with the camera, menu objects that are hidden on entry from the game, and looping
 * clips that start out of step.
 */
#include "modules/Critterdoc/rooms/RoomParts.h"

#include "engine/core/Random.h"
#include "modules/Critterdoc/cameras/CharacterSelect_Camera.h"
#include "modules/Critterdoc/game/Game_Controller.h"

using namespace engine;

namespace Critterdoc {

void CharacterSelect_RoomParallax::OnStart() {
  for (ParallaxObject& layer : ParallaxObjects) layer.saveXPos = layer.ObjectTransform->LocalPosition().x;
}

void CharacterSelect_RoomParallax::OnLateFrame() {
  if (!CharacterSelect_Camera::CamTransform) return;
  float way = Owner().Position().x - CharacterSelect_Camera::CamTransform->Position().x;
  for (const ParallaxObject& layer : ParallaxObjects) {
    Vector3 place = layer.ObjectTransform->LocalPosition();
    // Reckoned from the saved place, so errors don't add up. A room 4 units right of the camera
    // with a multiplier of 0.1 moves its layer 0.4 to the right; with the camera at the room's x
    // it rests at saveXPos.
    place.x = layer.saveXPos + way * layer.ParallaxMultiplier;
    layer.ObjectTransform->SetLocalPosition(place);
  }
}

void CharacterSelect_Scene::OnStart() {
  // None means that no level has been entered yet, so the menu stays.
  if (Game_Controller::curLevelType == CurrentLevelType::None) return;
  for (const Ref<SceneObject>& object : MenuObjects) object->SetActive(false);
}

void animationOffset::OnStart() {
  if (Ref<Animation> animation = Get<Animation>())
    for (const Ref<AnimationState>& state : animation->States()) state->SetNormalizedTime(Random::Value());
}

}  // namespace Critterdoc
