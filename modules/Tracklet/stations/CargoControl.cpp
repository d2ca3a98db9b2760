/*
 * Puts a load in a place by name and reports touches on it as a message that the active crane
 * listens for.
 */
#include "modules/Tracklet/stations/CargoControl.h"

#include "engine/scene/World.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"

using namespace engine;

namespace Tracklet {

void CargoControl::setCargoType(const std::string& type) {
  Destroy(currentCargo_);
  currentCargo_ = Utils::Make("cargo/" + type, Owner());
}

bool CargoControl::OnFingerDown(int, Vector2 position) { return Utils::PickObject(position) == &Owner(); }
// Counts only if the finger is still on this object when it lifts.
bool CargoControl::OnFingerUp(int, Vector2 position, float) {
  if (!OnFingerDown(0, position)) return false;
  Messenger<Ref<CargoControl>>::postMessage(MessageType::CargoBoxTouched, this);
  return true;
}

bool CraneTouchArea::OnFingerUp(int, Vector2 position, float) {
  if (!(Utils::PickObject(position) == &Owner())) return false;
  // No control is named; the crane takes null as a touch on the load.
  Messenger<Ref<CargoControl>>::postMessage(MessageType::CargoBoxTouched, nullptr);
  return true;
}

}  // namespace Tracklet
