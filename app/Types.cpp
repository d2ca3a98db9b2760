/*
 * Registers the engine's render, text, animation and UI types through a single call.
 */
#include "app/Types.h"

#include "engine/animation/AnimationTypes.h"
#include "engine/render/AddRenderTypes.h"
#include "engine/text/AddTextTypes.h"
#include "engine/ui/AddUiTypes.h"

void AddAllTypes() {
  engine::AddRenderTypes();
  engine::AddTextTypes();
  engine::AddAnimationTypes();
  engine::AddUiTypes();
}
