#pragma once
// The island as the main camera sees it, in a square, without the controls.
#include "engine/render/Texture.h"

namespace Gizmoro {
engine::Ref<engine::Texture> TakeScreenshot(int size);
}
