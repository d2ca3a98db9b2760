/*
 * A trigger that only logs an error when it starts, and a button that swaps two cameras along with
 * their audio listeners.
 */
#include "modules/Drivlo/spare/Small.h"

#include <utility>

#include "engine/audio/AudioListener.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"

using namespace engine;

namespace Drivlo {

void QVProximityTrigger::OnStart() {
  Log::Error("QVProximityTrigger is deprecated. Use QVTriggerTrigger with a properly sized collider instead.",
             this);
}

void QVCameraButton::Fields(FieldVisitor& f) { f("m_CarCamera", carCamera), f("m_WorldCamera", worldCamera); }
void QVCameraButton::Switch(const Ref<Camera>& camera, bool on) {
  camera->SetEnabled(on);
  if (Ref<AudioListener> ears = camera->Get<AudioListener>()) ears->SetEnabled(on);
}
void QVCameraButton::OnFrame() {
  if (!Input::MouseHeld(0)) {
    // Letting go arms the next swap, so a long press swaps once.
    okToToggle_ = true;
  } else if (std::exchange(okToToggle_, false)) {
    // Read before either camera changes, so one ends up on and the other off.
    const bool fromCar = carCamera->Enabled();
    Switch(worldCamera, fromCar);
    Switch(carCamera, !fromCar);
  }
}

}  // namespace Drivlo
