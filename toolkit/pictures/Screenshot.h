#pragma once
// What the main camera sees, in a square, without the controls.
#include "engine/render/Camera.h"

namespace Pictures {
// From another camera, which may be off, when one is given.
engine::Ref<engine::Texture> TakeScreenshot(int size, const engine::Ref<engine::Camera>& from = {});
}  // namespace Pictures
