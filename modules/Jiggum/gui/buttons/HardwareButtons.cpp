/*
 * Each Tick turns the release of the escape or menu key into an event for listeners.
 */
#include "modules/Jiggum/gui/buttons/HardwareButtons.h"

#include "engine/input/Input.h"

using namespace engine;

namespace Jiggum {

void HardwareButtons::Tick() {
  if (Input::KeyWentUp(Key::kEscape)) OnHardwareButtonClick()(Back);
  if (Input::KeyWentUp(Key::kMenu)) OnHardwareButtonClick()(Options);
}

}  // namespace Jiggum
