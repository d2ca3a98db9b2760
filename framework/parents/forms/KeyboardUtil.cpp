/*
 * Works out the area that the on-screen keyboard covers, taking its height from the device only
 * while an input field has focus.
 */
#include "framework/parents/forms/KeyboardUtil.h"

#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"

using namespace engine;

namespace MirelStore {

// It comes and goes with the field that is typed into.
static bool IsTyping() {
  Ref<EventSystem> events = EventSystem::Current();
  Ref<SceneObject> selected = events ? events->SelectedObject() : nullptr;
  Ref<InputField> field = selected ? selected->Get<InputField>() : nullptr;
  return field && field->IsFocused();
}

Rect KeyboardUtil::GetVirtualKeyboardRect(float canvasScaleFactor) {
  // A scale of zero or less counts as 1, so nothing is divided by zero. At scale 2, a 600 high
  // keyboard on a 2000 high screen gives an upper edge of 700 and a height of 300.
  float scale = canvasScaleFactor > 0 ? canvasScaleFactor : 1,
        height = IsTyping() ? Device::KeyboardHeight() : 0;
  return {0, (Screen::Height() - height) / scale, Screen::Width() / scale, height / scale};
}

}  // namespace MirelStore
