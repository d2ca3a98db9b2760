/*
 * Finds a component's rectangle and canvas through its owner, keeping neither here between calls.
 */
#include "engine/ui/UiComponent.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {

RectTransform& UiComponent::GetRectTransform() const { return RectTransform::OfOrAdd(Owner()); }
Canvas* UiComponent::GetCanvas() const { return Canvas::Of(Owner()); }

}  // namespace engine
