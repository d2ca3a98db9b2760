#pragma once
// What the main camera sees, in a square, without the controls.
#include "engine/render/Texture.h"

namespace Pictures {
engine::Ref<engine::Texture> TakeScreenshot(int size);
}
